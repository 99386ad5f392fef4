// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useProjectFiles } from './useProjectFiles';

/**
 * vi.mock is moved above the imports, and its factory needs this map by then; vi.hoisted moves the
 * map up as well. Each export stays open until the test calls the function kept under its id.
 */
const ends = vi.hoisted(() => new Map<string, () => void>());
vi.mock('./exportProject', () => ({
  exportProject: (id: string) => new Promise<void>((resolve) => ends.set(id, resolve)),
}));

test('with two exports at once the menu waits for the later one', async () => {
  const { result } = renderHook(() =>
    useProjectFiles(
      'ana',
      async () => true,
      async () => {},
    ),
  );
  act(() => {
    void result.current.exportOne('long');
    void result.current.exportOne('short');
  });
  // The count of running exports goes from 2 to 1 here and to 0 with the long one. A plain flag
  // would already be false at this point.
  await act(async () => ends.get('short')!());
  expect(result.current.isBusy).toBe(true);
  await act(async () => ends.get('long')!());
  expect(result.current.isBusy).toBe(false);
});

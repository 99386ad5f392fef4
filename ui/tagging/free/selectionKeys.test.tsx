// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../../core/texts/lang';
import type { BoardEditing } from '../boardEditing';
import { boardOf } from '../press/testPresses';
import { FreeBoardEditor } from './FreeBoardEditor';

afterEach(cleanup);

// Each row is one key press after the button has been selected, with the editing calls it must
// lead to, in order. The second row has an Arabic letter as `key` and `KeyD` as `code`, so the
// shortcut has to work on a keyboard layout that types no Latin "d". Escape must call nothing and
// still close the toolbar.
test.each([
  { key: 'd', ctrlKey: true, calls: ['begin', 'duplicate shot', 'commit'] },
  { key: 'ي', code: 'KeyD', metaKey: true, calls: ['begin', 'duplicate shot', 'commit'] },
  { key: 'd', calls: [] },
  { key: 'Delete', calls: ['delete shot'] },
  { key: 'Backspace', calls: ['delete shot'] },
  { key: 'Escape', calls: [] },
])('of a selected button $key gives $calls', ({ calls, ...press }) => {
  const done: string[] = [];
  // Stands in for the board's editing and writes each call into `done`, so one comparison checks
  // both what was called and that the copy is made between begin and commit.
  const editing = {
    beginBoardTransaction: () => done.push('begin'),
    commitBoardTransaction: () => done.push('commit'),
    duplicateButton: (id: string) => done.push(`duplicate ${id}`),
    deleteButton: (id: string) => void done.push(`delete ${id}`),
    editButton: vi.fn(),
  } as unknown as BoardEditing;
  const { container } = render(
    <LanguageProvider>
      <FreeBoardEditor
        board={boardOf([{ id: 'shot' }], { layout: 'free' })}
        editing={editing}
        recording={new Set()}
        activeDescriptors={new Set()}
      />
    </LanguageProvider>,
  );
  const button = container.querySelector('[data-main-tag-id]')!;
  // A real click sends these three events in this order, and the board selects at the press and
  // settles the selection at the click.
  fireEvent.pointerDown(button, { button: 0 });
  fireEvent.pointerUp(button);
  fireEvent.click(button);
  for (const name of ['Duplicate (Ctrl+D)', 'Delete (Delete)', 'Clear selection (Esc)']) {
    screen.getByRole('button', { name });
  }
  fireEvent.keyDown(document.body, press);
  expect(done).toEqual(calls);
  // True for the plain "d" row alone: a key that is no shortcut leaves the selection and its
  // toolbar, and after the others the toolbar must be gone.
  const isLeft = press.key === 'd' && !press.ctrlKey;
  expect(screen.queryByRole('toolbar') !== null).toBe(isLeft);
});

// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../core/data/backendClient';
import { useAccountStatus } from './useAccountStatus';

const read = vi.fn();
replaceBackendClient({
  from: () => ({ select: () => ({ eq: () => ({ maybeSingle: read }) }) }),
  rpc: async () => ({ data: null, error: new Error('no such function') }),
});

test('a dead network does not lock out, a late suspension still counts, a failed read changes nothing', async () => {
  vi.useFakeTimers();
  // Holds the resolver of the latest read, so that the test decides when the backend answers.
  let answer = (_: object) => {};
  read.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const { result } = renderHook(() => useAccountStatus('a'));
  expect(result.current.loading).toBe(true);
  // Exactly the hook's longest wait: with no answer known for this user, giving up puts in one
  // that is not suspended.
  await act(() => vi.advanceTimersByTimeAsync(4000));
  expect(result.current).toMatchObject({ loading: false, suspended: false });

  // Giving up does not cancel the request, so its answer is still taken, and stored too.
  await act(async () => answer({ data: { suspended: true, suspend_reason: 'why' }, error: null }));
  expect(result.current).toMatchObject({ suspended: true, suspendReason: 'why' });

  // The focus asks again; the error ends in the same giving up, which keeps an answer already
  // known for this user.
  read.mockResolvedValue({ data: null, error: new Error('offline') });
  await act(async () => void window.dispatchEvent(new Event('focus')));
  expect(result.current.suspended).toBe(true);

  // The next start knows the last answer at once, but only for the same user.
  expect(renderHook(() => useAccountStatus('a')).result.current.suspended).toBe(true);
  // The stored answer carries the id 'a', so it does not count for 'b'.
  expect(renderHook(() => useAccountStatus('b')).result.current.loading).toBe(true);
  vi.useRealTimers();
});

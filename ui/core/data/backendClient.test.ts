/*
 * Runs the real client with `fetch` or the timeout signal replaced, to check how its requests and
 * sessions behave. The first test counts how often a session is fetched while the clock is wrong,
 * the second which time limits are asked for. The client is shared, so the session of the first
 * test is still there in the second.
 */
import { expect, test, vi } from 'vitest';
import { backendClient } from './backendClient';

test.each([-1, 0, 1])('with a clock %i days off a session is used for as long as it lasts', async (days) => {
  vi.useFakeTimers({ now: 1_800_000_000_000, toFake: ['Date'] });
  // With days = 1 the server is a day behind: its expires_at lies 82,800 s in this clock's past,
  // though the session has a full hour left.
  const serverTime = Date.now() / 1000 - days * 86_400;
  const renewals = vi.fn();
  vi.stubGlobal('fetch', async () => {
    renewals();
    const session = { access_token: 'a.b.c', refresh_token: 'r', token_type: 'bearer', user: { id: 'u' } };
    return Response.json({ ...session, expires_in: 3600, expires_at: serverTime + 3600 });
  });
  const signedIn = await backendClient.auth.signInWithPassword({ email: 'a@example.org', password: 'p' });
  expect(signedIn.error).toBeNull();
  await backendClient.auth.getSession();
  expect(renewals).toHaveBeenCalledTimes(1);

  vi.setSystemTime(Date.now() + 3_600_000);
  await backendClient.auth.getSession();
  expect(renewals).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a backend that never answers is given up after one minute, not asked again', async () => {
  const waits: number[] = [];
  vi.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => {
    waits.push(ms);
    return AbortSignal.abort(new DOMException('signal timed out', 'TimeoutError'));
  });
  vi.stubGlobal('fetch', async (_: unknown, { signal }: RequestInit) => signal?.throwIfAborted());
  const { error } = await backendClient.from('projects').select('id');
  // A single entry in `waits` shows that there was no second attempt.
  expect([error?.message, waits]).toEqual(['AbortError: signal timed out', [60_000]]);
  vi.unstubAllGlobals();
});

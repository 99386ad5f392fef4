// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import type { DesktopBridge, SyncReport } from '../../../bridge/channels';
import { useAccountArrival } from './accountArrival';
import { backendClient } from './backendClient';
import { scheduleBackgroundSync, sendSoon } from './backgroundSync';
import { useDesktopSyncScheduler } from './desktopSyncScheduler';
import { getOfflineUserId } from './offlineUser';

const user = { id: 'signed-in-user' };
const DONE: SyncReport = { pushed: 0, pulled: 0, errors: [] };
const FAILED: SyncReport = { ...DONE, errors: [{ table: 'teams', message: 'HTTP 500' }] };
const syncNow = vi.fn<() => Promise<SyncReport>>();
/**
 * Set once the hook subscribes to sign-in events; a test can call it only after rendering the
 * hook.
 */
let announce: (event: string) => void;

beforeEach(() => {
  vi.useFakeTimers();
  syncNow.mockReset().mockResolvedValue(DONE);
  const db = { run: async () => ({}), all: async () => [] };
  // The bridge marks the page as the desktop shell. Its database answers every query with nothing,
  // so what the tests observe is the timing of `sync.now` and not any rows.
  window.zvDesktop = { isDesktop: true, db, sync: { now: syncNow } } as unknown as DesktopBridge;
  const session = { access_token: 'token', user };
  vi.spyOn(backendClient.auth, 'getSession').mockResolvedValue({ data: { session }, error: null } as never);
  vi.spyOn(backendClient.auth, 'onAuthStateChange').mockImplementation((callback: unknown) => {
    announce = (event) => (callback as (event: string) => void)(event);
    return { data: { subscription: { unsubscribe: () => {} } } } as never;
  });
});

// Hooks are unmounted while the clock is still fake, so that they clear the timers they set on it.
// Clearing the storage also forgets that the account has arrived.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  localStorage.clear();
  delete window.zvDesktop;
});

const setOnline = (online: boolean) => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online);
const passSeconds = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

// The writes fall at 0, 2 and 4 s and the loop ends at 6 s. The sync is due at 12 s: none at 11.9,
// one at 12.1.
test('writes in quick succession are followed by one sync, 8 s after the last', async () => {
  for (let write = 0; write < 3; write += 1) {
    scheduleBackgroundSync();
    await passSeconds(2);
  }
  await passSeconds(5.9);
  expect(syncNow).not.toHaveBeenCalled();
  await passSeconds(0.2);
  expect(syncNow).toHaveBeenCalledOnce();
});

test('a write that finds a sync under way is followed by another', async () => {
  // Only the first answer is "skipped"; the next is a success, so the count stops at two however
  // long the test waits.
  syncNow.mockResolvedValueOnce({ skipped: true, reason: 'already running' });
  scheduleBackgroundSync();
  await passSeconds(60);
  expect(syncNow).toHaveBeenCalledTimes(2);
});

test('while others follow, a write leaves after 1 s, and more writes do not hold it back', async () => {
  scheduleBackgroundSync();
  const end = sendSoon();
  await passSeconds(0.9);
  // This write comes at 0.9 s. If it restarted the wait, the sync would come at 1.9 s and the
  // count at 1.1 s would still be 0.
  scheduleBackgroundSync();
  await passSeconds(0.2);
  expect(syncNow).toHaveBeenCalledTimes(1);

  syncNow.mockResolvedValueOnce({ skipped: true, reason: 'already running' });
  scheduleBackgroundSync();
  await passSeconds(1.2);
  // Two more calls within 1.2 s: the one due after 1 s is skipped, and another follows it shortly.
  // After `end()` the wait is the long one again, so 7.9 s bring nothing.
  expect(syncNow).toHaveBeenCalledTimes(3);
  end();
  scheduleBackgroundSync();
  await passSeconds(7.9);
  expect(syncNow).toHaveBeenCalledTimes(3);
});

test('while others follow, a failed pass is tried again, later and later up to 15 s, but not for a refused row', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  syncNow.mockResolvedValue(FAILED);
  const end = sendSoon();
  const startedAt = Date.now();
  const tries: number[] = [];
  syncNow.mockImplementation(async () => {
    tries.push(Math.round((Date.now() - startedAt) / 1000));
    return FAILED;
  });
  await passSeconds(150);
  // Gaps between neighbouring tries: tries at 3, 5 and 8 s would give 2 and 3. The first five are
  // 2 s, the longest is 15 s, and being equal to their sorted copy means that they never shrink.
  const pauses = tries.slice(1).map((at, index) => at - tries[index]!);
  expect(pauses.slice(0, 5)).toEqual([2, 2, 2, 2, 2]);
  expect(Math.max(...pauses)).toBe(15);
  expect(pauses).toEqual(pauses.toSorted((a, b) => a - b));

  // A tag doesn't wait for the next try.
  const { length } = tries;
  scheduleBackgroundSync();
  await passSeconds(1.1);
  expect(tries).toHaveLength(length + 1);

  const refused = { table: 'match_events', message: 'row a: HTTP 400', isRefusal: true as const };
  // The try that was already due still runs and is the one call counted. Its only error is a
  // refusal, which sending again would not cure, so 60 s pass without another.
  syncNow.mockReset().mockResolvedValue({ ...DONE, errors: [refused] });
  await passSeconds(60);
  expect(syncNow).toHaveBeenCalledTimes(1);
  end();
});

test('a write without a network starts nothing, unless the backend is on this computer', async () => {
  setOnline(false);
  scheduleBackgroundSync();
  // Not even a timer is set, so nothing is left to go off later.
  expect(vi.getTimerCount()).toBe(0);
  vi.stubGlobal('zvSettings', { mailFolder: '/outbox' });
  // Registered at once, so the stub also goes when an expectation below fails; afterEach does not
  // remove it.
  onTestFinished(() => void vi.unstubAllGlobals());
  scheduleBackgroundSync();
  await passSeconds(9);
  expect(syncNow).toHaveBeenCalledOnce();
});

describe('while a user is signed in', () => {
  test('the first sync comes after 12 s, then one every 180 s', async () => {
    renderHook(() => useDesktopSyncScheduler(user));
    await passSeconds(11.9);
    expect(syncNow).toHaveBeenCalledTimes(0);
    await passSeconds(0.2);
    expect(syncNow).toHaveBeenCalledTimes(1);
    // This reaches 180.1 s after the start. The regular sync counts from the start, not from the
    // first sync at 12 s, which would put it at 192 s.
    await passSeconds(168);
    expect(syncNow).toHaveBeenCalledTimes(2);
  });

  test('on a new computer the account counts as here once all of it has come, also after a restart', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const open = () =>
      renderHook(() => {
        useDesktopSyncScheduler(user);
        return useAccountArrival();
      });
    const { result, unmount } = open();
    expect(result.current).toBe('coming');
    syncNow.mockResolvedValueOnce(FAILED);
    // The first sync fails at 12 s and makes the account "late"; the retry 3 s later succeeds,
    // within the next wait. act is needed because both change what the hook returns.
    await act(() => passSeconds(13));
    expect(result.current).toBe('late');
    await act(() => passSeconds(3));
    expect(result.current).toBe('complete');
    unmount();
    // Without a network no sync can help the second start, so "complete" must come from what was
    // stored.
    setOnline(false);
    expect(open().result.current).toBe('complete');
  });

  test('failures are tried again after 3, 8, 20 and then every 60 s; a success starts over', async () => {
    renderHook(() => useDesktopSyncScheduler(user));
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    // A report with errors and a rejected call both have to count as failures, so the first two
    // answers are one of each.
    syncNow.mockResolvedValueOnce(FAILED).mockRejectedValueOnce(new Error('gone')).mockResolvedValue(FAILED);
    await passSeconds(12);
    const calls: number[] = [];
    // The first failure is at 12 s, so the tries fall at 15, 23, 43 and 103 s, and each step adds
    // one call.
    for (const delay of [3, 8, 20, 60]) {
      await passSeconds(delay);
      calls.push(syncNow.mock.calls.length);
    }
    expect(calls).toEqual([2, 3, 4, 5]);

    syncNow.mockResolvedValueOnce(DONE).mockResolvedValueOnce(FAILED);
    await passSeconds(60);
    expect(syncNow).toHaveBeenCalledTimes(6);
    // The success came at 163 s, so the regular sync at 180 s is 17 s away. It fails, and its
    // retry comes after 3 s instead of 60: the success has reset the row of pauses.
    await passSeconds(180 - 163);
    expect(syncNow).toHaveBeenCalledTimes(7);
    await passSeconds(3);
    expect(syncNow).toHaveBeenCalledTimes(8);
  });

  test('coming online and signing in sync at once', async () => {
    setOnline(false);
    renderHook(() => useDesktopSyncScheduler(user));
    await passSeconds(400);
    expect(syncNow).not.toHaveBeenCalled();
    setOnline(true);
    // Changing `onLine` fires no event, so the test has to send it.
    window.dispatchEvent(new Event('online'));
    await passSeconds(0);
    expect(syncNow).toHaveBeenCalledTimes(1);
    announce('TOKEN_REFRESHED');
    announce('SIGNED_IN');
    await passSeconds(0);
    // The two announcements together bring just one more sync.
    expect(syncNow).toHaveBeenCalledTimes(2);
  });

  test('coming online takes over from a sync that hangs on the lost line', async () => {
    let giveUp = (_report: SyncReport) => {};
    // The first sync stays pending until `giveUp` is called, which the promise sets to its own
    // resolve function as soon as it is made.
    syncNow.mockReturnValueOnce(new Promise((done) => (giveUp = done)));
    renderHook(() => useDesktopSyncScheduler(user));
    await passSeconds(13);
    window.dispatchEvent(new Event('online'));
    await passSeconds(0);
    expect(syncNow).toHaveBeenLastCalledWith(
      expect.anything(),
      user.id,
      expect.objectContaining({ restart: true }),
    );
    // The sync that was replaced now reports its failure late. It must not start retries of its
    // own: the count stays at two for 60 s, well past the first pauses of 3, 8 and 20 s.
    giveUp(FAILED);
    await passSeconds(60);
    expect(syncNow).toHaveBeenCalledTimes(2);
  });

  test('whoever signs in while the page is open gets their data at once', async () => {
    const { rerender } = renderHook(({ who }) => useDesktopSyncScheduler(who), {
      initialProps: { who: null } as { who: typeof user | null },
    });
    // Nobody was signed in at the first render, so this is a sign-in and not a start of the page:
    // the sync comes without the 12 s wait.
    rerender({ who: user });
    await passSeconds(0);
    expect(syncNow).toHaveBeenCalledOnce();
  });

  // The cases are functions because they must run inside the test: the bridge is set up anew
  // before each one, and deleting it earlier would have no effect.
  test.each([
    ['the offline identity', () => ({ id: getOfflineUserId() })],
    ['nobody', () => null],
    [
      'a plain web page',
      () => {
        delete window.zvDesktop;
        return user;
      },
    ],
  ])('%s never syncs, and signing out ends it', async (_, someone) => {
    const { rerender } = renderHook(({ who }) => useDesktopSyncScheduler(who), {
      initialProps: { who: user } as { who: typeof user | null },
    });
    // The first render has already planned a sync for 12 s, which has to be dropped or come to
    // nothing. In the last case the user stays the same and only the bridge goes. 400 s cover the
    // first sync and two regular ones.
    rerender({ who: someone() });
    await passSeconds(400);
    expect(syncNow).not.toHaveBeenCalled();
  });
});

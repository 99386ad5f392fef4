import { useEffect, useRef } from 'react';
import { isDesktop } from '../page/desktop';
import { expectAccount, noteAccountLate } from './accountArrival';
import { backendClient } from './backendClient';
import { isOffline } from './backgroundSync';
import type { SyncOptions } from './dataAdapter';
import { getDataAdapter } from './getDataAdapter';
import { isOfflineUser, type KnownUser } from './offlineUser';

export const SYNC_RETRY_DELAYS_MS = [3000, 8000, 20_000, 60_000];
const FIRST_RUN_MS = 12_000;
const HEARTBEAT_MS = 180_000;

/** Keeps a signed-in user's local data and the backend together for as long as the application runs. */
export function useDesktopSyncScheduler(user: KnownUser | null | undefined): void {
  const userId = isDesktop() && !isOfflineUser(user) ? user?.id : undefined;
  /** Known from the start. Whoever signs in later, perhaps on a new computer, waits for their matches. */
  const isRestored = useRef(userId !== undefined);
  useEffect(() => {
    expectAccount(userId);
    if (userId) return startSyncScheduler(isRestored.current ? FIRST_RUN_MS : 0);
    isRestored.current = false;
  }, [userId]);
}

function startSyncScheduler(firstRunMs: number): () => void {
  let stopped = false;
  /** The run under way; one that a later run has taken over from changes nothing any more. */
  let running: symbol | undefined;
  let failures = 0;
  let retry: ReturnType<typeof setTimeout> | undefined;

  async function run(reason: string, options?: SyncOptions) {
    if (stopped || (running && !options?.restart)) return;
    if (isOffline()) return noteAccountLate();
    const self = Symbol(reason);
    running = self;
    const isDone = await synced(reason, options);
    if (running !== self) return;
    if (isDone) {
      failures = 0;
      clearTimeout(retry);
    } else if (!stopped) {
      noteAccountLate();
      clearTimeout(retry);
      const delay = SYNC_RETRY_DELAYS_MS[Math.min(failures, SYNC_RETRY_DELAYS_MS.length - 1)];
      failures += 1;
      retry = setTimeout(() => run(`retry:${reason}`), delay);
    }
    running = undefined;
  }

  function runAfresh(reason: string, options?: SyncOptions) {
    failures = 0;
    void run(reason, options);
  }

  const firstRun = setTimeout(() => run('mount'), firstRunMs);
  const heartbeat = setInterval(() => run('heartbeat'), HEARTBEAT_MS);
  // What is under way began on the line that was lost, and may wait for it in vain.
  const onOnline = () => runAfresh('online', { restart: true });
  window.addEventListener('online', onOnline);
  const { subscription } = backendClient.auth.onAuthStateChange((event) => {
    // The client holds its session lock during this call, and the sync reads the session.
    if (event === 'SIGNED_IN') setTimeout(() => runAfresh('SIGNED_IN'));
  }).data;

  return () => {
    stopped = true;
    clearTimeout(firstRun);
    clearTimeout(retry);
    clearInterval(heartbeat);
    window.removeEventListener('online', onOnline);
    subscription.unsubscribe();
  };
}

/** A pass that the shell skipped, because another one is running, counts as done. */
async function synced(reason: string, options?: SyncOptions): Promise<boolean> {
  try {
    const report = await getDataAdapter().syncNow(options);
    return report !== null && !('errors' in report && report.errors.length > 0);
  } catch (error) {
    console.warn('[desktop-sync]', reason, error);
    return false;
  }
}

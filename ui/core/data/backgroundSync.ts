import { desktopBridge } from '../page/desktop';
import { announce } from '../page/windowEvents';
import { noteAccountHere } from './accountArrival';
import { backendClient, backendKey, backendUrl } from './backendClient';
import type { SyncOptions } from './dataAdapter';
import { isOfflineUser } from './offlineUser';

const QUIET_BEFORE_SYNC_MS = 8000;

let timer: ReturnType<typeof setTimeout> | undefined;

export const isOffline = () => typeof navigator !== 'undefined' && navigator.onLine === false;

/** Called after every local write: the sync waits until the writing pauses. */
export function scheduleBackgroundSync(): void {
  if (isOffline()) return;
  clearTimeout(timer);
  timer = setTimeout(runBackgroundSync, QUIET_BEFORE_SYNC_MS);
}

/** A failure is only logged: the next write or the scheduler tries again. */
export async function runBackgroundSync(): Promise<void> {
  if (isOffline()) return;
  try {
    const user = await signedInUser();
    const report = user && (await syncInShell(user));
    // The pass under way may have been past what was written.
    if (report && 'reason' in report && report.reason === 'already running') scheduleBackgroundSync();
  } catch (error) {
    console.warn('background sync failed', error);
  }
}

export interface SignedInUser {
  id: string;
  accessToken: string;
}

/** Null also for the offline identity, which never syncs. */
export async function signedInUser(): Promise<SignedInUser | null> {
  const { session } = (await backendClient.auth.getSession()).data;
  if (!session || isOfflineUser(session.user)) return null;
  return { id: session.user.id, accessToken: session.access_token };
}

/** The shell holds no credentials of its own: it gets them with each pass. */
export async function syncInShell({ id, accessToken }: SignedInUser, options: SyncOptions = {}) {
  const config = { url: backendUrl, anonKey: backendKey, accessToken };
  const report = (await desktopBridge()?.sync.now(config, id, options)) ?? null;
  if (report && 'errors' in report && report.errors.length === 0) noteAccountHere(id);
  if (report && 'deletedEvents' in report && report.deletedEvents?.length) {
    announce('events-deleted-elsewhere', report.deletedEvents);
  }
  if (report && 'pulled' in report && report.pulled > 0) announce('zv-data-pulled');
  return report;
}

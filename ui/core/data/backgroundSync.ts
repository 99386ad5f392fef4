import { desktopBridge } from '../page/desktop';
import { announce } from '../page/windowEvents';
import { noteAccountHere } from './accountArrival';
import { backendClient, backendKey, backendUrl } from './backendClient';
import type { SyncOptions } from './dataAdapter';
import { isOfflineUser } from './offlineUser';

const QUIET_BEFORE_SYNC_MS = 8000;
/** While others follow what is written. */
const SOON_MS = 1000;
/** A pass under way ends at any moment. */
const RIGHT_AFTER_MS = 150;

let timer: ReturnType<typeof setTimeout> | undefined;
let followers = 0;
let openMatch: string | undefined;

export const isOffline = () => typeof navigator !== 'undefined' && navigator.onLine === false;

/** Called after every local write: the sync waits until the writing pauses, unless somebody waits for it. */
export function scheduleBackgroundSync(soonMs = SOON_MS): void {
  if (isOffline() || (followers > 0 && timer)) return;
  clearTimeout(timer);
  timer = setTimeout(
    () => {
      timer = undefined;
      void runBackgroundSync();
    },
    followers > 0 ? soonMs : QUIET_BEFORE_SYNC_MS,
  );
}

/** From now on, until the answer is called, each write leaves within a second: later ones don't hold it back. */
export function sendSoon(): () => void {
  followers += 1;
  if (timer) {
    clearTimeout(timer);
    timer = undefined;
    scheduleBackgroundSync();
  }
  return () => {
    followers -= 1;
  };
}

/** A failure is only logged: the next write or the scheduler tries again. */
export async function runBackgroundSync(): Promise<void> {
  if (isOffline()) return;
  try {
    const user = await signedInUser();
    const report = user && (await syncInShell(user));
    // The pass under way may have been past what was written.
    if (report && 'reason' in report && report.reason === 'already running') {
      scheduleBackgroundSync(RIGHT_AFTER_MS);
    }
  } catch (error) {
    console.warn('background sync failed', error);
  }
}

/** The synchronisation takes the match in which the user works away from him only once he has left it. */
export function noteOpenMatch(matchId: string): () => void {
  openMatch = matchId;
  return () => {
    if (openMatch === matchId) openMatch = undefined;
  };
}

interface SignedInUser {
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
  const report = (await desktopBridge()?.sync.now(config, id, { ...options, openMatch })) ?? null;
  if (report && 'errors' in report && report.errors.length === 0) noteAccountHere(id);
  if (report && 'deletedEvents' in report && report.deletedEvents?.length) {
    announce('events-deleted-elsewhere', report.deletedEvents);
  }
  const leftProjects = (report && 'leftProjects' in report && report.leftProjects) || [];
  if (leftProjects.length > 0) announce('projects-moved-away', leftProjects);
  if (report && 'pulled' in report && report.pulled + leftProjects.length > 0) announce('zv-data-pulled');
  return report;
}

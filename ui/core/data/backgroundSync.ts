import { desktopBridge } from '../page/desktop';
import { announce } from '../page/windowEvents';
import { createStore, useStore } from '../store';
import { noteAccountHere } from './accountArrival';
import { backendClient, backendKey, backendUrl } from './backendClient';
import type { SyncOptions } from './dataAdapter';
import { isOfflineUser } from './offlineUser';

const QUIET_BEFORE_SYNC_MS = 8000;
/** While others follow what is written. */
const SOON_MS = 1000;
/** A pass under way ends at any moment. */
const RIGHT_AFTER_MS = 150;

/** After a failure somebody who follows waits for a fifth of the time that the line has been cut, within these limits. */
const SHORTEST_RETRY_MS = 2000;
const LONGEST_RETRY_MS = 15_000;

let timer: ReturnType<typeof setTimeout> | undefined;
let dueAt = 0;
let cutSince: number | null = null;
const followers = createStore(0);
let openMatch: string | undefined;

export const hasNetwork = () => typeof navigator === 'undefined' || navigator.onLine !== false;

/** The built-in backend, which alone has a mail folder, runs on this computer: it is there without any network. */
export const isOffline = () => !hasNetwork() && !window.zvSettings?.mailFolder;

/** Others see on their screens what is written here. */
export const useIsFollowed = () => useStore(followers, (count) => count > 0);
const isFollowed = () => followers.get() > 0;

/** Called after every local write: the sync waits until the writing pauses, unless somebody waits for it. */
export function scheduleBackgroundSync(soonMs = SOON_MS): void {
  if (isOffline()) return;
  const nextAt = Date.now() + (isFollowed() ? soonMs : QUIET_BEFORE_SYNC_MS);
  if (isFollowed() && timer && dueAt <= nextAt) return;
  clearTimeout(timer);
  dueAt = nextAt;
  timer = setTimeout(() => {
    timer = undefined;
    void runBackgroundSync();
  }, nextAt - Date.now());
}

/** From now on, until the answer is called, each write leaves within a second: later ones don't hold it back. */
export function sendSoon(): () => void {
  followers.update((count) => count + 1);
  // What waits already leaves, too.
  scheduleBackgroundSync();
  return () => followers.update((count) => count - 1);
}

/** After a failure the next write or the scheduler tries again, or this does while somebody follows. */
export async function runBackgroundSync(): Promise<void> {
  if (isOffline()) return;
  let isCut = false;
  try {
    const user = await signedInUser();
    const report = user && (await syncInShell(user));
    // The pass under way may have been past what was written.
    if (report && 'reason' in report && report.reason === 'already running') {
      return scheduleBackgroundSync(RIGHT_AFTER_MS);
    }
    isCut = Boolean(report && 'errors' in report && report.errors.some(({ isRefusal }) => !isRefusal));
  } catch (error) {
    console.warn('background sync failed', error);
    isCut = true;
  }
  cutSince = isCut ? (cutSince ?? Date.now()) : null;
  if (cutSince === null || !isFollowed()) return;
  const pauseMs = (Date.now() - cutSince) / 5;
  scheduleBackgroundSync(Math.min(LONGEST_RETRY_MS, Math.max(SHORTEST_RETRY_MS, pauseMs)));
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
  const report =
    (await desktopBridge()?.sync.now(config, id, { ...options, openMatch, isAwaited: isFollowed() })) ?? null;
  if (report && 'errors' in report && report.errors.length === 0) noteAccountHere(id);
  if (report && 'pushed' in report && report.pushed > 0) announce('zv-data-sent');
  if (report && 'deletedEvents' in report && report.deletedEvents?.length) {
    announce('events-deleted-elsewhere', report.deletedEvents);
  }
  const leftProjects = (report && 'leftProjects' in report && report.leftProjects) || [];
  if (leftProjects.length > 0) announce('projects-moved-away', leftProjects);
  if (report && 'pulled' in report && report.pulled + leftProjects.length > 0) announce('zv-data-pulled');
  return report;
}

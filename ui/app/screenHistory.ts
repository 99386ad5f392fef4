import { KEPT_HISTORY } from '../core/page/chunkReload';
import { readJson, readStored, removeStored, writeStored } from '../core/page/storage';
import { HOME, type Navigation } from './gate';

/** What an entry of the browser's history shows, after the screens below it. It opens nothing for another user. */
interface Entry {
  userId: string;
  trail: Navigation[];
}

const KEY = 'zvScreens';
/** The entry of the open page. One that ends in peace takes it away. */
const OPEN_KEY = 'zv_open_screens';
const CRASHED_KEY = 'zv_crashed_at';
/** Who crashes again so soon may do so because of the screen. */
const CRASH_REST_MS = 60_000;
const names = Object.keys(HOME) as (keyof Navigation)[];
const isSame = (one: Navigation, other: Navigation) => names.every((name) => one[name] === other[name]);
const isAbove = (one: Navigation, other: Navigation) =>
  names.every((name) => one[name] === HOME[name] || one[name] === other[name]);

export interface Step {
  kind: 'go' | 'push' | 'replace';
  /** How many entries to go back. */
  by: number;
  trail: Navigation[];
}

/** To a screen on the trail one goes back; one that stands on the present screen is new; another takes its place. */
export function stepTo(trail: Navigation[], next: Navigation): Step {
  const place = trail.findLastIndex((screen) => isSame(screen, next));
  if (place >= 0) return { kind: 'go', by: trail.length - 1 - place, trail: trail.slice(0, place + 1) };
  const stands = isAbove(trail.at(-1) ?? HOME, next);
  return {
    kind: stands ? 'push' : 'replace',
    by: 0,
    trail: [...(stands ? trail : trail.slice(0, -1)), next],
  };
}

const putEntry = (entry: Entry | undefined) =>
  window.history.replaceState({ ...window.history.state, [KEY]: entry }, '');

/** A reload to another address, for a new build, comes without the state of its entry. */
function takeKeptEntry() {
  const kept = readJson(KEPT_HISTORY, 'session') as Record<string, Entry> | null;
  removeStored(KEPT_HISTORY, 'session');
  if (kept?.[KEY] && !window.history.state?.[KEY]) putEntry(kept[KEY]);
}

/** So does the reload after a crash. */
function takeCrashedEntry() {
  const left = readJson(OPEN_KEY, 'session') as Entry | null;
  if (!left) return;
  const sinceCrashMs = Date.now() - Number(readStored(CRASHED_KEY, 'session'));
  writeStored(CRASHED_KEY, String(Date.now()), 'session');
  putEntry(sinceCrashMs < CRASH_REST_MS ? undefined : left);
}

/** They were left in peace: for another page of the application, or with the whole page. */
export const forgetOpenScreens = () => removeStored(OPEN_KEY, 'session');

/** Call once, before the first trail is read: brings the page to where the one before it was. */
export function recoverScreens() {
  takeKeptEntry();
  takeCrashedEntry();
  window.addEventListener('pagehide', forgetOpenScreens);
}

/** Also where a page begins: phones load one anew that was in the background, with the match that its reader follows. */
export function readTrail(userId: string | undefined): Navigation[] {
  const entry = window.history.state?.[KEY] as Entry | undefined;
  if (entry?.userId !== userId || !entry?.trail.length) return [HOME];
  // An older build may have known fewer screens.
  return entry.trail.map((screen) => ({ ...HOME, ...screen }));
}

export const noteOpenScreens = (userId: string, trail: Navigation[]) =>
  writeStored(OPEN_KEY, JSON.stringify({ userId, trail } satisfies Entry), 'session');

export function writeTrail(kind: 'push' | 'replace', userId: string, trail: Navigation[]) {
  // The router keeps notes of its own in the same place.
  const state = { ...window.history.state, [KEY]: { userId, trail } satisfies Entry };
  if (kind === 'push') window.history.pushState(state, '');
  else window.history.replaceState(state, '');
  noteOpenScreens(userId, trail);
}

import { KEPT_HISTORY } from '../core/page/chunkReload';
import { readJson, removeStored } from '../core/page/storage';
import { HOME, type Navigation } from './gate';

/** What an entry of the browser's history shows, after the screens below it. It opens nothing for another user. */
interface Entry {
  userId: string;
  trail: Navigation[];
}

const KEY = 'zvScreens';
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

/** A reload to another address, for a new build, comes without the state of its entry. */
function takeKeptEntry() {
  const kept = readJson(KEPT_HISTORY, 'session') as Record<string, Entry> | null;
  removeStored(KEPT_HISTORY, 'session');
  const { state } = window.history;
  if (kept?.[KEY] && !state?.[KEY]) window.history.replaceState({ ...state, [KEY]: kept[KEY] }, '');
}

export function readTrail(userId: string | undefined): Navigation[] {
  takeKeptEntry();
  const entry = window.history.state?.[KEY] as Entry | undefined;
  if (entry?.userId !== userId || !entry?.trail.length) return [HOME];
  // An older build may have known fewer screens.
  return entry.trail.map((screen) => ({ ...HOME, ...screen }));
}

export function writeTrail(kind: 'push' | 'replace', userId: string, trail: Navigation[]) {
  // The router keeps notes of its own in the same place.
  const state = { ...window.history.state, [KEY]: { userId, trail } satisfies Entry };
  if (kind === 'push') window.history.pushState(state, '');
  else window.history.replaceState(state, '');
}

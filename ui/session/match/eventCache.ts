import type { MatchEvent } from '../../core/data/records';
import { readJson, removeStored, storedKeys, writeStored } from '../../core/page/storage';
import { announce } from '../../core/page/windowEvents';
import { forgetUnsavedEvents, readUnsavedEvents } from './unsavedEvents';

const PREFIX = 'zv_events_cache_';

const keyOf = (matchId: string | null) => `${PREFIX}${matchId || 'default'}`;

export function readEventCache(matchId: string | null): MatchEvent[] {
  const stored = readJson(keyOf(matchId));
  return Array.isArray(stored) ? stored : [];
}

/** False when the browser's storage is full, even without the caches of other matches. */
export function writeEventCache(matchId: string | null, events: MatchEvent[]): boolean {
  const text = JSON.stringify(events);
  if (writeStored(keyOf(matchId), text)) return true;
  clearOtherEventCaches(matchId);
  return writeStored(keyOf(matchId), text);
}

export const removeEventCache = (matchId: string) => removeStored(keyOf(matchId));

/** The match is gone, and with it what this device has kept of its events. */
export function forgetEvents(matchId: string) {
  removeEventCache(matchId);
  forgetUnsavedEvents(matchId);
}

/** For an import: the match takes these events as its own, and stores those that are not stored yet. */
export function replaceEventCache(matchId: string, events: MatchEvent[]): boolean {
  forgetUnsavedEvents(matchId);
  const written = writeEventCache(matchId, events);
  announce('match-events-replaced', matchId);
  return written;
}

/** A match opens from its stored events. Its cache is only worth its room while it holds unsaved work. */
export function clearOtherEventCaches(openMatchId: string | null) {
  for (const key of storedKeys().filter((stored) => stored.startsWith(PREFIX))) {
    const matchId = key.slice(PREFIX.length);
    if (key === keyOf(openMatchId) || readUnsavedEvents(matchId)?.length !== 0) continue;
    removeStored(key);
    forgetUnsavedEvents(matchId);
  }
}

import type { MatchEvent } from '../../core/data/records';
import { isDesktop } from '../../core/page/desktop';
import { writeEventCache } from './eventCache';

const FRAME_MS = 16;

/** Writes the events of the open match to this device a moment after each change. */
export function createEventCacheKeeper(
  matchId: string | null,
  getEvents: () => MatchEvent[],
  onWritten: () => void,
) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isBehind = false;
  let lastWriteMs = 0;

  function write() {
    clearTimeout(timer);
    const startedAt = performance.now();
    isBehind = !writeEventCache(matchId, getEvents());
    lastWriteMs = performance.now() - startedAt;
    if (!isBehind) onWritten();
  }

  return {
    changed() {
      isBehind = true;
      clearTimeout(timer);
      // A long list takes longer than a frame. It is then written on leaving only: what would be missing
      // after a kill stands in the record of unsaved events, or has been stored.
      if (lastWriteMs < FRAME_MS) timer = setTimeout(write, isDesktop() ? 1200 : 500);
    },

    /** False when the device has no room for them. */
    catchUp(): boolean {
      if (isBehind) write();
      return !isBehind;
    },

    /** Others have written the cache: what was to be written is outdated. */
    replaced() {
      clearTimeout(timer);
      isBehind = false;
    },
  };
}

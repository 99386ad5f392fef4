import { clearOtherEventCaches, removeEventCache } from './eventCache';
import { type UnsavedEvent, writeUnsavedEvents } from './unsavedEvents';

/** A longer record takes too long to be written at each press. */
const SHORT_RECORD = 40;
const LEAST_DELAY_MS = 500;

/** By match: who left a match and opens it again must not have the new record overwritten by the old one. */
const owners = new Map<string, symbol>();

/** Writes what a match has not saved to this device, where it survives a restart. */
export function createUnsavedRecord(matchId: string, getWorks: () => Iterable<UnsavedEvent>) {
  const self = Symbol(matchId);
  let isWritten = true;
  /** Grows with the record, so that writing it takes a small part of the time only. */
  let delayMs = LEAST_DELAY_MS;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const isOwn = () => owners.get(matchId) === self;

  /** False when the device has no room for it. */
  function write(): boolean {
    clearTimeout(timer);
    timer = undefined;
    if (!isOwn()) return isWritten;
    const attempt = () => {
      const startedAt = performance.now();
      const hasRoom = writeUnsavedEvents(matchId, getWorks());
      delayMs = Math.max(LEAST_DELAY_MS, 40 * (performance.now() - startedAt));
      return hasRoom;
    };
    const waysToMakeRoom = [
      () => {},
      () => clearOtherEventCaches(matchId),
      // This match's own cache can be had again from its stored events; what is unsaved exists only here.
      () => removeEventCache(matchId),
    ];
    isWritten = waysToMakeRoom.some((makeRoom) => {
      makeRoom();
      return attempt();
    });
    return isWritten;
  }

  return {
    write,
    isOwn,
    /** The match was opened again, and whoever holds it now has read this record. */
    isTakenOver: () => isWritten && !isOwn(),

    /** From now on the match's record is this one. */
    claim: () => void owners.set(matchId, self),

    changed(count: number) {
      if (count <= SHORT_RECORD) write();
      else timer ??= setTimeout(write, delayMs);
    },

    /** Writes what still waits for its turn. */
    catchUp() {
      if (timer) write();
    },
  };
}

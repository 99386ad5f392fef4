import type { MatchEvent } from '../../core/data/records';
import { readJson, removeStored, writeStored } from '../../core/page/storage';
import { type EventField, pickFields } from './eventPatch';

/** Work on one event that the match's stored events have not confirmed. */
export interface UnsavedEvent {
  id: string;
  /** The event as it should be; null when it was removed. */
  event: MatchEvent | null;
  /** What was edited; "all" for an event that the stored events may not hold at all. */
  fields: 'all' | EventField[];
  /**
   * When it was handed to a store that may have lost it again, in ms. A stored row of that time or later has
   * taken it in; 0 lets any stored row win.
   */
  sentAt?: number;
}

export type UnsavedEvents = ReadonlyMap<string, UnsavedEvent>;

/** Work on an event that already had some waiting: nothing of the earlier may get lost. */
export function joinedWork(earlier: UnsavedEvent | undefined, work: UnsavedEvent): UnsavedEvent {
  if (!earlier || work.fields === 'all') return work;
  if (earlier.fields === 'all') return { ...work, fields: 'all' };
  return { ...work, fields: [...new Set([...earlier.fields, ...work.fields])] };
}

/** A stored event with the waiting work laid over it. */
export function withUnsavedWork(stored: MatchEvent, { event, fields }: UnsavedEvent): MatchEvent | null {
  return event && fields !== 'all' ? { ...stored, ...pickFields(event, fields) } : event;
}

const unsavedEventsKey = (matchId: string) => `zv_events_unsaved_${matchId}`;

// The record holds the events themselves, not only their ids: the cache of the whole list is written later,
// and what was pressed last would be missing there.
interface StoredRecord {
  changed: UnsavedEvent[];
  removed: UnsavedEvent[];
}

/** Null when there is no record. */
export function readUnsavedEvents(matchId: string): UnsavedEvent[] | null {
  const stored = readJson(unsavedEventsKey(matchId)) as Partial<StoredRecord> | null;
  if (!Array.isArray(stored?.changed) || !Array.isArray(stored.removed)) return null;
  return [...stored.changed, ...stored.removed];
}

/**
 * An old cache and an imported file come without a record: each of their events may be one that was never
 * stored.
 */
export const uncertainEvents = (events: MatchEvent[]): UnsavedEvent[] =>
  events.filter(({ id }) => id).map((event) => ({ id: event.id, event, fields: 'all', sentAt: 0 }));

export function writeUnsavedEvents(matchId: string, unsaved: Iterable<UnsavedEvent>): boolean {
  const works = [...unsaved];
  const record: StoredRecord = {
    changed: works.filter(({ event }) => event),
    removed: works.filter(({ event }) => !event),
  };
  return writeStored(unsavedEventsKey(matchId), JSON.stringify(record));
}

export const forgetUnsavedEvents = (matchId: string) => removeStored(unsavedEventsKey(matchId));

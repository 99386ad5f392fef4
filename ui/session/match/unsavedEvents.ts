import type { MatchEvent } from '../../core/data/records';
import { ifPageIsGone, PAGE_ID } from '../../core/page/openPages';
import { readJson, removeStored, storedKeys, writeStored } from '../../core/page/storage';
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

const PREFIX = 'zv_events_unsaved_';
/** Each tab writes its own record: as a whole, it would wipe what another has noted. */
const keyOf = (matchId: string, pageId = PAGE_ID) => `${PREFIX}${matchId}@${pageId}`;

interface RecordKey {
  key: string;
  matchId: string;
  /** Empty for a record from before there was one for each tab. */
  pageId: string;
}

const recordKeys = (): RecordKey[] =>
  storedKeys()
    .filter((key) => key.startsWith(PREFIX))
    .map((key) => {
      const [matchId = '', pageId = ''] = key.slice(PREFIX.length).split('@');
      return { key, matchId, pageId };
    });

const recordsOf = (wanted: string) => recordKeys().filter(({ matchId }) => matchId === wanted);

// The record holds the events themselves, not only their ids: the cache of the whole list is written later,
// and what was pressed last would be missing there.
interface StoredRecord {
  changed: UnsavedEvent[];
  removed: UnsavedEvent[];
}

function readRecord(key: string): UnsavedEvent[] | null {
  const stored = readJson(key) as Partial<StoredRecord> | null;
  if (!Array.isArray(stored?.changed) || !Array.isArray(stored.removed)) return null;
  return [...stored.changed, ...stored.removed];
}

/** Of all tabs, this one's last. Null when there is no record. */
export function readUnsavedEvents(matchId: string): UnsavedEvent[] | null {
  const own = keyOf(matchId);
  const keys = recordsOf(matchId).map(({ key }) => key);
  const records = [...keys.filter((key) => key !== own), own]
    .map(readRecord)
    .filter((record) => record !== null);
  return records.length > 0 ? records.flat() : null;
}

export const readOwnUnsavedEvents = (matchId: string) => readRecord(keyOf(matchId)) ?? [];

/** Matches that some tab, open or gone, has unsaved work for. */
export const matchesWithUnsavedEvents = (): string[] => [
  ...new Set(
    recordKeys()
      .filter(({ key }) => readRecord(key)?.length)
      .map(({ matchId }) => matchId),
  ),
];

/** Whether a tab that is gone has left work on the match. */
export async function hasHeritage(matchId: string): Promise<boolean> {
  let isLeft = false;
  for (const { key, pageId } of recordsOf(matchId)) {
    await ifPageIsGone(pageId, () => {
      isLeft ||= Boolean(readRecord(key)?.length);
    });
  }
  return isLeft;
}

/** Hands over what tabs that are gone have left. `take` answers whether it is safe with the heir. */
export async function inheritUnsavedEvents(
  matchId: string,
  take: (works: UnsavedEvent[]) => boolean,
): Promise<void> {
  for (const { key, pageId } of recordsOf(matchId)) {
    await ifPageIsGone(pageId, () => {
      const works = readRecord(key);
      if (!works || take(works)) removeStored(key);
    });
  }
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
  return writeStored(keyOf(matchId), JSON.stringify(record));
}

/** The records of all tabs. */
export function forgetUnsavedEvents(matchId: string) {
  for (const { key } of recordsOf(matchId)) removeStored(key);
}

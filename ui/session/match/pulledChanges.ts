import type { Match, MatchEvent, Player } from '../../core/data/records';
import { matchEventToRow } from '../../model/matchEventRows';
import type { EventChange } from './eventList';
import type { EventSaver } from './eventSaver';
import { type LoadedMatch, loadChanges } from './loadMatch';
import { type UnsavedEvents, withUnsavedWork } from './unsavedEvents';

type StoredAt = LoadedMatch['storedAt'];

interface PulledChangesOptions {
  matchId: string;
  saver: EventSaver;
  getEvents: () => readonly MatchEvent[];
  show: (changes: EventChange[], match: Match | null, players: Player[]) => void;
}

/**
 * What a synchronisation brings comes into the open match. That happens every few seconds while somebody tags, so
 * only the events that were written since the last reading are read whole, and only what differs is shown.
 */
export function createPulledChanges({ matchId, saver, getEvents, show }: PulledChangesOptions) {
  /** What the match shows was stored at these times; null while it is being loaded, which reads everything. */
  let lastRead: StoredAt | null = null;
  let isBehind = false;
  let isReading = false;

  async function read(since: StoredAt) {
    saver.loadBegins();
    const { match, players, events, storedAt } = await loadChanges(matchId, since);
    // A load has begun meanwhile, or the match was closed.
    if (lastRead !== since) return;
    lastRead = storedAt;
    // Neither the match nor an event: the account may not see them now. That deletes nothing.
    if (!match && events.length === 0 && !getEvents().some(({ id }) => storedAt(id) !== undefined)) return;
    const { work } = saver.loadEnds(storedAt);
    show(storedChanges(getEvents(), events, storedAt, work), match, players);
  }

  async function catchUp() {
    if (isReading) return;
    isReading = true;
    try {
      while (isBehind && lastRead) {
        isBehind = false;
        await read(lastRead);
      }
    } catch (error) {
      // The next synchronisation reads it too.
      console.warn('[MatchContext] pulled events not read', error);
    } finally {
      isReading = false;
    }
  }

  return {
    pulled() {
      isBehind = true;
      void catchUp();
    },
    /** Until the next load has ended nothing is taken in. */
    pause() {
      lastRead = null;
      isBehind = false;
    },
    /** The load may have read before a synchronisation that came during it. */
    loaded(storedAt: StoredAt) {
      lastRead = storedAt;
      void catchUp();
    },
  };
}

/** What the stored events, of which `read` are those written lately, change in the shown ones. */
function storedChanges(
  shown: readonly MatchEvent[],
  read: readonly MatchEvent[],
  storedAt: StoredAt,
  unsaved: UnsavedEvents,
): EventChange[] {
  const byId = new Map(shown.map((event) => [event.id, event]));
  const written = read.map((stored): EventChange => {
    const work = unsaved.get(stored.id);
    return {
      before: byId.get(stored.id) ?? null,
      after: work ? withUnsavedWork(stored, work) : stored,
    };
  });
  const gone = shown
    .filter(({ id }) => storedAt(id) === undefined && !unsaved.get(id)?.event)
    .map((before): EventChange => ({ before, after: null }));
  return [...written.filter(isChange), ...gone];
}

const isChange = ({ before, after }: EventChange) =>
  before && after ? textOf(before) !== textOf(after) : before !== after;

/** An own event comes back from the backend with its empty fields and the order in its sub-tags changed. */
function textOf(event: MatchEvent): string {
  const { sub_tags, ...row } = matchEventToRow(event, '', '');
  return JSON.stringify([row, sub_tags.map(({ category, value }) => [category, value])]);
}

import type { MatchEvent } from '../../core/data/records';

/** One event before and after a change; null where it does not exist. */
export interface EventChange {
  before: MatchEvent | null;
  after: MatchEvent | null;
}

export const changedId = ({ before, after }: EventChange): string => (after ?? before)!.id;

/** The list, sorted by time, after the changes. Of two tags at one moment the later press stands later. */
export function withChanges(events: readonly MatchEvent[], changes: readonly EventChange[]): MatchEvent[] {
  const next = new Map(changes.map((change) => [changedId(change), change.after]));
  const staying: MatchEvent[] = [];
  for (const event of events) {
    const changed = next.get(event.id);
    if (changed === undefined) staying.push(event);
    else if (changed?.timestamp === event.timestamp) {
      staying.push(changed);
      next.delete(event.id);
    }
  }
  const placed = [...next.values()].filter((event) => event !== null);
  return placed.length > 0 ? sortedByTime([...staying, ...placed]) : staying;
}

export const sortedByTime = (events: readonly MatchEvent[]): MatchEvent[] =>
  events.toSorted((a, b) => a.timestamp - b.timestamp);

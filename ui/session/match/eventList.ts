import type { MatchEvent } from '../../core/data/records';

/** Behind all events of the same time: of two tags at one moment the later press stands later. */
function placeOf(events: readonly MatchEvent[], timestamp: number): number {
  let low = 0;
  let high = events.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (events[middle]!.timestamp <= timestamp) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** The list, sorted by time, with the event in it; it replaces one of the same id. */
export function withEvent(events: readonly MatchEvent[], event: MatchEvent): MatchEvent[] {
  const index = events.findIndex(({ id }) => id === event.id);
  if (index >= 0 && events[index]!.timestamp === event.timestamp) return events.with(index, event);
  const others = index >= 0 ? events.toSpliced(index, 1) : events.slice();
  others.splice(placeOf(others, event.timestamp), 0, event);
  return others;
}

export const withoutEvent = (events: readonly MatchEvent[], id: string): MatchEvent[] =>
  events.filter((event) => event.id !== id);

export const sortedByTime = (events: readonly MatchEvent[]): MatchEvent[] =>
  events.toSorted((a, b) => a.timestamp - b.timestamp);

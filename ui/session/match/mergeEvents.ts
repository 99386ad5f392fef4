import type { MatchEvent } from '../../core/data/records';
import { sortedByTime } from './eventList';
import { type UnsavedEvents, withUnsavedWork } from './unsavedEvents';

/**
 * The events of the match after a load. `unsaved` is what was done here and may be missing in the stored
 * events; whatever else this device shows and the store does not hold was deleted on another one.
 */
export function mergeEvents(stored: readonly MatchEvent[], unsaved: UnsavedEvents): MatchEvent[] {
  const merged = new Map<string, MatchEvent>();
  for (const event of stored) {
    const work = unsaved.get(event.id);
    const current = work ? withUnsavedWork(event, work) : event;
    if (event.id && current) merged.set(event.id, current);
  }
  for (const { id, event, fields } of unsaved.values()) {
    if (event && fields === 'all' && !merged.has(id)) merged.set(id, event);
  }
  return sortedByTime([...merged.values()]);
}

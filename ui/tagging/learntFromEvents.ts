import type { MatchEvent } from '../core/data/records';
import { HALF_OPTIONS, isHalfStartMarker } from '../model/stats/halfMarkers';
import type { HalfByBoard } from './halvesAndStops/halfByBoard';

/**
 * The last half that was started on each board, for a device that opens the match for the first time. Times do not
 * tell: each video begins at 0.
 */
export function halvesOfEvents(events: readonly MatchEvent[]): HalfByBoard {
  const halves: Record<string, string> = {};
  const places: readonly string[] = HALF_OPTIONS;
  for (const { panelId, subTags } of events.filter(isHalfStartMarker)) {
    const half = subTags?.find(({ category }) => category === 'Half')?.value;
    if (panelId && half && places.indexOf(half) >= places.indexOf(halves[panelId] ?? ''))
      halves[panelId] = half;
  }
  return halves;
}

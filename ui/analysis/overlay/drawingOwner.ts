import type { MatchEvent } from '../../core/data/records';
import { eventClipWindow } from '../../model/clipWindow';
import type { Elements } from './canvasState';

const TOLERANCE_SECONDS = 0.25;

/** The event whose clip holds the first of these drawings; of several, the one that is nearest. */
export function drawingOwner(
  elements: Elements,
  events: readonly MatchEvent[],
  playhead: number,
): MatchEvent | undefined {
  if (elements.length === 0) return undefined;
  const starts = elements.flatMap(({ startTime }) => (Number.isFinite(startTime) ? [startTime!] : []));
  const time = starts.length > 0 ? Math.min(...starts) : playhead;
  const distanceTo = ({ timestamp }: MatchEvent) => Math.abs(timestamp - time);
  return events
    .filter((event) => {
      const { start, end } = eventClipWindow(event);
      return time >= start - TOLERANCE_SECONDS && time <= end + TOLERANCE_SECONDS;
    })
    .reduce<MatchEvent | undefined>(
      (nearest, event) => (nearest && distanceTo(nearest) <= distanceTo(event) ? nearest : event),
      undefined,
    );
}

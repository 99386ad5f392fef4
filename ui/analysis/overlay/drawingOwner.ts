import type { MatchEvent } from '../../core/data/records';
import type { DrawingElement } from '../../drawing/drawingElement';
import { eventClipWindow } from '../../model/clipWindow';

const TOLERANCE_SECONDS = 0.25;

/** What the player showed when something was drawn. */
export interface Shown {
  playhead: number;
  /** The event whose clip was played last. */
  playedId: string | undefined;
}

/** The event on whose clip this was drawn: of several, the one that was played last, else the nearest. */
export function drawingOwner(
  { startTime }: DrawingElement,
  events: readonly MatchEvent[],
  { playhead, playedId }: Shown,
): MatchEvent | undefined {
  const time = Number.isFinite(startTime) ? startTime! : playhead;
  const distanceTo = ({ id, timestamp }: MatchEvent) => (id === playedId ? -1 : Math.abs(timestamp - time));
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

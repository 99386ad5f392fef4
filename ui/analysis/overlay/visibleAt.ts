import type { DrawingElement } from '../../drawing/drawingElement';
import { followTrackEndTime, followTrackStartTime } from '../../drawing/follow/applyFollowTracks';
import { DRAWING_FPS } from '../../drawing/timing';
import type { Elements } from './canvasState';
import { isRevealing, type Reveals, startOf } from './reveal';

const FRAME_SECONDS = 1 / DRAWING_FPS;
const AFTER_REVEAL_SECONDS = 0.35;
/** Without it rounding hides a mark on one neighbouring frame in nine. */
const ROUNDING_SECONDS = 0.001;

/** From its first frame to the last one on which its players are followed. */
function isFollowing(element: DrawingElement, time: number): boolean {
  const end = followTrackEndTime(element);
  if (end === null) return false;
  const first = Math.min(startOf(element), followTrackStartTime(element)!);
  const reach = FRAME_SECONDS + ROUNDING_SECONDS;
  return time >= first - reach && time <= end + reach;
}

/**
 * Drawings show around the frame on which they were made, as long as they sketch themselves in, and while they follow
 * players.
 */
export function visibleAt(
  elements: Elements,
  time: number,
  reveals: Reveals,
  nowMs: number,
): DrawingElement[] {
  return elements.filter((element) => {
    const reach = reveals.shown.has(element.id) ? AFTER_REVEAL_SECONDS : FRAME_SECONDS;
    return (
      Math.abs(time - startOf(element)) <= reach + ROUNDING_SECONDS ||
      isRevealing(element, reveals, nowMs, 80) ||
      isFollowing(element, time)
    );
  });
}

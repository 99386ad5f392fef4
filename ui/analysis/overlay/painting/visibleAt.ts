import type { DrawingElement } from '../../../drawing/drawingElement';
import { followingAt, isLostAt } from '../../../drawing/follow/followingAt';
import { DRAWING_FPS } from '../../../drawing/timing';
import type { Elements } from '../canvasState';
import { isRevealing, type Reveals, startOf } from './reveal';

const FRAME_SECONDS = 1 / DRAWING_FPS;
const AFTER_REVEAL_SECONDS = 0.35;
/** Without it rounding hides a mark on one neighbouring frame in nine. */
const ROUNDING_SECONDS = 0.001;

/**
 * Drawings show around the frame on which they were made, as long as they sketch themselves in, and while they follow
 * players. Those whose player was lost can stay a little longer, to be dragged onto him.
 */
export function visibleAt(
  elements: Elements,
  time: number,
  reveals: Reveals,
  nowMs: number,
  showsLost = false,
): DrawingElement[] {
  const following = followingAt(elements, time);
  return elements.filter((element) => {
    const reach = reveals.shown.has(element.id) ? AFTER_REVEAL_SECONDS : FRAME_SECONDS;
    return (
      Math.abs(time - startOf(element)) <= reach + ROUNDING_SECONDS ||
      isRevealing(element, reveals, nowMs, 80) ||
      following.has(element.id) ||
      (showsLost && isLostAt(element, time))
    );
  });
}

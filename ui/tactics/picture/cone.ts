/*
 * Computes a player's field of view in board units, as a closed path and as the points where
 * handles sit, so both agree.
 */
import type { Point } from '../../drawing/drawingElement';
import { along, radians } from '../../drawing/geometry/plane';
import { type BoardPlayer, VISION_RANGE, VISION_SPREAD } from '../board';

/** What a player sees: the slice, and the places by which it is taken. */
export function visionCone(player: BoardPlayer): { path: string; tip: Point; edges: [Point, Point] } {
  const { x, y, visionAngle = 0, visionRange: range = VISION_RANGE, visionSpread = VISION_SPREAD } = player;
  const at = (degrees: number) => along(player, radians(degrees), range);
  const [start, end] = [at(visionAngle - visionSpread / 2), at(visionAngle + visionSpread / 2)];
  // Between two edges an arc can run the short or the long way. A spread of 240 needs the long
  // one; without the flag 120 degrees would be drawn.
  const isLarge = visionSpread > 180 ? 1 : 0;
  return {
    path: `M ${x} ${y} L ${start.x} ${start.y} A ${range} ${range} 0 ${isLarge} 1 ${end.x} ${end.y} Z`,
    tip: at(visionAngle),
    edges: [start, end],
  };
}

import type { DrawingElement, ElementPoint, Point } from '../drawingElement';
import { clamp } from '../geometry/plane';

type TimedPoint = ElementPoint & { t: number };

/** Where the player stands whom this element marks, at a second of the video. */
export function trackElementPositionAt(element: DrawingElement, time: number): Point {
  const { x = 0, y = 0, width, height, points } = element;
  if (points?.length) return positionOnPath(points, time);
  return element.x != null && width != null && height != null
    ? { x: x + width / 2, y: y + height / 2 }
    : { x, y };
}

function positionOnPath(points: readonly ElementPoint[], time: number): Point {
  const timed = points
    .filter((point): point is TimedPoint => typeof point.t === 'number')
    .sort((a, b) => a.t - b.t);
  if (timed.length < 2) return points.at(-1)!;
  const next = timed.findIndex((point) => point.t >= time);
  if (next <= 0) return next === 0 ? timed[0]! : timed.at(-1)!;
  const from = timed[next - 1]!;
  const to = timed[next]!;
  const part = clamp((time - from.t) / (to.t - from.t), 0, 1);
  return { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
}

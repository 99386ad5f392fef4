/*
 * Works out where a player is at a given second, from a drawn element or from a recorded track.
 * Elements may carry times on their points, and between these the position runs in a straight
 * line. Tracks are searched by halving and smoothed with a curve through four neighbouring points.
 * Before the first time and after the last, both stay at the end point.
 */
import type { DrawingElement, ElementPoint, FollowTrack, Point } from '../drawingElement';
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
  // Filtering makes a new array, so sorting leaves the element's own points in their order.
  const timed = points
    .filter((point): point is TimedPoint => typeof point.t === 'number')
    .sort((a, b) => a.t - b.t);
  if (timed.length < 2) return points.at(-1)!;
  const next = timed.findIndex((point) => point.t >= time);
  // No later point gives -1, hence the last one. Beyond this line from.t < time <= to.t holds, so
  // the division below can't be by zero.
  if (next <= 0) return next === 0 ? timed[0]! : timed.at(-1)!;
  const from = timed[next - 1]!;
  const to = timed[next]!;
  const part = clamp((time - from.t) / (to.t - from.t), 0, 1);
  return { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
}

/** A smooth curve from b to c, by the points before and after them. */
export const catmullRom = (a: number, b: number, c: number, d: number, part: number): number =>
  0.5 *
  (2 * b + (c - a) * part + (2 * a - 5 * b + 4 * c - d) * part ** 2 + (3 * b - a - 3 * c + d) * part ** 3);

/** Where a followed anchor is at a second of the video. */
export function followTrackPositionAt({ points }: FollowTrack, time: number): Point | null {
  const first = points?.[0];
  if (!first) return null;
  const last = points.at(-1)!;
  if (time <= first.t) return first;
  if (time >= last.t) return last;
  // Needs points in order of time. The loop keeps points[before].t <= time < points[after].t until
  // the two are neighbours.
  let before = 0;
  let after = points.length - 1;
  while (after - before > 1) {
    const half = (before + after) >> 1;
    if (points[half]!.t <= time) before = half;
    else after = half;
  }
  const [b, c] = [points[before]!, points[after]!];
  // At either end of the track the missing neighbour is replaced by the end point itself. With x
  // of 0, 10 and 20, halfway along the first stretch gives 4.375, not 5.
  const [a, d] = [points[before - 1] ?? b, points[after + 1] ?? c];
  const part = (time - b.t) / Math.max(1e-6, c.t - b.t);
  return { x: catmullRom(a.x, b.x, c.x, d.x, part), y: catmullRom(a.y, b.y, c.y, d.y, part) };
}

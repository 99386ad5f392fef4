/*
 * Plane geometry on points in pixels, shared by the bounds, handles and rings. Angles are in
 * radians, measured from the x axis, and grow clockwise on screen because y points down; `degrees`
 * and `radians` convert at the edges.
 */
import { clamp } from '../../core/clamp';
import type { Point } from '../drawingElement';

export { clamp };

export const distance = (a: Point, b: Point) => Math.hypot(b.x - a.x, b.y - a.y);
export const angleTo = (a: Point, b: Point) => Math.atan2(b.y - a.y, b.x - a.x);
export const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

/** The point that lies `length` pixels from `from`, in the direction of `angle` (radians). */
export const along = (from: Point, angle: number, length: number): Point => ({
  x: from.x + Math.cos(angle) * length,
  y: from.y + Math.sin(angle) * length,
});

export const degrees = (radians: number) => (radians * 180) / Math.PI;
export const radians = (degrees: number) => (degrees * Math.PI) / 180;

/**
 * The mean of the corners, not the centre of the area. An empty list gives NaN.
 */
export const meanPoint = (points: readonly Point[]): Point => ({
  x: points.reduce((sum, point) => sum + point.x, 0) / points.length,
  y: points.reduce((sum, point) => sum + point.y, 0) / points.length,
});

export function polylineLength(points: readonly Point[]): number {
  let length = 0;
  for (let i = 1; i < points.length; i++) length += distance(points[i - 1]!, points[i]!);
  return length;
}

/** To the nearest point of the line between `a` and `b`. */
export function pointToSegmentDistance(point: Point, a: Point, b: Point): number {
  // The squared length, which saves a root.
  const length = (b.x - a.x) ** 2 + (b.y - a.y) ** 2;
  // Points that nearly coincide count as one, which avoids dividing by zero. Clamping keeps the
  // nearest point between the ends.
  const part =
    length < 1e-8 ? 0 : clamp(((point.x - a.x) * (b.x - a.x) + (point.y - a.y) * (b.y - a.y)) / length, 0, 1);
  return distance(point, { x: a.x + (b.x - a.x) * part, y: a.y + (b.y - a.y) * part });
}

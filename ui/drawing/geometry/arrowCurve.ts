import type { DrawingElement, Point } from '../drawingElement';
import { factsOf } from '../kinds';
import { clamp, middle } from './plane';

/** An arrow between two points, which the user can bend. */
export const isTwoPointArrow = (element: DrawingElement) =>
  factsOf(element.tool).canBend === true &&
  element.x != null &&
  element.endX != null &&
  element.width == null;

/** Where an arrow bends to, from the user's hand or by its kind: its curve runs towards this point. */
export const arrowControlPoint = (element: DrawingElement): Point =>
  element.bendX != null && element.bendY != null
    ? { x: element.bendX, y: element.bendY }
    : defaultArrowControlPoint(element);

/** Curved arrows bend to the right of their way, and long balls up the picture, over the line on the ground. */
export function defaultArrowControlPoint(element: DrawingElement): Point {
  const { x = 0, y = 0 } = element;
  const { endX = x, endY = y } = element;
  const center = middle({ x, y }, { x: endX, y: endY });
  const length = Math.hypot(endX - x, endY - y) || 1;
  const aside = (by: number) => ({
    x: center.x - ((endY - y) / length) * by,
    y: center.y + ((endX - x) / length) * by,
  });
  if (element.tool === 'arrow-curved') return aside(60);
  if (element.tool === 'lob-arrow') {
    const high = clamp(0.32 * length, 70, 170);
    return aside(endX > x ? -high : high);
  }
  if (element.tool === 'arrow-return') return { x: center.x, y: Math.min(y, endY) - 80 };
  return center;
}

export const quadraticBezierPoint = (start: Point, control: Point, end: Point, t: number): Point => ({
  x: (1 - t) ** 2 * start.x + 2 * (1 - t) * t * control.x + t ** 2 * end.x,
  y: (1 - t) ** 2 * start.y + 2 * (1 - t) * t * control.y + t ** 2 * end.y,
});

export const quadraticTangentAngle = (start: Point, control: Point, end: Point, t: number) =>
  Math.atan2(
    (1 - t) * (control.y - start.y) + t * (end.y - control.y),
    (1 - t) * (control.x - start.x) + t * (end.x - control.x),
  );

export function quadraticCurveLength(start: Point, control: Point, end: Point, steps = 24): number {
  let length = 0;
  let last = start;
  for (let i = 1; i <= steps; i++) {
    const next = quadraticBezierPoint(start, control, end, i / steps);
    length += Math.hypot(next.x - last.x, next.y - last.y);
    last = next;
  }
  return length;
}

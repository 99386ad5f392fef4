/*
 * Works out the upright box that an element covers and the centre it turns about, both in stored
 * coordinates, before any rotation. elementBounds tries the special shapes first, then a box, two
 * ends and a point list, and falls back to a square around the position. boundsOf reduces corners
 * to a box, so a negative width or height still comes out with x1 left of x2 and y1 above y2.
 * turnWith leads from stored to seen positions, about elementCenter and not the middle of the
 * bounds.
 */
import type { DrawingElement, Point } from '../drawingElement';
import { along, angleTo, distance, radians } from './plane';
import { isBeam, magnifierCircle, playerBeamHeight, seenRing } from './ringEllipse';

export interface ElementBounds {
  x1: number;
  y1: number;
  x2: number;
  y2: number;
  width: number;
  height: number;
}

/** The centre about which an element turns and stretches. */
export function elementCenter(element: DrawingElement): Point {
  const { x, y = 0, width, height, endX, endY, points } = element;
  if (x != null && width != null && height != null) return { x: x + width / 2, y: y + height / 2 };
  if (x != null && endX != null && endY != null) return { x: (x + endX) / 2, y: (y + endY) / 2 };
  if (points?.length) {
    const box = boundsOf(points);
    return { x: (box.x1 + box.x2) / 2, y: (box.y1 + box.y2) / 2 };
  }
  return { x: x ?? 0, y };
}

/** Where a point of an element is seen, which may be turned; with the negative angle, from there back to where it is stored. */
export function turnWith(element: DrawingElement, point: Point, rotation = element.rotation ?? 0): Point {
  if (!rotation) return point;
  const center = elementCenter(element);
  // The distance to the centre stays and only the angle changes. As y grows downwards, a positive
  // rotation turns clockwise.
  return along(center, angleTo(center, point) + radians(rotation), distance(center, point));
}

export function elementBounds(element: DrawingElement): ElementBounds {
  const { tool, x, y = 0, width, height, endX, endY, points, radius } = element;
  if (x != null) {
    const lens = magnifierCircle(element);
    if (lens) return around(lens.cx, lens.cy, lens.r, lens.r);
    const ring = seenRing(element);
    if (ring && isBeam(element)) {
      // With y at 900 and no height, the beam is max(900 + 120, 756) = 1020 tall, so its top lies
      // at -120, above the canvas.
      const beam = playerBeamHeight(y, Math.max(Math.abs(height ?? 0), 720));
      return bounds(x - ring.rx, y - beam, x + ring.rx, y + ring.ry);
    }
    if (ring) return around(ring.cx, ring.cy, ring.rx, ring.ry);
    if (tool === 'move-player' && endX != null) {
      const halfWidth = (element.spriteW ?? 96) / 2;
      const tall = element.spriteH ?? 148;
      const bodyAt = (px: number, py: number) => [
        { x: px - halfWidth, y: py - 0.72 * tall },
        { x: px + halfWidth, y: py + 0.28 * tall },
      ];
      return boundsOf([...bodyAt(x, y), ...bodyAt(endX, endY ?? y)]);
    }
    if (width != null && height != null) {
      return boundsOf([
        { x, y },
        { x: x + width, y: y + height },
      ]);
    }
    if (endX != null && endY != null) {
      return boundsOf([
        { x, y },
        { x: endX, y: endY },
      ]);
    }
  }
  if (points?.length) return boundsOf(points);
  // A radius of up to 16, or none, gives half a side of 16; above that, half a side is the radius
  // itself.
  const half = Math.max(32, 2 * (radius ?? 16)) / 2;
  return around(x ?? 0, y, half, half);
}

export function boundsOf(points: readonly Point[]): ElementBounds {
  // The first point replaces these. An empty list would leave them infinite, so callers here pass
  // at least one point.
  let [x1, y1, x2, y2] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY, -Infinity, -Infinity];
  for (const { x, y } of points) {
    x1 = Math.min(x1, x);
    y1 = Math.min(y1, y);
    x2 = Math.max(x2, x);
    y2 = Math.max(y2, y);
  }
  return bounds(x1, y1, x2, y2);
}

const bounds = (x1: number, y1: number, x2: number, y2: number) => ({
  x1,
  y1,
  x2,
  y2,
  width: x2 - x1,
  height: y2 - y1,
});

const around = (cx: number, cy: number, rx: number, ry: number) => bounds(cx - rx, cy - ry, cx + rx, cy + ry);

import type { DrawingElement } from '../drawingElement';

/** The element moved by this many pixels, with all of its points. */
export function translateElement(element: DrawingElement, dx: number, dy: number): DrawingElement {
  const moved = { ...element };
  for (const key of ['x', 'endX', 'bendX', 'offsetX'] as const) {
    if (moved[key] != null) moved[key] += dx;
  }
  for (const key of ['y', 'endY', 'bendY', 'offsetY'] as const) {
    if (moved[key] != null) moved[key] += dy;
  }
  if (moved.points)
    moved.points = moved.points.map((point) => ({ ...point, x: point.x + dx, y: point.y + dy }));
  return moved;
}

/*
 * Finds where the handles of an element are seen. unturnedHandles picks a set by tactical form,
 * tool and the fields present, and places it in stored coordinates; elementHandles then turns each
 * handle with the element. Order matters within a set, as the first hit wins: a rotate handle
 * comes last wherever there is one. Box handles come from elementBounds, so they frame a ring or
 * beam as it is seen, not its stored radius.
 */
import type { DrawingElement, Point } from '../drawingElement';
import { tacticalForm } from '../tacticalKinds';
import { arrowControlPoint, isTwoPointArrow } from './arrowCurve';
import { elementBounds, turnWith } from './elementBounds';
import { along, angleTo, distance, middle, radians } from './plane';

type BoxHandleKey = 'nw' | 'n' | 'ne' | 'e' | 'se' | 's' | 'sw' | 'w';
export type HandleKey =
  | BoxHandleKey
  | 'rotate'
  | 'start'
  | 'middle'
  | 'end'
  | 'cone-tip'
  | 'cone-left'
  | 'cone-right'
  | `point-${number}`;

export interface EditHandle extends Point {
  key: HandleKey;
}

/** The points by which a selected element is reshaped. The first one under the pointer is the one that is meant. */
export const elementHandles = (element: DrawingElement): EditHandle[] =>
  unturnedHandles(element).map((handle) => ({ ...handle, ...turnWith(element, handle) }));

function unturnedHandles(element: DrawingElement): EditHandle[] {
  const { tool, x, y = 0, endX, endY, points } = element;
  const form = tacticalForm(tool);
  if (form === 'token') return [];
  // Chains and areas of the tactics layer change by their points alone and get no rotate handle.
  // Without points they go on to the cases below.
  if ((form === 'chain' || form === 'area') && points) return pointHandles(points);
  if (x != null && endX != null && endY != null) {
    const start = { x, y };
    const end = { x: endX, y: endY };
    if (form === 'line') return lineHandles(start, middle(start, end), end);
    if (tool === 'vision-cone') return coneHandles(start, end, element.fov);
  }
  const rotate = rotateHandle(element);
  if (tool === 'connect-nodes' && points) return [...pointHandles(points), rotate];
  // An element that has a width gets box handles, even if it also has an end. A missing endY means
  // a level line.
  if (x != null && endX != null && element.width == null) {
    const start = { x, y };
    const end = { x: endX, y: endY ?? y };
    const center = isTwoPointArrow(element) ? arrowControlPoint(element) : middle(start, end);
    return [...lineHandles(start, center, end), rotate];
  }
  return [...boxHandles(element), rotate];
}

/**
 * The number in the key is the index in `points`, so it fits only while that list keeps its order.
 */
const pointHandles = (points: readonly Point[]): EditHandle[] =>
  points.map(({ x, y }, i) => ({ key: `point-${i}`, x, y }));

const lineHandles = (start: Point, center: Point, end: Point): EditHandle[] => [
  { key: 'start', ...start },
  { key: 'middle', ...center },
  { key: 'end', ...end },
];

function coneHandles(apex: Point, tip: Point, fov = 60): EditHandle[] {
  const heading = angleTo(apex, tip);
  const length = distance(apex, tip);
  // `fov` is the whole opening in degrees; half of it lies on either side of the heading.
  const half = radians(fov) / 2;
  return [
    { key: 'start', ...apex },
    { key: 'cone-tip', ...tip },
    { key: 'cone-left', ...along(apex, heading - half, length) },
    { key: 'cone-right', ...along(apex, heading + half, length) },
    { key: 'rotate', ...along(apex, heading, length + 36) },
  ];
}

function rotateHandle(element: DrawingElement): EditHandle {
  const { x1, x2, y1 } = elementBounds(element);
  // Above the top edge before turning; for a box turned by 90 degrees, turnWith brings it to the
  // right side.
  return { key: 'rotate', x: (x1 + x2) / 2, y: y1 - 32 };
}

function boxHandles(element: DrawingElement): EditHandle[] {
  const { x1, y1, x2, y2 } = elementBounds(element);
  const cx = (x1 + x2) / 2;
  const cy = (y1 + y2) / 2;
  return [
    { key: 'nw', x: x1, y: y1 },
    { key: 'n', x: cx, y: y1 },
    { key: 'ne', x: x2, y: y1 },
    { key: 'e', x: x2, y: cy },
    { key: 'se', x: x2, y: y2 },
    { key: 's', x: cx, y: y2 },
    { key: 'sw', x: x1, y: y2 },
    { key: 'w', x: x1, y: cy },
  ];
}

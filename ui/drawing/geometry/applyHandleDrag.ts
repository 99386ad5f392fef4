/*
 * Turns the drag of a handle into a changed copy of the element. A turned element is handled in
 * its own unturned axes and then shifted back into place. Cones, single points, rotation, arrow
 * bends and line ends have their own rules; other handles move the edges of the bounding box, and
 * the element is fitted into the result according to its kind.
 */
import type { DrawingElement, Point } from '../drawingElement';
import { isTwoPointArrow } from './arrowCurve';
import { type ElementBounds, elementBounds, elementCenter, turnWith } from './elementBounds';
import type { HandleKey } from './elementHandles';
import { along, angleTo, clamp, degrees, distance } from './plane';
import { isBeam, playerBeamHeight, seenRing } from './ringEllipse';
import { translateElement } from './translateElement';

/**
 * The element after one of its handles was dragged from (startX, startY) to (px, py). Give it the element as it was when
 * the drag began, not the result of the step before.
 */
export function applyHandleDrag(
  element: DrawingElement,
  handleKey: HandleKey,
  px: number,
  py: number,
  startX: number,
  startY: number,
): DrawingElement {
  const { rotation, tool } = element;
  const pointer = { x: px, y: py };
  const start = { x: startX, y: startY };
  // Rotation is measured from the pointer as seen, so that handle skips the unturning. A cone is
  // aimed by its tip instead, which is stored in unturned coordinates.
  if (!rotation || (handleKey === 'rotate' && tool !== 'vision-cone')) {
    return dragHandle(element, handleKey, pointer, start);
  }
  const unturned = (point: Point) => turnWith(element, point, -rotation);
  const next = dragHandle(element, handleKey, unturned(pointer), unturned(start));
  // It turns about another centre now: what was not dragged stays where it is seen.
  const center = elementCenter(next);
  // Where the new centre appears when turned about the old one. For a 100 by 50 box at the origin,
  // turned by 90 degrees and widened to 120 at its right edge, the centre goes from (50, 25) to
  // (60, 25) but is seen at (50, 35). The shift of (-10, 10) keeps the opposite edge still.
  const seen = turnWith(element, center);
  return translateElement(next, seen.x - center.x, seen.y - center.y);
}

function dragHandle(
  element: DrawingElement,
  handleKey: HandleKey,
  pointer: Point,
  start: Point,
): DrawingElement {
  // Null means that the cone has no rule for this handle or lacks a coordinate; the general rules
  // below then apply.
  const cone = element.tool === 'vision-cone' ? dragCone(element, handleKey, pointer) : null;
  if (cone) return cone;
  if (handleKey.startsWith('point-') && element.points) {
    const index = Number(handleKey.slice('point-'.length));
    return { ...element, points: element.points.map((p, i) => (i === index ? { ...p, ...pointer } : p)) };
  }
  if (handleKey === 'rotate') {
    // The 90 degrees make a pointer straight above the centre mean no rotation.
    return { ...element, rotation: Math.round(degrees(angleTo(elementCenter(element), pointer)) + 90) };
  }
  // An arrow takes the pointer itself as its bend, while anything else moves by the way since the
  // drag began. Only this move uses the start point.
  if (handleKey === 'middle') {
    return isTwoPointArrow(element)
      ? { ...element, bendX: pointer.x, bendY: pointer.y }
      : translateElement(element, pointer.x - start.x, pointer.y - start.y);
  }
  if (element.x != null && element.endX != null && element.width == null) {
    if (handleKey === 'start') return { ...element, ...pointer };
    if (handleKey === 'end') return { ...element, endX: pointer.x, endY: pointer.y };
  }
  return fitToBox(element, draggedBox(elementBounds(element), handleKey, pointer));
}

type Box = [x1: number, y1: number, x2: number, y2: number];

const SMALLEST_SIDE = 4;

/** An edge stops before the one across; a corner goes beyond it and turns the box over. */
function draggedBox({ x1, y1, x2, y2 }: ElementBounds, key: HandleKey, pointer: Point): Box {
  // With the lower edge at 100 and the pointer at 120, the upper edge stops at 96.
  if (key === 'n') return [x1, Math.min(pointer.y, y2 - SMALLEST_SIDE), x2, y2];
  if (key === 's') return [x1, y1, x2, Math.max(pointer.y, y1 + SMALLEST_SIDE)];
  if (key === 'w') return [Math.min(pointer.x, x2 - SMALLEST_SIDE), y1, x2, y2];
  if (key === 'e') return [x1, y1, Math.max(pointer.x, x1 + SMALLEST_SIDE), y2];
  // The corner across stays fixed. Sorting the two values afterwards keeps x1 <= x2 and y1 <= y2
  // even when the pointer has passed it.
  const fixedX = key === 'nw' || key === 'sw' ? x2 : x1;
  const fixedY = key === 'nw' || key === 'ne' ? y2 : y1;
  return [
    Math.min(fixedX, pointer.x),
    Math.min(fixedY, pointer.y),
    Math.max(fixedX, pointer.x),
    Math.max(fixedY, pointer.y),
  ];
}

function fitToBox(element: DrawingElement, [x1, y1, x2, y2]: Box): DrawingElement {
  const old = elementBounds(element);
  const width = Math.max(1, x2 - x1);
  const height = Math.max(1, y2 - y1);
  const center = { x: (x1 + x2) / 2, y: (y1 + y2) / 2 };
  // Rings are seen larger than they are stored.
  const ringRadius = (usual: number) => ((element.radius || usual) * width) / Math.max(1, old.width);
  // The lower edge of the box is where the ring should end, so y lies above it by the ring's seen
  // vertical radius. That radius has to come from the new element, and the height in turn from the
  // new y.
  if (isBeam(element)) {
    const next = { ...element, x: center.x, radius: clamp(ringRadius(42), 16, 120) };
    const y = y2 - seenRing(next)!.ry;
    return { ...next, y, height: -playerBeamHeight(y) };
  }
  if (element.tool === 'highlight-player') {
    return { ...element, ...center, radius: Math.max(12, ringRadius(48)) };
  }
  if (element.tool === 'magnifier') {
    // The shorter side decides: a box of 100 by 60 gives a radius of 30.
    return round(element, center, Math.max(24, Math.min(220, width / 2, height / 2)));
  }
  if (element.tool === 'circle' && element.radius != null && !element.width && !element.height) {
    return round(element, center, clamp(ringRadius(52), 14, 160));
  }
  // Points keep their relative place in the box, and other fields such as times survive. If the
  // box grows from 0–100 to 0–150, x 40 becomes 60. The minimum of 1 avoids dividing by zero for a
  // flat line.
  if (element.points) {
    const scaleX = width / Math.max(1, old.width);
    const scaleY = height / Math.max(1, old.height);
    const moved = (point: Point) => ({
      x: x1 + (point.x - old.x1) * scaleX,
      y: y1 + (point.y - old.y1) * scaleY,
    });
    return { ...element, points: element.points.map((point) => ({ ...point, ...moved(point) })) };
  }
  if (element.x != null && element.width != null && element.height != null) {
    return { ...element, x: x1, y: y1, width: x2 - x1, height: y2 - y1 };
  }
  // Without a size to change, the element only moves to the centre of the box.
  return { ...element, ...center };
}

function round(element: DrawingElement, center: Point, radius: number): DrawingElement {
  // Width and height are dropped because a circle that has either is no longer resized by its
  // radius.
  const { width: _width, height: _height, ...rest } = element;
  return { ...rest, ...center, radius };
}

function dragCone(element: DrawingElement, key: HandleKey, pointer: Point): DrawingElement | null {
  const { x, y, endX, endY } = element;
  if (x == null || y == null || endX == null || endY == null) return null;
  const apex = { x, y };
  const tip = { x: endX, y: endY };
  const tipAt = (at: Point) => ({ ...element, endX: at.x, endY: at.y });
  if (key === 'cone-tip') return tipAt(pointer);
  if (key === 'rotate') return tipAt(along(apex, angleTo(apex, pointer), distance(apex, tip)));
  if (key === 'start') {
    // Moving the apex takes the tip along by the same amount, so direction and length stay.
    return { ...element, ...pointer, endX: endX + pointer.x - x, endY: endY + pointer.y - y };
  }
  if (key !== 'cone-left' && key !== 'cone-right') return null;
  const off = degrees(angleTo(apex, pointer) - angleTo(apex, tip));
  // Brings the difference into -180 up to 180. With the tip at -170 degrees and the pointer at
  // 170, 340 becomes -20, and the cone opens to 40, as both sides spread equally from its axis.
  // The second remainder is needed because % keeps a negative sign.
  const turned = ((((off + 180) % 360) + 360) % 360) - 180;
  return { ...element, fov: clamp(2 * Math.abs(turned), 8, 170) };
}

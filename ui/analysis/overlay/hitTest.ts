/*
 * Finds what lies under a point of the canvas: an element, a handle of a selected element, or a
 * single player of a link. Elements are stored at one place but may be seen at another, so a query
 * first places them for the given time and then tests them shape by shape. Lists are searched from
 * the end, so that a later element wins over an earlier one. Callers of elementAtPoint and
 * handleAtPoint get the stored element back, found again by its id, and a grip also carries the
 * distance between the stored and the seen handle.
 */
import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { partsInSight } from '../../drawing/follow/partsInSight';
import { placeElements } from '../../drawing/follow/placeElements';
import { trackElementPositionAt } from '../../drawing/follow/trackPosition';
import { arrowControlPoint, isTwoPointArrow, quadraticBezierPoint } from '../../drawing/geometry/arrowCurve';
import { isClosedShape } from '../../drawing/geometry/closedShape';
import { turnWith } from '../../drawing/geometry/elementBounds';
import { elementHandles, type HandleKey } from '../../drawing/geometry/elementHandles';
import { clamp, distance, pointToSegmentDistance } from '../../drawing/geometry/plane';
import {
  beamRadius,
  isBeam,
  magnifierCircle,
  nodeRadius,
  perspectiveRingRadii,
  playerBeamHeight,
  type RingEllipse,
  seenRing,
} from '../../drawing/geometry/ringEllipse';
import { translateElement } from '../../drawing/geometry/translateElement';
import { isTacticalToken, tacticalForm } from '../../drawing/tacticalKinds';
import { CANVAS_HEIGHT } from '../tools/canvasSize';
import { type CanvasState, type Elements, isSelected } from './canvasState';

/**
 * Measured on the canvas, not on the screen; it widens most of the tests below.
 */
const NEAR_PX = 12;
const HANDLE_PX = 14;
/**
 * Keeps handles within reach on a canvas that is shown small: at 3 canvas units per screen pixel
 * the reach is 8 * 3 = 24. Up to 1.75 units per pixel, HANDLE_PX is the larger one.
 */
const HANDLE_SCREEN_PX = 8;

/** How far a point lies from the centre of an ellipse: 1 is on its line. */
const inEllipse = (point: Point, cx: number, cy: number, rx: number, ry: number) =>
  Math.hypot((point.x - cx) / Math.max(1, rx), (point.y - cy) / Math.max(1, ry));

/**
 * Counts the edges that lie to the right of the point; an odd number means inside. In a square
 * from 0 to 10, the point (5, 5) meets only the edge at x = 10, so it is inside.
 */
const isWithin = (point: Point, corners: readonly Point[]) =>
  corners.reduce((inside, a, index) => {
    const b = corners[(index + 1) % corners.length]!;
    // An edge counts only if one end is below the point and the other is not. A corner shared by
    // two edges is thus not counted twice, and a level edge drops out before the division by b.y -
    // a.y, which would be zero.
    const crosses =
      a.y > point.y !== b.y > point.y && point.x < ((b.x - a.x) * (point.y - a.y)) / (b.y - a.y) + a.x;
    return crosses ? !inside : inside;
  }, false);

/**
 * An element that names itself as its track counts as unbound, as does one whose track is no
 * longer in the list.
 */
const trackOf = ({ id, boundTrackId }: DrawingElement, elements: Elements) =>
  boundTrackId && boundTrackId !== id ? elements.find((other) => other.id === boundTrackId) : undefined;

/** The element where it is seen: one that is bound to another moves with it. */
export function placedElement(element: DrawingElement, elements: Elements, time: number): DrawingElement {
  const track = trackOf(element, elements);
  if (!track || element.width != null) return element;
  const anchor = trackElementPositionAt(track, time);
  const { x = anchor.x, y = anchor.y, offsetX = 0, offsetY = 0 } = element;
  // Moves the element to the anchor plus its offset: with the anchor at 300, an offset of 10 and a
  // stored x of 250, the shift is 60 and it stands at 310.
  const placed = translateElement(element, anchor.x + offsetX - x, anchor.y + offsetY - y);
  // Keeps the offsets as they were stored, so that placing the element again starts from the same
  // distance to its anchor.
  return { ...placed, offsetX: element.offsetX, offsetY: element.offsetY };
}

/** Where marks on the grass are seen, and a little around. */
const hitsRing = (point: Point, { cx, cy, rx, ry }: RingEllipse) => inEllipse(point, cx, cy, rx, ry) <= 1.15;

/**
 * The beam rises from its foot at y towards smaller values of y. A point below the foot is left to
 * the ring test in hits.
 */
function hitsBeam(element: DrawingElement, point: Point) {
  const { x = 0, y = 0, height } = element;
  const foot = beamRadius(element);
  // The height may be stored with either sign, and one below 720 goes in as 720.
  const beam = playerBeamHeight(y, Math.max(Math.abs(height ?? 0), 720));
  // Runs from 0 at the foot to 1 at the top, where the beam is a little wider: with a foot of 50,
  // the reach to each side grows from 46 + 12 to 52 + 12.
  const up = clamp((y - point.y) / Math.max(1, beam), 0, 1);
  return (
    point.y >= y - beam - NEAR_PX &&
    point.y <= y &&
    Math.abs(point.x - x) <= foot * (0.92 + 0.12 * up) + NEAR_PX
  );
}

/** A text that was placed at a point, without a box. */
function hitsFreeText({ x = 0, y = 0, text, fontSize }: DrawingElement, point: Point) {
  // The width is estimated, not measured: 0.55 of the size for each character, so 10 characters at
  // size 34 take 187. Empty text counts as 4 characters and can still be pressed.
  const size = Math.max(16, fontSize ?? 34);
  const width = Math.max(48, (text?.length || 4) * size * 0.55);
  return (
    point.x >= x - NEAR_PX && point.x <= x + width + NEAR_PX && Math.abs(point.y - y) <= 0.75 * size + NEAR_PX
  );
}

function hitsBox({ x = 0, y = 0, width = 0, height = 0 }: DrawingElement, point: Point) {
  // Width and height may be negative, so the two edges are put in order first.
  const isBetween = (at: number, from: number, to: number) =>
    at >= Math.min(from, to) - NEAR_PX && at <= Math.max(from, to) + NEAR_PX;
  return isBetween(point.x, x, x + width) && isBetween(point.y, y, y + height);
}

const CURVE_STEPS = 20;

/**
 * The straight line between the ends counts for a curved arrow too; the curve is tried only after
 * it. Without an end, the line shrinks to its start.
 */
function hitsLine(element: DrawingElement, point: Point, reach: number) {
  const start = { x: element.x ?? 0, y: element.y ?? 0 };
  const end = { x: element.endX ?? start.x, y: element.endY ?? start.y };
  if (pointToSegmentDistance(point, start, end) <= reach) return true;
  if (!isTwoPointArrow(element)) return false;
  const control = arrowControlPoint(element);
  return Array.from({ length: CURVE_STEPS + 1 }, (_, step) =>
    quadraticBezierPoint(start, control, end, step / CURVE_STEPS),
  ).some((onCurve) => distance(onCurve, point) <= reach);
}

/**
 * Turns the point back instead of turning the shape, so that the tests can work with the unturned
 * fields.
 */
const unturned = (element: DrawingElement, seen: Point) => turnWith(element, seen, -(element.rotation ?? 0));

const isInside = (element: DrawingElement, seen: Point) =>
  isClosedShape(element) && isWithin(unturned(element, seen), element.points ?? []);

function hitsPoints(element: DrawingElement, point: Point) {
  const { tool, points = [], strokeWidth = 0 } = element;
  const reach = NEAR_PX + strokeWidth;
  const isClosed = isClosedShape(element);
  // An area is hit anywhere inside. Other closed shapes are hit here only near their outline, and
  // inside only in the last pass of hitTestElements.
  if (tacticalForm(tool) === 'area' && points.length >= 3 && isWithin(point, points)) return true;
  if (isClosed || tool === 'connect-nodes' || tacticalForm(tool) === 'chain') {
    const isNearLink = points.some((from, index) => {
      // The last point leads back to the first only in a closed shape; otherwise it starts no
      // link.
      const to = points[index + 1] ?? (isClosed ? points[0] : undefined);
      return to && pointToSegmentDistance(point, from, to) <= reach;
    });
    if (isNearLink || points.some((node) => distance(node, point) <= reach + 6)) return true;
  }
  const hitsNode = ({ x, y }: Point) =>
    hitsRing(point, { cx: x, cy: y, ...perspectiveRingRadii(nodeRadius(element), y, CANVAS_HEIGHT) });
  if (tool === 'connect-nodes' && points.some(hitsNode)) return true;
  return points.some((node) => distance(node, point) <= reach);
}

/**
 * A test that fails falls through to the next, down to the points. Elements without x go straight
 * to their points.
 */
function hits(element: DrawingElement, seen: Point): boolean {
  const point = unturned(element, seen);
  const { tool, x, y = 0, width, height, endX, points, strokeWidth = 0 } = element;
  if (x != null) {
    if (isBeam(element) && hitsBeam(element, point)) return true;
    const lens = magnifierCircle(element);
    if (lens && distance(point, { x: lens.cx, y: lens.cy }) <= lens.r + NEAR_PX) return true;
    const ring = seenRing(element);
    if (ring && hitsRing(point, ring)) return true;
    if (tool === 'text' && width == null && hitsFreeText(element, point)) return true;
    if (width != null && height != null && hitsBox(element, point)) return true;
    if (endX != null && width == null && hitsLine(element, point, NEAR_PX + strokeWidth)) return true;
    // An element with a place but neither width nor end can be pressed within 24 of that place.
    if (endX == null && width == null && distance(point, { x, y }) <= 2 * NEAR_PX) return true;
  }
  return Boolean(points?.length) && hitsPoints(element, point);
}

/**
 * Small tokens keep a reach of 22: a radius of 20 would give only 18, while a radius of 40 gives
 * 36.
 */
function hitsToken(element: DrawingElement, point: Point): boolean {
  const { x, y = 0, radius = 20 } = element;
  return isTacticalToken(element) && x != null && distance(point, { x, y }) <= Math.max(22, 0.9 * radius);
}

/** The uppermost element at this point. Players on the tactics layer come first: zones may lie over them. */
export function hitTestElements(elements: Elements, point: Point, time: number): DrawingElement | undefined {
  // Each pass goes through the whole list before the next begins. A token low in the list
  // therefore wins over a line above it, and the inside of an outline counts only where nothing
  // else is hit.
  return (
    elements.findLast((element) => hitsToken(element, point)) ??
    elements.findLast((element) => hits(placedElement(element, elements, time), point)) ??
    // Whoever outlines a group goes on to press the players in it.
    elements.findLast((element) => isInside(element, point))
  );
}

/**
 * The lookup holds all placed elements, not just the visible ones. Parts have to keep the id of
 * their element, because elementAtPoint finds the stored one by it.
 */
const partsAt = (placed: Elements, time: number) =>
  partsInSight(new Map(placed.map((element) => [element.id, element])), { time, canCorrect: true });

/** What is seen comes first: other moments of the clip often have a mark on the same player. */
export function elementAtPoint(
  elements: Elements,
  visible: Elements,
  point: Point,
  time: number,
): DrawingElement | undefined {
  const placed = placeElements(elements, time);
  const visibleIds = new Set(visible.map(({ id }) => id));
  const seen = placed.filter(({ id }) => visibleIds.has(id)).flatMap(partsAt(placed, time));
  const found = hitTestElements(seen, point, time) ?? hitTestElements(placed, point, time);
  return found && elements.find(({ id }) => id === found.id);
}

export interface Grip {
  element: DrawingElement;
  handle: HandleKey;
  /** From where the handle is stored to where it is seen: the element may have run with its player. */
  offset: Point;
}

export function handleAtPoint(
  state: CanvasState,
  point: Point,
  { time, canvasPerScreenPx }: { time: number; canvasPerScreenPx: number },
): Grip | undefined {
  const { elements } = state;
  const placed = placeElements(elements, time);
  const reach = Math.max(HANDLE_PX, HANDLE_SCREEN_PX * canvasPerScreenPx);
  for (const seen of placed.toReversed()) {
    if (!isSelected(state, seen.id)) continue;
    const handles = elementHandles(placedElement(seen, placed, time));
    // The index is used again for the stored handles below, so elementHandles has to list them in
    // the same order for both places.
    const found = handles.findIndex((handle) => distance(handle, point) <= reach);
    const element = elements.find(({ id }) => id === seen.id);
    if (found < 0 || !element) continue;
    const { key: handle, x, y } = handles[found]!;
    const stored = elementHandles(placedElement(element, elements, time))[found] ?? { x, y };
    // A handle seen at (500, 300) and stored at (420, 310) gives the offset (80, -10).
    return { element, handle, offset: { x: x - stored.x, y: y - stored.y } };
  }
}

/** The ring in which a player of a link stands apart from the others: he was lost, or they were. It moves him alone. */
export function lonePlayerAt(
  state: CanvasState,
  { id, points = [] }: DrawingElement,
  point: Point,
  moment: Parameters<typeof handleAtPoint>[2],
): Grip | undefined {
  if (points.length < 2) return;
  const placed = placeElements(state.elements, moment.time);
  // The link has to be among the elements of the state; the lookup takes this for granted.
  const parts = partsAt(placed, moment.time)(placed.find((element) => element.id === id)!);
  // A part with a single point is a player who stands apart; that point is his feet.
  const [feet] = parts.find((part) => part.points?.length === 1 && hits(part, point))?.points ?? [];
  // Asks at the feet, not at the pressed point: the ring may reach further than the handle. As in
  // handleAtPoint, the link must be selected.
  const grip = feet && handleAtPoint(state, feet, moment);
  if (!grip) return;
  const { x, y } = grip.offset;
  // Adds how far the press was from the feet, so that the player need not jump to the pointer when
  // the drag begins.
  return { ...grip, offset: { x: x + point.x - feet.x, y: y + point.y - feet.y } };
}

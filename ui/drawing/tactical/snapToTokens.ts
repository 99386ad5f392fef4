import type { DrawingElement, Point } from '../drawingElement';
import { distance } from '../geometry/plane';
import { isTacticalLine, isTacticalToken, tacticalForm } from '../tacticalKinds';

/** So near, in pixels of the canvas, a line takes hold of a player. */
export const TACTICAL_SNAP_RADIUS = 56;

/** A player or ball with its place. */
export type PlacedToken = DrawingElement & Point;

export const isPlacedToken = (element: DrawingElement): element is PlacedToken =>
  isTacticalToken(element) && element.x != null && element.y != null;

/** Of two that are equally near, the later one lies on top. */
export function nearestTacticalToken(
  elements: readonly DrawingElement[],
  x: number,
  y: number,
  radius = TACTICAL_SNAP_RADIUS,
  excludeIds?: ReadonlySet<string>,
): PlacedToken | null {
  let nearest: PlacedToken | null = null;
  let best = radius;
  for (const element of elements) {
    if (!isPlacedToken(element) || excludeIds?.has(element.id)) continue;
    const far = distance(element, { x, y });
    if (far > best) continue;
    nearest = element;
    best = far;
  }
  return nearest;
}

/** The line on the players near its ends or points, and tied to them. Ties that it had before are gone. */
export function snapTacticalElement(
  element: DrawingElement,
  elements: readonly DrawingElement[],
  radius = TACTICAL_SNAP_RADIUS,
): DrawingElement {
  if (!element.tactical) return element;
  const others = elements.filter(({ id }) => id !== element.id);
  if (tacticalForm(element.tool) === 'line') return snapLine(element, others, radius);
  if (tacticalForm(element.tool) === 'chain') return snapChain(element, others, radius);
  return element;
}

function snapLine(
  element: DrawingElement,
  others: readonly DrawingElement[],
  radius: number,
): DrawingElement {
  const { x, y = 0, endX, endY = 0 } = element;
  if (x == null || endX == null) return element;
  const start = nearestTacticalToken(others, x, y, radius);
  // Runs end in free space, wherever that is.
  const end =
    element.tool === 'tac-pass'
      ? nearestTacticalToken(others, endX, endY, radius, new Set(start ? [start.id] : []))
      : null;
  const { startId: _start, endId: _end, ...tactical } = element.tactical!;
  return {
    ...element,
    ...(start && { x: start.x, y: start.y }),
    ...(end && { endX: end.x, endY: end.y }),
    tactical: { ...tactical, ...(start && { startId: start.id }), ...(end && { endId: end.id }) },
  };
}

function snapChain(
  element: DrawingElement,
  others: readonly DrawingElement[],
  radius: number,
): DrawingElement {
  if (!element.points?.length) return element;
  const taken = new Set<string>();
  const tokens = element.points.map((point) => {
    const token = nearestTacticalToken(others, point.x, point.y, radius, taken);
    if (token) taken.add(token.id);
    return token;
  });
  return {
    ...element,
    points: element.points.map((point, i) =>
      tokens[i] ? { ...point, x: tokens[i].x, y: tokens[i].y } : point,
    ),
    tactical: { ...element.tactical!, nodeIds: tokens.map((token) => token?.id ?? null) },
  };
}

/** Ties the lines anew that were moved. Gives back the very same list when there is none among them. */
export function resnapTacticalLines(
  elements: readonly DrawingElement[],
  ids: readonly string[],
): readonly DrawingElement[] {
  const isMeant = (element: DrawingElement) =>
    element.tactical && ids.includes(element.id) && isTacticalLine(element);
  return elements.some(isMeant)
    ? elements.map((element) => (isMeant(element) ? snapTacticalElement(element, elements) : element))
    : elements;
}

import type { DrawingElement, Point } from '../drawingElement';
import { translateElement } from '../geometry/translateElement';
import { isTacticalTool, tacticalForm } from '../tacticalKinds';
import { isPlacedToken } from './snapToTokens';

/** Below this nothing has moved: rounding must not make a change that is saved. */
const STILL_PX = 0.01;

const isSame = (a: number | undefined, b: number | undefined) =>
  a === b || (a != null && b != null && Math.abs(a - b) < STILL_PX);

type Tokens = ReadonlyMap<string, Point>;

/**
 * The lines where the players stand to whom they are tied. Those in `skipIds` are in the user's hand and stay there.
 * Gives back the very same list when nothing has moved: callers tell by that whether there is something to save.
 */
export function syncTacticalLinks(
  elements: readonly DrawingElement[],
  { skipIds }: { skipIds?: ReadonlySet<string> } = {},
): readonly DrawingElement[] {
  const tokens = new Map(elements.filter(isPlacedToken).map((token) => [token.id, token]));
  if (tokens.size === 0) return elements;
  let hasMoved = false;
  const synced = elements.map((element) => {
    if (!element.tactical || !isTacticalTool(element.tool) || skipIds?.has(element.id)) return element;
    const moved = onTokens(element, tokens);
    hasMoved ||= moved !== element;
    return moved;
  });
  return hasMoved ? synced : elements;
}

function onTokens(element: DrawingElement, tokens: Tokens): DrawingElement {
  if (tacticalForm(element.tool) === 'line') {
    const moved = lineOnTokens(element, tokens);
    const isStill = (['x', 'y', 'endX', 'endY'] as const).every((key) => isSame(moved[key], element[key]));
    return isStill ? element : moved;
  }
  return tacticalForm(element.tool) === 'chain' ? chainOnTokens(element, tokens) : element;
}

function lineOnTokens(element: DrawingElement, tokens: Tokens): DrawingElement {
  const { x, y = 0, endX, tactical } = element;
  if (x == null || endX == null) return element;
  const start = tokens.get(tactical?.startId ?? '');
  const end = tokens.get(tactical?.endId ?? '');
  if (start && end) {
    const { bendX: _x, bendY: _y, ...straight } = element;
    return { ...straight, x: start.x, y: start.y, endX: end.x, endY: end.y };
  }
  // An end that follows a player of its own has been moved there already.
  if (start && element.follow?.end?.track) return { ...element, x: start.x, y: start.y };
  if (start) return translateElement(element, start.x - x, start.y - y);
  return end ? { ...element, endX: end.x, endY: end.y } : element;
}

function chainOnTokens(element: DrawingElement, tokens: Tokens): DrawingElement {
  const { points, tactical } = element;
  // Drawings come in files of other people too.
  if (!Array.isArray(points) || !Array.isArray(tactical?.nodeIds)) return element;
  let hasMoved = false;
  const moved = points.map((point, i) => {
    const token = tokens.get(tactical.nodeIds![i] ?? '');
    if (!token || (isSame(point.x, token.x) && isSame(point.y, token.y))) return point;
    hasMoved = true;
    return { ...point, x: token.x, y: token.y };
  });
  return hasMoved ? { ...element, points: moved } : element;
}

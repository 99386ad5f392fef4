import type { DrawingElement, Point } from '../drawingElement';
import { elementCenter } from '../geometry/elementBounds';
import { translateElement } from '../geometry/translateElement';
import { factsOf } from '../kinds';

/** Each of its points can stand on a player of its own. */
export const followsPlayers = ({ tool }: DrawingElement) => factsOf(tool).follows === 'players';
/** It follows one player as a whole. */
const followsPlayer = ({ tool }: DrawingElement) => factsOf(tool).follows === 'player';

interface FollowAnchorPoint extends Point {
  /** "start", "end", "center", or "node-" and the number of a point. */
  key: string;
}

export const nodeKey = (index: number) => `node-${index}`;
export const nodeIndex = (key: string): number | null =>
  /^node-\d+$/.test(key) ? Number(key.slice('node-'.length)) : null;

/** Arrows and lines, whose ends follow a player each. */
export function isFollowTwoPointElement(element: DrawingElement): boolean {
  const { x, y, endX, endY, width, points } = element;
  const isLine = [x, y, endX, endY].every((value) => value != null) && width == null && !points?.length;
  return isLine && !followsPlayer(element);
}

/** Where an element can follow players. What is tied to a player of the tactics layer moves with that. */
export function followAnchorsOf(element: DrawingElement): FollowAnchorPoint[] {
  const { x, y, endX, endY, points, tactical } = element;
  if (followsPlayers(element) && points?.length) {
    return points.flatMap((point, index) =>
      tactical?.nodeIds?.[index] ? [] : [{ key: nodeKey(index), x: point.x, y: point.y }],
    );
  }
  if (isFollowTwoPointElement(element)) {
    return [
      ...(tactical?.startId ? [] : [{ key: 'start', x: x!, y: y! }]),
      ...(tactical?.endId ? [] : [{ key: 'end', x: endX!, y: endY! }]),
    ];
  }
  if (!followsPlayer(element) || x == null || y == null) return [];
  const isBox = element.width != null && element.height != null;
  return [{ key: 'center', ...(isBox ? elementCenter(element) : { x, y }) }];
}

const ifBent = (bend: number | undefined, by: number) => (bend == null ? bend : bend + by);

/** The element with one of its anchors moved by this many pixels. */
export function moveFollowAnchor(
  element: DrawingElement,
  key: string,
  dx: number,
  dy: number,
): DrawingElement {
  if (key === 'center') {
    const { offsetX, offsetY } = element;
    return { ...translateElement(element, dx, dy), offsetX, offsetY };
  }
  if (key === 'start' || key === 'end') {
    const { x = 0, y = 0, endX = 0, endY = 0 } = element;
    return {
      ...element,
      ...(key === 'start' ? { x: x + dx, y: y + dy } : { endX: endX + dx, endY: endY + dy }),
      bendX: ifBent(element.bendX, dx / 2),
      bendY: ifBent(element.bendY, dy / 2),
    };
  }
  const index = nodeIndex(key);
  const point = index === null ? undefined : element.points?.[index];
  if (!point) return element;
  return { ...element, points: element.points!.with(index!, { ...point, x: point.x + dx, y: point.y + dy }) };
}

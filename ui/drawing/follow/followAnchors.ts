import type { DrawingElement, Point } from '../drawingElement';
import { elementCenter } from '../geometry/elementBounds';
import { translateElement } from '../geometry/translateElement';

/** Each point of these can stand on a player of its own. */
export const FOLLOW_NODE_TOOLS: ReadonlySet<string> = new Set([
  'connect-nodes',
  'formation-area',
  'tac-press',
  'tac-defline',
  'tac-zone',
  'tac-space',
]);

/** These follow one player as a whole. */
export const FOLLOW_POINT_TOOLS: ReadonlySet<string> = new Set([
  'circle',
  'highlight-player',
  'spotlight',
  'spotlight-track',
  'player-marker',
  'player-beam',
  'tracked-player',
  'x-marker',
  'o-marker',
  'starburst',
  'rect',
  'square',
  'triangle',
  'triangle-filled',
  'pentagon',
  'magnifier',
  'vision-cone',
  'bound-label',
  'tac-player',
  'tac-ball',
]);

export interface FollowAnchorPoint extends Point {
  /** "start", "end", "center", or "node-" and the number of a point. */
  key: string;
}

export const nodeKey = (index: number) => `node-${index}`;
export const nodeIndex = (key: string): number | null =>
  /^node-\d+$/.test(key) ? Number(key.slice('node-'.length)) : null;

/** Arrows and lines, whose ends follow a player each. */
export const isFollowTwoPointElement = ({ tool, x, y, endX, endY, width, points }: DrawingElement) =>
  [x, y, endX, endY].every((value) => value != null) &&
  width == null &&
  !points?.length &&
  !FOLLOW_POINT_TOOLS.has(tool);

/** Where an element can follow players. What is tied to a player of the tactics layer moves with that. */
export function followAnchorsOf(element: DrawingElement): FollowAnchorPoint[] {
  const { tool, x, y, endX, endY, points, tactical } = element;
  if (FOLLOW_NODE_TOOLS.has(tool) && points?.length) {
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
  if (!FOLLOW_POINT_TOOLS.has(tool) || x == null || y == null) return [];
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

/*
 * Holds the geometry that drawing and hit testing of strokes share, in board coordinates from 0 to
 * 100 with y growing downwards. One group of functions builds paths, dash patterns and bounds from
 * the points; another applies a stroke's turn, scale and slant or takes them back. For a hit on a
 * transformed stroke the pointer first goes through untransformedPoint and then to
 * hitTestBoardStroke, which looks at the points as drawn. Both directions rely on the same centre.
 */
import { clamp } from '../../core/clamp';
import type { Point } from '../../drawing/drawingElement';
import { quadraticBezierPoint } from '../../drawing/geometry/arrowCurve';
import { distance, middle, pointToSegmentDistance, radians } from '../../drawing/geometry/plane';
import { type BoardStroke, FONT_SIZE, type LineStyle } from '../board';

type Arc = NonNullable<BoardStroke['arc']>;

/**
 * Shares of the arrow's length by which the control point leaves the middle. The curve itself gets
 * half as far: 33.6 for a length of 60 means a peak of 16.8.
 */
const BULGE: Record<Arc, number> = { high: 0.56, curve: 0.38 };
const NEARLY_NOTHING = 1e-6;

/** A lofted arrow bulges up the screen whichever way it flies; a bent one to the right of its way. */
export function arcControlPoint(from: Point, to: Point, kind: Arc): Point {
  // When both ends coincide, 1 avoids a division by zero, and the control point falls on that very
  // spot.
  const length = distance(from, to) || 1;
  let [x, y] = [-(to.y - from.y) / length, (to.x - from.x) / length];
  // The second half is for vertical arrows, whose y is zero or rounding noise: they bulge to the
  // left whether they go up or down.
  if (kind === 'high' && (y > NEARLY_NOTHING || (Math.abs(y) < NEARLY_NOTHING && x > 0))) [x, y] = [-x, -y];
  const centre = middle(from, to);
  return { x: centre.x + x * BULGE[kind] * length, y: centre.y + y * BULGE[kind] * length };
}

/**
 * Gives n + 1 points with both ends included, so that a hit can be tested against straight pieces.
 */
export function arrowArcPoints(from: Point, to: Point, kind: Arc, n = 16): Point[] {
  const control = arcControlPoint(from, to, kind);
  return Array.from({ length: n + 1 }, (_, step) => quadraticBezierPoint(from, control, to, step / n));
}

const written = ({ x, y }: Point) => `${x} ${y}`;

export function smoothPenPath(points: readonly Point[]): string {
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last || points.length < 2) return '';
  // Inner points only pull the curve; it passes through the middles between them. The slice starts
  // at the second point, so index + 2 is the next one: 0,0 4,4 8,0 gives one curve, pulled by 4,4
  // and ending at 6,2.
  const curves = points
    .slice(1, -1)
    .map((point, index) => `Q ${written(point)} ${written(middle(point, points[index + 2]!))}`);
  return [`M ${written(first)}`, ...curves, `L ${written(last)}`].join(' ');
}

/**
 * Lengths grow with the line: at width 2 dashes are 6 long with gaps of 4. Other styles give
 * undefined, which leaves the line unbroken.
 */
export function boardDashPattern(lineStyle: LineStyle | undefined, width: number): string | undefined {
  if (lineStyle === 'dashed') return `${3 * width} ${2 * width}`;
  if (lineStyle === 'dotted') return `${0.6 * width} ${1.4 * width}`;
}

/**
 * No points give Infinity as minimum and -Infinity as maximum; strokeCentre handles that case
 * before it asks.
 */
export function strokeBounds({ points }: Pick<BoardStroke, 'points'>) {
  const xs = points.map(({ x }) => x);
  const ys = points.map(({ y }) => y);
  return { minX: Math.min(...xs), maxX: Math.max(...xs), minY: Math.min(...ys), maxY: Math.max(...ys) };
}

export function strokeCentre(stroke: Pick<BoardStroke, 'tool' | 'points'>): { cx: number; cy: number } {
  const { points, tool } = stroke;
  if (points.length === 0) return { cx: 0, cy: 0 };
  // A pen's ends say little about its extent, so its box counts.
  if (tool === 'pen') {
    const { minX, maxX, minY, maxY } = strokeBounds(stroke);
    return { cx: (minX + maxX) / 2, cy: (minY + maxY) / 2 };
  }
  const { x, y } = middle(points[0]!, points.at(-1)!);
  return { cx: x, cy: y };
}

/** Missing values leave the drawing as it is. */
const transformOf = ({ rotation = 0, scaleX = 1, scaleY = 1, skewX = 0, skewY = 0 }: Partial<BoardStroke>) =>
  rotation === 0 && scaleX === 1 && scaleY === 1 && skewX === 0 && skewY === 0
    ? null
    : { rotation, scaleX, scaleY, skewX, skewY };

export function strokeTransform(stroke: BoardStroke): string | undefined {
  const change = transformOf(stroke);
  if (!change) return;
  const { cx, cy } = strokeCentre(stroke);
  const { rotation, scaleX, scaleY, skewX, skewY } = change;
  // SVG applies this from right to left: centre to the origin, slants, scale, turn, and back.
  // untransformedPoint undoes the steps in the opposite order, so the two have to change together.
  return `translate(${cx} ${cy}) rotate(${rotation}) scale(${scaleX} ${scaleY}) skewX(${skewX}) skewY(${skewY}) translate(${-cx} ${-cy})`;
}

/**
 * Where a point that is seen on a turned or scaled drawing lies on the drawing as it was drawn. Texts turn around
 * their corner and in pixels: for them the board's ratio counts.
 */
export function untransformedPoint(stroke: BoardStroke, seen: Point, boardRatio: number): Point {
  const change = transformOf(stroke);
  if (!change) return seen;
  const isText = stroke.tool === 'text';
  const { cx, cy } = isText
    ? { cx: stroke.points[0]?.x ?? 0, cy: stroke.points[0]?.y ?? 0 }
    : strokeCentre(stroke);
  const ratio = isText ? boardRatio : 1;
  const turn = radians(-change.rotation);
  // Turning needs equal units on both axes. With a ratio of 1.6, 10 across a text's board is as
  // long as 16 down; x is divided by the ratio again afterwards.
  const [dx, dy] = [(seen.x - cx) * ratio, seen.y - cy];
  const x = (dx * Math.cos(turn) - dy * Math.sin(turn)) / change.scaleX / ratio;
  const y = (dx * Math.sin(turn) + dy * Math.cos(turn)) / change.scaleY;
  const [slantX, slantY] = [Math.tan(radians(change.skewX)), Math.tan(radians(change.skewY))];
  // The slant along x was applied last, so it goes first; the slant along y is then taken from the
  // corrected x.
  const unslantedX = x - slantX * y;
  return { x: cx + unslantedX, y: cy + y - slantY * unslantedX };
}

/** Whether a point touches the drawing; its turn and scale do not count. */
export function hitTestBoardStroke(stroke: BoardStroke, x: number, y: number, tolerance = 2.8): boolean {
  const { tool, arc, points, text = '', fontSize = FONT_SIZE } = stroke;
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last) return false;
  const isBetween = (at: number, a: number, b: number) =>
    at >= Math.min(a, b) - tolerance && at <= Math.max(a, b) + tolerance;
  if (tool === 'text') {
    // An estimate from the number of characters, not a measurement. At least one letter and 8
    // units count, so an empty text can still be hit.
    const width = Math.max(fontSize * Math.max(1, text.length) * 0.58, 8);
    return isBetween(x, first.x, first.x + width) && isBetween(y, first.y - fontSize * 1.45, first.y);
  }
  const point = { x, y };
  const path = tool === 'arrow' && arc && points.length > 1 ? arrowArcPoints(first, last, arc) : points;
  if (path.length === 1) return distance(point, first) <= tolerance;
  if (path.some((to, index) => index > 0 && pointToSegmentDistance(point, path[index - 1]!, to) <= tolerance))
    return true;
  // Shapes are also hit inside, and there their box decides, not their outline.
  const isArea = tool === 'rect' || tool === 'circle' || tool === 'triangle';
  return isArea && isBetween(x, first.x, last.x) && isBetween(y, first.y, last.y);
}

/** Text sizes follow the smaller side of the window, and stay readable. */
export const textPixels = (fontSize: number | undefined, windowSide: number) =>
  clamp((1.1 * (fontSize ?? FONT_SIZE) * windowSide) / 100, 11, 28);

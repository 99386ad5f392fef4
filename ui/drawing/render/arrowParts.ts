import type { Point } from '../drawingElement';
import {
  arrowControlPoint,
  quadraticBezierPoint,
  quadraticCurveLength,
  quadraticTangentAngle,
} from '../geometry/arrowCurve';
import { along, angleTo, distance, middle } from '../geometry/plane';
import { formatMetres, metresBetween } from '../pitch/metres';
import { overshootEase } from '../timing';
import { apart, glow, noGlow, paintDisc, partOf, revealDash, traceLine } from './brush';
import { labelBox, paintLabel } from './labels';
import type { Painter, Stage } from './stage';

interface Way {
  start: Point;
  control: Point;
  end: Point;
}

/** Wraps a painter of a curve between two points; without them there is nothing to paint. */
export const between =
  (paint: (stage: Stage, way: Way) => void): Painter =>
  (stage) => {
    const { x, y = 0, endX, endY = y } = stage.element;
    if (x == null || endX == null) return;
    paint(stage, { start: { x, y }, control: arrowControlPoint(stage.element), end: { x: endX, y: endY } });
  };

export const pointAt = ({ start, control, end }: Way, t: number) =>
  quadraticBezierPoint(start, control, end, t);
export const headingAt = ({ start, control, end }: Way, t: number) =>
  quadraticTangentAngle(start, control, end, t);

interface Stroke {
  width: number;
  /** Of the element's own opacity. */
  alpha?: number;
  /** Without a colour it has that of the element, and its glow. */
  color?: string;
}

/** The way as far as a solid head, under whose tip a thick line would show. */
export function upToHead(way: Way, headSize: number): Way {
  const length = quadraticCurveLength(way.start, way.control, way.end);
  const t = 1 - Math.min(0.5, (0.6 * headSize) / (length || 1));
  const control = {
    x: way.start.x + (way.control.x - way.start.x) * t,
    y: way.start.y + (way.control.y - way.start.y) * t,
  };
  return { start: way.start, control, end: pointAt(way, t) };
}

export function strokeWay({ ctx, alpha, reveal, strokeColor }: Stage, way: Way, stroke: Stroke) {
  const { start, control, end } = way;
  apart(ctx, () => {
    ctx.beginPath();
    ctx.moveTo(start.x, start.y);
    ctx.quadraticCurveTo(control.x, control.y, end.x, end.y);
    revealDash(ctx, reveal, quadraticCurveLength(start, control, end));
    if (stroke.color) noGlow(ctx);
    ctx.globalAlpha = alpha * (stroke.alpha ?? 1);
    ctx.strokeStyle = stroke.color ?? strokeColor;
    ctx.lineWidth = stroke.width;
    ctx.stroke();
  });
}

/** The head grows once the line has nearly reached it, and a little beyond its size. */
export function paintHead(stage: Stage, tip: Point, angle: number, size: number, isOpen = false) {
  const { ctx, reveal, alpha, lineWidth, fillColor } = stage;
  if (reveal < 0.72) return;
  const grown = partOf(reveal, 0.72, 0.96);
  const length = size * (reveal < 1 ? overshootEase(grown) : 1);
  const behind = (by: number, turn: number) => along(tip, angle + turn, -by);
  apart(ctx, () => {
    ctx.setLineDash([]);
    ctx.globalAlpha = alpha * grown;
    if (isOpen) {
      const spread = Math.PI / 5.2;
      traceLine(ctx, [behind(1.05 * length, -spread), tip, behind(1.05 * length, spread)]);
      ctx.strokeStyle = 'rgba(0,0,0,0.75)';
      ctx.lineWidth = Math.max(5, 1.85 * lineWidth);
      ctx.stroke();
      ctx.strokeStyle = fillColor;
      ctx.lineWidth = Math.max(3, 1.12 * lineWidth);
      ctx.stroke();
      return;
    }
    const barbed = (by: number, spread: number, ahead: number, notch: number, fill: string) => {
      const corners = [behind(by, -spread), behind(0.72 * length + notch, 0), behind(by, spread)];
      traceLine(ctx, [along(tip, angle, ahead), ...corners], true);
      ctx.fillStyle = fill;
      ctx.fill();
    };
    barbed(1.12 * length, Math.PI / 5.4, 2.5, 1.5, 'rgba(0,0,0,0.76)');
    noGlow(ctx);
    barbed(length, Math.PI / 5.8, 0, 0, fillColor);
  });
}

/** A ball that runs along the arrow, again and again. */
export function paintRunner(
  stage: Stage,
  way: Way,
  periodMs: number,
  strength: number,
  radii: [white: number, ink: number],
) {
  const { ctx, pulses, nowMs, opacity, color } = stage;
  if (!pulses) return;
  const at = pointAt(way, (nowMs / periodMs) % 1);
  apart(ctx, () => {
    ctx.setLineDash([]);
    ctx.globalAlpha = opacity * strength;
    glow(ctx, color, 14);
    paintDisc(ctx, at, radii[0], { fill: '#ffffff' });
    noGlow(ctx);
    paintDisc(ctx, at, radii[1], { fill: color });
  });
}

const METRES_SIZE = 22;

/** The length of the straight way, beside the arrow: on the side to which it bends, else to its right. */
export function paintMetres(stage: Stage, way: Way) {
  const { ctx, element, options, color, lineWidth } = stage;
  const shows = element.showMeters ?? options.showPassLength ?? true;
  if (!shows || distance(way.start, way.end) <= 30) return;
  const text = formatMetres(metresBetween(way.start, way.end, stage), stage);
  const right = angleTo(way.start, way.end) + Math.PI / 2;
  const center = middle(way.start, way.end);
  const bend = (way.control.x - center.x) * Math.cos(right) + (way.control.y - center.y) * Math.sin(right);
  const aside = bend < -1 ? right + Math.PI : right;
  const box = labelBox(ctx, text, METRES_SIZE);
  const reach = (Math.abs(Math.cos(aside)) * box.width + Math.abs(Math.sin(aside)) * box.height) / 2;
  paintLabel(ctx, text, along(pointAt(way, 0.5), aside, reach + 1.4 * lineWidth), {
    size: METRES_SIZE,
    ink: color,
  });
}

interface Taper {
  tail: Point;
  base: Point;
  tip: Point;
  heading: number;
}

/** The body of a flat arrow in the current fill, and its head, if that has a width already. */
export function paintTapered(
  { ctx }: Pick<Stage, 'ctx'>,
  { tail, base, tip, heading }: Taper,
  tailWidth: number,
  neckWidth: number,
  headHalf: number,
) {
  const across = heading + Math.PI / 2;
  ctx.strokeStyle = 'rgba(0,0,0,0.33)';
  ctx.lineWidth = 1.5;
  const side = (sign: number) => {
    const body = [along(tail, across, (sign * tailWidth) / 2), along(base, across, (sign * neckWidth) / 2)];
    return headHalf ? [...body, along(base, across, sign * headHalf)] : body;
  };
  traceLine(ctx, [...side(1), ...(headHalf ? [tip] : []), ...side(-1).reverse()], true);
  ctx.fill();
  ctx.stroke();
}

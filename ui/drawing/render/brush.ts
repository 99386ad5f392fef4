import type { Point } from '../drawingElement';
import { clamp } from '../geometry/plane';
import type { Canvas2d } from './stage';

/** Paints with settings of its own: they end with it, also where it fails. */
export function apart(ctx: Canvas2d, paint: () => void) {
  ctx.save();
  try {
    paint();
  } finally {
    ctx.restore();
  }
}

/** Light around all that is painted from now on. Blur is the one length that a canvas does not scale by itself. */
export function glow(ctx: Canvas2d, color: string, blur: number) {
  const { a, b } = ctx.getTransform();
  ctx.shadowColor = color;
  ctx.shadowBlur = blur * Math.hypot(a, b);
}

export function noGlow(ctx: Canvas2d) {
  ctx.shadowColor = 'transparent';
  ctx.shadowBlur = 0;
}

const DASHES = new Map<string | undefined, (lineWidth: number) => number[]>([
  ['dashed', (width) => [3 * width, 2 * width]],
  ['dotted', (width) => [1, 2 * width]],
  ['block', (width) => [5 * width, 1.5 * width]],
]);

/** The dashes of a line style; none for a solid line. */
export const lineDashes = (style: string | undefined, lineWidth: number) =>
  DASHES.get(style)?.(lineWidth) ?? [];

const MOST_DASHES = 400;

/** Lets only the first part of a path show, as if it were just being drawn, in the dashes that it has. */
export function revealDash(ctx: Canvas2d, reveal: number, length: number) {
  if (reveal >= 0.999) return;
  const path = Math.max(16, length);
  const shown = Math.max(1.5, path * reveal);
  const hidden = path * 2.2 + 4000;
  const [dash = 0, gap = 0] = ctx.getLineDash();
  const count = Math.floor(shown / (dash + gap));
  const isDashed = dash > 0 && count < MOST_DASHES;
  const dashes = isDashed ? Array.from({ length: count }, () => [dash, gap]).flat() : [];
  const last = isDashed ? Math.min(shown - count * (dash + gap), dash) : shown;
  ctx.setLineDash([...dashes, last, hidden]);
  ctx.lineDashOffset = 0;
}

/** The points that show so far: at least two, which make a line. */
export const revealedPoints = <T>(points: readonly T[], reveal: number): readonly T[] =>
  reveal >= 0.999 || points.length < 2
    ? points
    : points.slice(0, Math.max(2, Math.ceil(points.length * reveal)));

export function traceLine(ctx: Canvas2d, points: readonly Point[], closed = false) {
  ctx.beginPath();
  for (const { x, y } of points) ctx.lineTo(x, y);
  if (closed) ctx.closePath();
}

/** Rounds the corners of a hand-drawn line. It ends half way to the last point, unless that is asked for. */
export function traceSmooth(ctx: Canvas2d, points: readonly Point[], toLastPoint: boolean) {
  if (points.length < 3) return traceLine(ctx, points);
  ctx.beginPath();
  ctx.moveTo(points[0]!.x, points[0]!.y);
  for (let i = 1; i < points.length - 1; i++) {
    const { x, y } = points[i]!;
    const next = points[i + 1]!;
    ctx.quadraticCurveTo(x, y, (x + next.x) / 2, (y + next.y) / 2);
  }
  if (toLastPoint) ctx.lineTo(points.at(-1)!.x, points.at(-1)!.y);
}

export function traceEllipse(
  ctx: Canvas2d,
  { x, y }: Point,
  rx: number,
  ry = rx,
  from = 0,
  to = 2 * Math.PI,
) {
  ctx.beginPath();
  ctx.ellipse(x, y, Math.max(0, rx), Math.max(0, ry), 0, from, to);
}

export interface Disc {
  fill: string;
  outline?: string;
  outlineWidth?: number;
}

export function paintDisc(
  ctx: Canvas2d,
  at: Point,
  radius: number,
  { fill, outline, outlineWidth = 2 }: Disc,
) {
  traceEllipse(ctx, at, radius);
  ctx.fillStyle = fill;
  ctx.fill();
  if (!outline) return;
  ctx.strokeStyle = outline;
  ctx.lineWidth = outlineWidth;
  ctx.stroke();
}

/** A solid head whose tip is the point. */
export function paintTriangleHead(ctx: Canvas2d, tip: Point, angle: number, length: number, fill: string) {
  const corner = (side: number) => ({
    x: tip.x - length * Math.cos(angle + (side * Math.PI) / 6),
    y: tip.y - length * Math.sin(angle + (side * Math.PI) / 6),
  });
  traceLine(ctx, [tip, corner(-1), corner(1)], true);
  ctx.fillStyle = fill;
  ctx.fill();
}

export type Stops = readonly (readonly [at: number, color: string])[];

export function linearGradient(ctx: Canvas2d, from: Point, to: Point, stops: Stops) {
  const gradient = ctx.createLinearGradient(from.x, from.y, to.x, to.y);
  for (const [at, color] of stops) gradient.addColorStop(at, color);
  return gradient;
}

export function radialGradient(ctx: Canvas2d, center: Point, inner: number, outer: number, stops: Stops) {
  const gradient = ctx.createRadialGradient(center.x, center.y, inner, center.x, center.y, outer);
  for (const [at, color] of stops) gradient.addColorStop(at, color);
  return gradient;
}

/** How far something has come that begins and ends within a longer way, from 0 to 1. */
export const partOf = (progress: number, from: number, to: number) =>
  clamp((progress - from) / (to - from), 0, 1);

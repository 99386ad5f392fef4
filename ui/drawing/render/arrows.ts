import { hexToRgb, rgba } from '../colors';
import type { Point } from '../drawingElement';
import {
  arrowControlPoint,
  quadraticBezierPoint,
  quadraticCurveLength,
  quadraticTangentAngle,
} from '../geometry/arrowCurve';
import { along, angleTo, distance, middle, polylineLength } from '../geometry/plane';
import { formatMetres, metresBetween } from '../pitch/metres';
import { overshootEase } from '../timing';
import { apart, glow, linearGradient, noGlow, paintDisc, partOf, revealDash, traceLine } from './brush';
import { labelBox, paintLabel } from './labels';
import type { Painter, Painters, Stage } from './stage';

interface Way {
  start: Point;
  control: Point;
  end: Point;
}

/** Wraps a painter of a curve between two points; without them there is nothing to paint. */
const between =
  (paint: (stage: Stage, way: Way) => void): Painter =>
  (stage) => {
    const { x, y = 0, endX, endY = y } = stage.element;
    if (x == null || endX == null) return;
    paint(stage, { start: { x, y }, control: arrowControlPoint(stage.element), end: { x: endX, y: endY } });
  };

const pointAt = ({ start, control, end }: Way, t: number) => quadraticBezierPoint(start, control, end, t);
const headingAt = ({ start, control, end }: Way, t: number) => quadraticTangentAngle(start, control, end, t);

interface Stroke {
  width: number;
  /** Of the element's own opacity. */
  alpha?: number;
  /** Without a colour it has that of the element, and its glow. */
  color?: string;
}

/** The way as far as a solid head, under whose tip a thick line would show. */
function upToHead(way: Way, headSize: number): Way {
  const length = quadraticCurveLength(way.start, way.control, way.end);
  const t = 1 - Math.min(0.5, (0.6 * headSize) / (length || 1));
  const control = {
    x: way.start.x + (way.control.x - way.start.x) * t,
    y: way.start.y + (way.control.y - way.start.y) * t,
  };
  return { start: way.start, control, end: pointAt(way, t) };
}

function strokeWay({ ctx, alpha, reveal, strokeColor }: Stage, way: Way, stroke: Stroke) {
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
function paintHead(stage: Stage, tip: Point, angle: number, size: number, isOpen = false) {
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
function paintRunner(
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
function paintMetres(stage: Stage, way: Way) {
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

const arrow = between((stage, way) => {
  const { element, lineWidth: width, nowMs } = stage;
  const style = element.lineStyle ?? 'solid';
  const isOpen = style === 'dashed' || style === 'dotted';
  const headSize = Math.max(20, 5.2 * width);
  const body = isOpen ? way : upToHead(way, headSize);
  strokeWay(stage, body, { width: 2.25 * width, alpha: 0.9, color: 'rgba(0,0,0,0.7)' });
  strokeWay(stage, body, { width: 1.08 * width });
  if (style === 'solid') {
    strokeWay(stage, body, {
      width: Math.max(2, 0.35 * width),
      alpha: 0.55,
      color: 'rgba(255,255,255,0.75)',
    });
  }
  const strength = 0.55 + 0.45 * Math.sin(nowMs / 160);
  paintRunner(stage, way, 780, strength, [Math.max(4.5, 1.25 * width), Math.max(3, 0.85 * width)]);
  paintHead(stage, way.end, headingAt(way, 1), headSize, isOpen);
  paintMetres(stage, way);
});

const curvedArrow = between((stage, way) => {
  const { lineWidth: width, nowMs } = stage;
  const headSize = Math.max(18, 4.8 * width);
  const body = upToHead(way, headSize);
  strokeWay(stage, body, { width: 2.15 * width, alpha: 0.85, color: 'rgba(0,0,0,0.7)' });
  strokeWay(stage, body, { width: 1.08 * width });
  strokeWay(stage, body, { width: Math.max(2, 0.34 * width), alpha: 0.52, color: 'rgba(255,255,255,0.72)' });
  const strength = 0.55 + 0.45 * Math.sin(nowMs / 180);
  paintRunner(stage, way, 850, strength, [Math.max(4, 1.15 * width), Math.max(2.8, 0.78 * width)]);
  paintHead(stage, way.end, headingAt(way, 1), headSize);
  paintMetres(stage, way);
});

/** There and back: the dot marks the wall of a one-two. */
const returnArrow = between((stage, way) => {
  const { ctx, alpha, reveal, lineWidth: width } = stage;
  const headSize = Math.max(18, 4.8 * width);
  const body = upToHead(way, headSize);
  strokeWay(stage, body, { width: 2.1 * width, alpha: 0.85, color: 'rgba(0,0,0,0.72)' });
  strokeWay(stage, body, { width: 1.08 * width });
  if (reveal > 0.5) {
    apart(ctx, () => {
      noGlow(ctx);
      ctx.globalAlpha = alpha * 0.85;
      paintDisc(ctx, pointAt(way, 0.5), Math.max(3.5, 0.6 * width), { fill: '#ffffff' });
    });
  }
  paintHead(stage, way.end, headingAt(way, 1), headSize);
});

const doubleArrow = between((stage, way) => {
  const { ctx, pulses, nowMs, opacity, color, lineWidth, strokeWidth } = stage;
  // Wider than the line, or they would not show.
  const size = Math.max(18, 4.6 * lineWidth);
  const { start, control, end } = upToHead(way, size);
  strokeWay(stage, upToHead({ start: end, control, end: start }, size), { width: lineWidth });
  paintHead(stage, way.end, headingAt(way, 1), size);
  paintHead(stage, way.start, headingAt(way, 0) + Math.PI, size);
  if (!pulses) return;
  noGlow(ctx);
  ctx.globalAlpha = opacity * (0.5 + 0.5 * Math.sin(nowMs / 180));
  paintDisc(ctx, pointAt(way, (nowMs / 900) % 1), Math.max(3, 1.1 * strokeWidth), { fill: color });
});

const animatedArrow = between((stage, way) => {
  const { ctx, nowMs, opacity, fillColor, lineWidth, strokeWidth } = stage;
  ctx.setLineDash([14, 14]);
  ctx.lineDashOffset = -((nowMs / 50) % 28);
  const headSize = Math.max(18, 4.6 * lineWidth);
  strokeWay(stage, upToHead(way, headSize), { width: lineWidth });
  paintHead(stage, way.end, headingAt(way, 1), headSize);
  const wave = 0.5 + 0.5 * Math.sin(nowMs / 200);
  ctx.globalAlpha = opacity * (0.4 + 0.6 * wave);
  paintDisc(ctx, way.start, strokeWidth + 4 + 4 * wave, { fill: fillColor });
});

/** A solid block; once it is bent, a thick line. */
const filledArrow = between((stage, way) => {
  const { ctx, element, reveal, strokeWidth, fillColor, strokeColor, lineWidth } = stage;
  const shaft = Math.max(6, 2 * strokeWidth);
  const head = Math.max(20, 6 * strokeWidth);
  if (element.bendX != null && element.bendY != null) {
    strokeWay(stage, way, { width: shaft });
    paintHead(stage, way.end, headingAt(way, 1), head);
    return;
  }
  const shown = distance(way.start, way.end) * Math.max(0.05, reveal);
  const neck = Math.max(0, shown - (reveal >= 0.88 ? head : Math.max(6, strokeWidth)));
  ctx.translate(way.start.x, way.start.y);
  ctx.rotate(angleTo(way.start, way.end));
  const upper: Point[] = [
    { x: 0, y: -shaft / 2 },
    { x: neck, y: -shaft / 2 },
    { x: neck, y: -shaft },
  ];
  const lower = upper.map(({ x, y }) => ({ x, y: -y })).reverse();
  traceLine(ctx, [...upper, { x: shown, y: 0 }, ...lower], true);
  ctx.fillStyle = fillColor;
  ctx.fill();
  ctx.strokeStyle = strokeColor;
  ctx.lineWidth = lineWidth;
  ctx.stroke();
});

/** A long ball in the air, over its way on the ground. It is dashed, whatever its line style. */
const lobArrow = between((stage, way) => {
  const { ctx, alpha, reveal, pulses, nowMs, lineWidth: width } = stage;
  apart(ctx, () => {
    ctx.setLineDash([]);
    glow(ctx, 'rgba(0,0,0,0.55)', 8);
    traceLine(ctx, [way.start, way.end]);
    revealDash(ctx, reveal, distance(way.start, way.end));
    ctx.globalAlpha = alpha * 0.42;
    ctx.strokeStyle = 'rgba(0,0,0,0.65)';
    ctx.lineWidth = Math.max(4, 1.1 * width);
    ctx.stroke();
  });
  const headSize = Math.max(18, 4.8 * width);
  const body = upToHead(way, headSize);
  ctx.setLineDash([2.4 * width, 1.4 * width]);
  ctx.lineDashOffset = pulses ? -((nowMs / 35) % 80) : 0;
  strokeWay(stage, body, { width: 2.05 * width, alpha: 0.78, color: 'rgba(0,0,0,0.72)' });
  strokeWay(stage, body, { width: 1.05 * width });
  const height = 1 + 0.45 * Math.sin(((nowMs / 1050) % 1) * Math.PI);
  const radii: [number, number] = [Math.max(4, 0.95 * width) * height, Math.max(2.6, 0.62 * width) * height];
  paintRunner(stage, way, 1050, 0.65 + 0.35 * Math.sin(nowMs / 160), radii);
  paintHead(stage, way.end, headingAt(way, 1), headSize);
  paintMetres(stage, way);
});

const LEGS = 6;

/** Pressing, or a dribble that turns from side to side. */
const zigzagArrow = between((stage, way) => {
  const { ctx, alpha, reveal, strokeColor, lineWidth: width } = stage;
  const swing = Math.max(14, 2.4 * width);
  const turns = Array.from({ length: LEGS - 1 }, (_, i) => {
    const t = (i + 1) / LEGS;
    return along(pointAt(way, t), headingAt(way, t) + Math.PI / 2, i % 2 ? swing : -swing);
  });
  const headSize = Math.max(18, 4.8 * width);
  const points = [way.start, ...turns, along(way.end, headingAt(way, 1), -0.6 * headSize)];
  traceLine(ctx, points);
  revealDash(ctx, reveal, polylineLength(points));
  apart(ctx, () => {
    noGlow(ctx);
    ctx.globalAlpha = alpha * 0.85;
    ctx.strokeStyle = 'rgba(0,0,0,0.72)';
    ctx.lineWidth = 2.1 * width;
    ctx.stroke();
  });
  ctx.strokeStyle = strokeColor;
  ctx.lineWidth = 1.05 * width;
  ctx.stroke();
  paintHead(stage, way.end, headingAt(way, 1), headSize);
});

/** A bar between two stops, which holds an opponent off. */
const blockLine = between(({ ctx, strokeWidth }, { start, end }) => {
  const across = angleTo(start, end) + Math.PI / 2;
  const half = Math.max(18, 5 * strokeWidth);
  ctx.lineWidth = Math.max(strokeWidth + 3, 7);
  traceLine(ctx, [start, end]);
  ctx.stroke();
  ctx.lineWidth = Math.max(strokeWidth + 1, 5);
  for (const stop of [start, end]) {
    traceLine(ctx, [along(stop, across, half), along(stop, across, -half)]);
    ctx.stroke();
  }
});

/** A wide arrow that lies on the pitch, and gets narrower towards its head. */
const flatArrow = between((stage, { start, end }) => {
  const { ctx, opacity, reveal, strokeWidth, color } = stage;
  const shown = distance(start, end) * Math.max(0.05, reveal);
  if (shown <= 2) return;
  const heading = angleTo(start, end);
  const tip = along(start, heading, shown);
  const isWhole = reveal >= 0.88;
  const neck = Math.max(3, 1.2 * strokeWidth);
  const base = along(tip, heading, -(isWhole ? Math.min(40, 0.28 * shown) : Math.min(12, 0.15 * shown)));
  const center = middle(start, tip);
  apart(ctx, () => {
    ctx.globalAlpha = 0.18 * reveal;
    ctx.fillStyle = '#000000';
    ctx.beginPath();
    ctx.ellipse(center.x, Math.max(start.y, tip.y) + 4, shown / 2.2, 3, heading, 0, 2 * Math.PI);
    ctx.fill();
  });
  ctx.globalAlpha = opacity * Math.min(1, 0.4 + 0.6 * reveal);
  const ink = hexToRgb(color, { r: 255, g: 255, b: 255 });
  const stops = [
    [0, rgba(ink, 1)],
    [1, rgba(ink, 0.8)],
  ] as const;
  ctx.fillStyle = linearGradient(ctx, start, tip, stops);
  paintTapered(
    stage,
    { tail: start, base, tip, heading },
    Math.max(10, 4 * strokeWidth),
    neck,
    isWhole ? 3.5 * neck : 0,
  );
});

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

export const ARROW_PAINTERS: Painters = {
  arrow,
  'arrow-filled': filledArrow,
  'double-arrow': doubleArrow,
  'arrow-curved': curvedArrow,
  'lob-arrow': lobArrow,
  'arrow-zigzag': zigzagArrow,
  'arrow-return': returnArrow,
  'arrow-animated': animatedArrow,
  'block-line': blockLine,
  'arrow-3d': flatArrow,
};

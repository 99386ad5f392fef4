/*
 * Paints the arrow-like elements of a drawing and gathers the painters in one table, keyed by
 * element type. `between` gives each painter a way made of start, control and end, and paints
 * nothing for an element without `x` or `endX`. Layers follow the order of the calls: a wide dark
 * line lies under the coloured one, and a head comes after its line to cover the gap left by
 * `upToHead`. The painters share the settings of one canvas: `strokeWay` and `paintHead` put back
 * what they change, but dashes set before `strokeWay` hold inside it.
 */
import { hexToRgb, rgba, WHITE } from '../colors';
import type { Point } from '../drawingElement';
import { along, angleTo, distance, middle, polylineLength } from '../geometry/plane';
import {
  between,
  headingAt,
  paintHead,
  paintMetres,
  paintRunner,
  paintTapered,
  pointAt,
  strokeWay,
  upToHead,
} from './arrowParts';
import { apart, glow, linearGradient, noGlow, paintDisc, revealDash, traceLine } from './brush';
import type { Painters } from './stage';

const arrow = between((stage, way) => {
  const { element, lineWidth: width, nowMs } = stage;
  const style = element.lineStyle ?? 'solid';
  const isOpen = style === 'dashed' || style === 'dotted';
  const headSize = Math.max(20, 5.2 * width);
  // An open head is two strokes that meet at the tip, so its line has to run all the way there. A
  // solid head covers the cut: with a width of 4 the head is 20.8 long, and the line stops about
  // 12.5 short of the end.
  const body = isOpen ? way : upToHead(way, headSize);
  // The dark line comes first and is wider, so 0.585 of the width shows on either side of the
  // coloured one. Having a colour of its own, it also goes without glow.
  strokeWay(stage, body, { width: 2.25 * width, alpha: 0.9, color: 'rgba(0,0,0,0.7)' });
  strokeWay(stage, body, { width: 1.08 * width });
  if (style === 'solid') {
    strokeWay(stage, body, {
      width: Math.max(2, 0.35 * width),
      alpha: 0.55,
      color: 'rgba(255,255,255,0.75)',
    });
  }
  // Swings between 0.1 and 1, so the ball dims but does not vanish. It runs on the whole way, not
  // on the shortened body, and the head painted after it covers it at the tip.
  const strength = 0.55 + 0.45 * Math.sin(nowMs / 160);
  paintRunner(stage, way, 780, strength, [Math.max(4.5, 1.25 * width), Math.max(3, 0.85 * width)]);
  paintHead(stage, way.end, headingAt(way, 1), headSize, isOpen);
  paintMetres(stage, way);
});

/**
 * The bend does not come from here but from the control point that `between` works out, as for the
 * other painters. Unlike `arrow`, this one does not look at the line style, so it has a solid head
 * and a white core in any case.
 */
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
  // The line is drawn from its start, so the dot in the middle waits until the line has about
  // reached it.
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
  // Cuts the way at both ends: the second `upToHead` gets it turned round. A straight way of 100
  // with a size of 20 first ends at 88, then loses 12 at the other end and runs from 88 to 12. The
  // line therefore starts at the end of the arrow, and is revealed from there.
  const { start, control, end } = upToHead(way, size);
  strokeWay(stage, upToHead({ start: end, control, end: start }, size), { width: lineWidth });
  paintHead(stage, way.end, headingAt(way, 1), size);
  // The heading at the start points into the way, so half a turn makes this head point outwards.
  paintHead(stage, way.start, headingAt(way, 0) + Math.PI, size);
  if (!pulses) return;
  // Set without `apart`, so both settings stay on the canvas after this painter. The heads have to
  // be painted before them.
  noGlow(ctx);
  ctx.globalAlpha = opacity * (0.5 + 0.5 * Math.sin(nowMs / 180));
  paintDisc(ctx, pointAt(way, (nowMs / 900) % 1), Math.max(3, 1.1 * strokeWidth), { fill: color });
});

const animatedArrow = between((stage, way) => {
  const { ctx, nowMs, opacity, fillColor, lineWidth, strokeWidth } = stage;
  // `strokeWay` saves and restores around itself, so it takes over these dashes. The offset wraps
  // at 28, one dash and one gap, which hides the jump; being negative, it moves the dashes towards
  // the head. During the reveal, `revealDash` sets the offset to 0 and they stand still.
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
  // At least a twentieth of the length shows, so the block has a size from the first frame.
  const shown = distance(way.start, way.end) * Math.max(0.05, reveal);
  // The head stays a stub until 0.88 of the reveal, then takes its full length. For a distance of
  // 200 and a stroke width of 4, the neck is at 100 - 6 = 94 at half the reveal, and at 200 - 24 =
  // 176 at the end.
  const neck = Math.max(0, shown - (reveal >= 0.88 ? head : Math.max(6, strokeWidth)));
  // From here on the start is the origin and the arrow lies along the x axis. Moving must come
  // before turning, or the start itself would be turned about the old origin.
  ctx.translate(way.start.x, way.start.y);
  ctx.rotate(angleTo(way.start, way.end));
  const upper: Point[] = [
    { x: 0, y: -shaft / 2 },
    { x: neck, y: -shaft / 2 },
    { x: neck, y: -shaft },
  ];
  // Mirrored and in reverse order, so that the outline goes on from the tip back to the tail
  // instead of crossing itself.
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
  // The shadow on the ground is straight even where the ball's way is bent. It clears the dashes
  // first, since `revealDash` would otherwise go on with those it finds.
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
  // Measured by the width of the arrow and not of each stroke, so the dark and the coloured dashes
  // lie exactly on each other.
  ctx.setLineDash([2.4 * width, 1.4 * width]);
  ctx.lineDashOffset = pulses ? -((nowMs / 35) % 80) : 0;
  strokeWay(stage, body, { width: 2.05 * width, alpha: 0.78, color: 'rgba(0,0,0,0.72)' });
  strokeWay(stage, body, { width: 1.05 * width });
  // The ball grows to 1.45 times its size half way and shrinks again. The 1050 must equal the
  // period given to `paintRunner`, or the largest size would drift away from the middle of the
  // way.
  const height = 1 + 0.45 * Math.sin(((nowMs / 1050) % 1) * Math.PI);
  const radii: [number, number] = [Math.max(4, 0.95 * width) * height, Math.max(2.6, 0.62 * width) * height];
  paintRunner(stage, way, 1050, 0.65 + 0.35 * Math.sin(nowMs / 160), radii);
  paintHead(stage, way.end, headingAt(way, 1), headSize);
  paintMetres(stage, way);
});

/**
 * Six legs need five turns, at 1/6 to 5/6 of the way.
 */
const LEGS = 6;

/** Pressing, or a dribble that turns from side to side. */
const zigzagArrow = between((stage, way) => {
  const { ctx, alpha, reveal, strokeColor, lineWidth: width } = stage;
  const swing = Math.max(14, 2.4 * width);
  const turns = Array.from({ length: LEGS - 1 }, (_, i) => {
    const t = (i + 1) / LEGS;
    // The first turn goes to the left of the heading, the next to the right, and so on. Using the
    // heading at each point lets the zigzag follow a bend.
    return along(pointAt(way, t), headingAt(way, t) + Math.PI / 2, i % 2 ? swing : -swing);
  });
  const headSize = Math.max(18, 4.8 * width);
  const points = [way.start, ...turns, along(way.end, headingAt(way, 1), -0.6 * headSize)];
  traceLine(ctx, points);
  revealDash(ctx, reveal, polylineLength(points));
  // A path is not among the settings that `apart` puts back, so the one traced above serves this
  // stroke and the coloured one after it. The dashes of the reveal are set outside for the same
  // reason: both strokes need them.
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
  // Uses neither the control point nor the reveal: the bar is straight and there at once. Its
  // colour is the one already set on the canvas.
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
  // A whole head takes 0.28 of the length, at most 40: 28 for an arrow of 100. Before that only a
  // short piece is left free in front of the body.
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
  const ink = hexToRgb(color, WHITE);
  const stops = [
    [0, rgba(ink, 1)],
    [1, rgba(ink, 0.8)],
  ] as const;
  ctx.fillStyle = linearGradient(ctx, start, tip, stops);
  // Fills with the gradient set just above. A head of 0 makes `paintTapered` leave out the tip, so
  // the body ends at `base` until the arrow is whole.
  paintTapered(
    stage,
    { tail: start, base, tip, heading },
    Math.max(10, 4 * strokeWidth),
    neck,
    isWhole ? 3.5 * neck : 0,
  );
});

/**
 * `satisfies` checks the table against `Painters` but keeps its exact keys in the type.
 */
export const ARROW_PAINTERS = {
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
} satisfies Painters;

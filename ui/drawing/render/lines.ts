/*
 * Paints strokes along a list of points, or between two ends. Ink, width and round caps are
 * already on the context, so a painter sets only what differs. The path must be traced before it
 * is stroked, and `revealDash` gets the length of the same points that were traced. Arrowheads and
 * dots wait until the stroke is nearly complete.
 */
import { angleTo, polylineLength } from '../geometry/plane';
import {
  apart,
  noGlow,
  paintDisc,
  paintTriangleHead,
  revealDash,
  revealedPoints,
  traceLine,
  traceSmooth,
} from './brush';
import type { Painter, Painters } from './stage';

/** A stroke with a soft dark edge, so that light ink stays visible on light grass. */
const pen: Painter = ({ ctx, element, reveal, alpha, lineWidth, strokeColor }) => {
  const points = revealedPoints(element.points ?? [], reveal);
  if (!points.length) return;
  noGlow(ctx);
  traceSmooth(ctx, points, true);
  revealDash(ctx, reveal, polylineLength(points));
  // Stroking keeps the path, so it serves twice. The dark stroke is 1.35 times as wide and must
  // come first, which leaves a rim of 0.175 of the width on either side of the ink.
  ctx.globalAlpha = alpha * 0.35;
  ctx.strokeStyle = 'rgba(0,0,0,0.55)';
  ctx.lineWidth = 1.35 * lineWidth;
  ctx.stroke();
  ctx.globalAlpha = alpha;
  ctx.strokeStyle = strokeColor;
  ctx.lineWidth = lineWidth;
  ctx.stroke();
};

/** Paints over what was drawn before it, in the colour of the night. */
const eraser: Painter = ({ ctx, element, reveal, lineWidth }) => {
  const points = revealedPoints(element.points ?? [], reveal);
  noGlow(ctx);
  traceSmooth(ctx, points, true);
  revealDash(ctx, reveal, polylineLength(points));
  ctx.strokeStyle = 'hsl(222, 28%, 6%)';
  ctx.lineWidth = 4 * lineWidth;
  ctx.stroke();
};

const curve: Painter = ({ ctx, element, reveal }) => {
  if ((element.points?.length ?? 0) < 3) return;
  const points = revealedPoints(element.points!, reveal);
  traceSmooth(ctx, points, false);
  revealDash(ctx, reveal, polylineLength(points));
  ctx.stroke();
};

const highlighter: Painter = ({ ctx, element, reveal, opacity, strokeWidth }) => {
  const points = revealedPoints(element.points ?? [], reveal);
  // Starts from `opacity`, so the fade of a new element does not apply here. The default stroke of
  // 5 gives a band of 30 on a canvas of any size.
  ctx.globalAlpha = opacity * 0.35;
  ctx.lineWidth = 6 * strokeWidth;
  traceLine(ctx, points);
  revealDash(ctx, reveal, polylineLength(points));
  ctx.stroke();
};

const dribble: Painter = ({ ctx, element, reveal, strokeWidth, fillColor }) => {
  if ((element.points?.length ?? 0) < 2) return;
  const points = revealedPoints(element.points!, reveal);
  traceSmooth(ctx, points, false);
  revealDash(ctx, reveal, polylineLength(points));
  ctx.stroke();
  if (reveal < 0.88) return;
  // The heading is taken from two points back, which evens out a jitter at the very end. With only
  // two points it falls back to the first.
  const tip = points.at(-1)!;
  paintTriangleHead(
    ctx,
    tip,
    angleTo(points.at(-3) ?? points[0]!, tip),
    Math.max(14, 4 * strokeWidth),
    fillColor,
  );
};

const motionPath: Painter = ({ ctx, element, reveal, strokeWidth, fillColor }) => {
  if ((element.points?.length ?? 0) < 2) return;
  const points = revealedPoints(element.points!, reveal);
  apart(ctx, () => {
    traceLine(ctx, points);
    ctx.setLineDash([10, 6]);
    revealDash(ctx, reveal, polylineLength(points));
    ctx.stroke();
  });
  if (reveal < 0.85) return;
  const tip = points.at(-1)!;
  paintTriangleHead(ctx, tip, angleTo(points.at(-2)!, tip), Math.max(14, 5 * strokeWidth), fillColor);
  // About six dots along the way: 20 points give a step of 3 and 7 dots. Below 12 points each one
  // gets a dot, as the step cannot go under 1.
  const step = Math.max(1, Math.floor(points.length / 6));
  for (let i = 0; i < points.length; i += step) {
    paintDisc(ctx, points[i]!, strokeWidth + 2, { fill: fillColor });
  }
};

const line: Painter = ({ ctx, element, reveal }) => {
  // A missing `endY` makes the line level. Both x values are required, but 0 is a valid one, hence
  // the checks for null.
  const { x, y = 0, endX, endY = y } = element;
  if (x == null || endX == null) return;
  const ends = [
    { x, y },
    { x: endX, y: endY },
  ];
  traceLine(ctx, ends);
  revealDash(ctx, reveal, polylineLength(ends));
  ctx.stroke();
};

export const LINE_PAINTERS = {
  pen,
  eraser,
  curve,
  highlighter,
  dribble,
  'motion-path': motionPath,
  line,
} satisfies Painters;

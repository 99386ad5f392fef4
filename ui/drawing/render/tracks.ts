/*
 * Paints drawings that follow a movement: a player on his run, a ring with ticks around a box, and
 * a spotlight that travels along a way. The tracked player takes his place from the video's
 * current time or an anchor function, while the spotlight and the pulses run on `nowMs`.
 * `trackedPlayer` builds two painters, and the automatic one adds a caption with its progress.
 */
import type { Point } from '../drawingElement';
import { trackElementPositionAt } from '../follow/trackPosition';
import { along, angleTo, clamp, distance, polylineLength } from '../geometry/plane';
import { apart, paintDisc, paintTriangleHead, radialGradient, traceEllipse, traceLine } from './brush';
import { labelFont } from './labels';
import { strokeTicks } from './ring';
import type { Painter, Painters } from './stage';

/** A player with the way that he runs, and where he is on it now. */
const trackedPlayer =
  (isAutomatic: boolean): Painter =>
  ({ ctx, element, options, alpha, nowMs, color, strokeWidth }) => {
    const { points, radius = 16, text, startTime, endTime } = element;
    if (!points?.length) return;
    const time = options.currentTime ?? 0;
    // A function in the options takes precedence over the position worked out from the element
    // itself.
    const at = (options.getTrackAnchor ?? trackElementPositionAt)(element, time);
    ctx.strokeStyle = color;
    if (points.length > 1) {
      ctx.globalAlpha = alpha * (isAutomatic ? 0.75 : 0.55);
      ctx.setLineDash(isAutomatic ? [14, 6] : [8, 5]);
      ctx.lineWidth = Math.max(2, strokeWidth);
      traceLine(ctx, points);
      ctx.stroke();
      // Without this reset the outlines that follow would be dashed as well.
      ctx.setLineDash([]);
      const tip = points.at(-1)!;
      paintTriangleHead(ctx, tip, angleTo(points.at(-2)!, tip), Math.max(14, 4 * strokeWidth), color);
      ctx.globalAlpha = alpha * 0.7;
      // The last point is left out, as the arrowhead stands there.
      for (const point of points.slice(0, -1)) paintDisc(ctx, point, 3, { fill: color });
    }
    ctx.globalAlpha = alpha;
    paintDisc(ctx, at, radius, { fill: color, outline: '#ffffff', outlineWidth: 2.5 });
    ctx.globalAlpha = alpha * 0.4;
    ctx.lineWidth = 1.5;
    // With the default radius of 16 the ring swings between 15.2 and 24.8.
    traceEllipse(ctx, at, radius * (1 + 0.3 * Math.sin(nowMs / 300)) + 4);
    ctx.stroke();
    ctx.globalAlpha = alpha;
    ctx.textBaseline = 'middle';
    ctx.fillStyle = '#ffffff';
    ctx.textAlign = 'center';
    ctx.font = labelFont(11);
    if (text) ctx.fillText(text, at.x, at.y);
    if (!isAutomatic) return;
    // With a start of 2 and an end of 12, time 5 gives 30%. The lower limit of 0.1 prevents a
    // division by zero when both are equal, and the clamp holds times outside the range at 0 or
    // 100.
    const done =
      startTime == null || endTime == null
        ? ''
        : ` · ${Math.round(clamp((time - startTime) / Math.max(0.1, endTime - startTime), 0, 1) * 100)}%`;
    ctx.fillStyle = color;
    ctx.textAlign = 'left';
    ctx.font = labelFont(12);
    ctx.fillText(`AI ${element.trackingSeconds || 5}s${done}`, at.x + radius + 8, at.y - radius);
  };

const playerTrack: Painter = ({ ctx, element, alpha, color, strokeWidth }) => {
  const { x, y = 0, width, height = width } = element;
  if (x == null || width == null) return;
  // The signed halves find the centre even if the box was drawn backwards; the radii need the
  // absolute size.
  const ring = {
    cx: x + width / 2,
    cy: y + height! / 2,
    rx: Math.max(20, Math.abs(width) / 2),
    ry: Math.max(20, Math.abs(height!) / 2),
  };
  const center = { x: ring.cx, y: ring.cy };
  ctx.globalAlpha = alpha * 0.3;
  ctx.fillStyle = color;
  traceEllipse(ctx, center, ring.rx + 10, ring.ry + 10);
  ctx.fill();
  ctx.globalAlpha = alpha;
  ctx.strokeStyle = color;
  ctx.lineWidth = strokeWidth + 2;
  traceEllipse(ctx, center, ring.rx, ring.ry);
  ctx.stroke();
  strokeTicks(ctx, ring, 4, 14);
};

/** A spotlight that runs along a way, and lights up what it passes. */
const spotlightTrack: Painter = (stage) => {
  const { ctx, element, nowMs, color, strokeColor, strokeWidth, lineWidth, canvasWidth, canvasHeight } =
    stage;
  const { points, radius = 60 } = element;
  if (!points || points.length < 2) return;
  const periodMs = (element.duration || 3) * 1000;
  // Starts again after each period: with 3 seconds, 4000 ms is one third of the way. The share is
  // of the length, so the speed is the same on long and short stretches.
  const at = pointAlong(points, ((nowMs % periodMs) / periodMs) * polylineLength(points));
  apart(ctx, () => {
    // Full alpha, so that neither the darkness nor the hole in it depends on the element's
    // opacity.
    ctx.globalAlpha = 1;
    ctx.fillStyle = 'rgba(0,0,0,0.55)';
    ctx.fillRect(0, 0, canvasWidth, canvasHeight);
    // From here on, filling takes away what is on the canvas: wholly in the inner 40% of the
    // radius, then less and less towards the edge.
    ctx.globalCompositeOperation = 'destination-out';
    ctx.fillStyle = radialGradient(ctx, at, 0.4 * radius, radius, [
      [0, 'rgba(0,0,0,1)'],
      [1, 'rgba(0,0,0,0)'],
    ]);
    traceEllipse(ctx, at, radius);
    ctx.fill();
  });
  apart(ctx, () => {
    ctx.globalAlpha = 0.25;
    ctx.setLineDash([6, 6]);
    ctx.strokeStyle = strokeColor;
    ctx.lineWidth = lineWidth;
    traceLine(ctx, points);
    ctx.stroke();
  });
  // Runs from 0 to 1, so the ring grows by up to 4 and is never smaller than the lit circle.
  const pulse = 0.5 + 0.5 * Math.sin(nowMs / 200);
  ctx.globalAlpha = 0.7 + 0.3 * pulse;
  ctx.strokeStyle = color;
  ctx.lineWidth = strokeWidth + 2;
  traceEllipse(ctx, at, radius + 4 * pulse);
  ctx.stroke();
  strokeTicks(ctx, { cx: at.x, cy: at.y, rx: radius, ry: radius }, 2, 10);
};

function pointAlong(points: readonly Point[], way: number): Point {
  // The way that is still to go. On stretches of 3 and 4, a way of 5 ends 2 into the second one.
  let left = way;
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1]!;
    const to = points[i]!;
    const length = distance(from, to);
    if (left <= length) return along(from, angleTo(from, to), left);
    left -= length;
  }
  // Reached if rounding leaves a little over after the last stretch.
  return points.at(-1)!;
}

export const TRACK_PAINTERS = {
  'tracked-player': trackedPlayer(false),
  'auto-track': trackedPlayer(true),
  'player-track': playerTrack,
  'spotlight-track': spotlightTrack,
} satisfies Painters;

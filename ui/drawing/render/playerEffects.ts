import { hexToRgb, rgba, WHITE } from '../colors';
import type { Point } from '../drawingElement';
import { trackElementPositionAt } from '../follow/trackPosition';
import { along, angleTo, clamp, distance, polylineLength, radians } from '../geometry/plane';
import { beamRadius, highlightRadius, perspectiveRingRadii, playerBeamHeight } from '../geometry/ringEllipse';
import { paintTapered } from './arrows';
import { drawPlayerBeam } from './beam';
import {
  apart,
  linearGradient,
  paintDisc,
  paintTriangleHead,
  partOf,
  radialGradient,
  traceEllipse,
  traceLine,
} from './brush';
import { labelFont } from './labels';
import { drawRing, strokeTicks } from './ring';
import type { Painter, Painters, Stage } from './stage';

const playerBeam: Painter = ({ ctx, element, position, store, scale, reveal, nowMs, ...stage }) => {
  const { canvasWidth, canvasHeight } = stage;
  drawPlayerBeam(
    ctx,
    {
      baseX: position.x,
      baseY: position.y,
      radius: beamRadius(element, scale),
      beamHeight: playerBeamHeight(position.y, canvasHeight),
      opacity: Math.max(0.55, (element.opacity || 0.7) * 1.15),
      intensity: (element.intensity || 1) * 1.2,
      softEdges: element.softEdges !== false,
      pulse: stage.pulses,
      color: stage.color,
      reveal,
      nowMs,
      spotlightDim: element.spotlightDim === true,
      canvasWidth,
      canvasHeight,
    },
    store,
  );
};

/** A beam; older spotlights are boxes, and darken all around an ellipse. */
const spotlight: Painter = (stage) => {
  const { ctx, element, alpha, color, strokeWidth, canvasWidth, canvasHeight } = stage;
  const { x, y = 0, width, height = width } = element;
  if (element.radius != null) return playerBeam(stage);
  if (x == null || width == null) return;
  const center = { x: x + width / 2, y: y + height! / 2 };
  const radii = [Math.abs(width) / 2, Math.abs(height!) / 2] as const;
  ctx.globalAlpha = 0.55 * alpha;
  ctx.fillStyle = '#000000';
  traceEllipse(ctx, center, ...radii);
  ctx.rect(0, 0, canvasWidth, canvasHeight);
  ctx.fill('evenodd');
  ctx.globalAlpha = alpha;
  traceEllipse(ctx, center, ...radii);
  ctx.strokeStyle = color;
  ctx.lineWidth = strokeWidth + 1;
  ctx.stroke();
};

const highlightPlayer: Painter = ({
  ctx,
  element,
  options,
  scale,
  canvasHeight,
  reveal,
  nowMs,
  ...stage
}) => {
  const { x, y } = element;
  if (x == null || y == null) return;
  const ring = { cx: x, cy: y, ...perspectiveRingRadii(highlightRadius(element, scale), y, canvasHeight) };
  drawRing(ctx, {
    ...ring,
    color: stage.strokeColor,
    opacity: element.opacity == null ? 0.96 * stage.alpha : stage.alpha,
    strokeWidth: Math.max(3, 0.85 * stage.lineWidth),
    reveal,
    nowMs,
    filled: false,
  });
  options.cutOutPlayers?.(ctx, ring);
};

/** An arrow from a player to where he should be, and his picture there. */
const movePlayer: Painter = (stage) => {
  const { ctx, element, reveal, color, alpha } = stage;
  const { x, y = 0, endX, endY = y } = element;
  if (x == null || endX == null) return;
  const rgb = hexToRgb(color, { r: 220, g: 38, b: 38 });
  const target = { x: endX, y: endY };
  const width = element.spriteW || 96;
  const height = element.spriteH || 148;
  paintMove(stage, { x, y }, target, Math.max(width, height));

  const ghost = partOf(reveal, 0.55, 1);
  if (ghost <= 0.01) return;
  const picture = element.spriteDataUrl ? stage.store.image(element.spriteDataUrl) : null;
  ctx.imageSmoothingQuality = 'high';
  ctx.globalAlpha = alpha * ghost;
  if (picture) {
    ctx.drawImage(picture, target.x - width / 2, target.y - 0.72 * height, width, height);
    return;
  }
  ctx.fillStyle = rgba(rgb, 0.35);
  traceEllipse(ctx, { x: target.x, y: target.y - 0.25 * height }, 0.28 * width, 0.38 * height);
  ctx.fill();
};

function paintMove(
  { ctx, reveal, color, alpha, strokeWidth }: Stage,
  from: Point,
  to: Point,
  bodySize: number,
) {
  const length = distance(from, to);
  if (length <= 12) return;
  const heading = angleTo(from, to);
  // It keeps off both bodies.
  const gap = Math.min(0.22 * length, 0.35 * bodySize);
  const way = length - 2 * gap;
  if (way <= 8) return;
  const tail = along(from, heading, gap);
  const shown = way * Math.max(0.05, reveal);
  const tip = along(tail, heading, shown);
  const headLength = Math.min(48, 0.28 * length);
  const isWhole = reveal >= 0.88;
  const base = along(tip, heading, -(isWhole ? headLength : Math.min(headLength, 0.2 * shown)));
  const rgb = hexToRgb(color, { r: 220, g: 38, b: 38 });
  const neck = Math.max(3.5, 1.15 * strokeWidth);
  apart(ctx, () => {
    ctx.globalAlpha = alpha * Math.min(1, 0.35 + 0.65 * reveal);
    ctx.fillStyle = linearGradient(ctx, tail, tip, [
      [0, rgba(rgb, 1)],
      [1, rgba(rgb, 0.88)],
    ]);
    const tailWidth = Math.max(12, 3.4 * strokeWidth);
    paintTapered({ ctx }, { tail, base, tip, heading }, tailWidth, neck, isWhole ? 3.2 * neck : 0);
  });
}

const SWEEP_MS = 1800;

/** What a player sees from where he stands. */
const visionCone: Painter = ({ ctx, element, options, alpha, reveal, nowMs, color, strokeWidth }) => {
  const { x, y = 0, endX, endY = y } = element;
  if (x == null || endX == null) return;
  const apex = { x, y };
  const heading = angleTo(apex, { x: endX, y: endY });
  const reach = distance(apex, { x: endX, y: endY }) * (0.12 + 0.88 * reveal);
  const field = radians(element.fov || 60);
  const from = heading - field / 2;
  const sector = (start: number, end: number) => {
    ctx.beginPath();
    ctx.moveTo(x, y);
    ctx.arc(x, y, reach, start, end);
    ctx.closePath();
  };
  const rgb = hexToRgb(color, WHITE);

  ctx.globalAlpha = alpha * 0.35 * reveal;
  ctx.fillStyle = radialGradient(ctx, apex, 0, Math.max(1, reach), [
    [0, rgba(rgb, 1)],
    [1, rgba(rgb, 0)],
  ]);
  sector(from, from + field);
  ctx.fill();

  const sweep = from + field * ((nowMs % SWEEP_MS) / SWEEP_MS);
  ctx.globalAlpha = alpha * 0.32;
  ctx.fillStyle = color;
  sector(Math.max(from, sweep - 0.08 * field), Math.min(from + field, sweep + 0.08 * field));
  ctx.fill();

  ctx.strokeStyle = color;
  const arc = (part: number) => {
    ctx.beginPath();
    ctx.arc(x, y, reach * part, from, from + field);
    ctx.stroke();
  };
  ctx.setLineDash([4, 8]);
  ctx.lineWidth = Math.max(1, 0.35 * strokeWidth);
  ctx.globalAlpha = alpha * 0.38;
  for (const part of [0.34, 0.67]) arc(part);
  ctx.setLineDash([]);
  ctx.lineWidth = Math.max(1.5, 0.6 * strokeWidth);
  ctx.globalAlpha = alpha * 0.9;
  arc(1);
  ctx.setLineDash([6, 4]);
  traceLine(ctx, [apex, along(apex, heading, reach)]);
  ctx.stroke();
  ctx.setLineDash([]);
  ctx.globalAlpha = alpha * 0.95;
  ctx.lineWidth = Math.max(2, 0.75 * strokeWidth);
  traceLine(ctx, [apex, along(apex, sweep, reach)]);
  ctx.stroke();

  ctx.globalAlpha = alpha;
  ctx.font = labelFont(Math.round(17 * (options.autoScaleFactor ?? 1)));
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  ctx.fillStyle = color;
  ctx.strokeStyle = 'rgba(0,0,0,0.6)';
  ctx.lineWidth = 3;
  const label = along(apex, heading, reach + 22 + 20 * Math.abs(Math.cos(heading)));
  ctx.strokeText('VISION', label.x, label.y);
  ctx.fillText('VISION', label.x, label.y);
  paintDisc(ctx, apex, 6, { fill: color, outline: '#ffffff', outlineWidth: 1.5 });
};

/** A player with the way that he runs, and where he is on it now. */
const trackedPlayer =
  (isAutomatic: boolean): Painter =>
  ({ ctx, element, options, alpha, nowMs, color, strokeWidth }) => {
    const { points, radius = 16, text, startTime, endTime } = element;
    if (!points?.length) return;
    const time = options.currentTime ?? 0;
    const at = (options.getTrackAnchor ?? trackElementPositionAt)(element, time);
    ctx.strokeStyle = color;
    if (points.length > 1) {
      ctx.globalAlpha = alpha * (isAutomatic ? 0.75 : 0.55);
      ctx.setLineDash(isAutomatic ? [14, 6] : [8, 5]);
      ctx.lineWidth = Math.max(2, strokeWidth);
      traceLine(ctx, points);
      ctx.stroke();
      ctx.setLineDash([]);
      const tip = points.at(-1)!;
      paintTriangleHead(ctx, tip, angleTo(points.at(-2)!, tip), Math.max(14, 4 * strokeWidth), color);
      ctx.globalAlpha = alpha * 0.7;
      for (const point of points.slice(0, -1)) paintDisc(ctx, point, 3, { fill: color });
    }
    ctx.globalAlpha = alpha;
    paintDisc(ctx, at, radius, { fill: color, outline: '#ffffff', outlineWidth: 2.5 });
    ctx.globalAlpha = alpha * 0.4;
    ctx.lineWidth = 1.5;
    traceEllipse(ctx, at, radius * (1 + 0.3 * Math.sin(nowMs / 300)) + 4);
    ctx.stroke();
    ctx.globalAlpha = alpha;
    ctx.textBaseline = 'middle';
    ctx.fillStyle = '#ffffff';
    ctx.textAlign = 'center';
    ctx.font = labelFont(11);
    if (text) ctx.fillText(text, at.x, at.y);
    if (!isAutomatic) return;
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
  const at = pointAlong(points, ((nowMs % periodMs) / periodMs) * polylineLength(points));
  apart(ctx, () => {
    ctx.globalAlpha = 1;
    ctx.fillStyle = 'rgba(0,0,0,0.55)';
    ctx.fillRect(0, 0, canvasWidth, canvasHeight);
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
  const pulse = 0.5 + 0.5 * Math.sin(nowMs / 200);
  ctx.globalAlpha = 0.7 + 0.3 * pulse;
  ctx.strokeStyle = color;
  ctx.lineWidth = strokeWidth + 2;
  traceEllipse(ctx, at, radius + 4 * pulse);
  ctx.stroke();
  strokeTicks(ctx, { cx: at.x, cy: at.y, rx: radius, ry: radius }, 2, 10);
};

function pointAlong(points: readonly Point[], way: number): Point {
  let left = way;
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1]!;
    const to = points[i]!;
    const length = distance(from, to);
    if (left <= length) return along(from, angleTo(from, to), left);
    left -= length;
  }
  return points.at(-1)!;
}

export const PLAYER_PAINTERS: Painters = {
  spotlight,
  'player-beam': (stage) => {
    if (stage.element.x != null || stage.element.boundTrackId) playerBeam(stage);
  },
  'highlight-player': highlightPlayer,
  'move-player': movePlayer,
  'vision-cone': visionCone,
  'tracked-player': trackedPlayer(false),
  'auto-track': trackedPlayer(true),
  'player-track': playerTrack,
  'spotlight-track': spotlightTrack,
};

/*
 * Paints the effects that belong to a player: beams, rings, a move to another place and a field of
 * view. Each painter takes one stage, derives its geometry from the element, and draws in layers
 * from back to front. Beams and rings are handed on to shared drawing functions, while moves and
 * cones are put together here. The reveal drives growth and fading, and the clock drives what
 * keeps moving afterwards.
 */
import { hexToRgb, rgba, WHITE } from '../colors';
import type { Point } from '../drawingElement';
import { along, angleTo, distance, radians } from '../geometry/plane';
import { beamRadius, highlightRadius, perspectiveRingRadii, playerBeamHeight } from '../geometry/ringEllipse';
import { paintTapered } from './arrowParts';
import { drawPlayerBeam } from './beam';
import {
  apart,
  linearGradient,
  lineDashes,
  paintDisc,
  partOf,
  radialGradient,
  traceEllipse,
  traceLine,
} from './brush';
import { labelFont } from './labels';
import { drawRing } from './ring';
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
      opacity: Math.max(0.55, (element.opacity || 0.7) * 1.15) * (element.borderOpacity ?? 1),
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
  // Signed halves find the middle for boxes drawn in any direction, but the radii must be
  // positive. Width -200 from x 300 gives centre 200 and radius 100.
  const center = { x: x + width / 2, y: y + height! / 2 };
  const radii = [Math.abs(width) / 2, Math.abs(height!) / 2] as const;
  ctx.globalAlpha = 0.55 * alpha;
  ctx.fillStyle = '#000000';
  traceEllipse(ctx, center, ...radii);
  ctx.rect(0, 0, canvasWidth, canvasHeight);
  // Ellipse and canvas rectangle share one path. By the even-odd rule, what lies inside both is
  // left out, so the ellipse stays bright.
  ctx.fill('evenodd');
  ctx.globalAlpha = alpha;
  // Traced again, because the current path still holds the rectangle, and a stroke would frame the
  // whole canvas too.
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
  // This must follow the ring, since it takes away paint that is already there. It gets the
  // ellipse at its full size, even while the ring still grows.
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
  // Returning here also keeps the store from decoding the sprite before it is needed.
  if (ghost <= 0.01) return;
  // The store gives null while it decodes, and for an address it cannot read. The plain ellipse
  // below then stands in for the sprite.
  const picture = element.spriteDataUrl ? stage.store.image(element.spriteDataUrl) : null;
  ctx.imageSmoothingQuality = 'high';
  ctx.globalAlpha = alpha * ghost;
  if (picture) {
    // The target lies 72 percent down the sprite, near the feet: with a height of 148, about 107
    // are above it and 41 below.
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
  // Until reveal 0.88 the tip is only a short taper without a head. From then on the shown part is
  // at least 0.49 of the length and the head at most 0.28, so its base cannot slip behind the
  // tail.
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
  // Starting at the apex and closing the path makes a slice, not just an arc.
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

  // The beam crosses the field once in 1800 ms and then jumps back. In a field from -30 to 30
  // degrees it stands at -15 after 450 ms.
  const sweep = from + field * ((nowMs % SWEEP_MS) / SWEEP_MS);
  ctx.globalAlpha = alpha * 0.32;
  ctx.fillStyle = color;
  // Cut off at both edges, so the bright strip does not leave the field.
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
  ctx.lineWidth = Math.max(1.5, 0.6 * strokeWidth);
  ctx.globalAlpha = alpha * 0.9;
  // The dashes are measured by the line width on the context, so that has to be set first.
  ctx.setLineDash(lineDashes(element.lineStyle, 1.5 * ctx.lineWidth));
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
  // Text is wider than it is high, so it needs more room beside the cone than above it: 42 for a
  // level heading, 22 for an upright one.
  const label = along(apex, heading, reach + 22 + 20 * Math.abs(Math.cos(heading)));
  // The outline goes first, so that it does not cover the letters.
  ctx.strokeText('VISION', label.x, label.y);
  ctx.fillText('VISION', label.x, label.y);
  // Painted last, the disc hides where the lines meet.
  paintDisc(ctx, apex, 6, { fill: color, outline: '#ffffff', outlineWidth: 1.5 });
};

export const PLAYER_PAINTERS = {
  spotlight,
  'player-beam': (stage) => {
    // A bound beam needs no x of its own, as its place comes from the track.
    if (stage.element.x != null || stage.element.boundTrackId) playerBeam(stage);
  },
  'highlight-player': highlightPlayer,
  'move-player': movePlayer,
  'vision-cone': visionCone,
} satisfies Painters;

import { clamp } from '../../core/clamp';
import { type FieldOptions, fillBands, type Rect } from './fieldSurface';

export const PITCH_LENGTH = 105;
export const PITCH_WIDTH = 68;

/** In metres. */
export const PITCH_DIMENSIONS = {
  penaltyDepth: 16.5,
  penaltyWidth: 40.32,
  goalAreaDepth: 5.5,
  goalAreaWidth: 18.32,
  centerRadius: 9.15,
  /** From the goal line. */
  penaltySpot: 11,
  penaltyArcRadius: 9.15,
  cornerRadius: 1,
  goalWidth: 7.32,
  goalDepth: 2.2,
} as const;

export const PITCH_COLORS = {
  soft: '#2a4a36',
  stripedLight: '#2f533c',
  stripedDark: '#274433',
  dark: '#15241b',
  report: '#47832D',
  reportStripeLight: '#50983D',
  reportStripeDark: '#3F7328',
} as const;

function paintSurface(ctx: CanvasRenderingContext2D, rect: Rect, grass: string) {
  if (grass === 'none') return;
  if (grass === 'report') {
    fillBands(ctx, rect, 10, PITCH_COLORS.reportStripeLight, PITCH_COLORS.reportStripeDark);
  } else if (grass === 'soft' || grass === 'solid' || grass === 'dark') {
    ctx.fillStyle = grass === 'dark' ? PITCH_COLORS.dark : PITCH_COLORS.soft;
    ctx.fillRect(rect.x, rect.y, rect.w, rect.h);
  } else {
    fillBands(ctx, rect, 8, PITCH_COLORS.stripedLight, PITCH_COLORS.stripedDark);
  }
}

/**
 * Paints a pitch whose goal lines are the left and right edge of the rectangle. The goals lie outside it: leave
 * `goalDepth` metres on both sides to see them whole.
 */
export function drawFootballPitch(
  ctx: CanvasRenderingContext2D,
  x: number,
  y: number,
  w: number,
  h: number,
  options: FieldOptions = {},
): void {
  const { grass = 'soft', showGoals = true } = options;
  const color =
    options.lineColor ?? (grass === 'report' ? 'rgba(255,255,255,0.92)' : 'rgba(226,232,240,0.55)');
  const d = PITCH_DIMENSIONS;
  const sx = w / PITCH_LENGTH;
  const sy = h / PITCH_WIDTH;
  // Round things keep their shape when the rectangle is not in the pitch's proportions.
  const s = Math.min(sx, sy);
  const right = x + w;
  const bottom = y + h;
  const centerX = x + w / 2;
  const centerY = y + h / 2;

  const arc = (cx: number, cy: number, radius: number, from: number, to: number) => {
    ctx.beginPath();
    ctx.arc(cx, cy, radius, from, to);
    ctx.stroke();
  };
  const spot = (cx: number, cy: number, radius: number) => {
    ctx.beginPath();
    ctx.arc(cx, cy, radius, 0, 2 * Math.PI);
    ctx.fill();
  };
  /** A box at both goal lines, reaching into the pitch (or, with a negative depth, out of it). */
  const boxes = (depth: number, width: number) => {
    ctx.strokeRect(x, centerY - (width * sy) / 2, depth * sx, width * sy);
    ctx.strokeRect(right - depth * sx, centerY - (width * sy) / 2, depth * sx, width * sy);
  };

  ctx.save();
  paintSurface(ctx, { x, y, w, h }, grass);
  ctx.strokeStyle = color;
  ctx.fillStyle = color;
  ctx.lineWidth = options.lineWidth ?? Math.max(1.2, 0.18 * s);
  ctx.lineJoin = 'round';
  ctx.lineCap = 'round';

  ctx.strokeRect(x, y, w, h);
  ctx.beginPath();
  ctx.moveTo(centerX, y);
  ctx.lineTo(centerX, bottom);
  ctx.stroke();
  arc(centerX, centerY, d.centerRadius * s, 0, 2 * Math.PI);
  spot(centerX, centerY, Math.max(1.2, 0.18 * s));
  boxes(d.penaltyDepth, d.penaltyWidth);
  boxes(d.goalAreaDepth, d.goalAreaWidth);

  const spotDistance = d.penaltySpot * sx;
  const spotRadius = Math.max(1.1, 0.16 * s);
  spot(x + spotDistance, centerY, spotRadius);
  spot(right - spotDistance, centerY, spotRadius);

  // Only the part outside the penalty area; on a pitch stretched far along its length nothing is left of it.
  const arcRadius = d.penaltyArcRadius * s;
  const reach = clamp((d.penaltyDepth * sx - spotDistance) / arcRadius, -1, 1);
  const theta = Math.acos(reach);
  if (theta > 0) {
    arc(x + spotDistance, centerY, arcRadius, -theta, theta);
    arc(right - spotDistance, centerY, arcRadius, Math.PI - theta, Math.PI + theta);
  }

  const corner = d.cornerRadius * s;
  const quarter = Math.PI / 2;
  arc(x, y, corner, 0, quarter);
  arc(right, y, corner, quarter, 2 * quarter);
  arc(right, bottom, corner, 2 * quarter, 3 * quarter);
  arc(x, bottom, corner, 3 * quarter, 4 * quarter);

  if (showGoals) boxes(-d.goalDepth, d.goalWidth);
  ctx.restore();
}

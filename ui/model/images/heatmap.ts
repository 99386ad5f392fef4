import type { MatchEvent } from '../../core/data/records';
import type { Rect } from '../pitch/fieldSurface';
import { PITCH_COLORS } from '../pitch/fullPitchGeometry';
import { pointTowardsGoal } from '../stats/thirds';
import { drawPicture, newCanvas, type PictureOptions, strokeLine } from './canvas';
import { type CanvasPoint, drawSurface, pointOnPitch } from './pitchPlacement';

interface HeatmapOptions extends PictureOptions {
  portrait?: boolean;
  reportLight?: boolean;
  width?: number;
  height?: number;
  attackRight?: boolean;
  sport?: string | null;
}

type Color = readonly [red: number, green: number, blue: number, alpha: number];

/** From few events to many. It begins with the first colour, unseen: out of black it would draw a dark rim. */
const RAMP: readonly (readonly [intensity: number, color: Color])[] = [
  [0, [120, 200, 80, 0]],
  [0.18, [120, 200, 80, 90]],
  [0.38, [240, 230, 70, 170]],
  [0.62, [250, 160, 40, 210]],
  [0.85, [230, 50, 40, 235]],
  [1, [180, 20, 20, 245]],
];

export function heatColor(intensity: number): Color {
  const next = Math.max(
    1,
    RAMP.findIndex(([stop]) => stop >= intensity),
  );
  const [low, from] = RAMP[next - 1]!;
  const [high, to] = RAMP[next]!;
  const share = (intensity - low) / (high - low);
  const mix = (channel: 0 | 1 | 2 | 3) => Math.round(from[channel] + (to[channel] - from[channel]) * share);
  return [mix(0), mix(1), mix(2), mix(3)];
}

/** Steps in a spot's radius. The density is worked out in these and not in pixels: it has no edges to blur. */
const STEPS = 12;
/** What one event alone makes. */
const SINGLE = 0.55;

/**
 * How busy each place was, from 0 to 1, row by row. Soft spots add up where they overlap; once they reach the top,
 * all grow fainter together, so that the busiest place of a long match still stands out.
 */
export function heatDensity(
  places: readonly CanvasPoint[],
  radius: number,
  columns: number,
  rows: number,
): Float32Array {
  const density = new Float32Array(columns * rows);
  let peak = 0;
  for (const place of places) {
    const firstRow = Math.max(0, Math.ceil(place.y - radius));
    const lastRow = Math.min(rows - 1, Math.floor(place.y + radius));
    const firstColumn = Math.max(0, Math.ceil(place.x - radius));
    const lastColumn = Math.min(columns - 1, Math.floor(place.x + radius));
    for (let row = firstRow; row <= lastRow; row += 1) {
      for (let column = firstColumn; column <= lastColumn; column += 1) {
        const distance = Math.sqrt((column - place.x) ** 2 + (row - place.y) ** 2);
        if (distance >= radius) continue;
        const at = row * columns + column;
        density[at]! += SINGLE * (1 - distance / radius);
        peak = Math.max(peak, density[at]!);
      }
    }
  }
  return peak > 1 ? density.map((value) => value / peak) : density;
}

/** Lays the density over the picture: small, in its colours, and then smoothly enlarged. */
function drawDensity(
  context: CanvasRenderingContext2D,
  places: readonly CanvasPoint[],
  radius: number,
  width: number,
  height: number,
) {
  const step = radius / STEPS;
  const layer = newCanvas(Math.ceil(width / step), Math.ceil(height / step));
  if (!layer.context) return;
  const { width: columns, height: rows } = layer.canvas;
  // The middle of a step stands for all of it.
  const steps = places.map(({ x, y }) => ({ x: x / step - 0.5, y: y / step - 0.5 }));
  const image = layer.context.createImageData(columns, rows);
  heatDensity(steps, STEPS, columns, rows).forEach((intensity, at) => {
    image.data.set(heatColor(intensity), 4 * at);
  });
  layer.context.putImageData(image, 0, 0);
  context.imageSmoothingQuality = 'high';
  context.drawImage(layer.canvas, 0, 0, columns * step, rows * step);
}

function drawDirection(
  context: CanvasRenderingContext2D,
  { x, y, w, h }: Rect,
  portrait: boolean,
  attackRight: boolean,
  sx: number,
  sy: number,
) {
  context.strokeStyle = 'rgba(226,232,240,0.7)';
  context.fillStyle = context.strokeStyle;
  context.lineWidth = 2.4 * Math.min(sx, sy);
  context.lineCap = 'round';
  const arrow = (tail: CanvasPoint, tip: CanvasPoint, head: readonly CanvasPoint[]) => {
    strokeLine(context, tail.x, tail.y, tip.x, tip.y);
    context.beginPath();
    for (const point of [tip, ...head]) context.lineTo(point.x, point.y);
    context.closePath();
    context.fill();
  };
  if (portrait) {
    const lineX = x + w + 10 * sx;
    const middle = y + h / 2;
    const tip = middle - 27 * sy;
    const base = tip + 9 * sy;
    arrow({ x: lineX, y: middle + 27 * sy }, { x: lineX, y: tip }, [
      { x: lineX - 5 * sx, y: base },
      { x: lineX + 5 * sx, y: base },
    ]);
    return;
  }
  const lineY = y - 12 * sy;
  const middle = x + w / 2;
  const way = attackRight ? 1 : -1;
  const tip = middle + way * 35 * sx;
  const base = tip - way * 9 * sx;
  arrow({ x: middle - way * 35 * sx, y: lineY }, { x: tip, y: lineY }, [
    { x: base, y: lineY - 5 * sy },
    { x: base, y: lineY + 5 * sy },
  ]);
}

/** Where on the pitch a player or a team was busy. */
export function renderHeatmap(events: readonly MatchEvent[], options: HeatmapOptions = {}): string {
  const { portrait = false, reportLight = false, attackRight = true, sport } = options;
  const { width = portrait ? 420 : 1120, height = portrait ? 640 : 720 } = options;
  const [sx, sy] = portrait ? [width / 360, height / 560] : [width / 560, height / 360];
  const marginX = (portrait ? 14 : 22) * sx;
  const marginY = (portrait ? 18 : 22) * sy;
  const pitch = { x: marginX, y: marginY, w: width - 2 * marginX, h: height - 2 * marginY };
  const place = (x: number, y: number) =>
    portrait ? pointOnPitch(pitch, ...pointTowardsGoal(x, y, attackRight), true) : pointOnPitch(pitch, x, y);
  const places = events.flatMap(({ x, y }) => (x == null || y == null ? [] : [place(x, y)]));
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = reportLight ? PITCH_COLORS.report : '#1a2e22';
    context.fillRect(0, 0, width, height);
    drawSurface(context, pitch, portrait, {
      sport,
      grass: reportLight ? 'report' : 'soft',
      lineColor: 'rgba(255,255,255,0)',
      showGoals: false,
    });
    if (places.length > 0) {
      drawDensity(context, places, 38 * 1.6 * Math.min(sx, sy), width, height);
    }
    drawSurface(context, pitch, portrait, { sport, grass: 'none', lineColor: 'rgba(226,232,240,0.55)' });
    drawDirection(context, pitch, portrait, attackRight, sx, sy);
  };
  return drawPicture(width, height, draw, options);
}

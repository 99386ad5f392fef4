import { type Rgb, rgba } from '../colors';
import type { Point } from '../drawingElement';
import { boundsOf } from '../geometry/elementBounds';
import { apart, noGlow, traceLine } from './brush';
import type { Canvas2d, Stage } from './stage';

const GRASS = { r: 34, g: 150, b: 70 };
const SLANT = 0.42;
const TILE = 64;

/** Fills an area with slanted stripes, like mown grass in its colour. */
export function drawAreaHatch(
  ctx: Canvas2d,
  points: readonly Point[],
  look: { reveal: number; opacity?: number; strength?: number; tint?: Rgb },
) {
  if (points.length < 3) return;
  const { reveal, opacity = 1, strength = 1, tint = GRASS } = look;
  const { x1, y1, height } = boundsOf(points);
  const step = Math.max(14, 0.075 * height);
  // One pattern takes a quarter of the time of single stripes in a clip.
  const pattern = ctx.createPattern(
    stripeTile((alpha) => rgba(tint, alpha * strength), step, height),
    'repeat',
  )!;
  pattern.setTransform(new DOMMatrix([step / TILE, 0, SLANT, 1, x1, y1]));
  apart(ctx, () => {
    noGlow(ctx);
    ctx.globalAlpha = opacity * reveal;
    ctx.fillStyle = pattern;
    traceLine(ctx, points, true);
    ctx.fill();
  });
}

/** A stripe in the colour, and a thin light one half way to the next. */
function stripeTile(tint: (alpha: number) => string, step: number, height: number) {
  const tile = new OffscreenCanvas(TILE, 1);
  const ctx = tile.getContext('2d')!;
  const across = (TILE / step) * Math.hypot(1, SLANT);
  const stripe = (center: number, width: number, color: string) => {
    ctx.fillStyle = color;
    ctx.fillRect(center - (width * across) / 2, 0, width * across, 1);
  };
  ctx.fillStyle = tint(0.24);
  ctx.fillRect(0, 0, TILE, 1);
  stripe(TILE / 4, Math.max(5, 0.032 * height), tint(0.22));
  stripe((3 * TILE) / 4, Math.max(2, 0.014 * height), 'rgba(255,255,255,0.11)');
  return tile;
}

const MOST_STRIPES = 2000;

/** Where stripes begin. Areas of foreign files may be endlessly wide: then there are only so many. */
export function stripesFrom(first: number, end: number, step: number): number[] {
  const count = Math.min(MOST_STRIPES, Math.ceil((end - first) / step));
  return Array.from({ length: Math.max(0, count || 0) }, (_, i) => first + i * step);
}

/** Upright stripes in two greens, within the current clip. */
export function paintMownGrass({ ctx, reveal }: Pick<Stage, 'ctx' | 'reveal'>, points: readonly Point[]) {
  const { x1, y1, x2, height } = boundsOf(points);
  stripesFrom(x1 - 12, x2, 12).forEach((x, i) => {
    ctx.fillStyle = i % 2 ? `rgba(21,128,61,${0.34 * reveal})` : `rgba(74,222,128,${0.28 * reveal})`;
    ctx.fillRect(x, y1 - 4, 12, height + 8);
  });
}

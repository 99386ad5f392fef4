import { type Rgb, rgba } from '../colors';
import type { Point } from '../drawingElement';
import { boundsOf } from '../geometry/elementBounds';
import { apart, noGlow, traceLine } from './brush';
import type { Canvas2d, Stage } from './stage';

const GRASS = { r: 34, g: 150, b: 70 };

/** Fills an area with slanted stripes, like mown grass in its colour. */
export function drawAreaHatch(
  ctx: Canvas2d,
  points: readonly Point[],
  { reveal, opacity = 1, tint = GRASS }: { reveal: number; opacity?: number; tint?: Rgb },
) {
  if (points.length < 3) return;
  const box = boundsOf(points);
  const height = Math.max(1, box.height);
  const step = Math.max(14, 0.075 * height);
  apart(ctx, () => {
    noGlow(ctx);
    ctx.setLineDash([]);
    ctx.globalAlpha = opacity * reveal;
    ctx.lineCap = 'butt';
    traceLine(ctx, points, true);
    ctx.clip();
    ctx.fillStyle = rgba(tint, 0.24);
    ctx.fillRect(box.x1, box.y1, box.width, height);
    const stripes = (first: number, color: string, width: number) => {
      ctx.beginPath();
      for (const x of stripesFrom(first, box.x2 + height, step)) {
        ctx.moveTo(x, box.y1);
        ctx.lineTo(x + 0.42 * height, box.y1 + height);
      }
      ctx.strokeStyle = color;
      ctx.lineWidth = width;
      ctx.stroke();
    };
    stripes(box.x1 - height, rgba(tint, 0.22), Math.max(5, 0.032 * height));
    stripes(box.x1 - height + step / 2, 'rgba(255,255,255,0.11)', Math.max(2, 0.014 * height));
  });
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

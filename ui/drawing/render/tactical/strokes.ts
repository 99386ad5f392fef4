import type { Point } from '../../drawingElement';
import { traceLine } from '../brush';
import type { Canvas2d } from '../stage';

/** A line with a dark edge, which is seen on any grass. Both have the dashes that are set. */
export function strokeWithOutline(ctx: Canvas2d, points: readonly Point[], color: string, width: number) {
  traceLine(ctx, points);
  ctx.strokeStyle = 'rgba(0,0,0,0.55)';
  ctx.lineWidth = width + 3;
  ctx.stroke();
  ctx.strokeStyle = color;
  ctx.lineWidth = width;
  ctx.stroke();
}

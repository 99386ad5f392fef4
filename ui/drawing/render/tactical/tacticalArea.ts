/*
 * Paints a tactical zone or free space as an outline through its points, filled and named once it
 * is finished. While it is still being drawn, or has just two points, it stays an open line
 * without fill or name.
 */
import { hexToRgba } from '../../colors';
import { meanPoint } from '../../geometry/plane';
import { apart, traceLine } from '../brush';
import type { Painter } from '../stage';
import { drawNamePill } from './labelPill';
import { nameOf } from './tacticalChain';

/** A named part of the pitch. Free space breathes. */
export const paintTacticalArea: Painter = ({ ctx, element, options, scale, reveal, alpha, nowMs }) => {
  const points = element.points ?? [];
  if (points.length < 2) return;
  const isSpace = element.tool === 'tac-space';
  const isLive = options.currentElement?.id === element.id;
  const isClosed = !isLive && points.length >= 3;
  const color = element.color || (isSpace ? '#22c55e' : '#3b82f6');
  // Swings between 0.5 and 1, about once every 2.4 seconds (2π · 380 ms).
  const pulse = isSpace && !isLive ? 0.75 + 0.25 * Math.sin(nowMs / 380) : 1;
  apart(ctx, () => {
    ctx.globalAlpha = alpha * reveal * pulse;
    traceLine(ctx, points, isClosed);
    if (isClosed) {
      ctx.fillStyle = hexToRgba(color, isSpace ? 0.14 : 0.26);
      ctx.fill();
    }
    if (isSpace) ctx.setLineDash([12 * scale, 8 * scale]);
    ctx.strokeStyle = color;
    ctx.lineWidth = Math.max(2.5, (element.strokeWidth ?? 4) * 0.8 * scale);
    ctx.stroke();
  });
  const name = nameOf(element);
  // The name waits until the area is nearly revealed, as it does not fade in with it.
  if (!isClosed || reveal < 0.95 || !name) return;
  drawNamePill(ctx, name, meanPoint(points), scale, color);
};

/*
 * Marks each anchor that has an entry in the element's `follow` with a disc and a plus on it; an
 * element without `follow` gets none.
 */
import type { DrawingElement } from '../../../drawing/drawingElement';
import { isTracked } from '../../../drawing/follow/applyFollowTracks';
import { followAnchorsOf } from '../../../drawing/follow/followAnchors';
import type { Canvas2d } from '../../../drawing/render/stage';

const RADIUS = 6.72;
const DARK = 'rgba(8,12,20,0.9)';

/** Marks where a selected element holds on to players: green for those who are followed. */
export function drawFollowAnchors(ctx: Canvas2d, element: DrawingElement, scale: number) {
  const radius = RADIUS * scale;
  const { follow } = element;
  if (!follow) return;
  ctx.save();
  // The copy leaves out `tactical`, so the anchors are worked out without it and the element
  // itself stays unchanged.
  for (const { key, x, y } of followAnchorsOf({ ...element, tactical: undefined })) {
    const anchor = follow[key];
    if (!anchor) continue;
    ctx.beginPath();
    ctx.arc(x, y, radius, 0, 2 * Math.PI);
    ctx.fillStyle = isTracked(anchor) ? 'rgba(34,197,94,0.95)' : 'rgba(34,211,238,0.95)';
    ctx.fill();
    ctx.strokeStyle = DARK;
    ctx.lineWidth = 2 * scale;
    ctx.stroke();
    // A fresh path, or the next stroke would go over the outline of the disc again.
    ctx.beginPath();
    ctx.moveTo(x - radius / 2, y);
    ctx.lineTo(x + radius / 2, y);
    ctx.moveTo(x, y - radius / 2);
    ctx.lineTo(x, y + radius / 2);
    ctx.lineWidth = 1.5 * scale;
    ctx.stroke();
  }
  ctx.restore();
}

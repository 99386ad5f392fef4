/*
 * Paints one frame of the drawings, then puts handles and follow marks over those that are
 * selected. The handles come from the element as `placedElement` gives it for the time of the
 * frame, so they are worked out anew at each call. One scale goes to handles and follow marks
 * alike.
 */
import type { Point } from '../../../drawing/drawingElement';
import { elementBounds, turnWith } from '../../../drawing/geometry/elementBounds';
import { type EditHandle, elementHandles } from '../../../drawing/geometry/elementHandles';
import { drawShown, type ShownDrawings } from '../../../drawing/render/drawShown';
import type { Canvas2d, DrawElementOptions } from '../../../drawing/render/stage';
import type { Elements } from '../canvasState';
import { placedElement } from '../hitTest';
import { drawFollowAnchors } from './drawFollowAnchors';

/** What the overlay shows of the drawings at one moment. */
export interface MarksFrame extends ShownDrawings {
  /** These show their handles. */
  selectedIds: readonly string[];
  canvasPerScreenPx: number;
}

export function drawMarks(
  ctx: Canvas2d,
  stored: Elements,
  frame: MarksFrame,
  options: Pick<DrawElementOptions, 'store' | 'cutOutPlayers'>,
) {
  const elements = drawShown(ctx, stored, frame, options);
  for (const { id } of frame.shown) {
    // Needs both: the id is selected, and `drawShown` has given the element back. An id that
    // stands twice in `selectedIds` still matches once.
    const element = frame.selectedIds.includes(id) && elements.find((placed) => placed.id === id);
    if (!element) continue;
    const placed = placedElement(element, elements, frame.time);
    const { x1, x2, y1 } = elementBounds(placed);
    // Never below 1: at 2.8 canvas pixels per screen pixel all sizes double, at 1 they stay as
    // stored.
    const scale = Math.max(1, frame.canvasPerScreenPx / USUAL_CANVAS_PER_PX);
    drawHandles(ctx, elementHandles(placed), turnWith(placed, { x: (x1 + x2) / 2, y: y1 }), scale);
    drawFollowAnchors(ctx, placed, scale);
  }
}

const CYAN = 'hsl(186 100% 55%)';

/**
 * The order counts: the named keys come first, then the prefix, and the length of the key decides
 * only for the rest.
 */
function handleLook(key: string): [radius: number, fill: string] {
  if (key === 'rotate') return [8, 'hsl(142 78% 55%)'];
  if (key === 'middle') return [7, CYAN];
  if (key.startsWith('point-')) return [5.5, 'hsl(45 100% 55%)'];
  return key.length === 1 ? [5.5, 'hsl(186 95% 62%)'] : [6.5, CYAN];
}

/** The stored sizes suit a picture of this width on the screen. */
const USUAL_CANVAS_PER_PX = 1.4;

function drawHandles(ctx: Canvas2d, handles: readonly EditHandle[], top: Point, scale: number) {
  ctx.save();
  for (const { key, x, y } of handles) {
    const [radius, fill] = handleLook(key);
    // The stem starts at the middle of the top edge, turned with the element, and is drawn first
    // so that the disc covers its end.
    if (key === 'rotate') {
      ctx.beginPath();
      ctx.moveTo(top.x, top.y);
      ctx.lineTo(x, y);
      ctx.strokeStyle = 'hsl(142 70% 50% / 0.75)';
      ctx.lineWidth = 1.5 * scale;
      ctx.stroke();
    }
    ctx.beginPath();
    ctx.arc(x, y, radius * scale, 0, 2 * Math.PI);
    ctx.fillStyle = fill;
    ctx.fill();
    ctx.strokeStyle = 'rgba(8, 12, 20, 0.92)';
    ctx.lineWidth = 2 * scale;
    ctx.stroke();
  }
  ctx.restore();
}

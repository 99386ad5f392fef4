/*
 * Paints one moment of the drawings onto a canvas, from scratch at each call. The stored elements
 * are first placed for the frame's time; then one pass draws the shown ones and a second puts
 * handles and follow anchors on the selected ones. Between calls only the ids that failed to draw
 * are remembered.
 */
import type { VideoPicture } from '../../drawing/canvasToVideo';
import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { placeElements } from '../../drawing/follow/placeElements';
import { elementBounds } from '../../drawing/geometry/elementBounds';
import { type EditHandle, elementHandles } from '../../drawing/geometry/elementHandles';
import type { PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import { drawElement } from '../../drawing/render/drawElement';
import type { Canvas2d, DrawElementOptions } from '../../drawing/render/stage';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import type { Elements } from './canvasState';
import { drawFollowAnchors } from './drawFollowAnchors';
import { placedElement } from './hitTest';

/** What shows of the drawings at one moment. */
export interface MarksFrame {
  /**
   * Painted in this order, so later ones cover earlier ones. An id without an element is skipped.
   */
  shown: readonly { id: string; reveal: number }[];
  /** These show their handles. */
  selectedIds: readonly string[];
  /** Second of the video. */
  time: number;
  nowMs: number;
  writing: { id: string; text: string } | null;
  calibration: PitchCalibration | null;
  canvasPerScreenPx: number;
  /** Only where a lens needs it, or players who stand in front of a mark. */
  picture: VideoPicture | null;
}

/** On these the players stand. */
const ON_GRASS = new Set([
  ...['circle', 'highlight-player', 'connect-nodes', 'tac-player', 'tac-press', 'tac-defline'],
]);
export const liesOnGrass = ({ tool }: DrawingElement) => ON_GRASS.has(tool);

/**
 * Keeps the console to one warning for each id, however many frames are painted. A failed element
 * is still tried again in each frame.
 */
const failed = new Set<string>();

export function drawMarks(
  ctx: Canvas2d,
  stored: Elements,
  frame: MarksFrame,
  { store, cutOutPlayers }: Pick<DrawElementOptions, 'store' | 'cutOutPlayers'>,
) {
  ctx.clearRect(0, 0, CANVAS_WIDTH, CANVAS_HEIGHT);
  const elements = placeElements(stored, frame.time);
  const byId = new Map(elements.map((element) => [element.id, element]));
  // Holds all placed elements, not just the shown ones. While nothing is typed, both editing
  // fields are undefined.
  const options = {
    elements,
    currentTime: frame.time,
    editingTextId: frame.writing?.id,
    editingTextValue: frame.writing?.text,
    picture: frame.picture,
    ...{ store, cutOutPlayers, calibration: frame.calibration },
  };
  for (const { id, reveal } of frame.shown) {
    const element = byId.get(id);
    if (!element) continue;
    try {
      drawElement(ctx, { ...element, __reveal: reveal }, CANVAS_WIDTH, CANVAS_HEIGHT, frame.nowMs, options);
    } catch (error) {
      // Drawings come in files of other people too. The others show all the same.
      if (!failed.has(id)) console.warn('a drawing cannot be shown', id, error);
      failed.add(id);
    }
  }
  // A pass of its own, so that no drawing covers the handles of another.
  for (const { id } of frame.shown) {
    const element = frame.selectedIds.includes(id) && byId.get(id);
    if (!element) continue;
    const placed = placedElement(element, elements, frame.time);
    const { x1, x2, y1 } = elementBounds(placed);
    // Grows the handles where the canvas is shown small: 2.8 canvas pixels per screen pixel give
    // 2, so a radius of 5.5 becomes 11. At 1.4 or less the scale stays 1.
    const scale = Math.max(1, frame.canvasPerScreenPx / USUAL_CANVAS_PER_PX);
    drawHandles(ctx, elementHandles(placed), { x: (x1 + x2) / 2, y: y1 }, scale);
    drawFollowAnchors(ctx, placed, scale);
  }
}

const CYAN = 'hsl(186 100% 55%)';

/**
 * The named keys have to be tested before the length, which only separates one-letter keys from
 * the rest.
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
    // The stem is drawn before the disc, which then covers its end.
    if (key === 'rotate') {
      ctx.beginPath();
      ctx.moveTo(top.x, top.y);
      ctx.lineTo(x, y);
      ctx.strokeStyle = 'hsl(142 70% 50% / 0.75)';
      ctx.lineWidth = 1.5 * scale;
      ctx.stroke();
    }
    // Starts a new path; otherwise the stem would be stroked again in the outline's colour.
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

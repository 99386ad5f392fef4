import type { DrawingElement } from '../drawingElement';
import { clamp } from './plane';

export interface RingEllipse {
  cx: number;
  cy: number;
  rx: number;
  ry: number;
}

export interface MagnifierCircle {
  cx: number;
  cy: number;
  r: number;
}

/** How much larger rings are on a canvas of 1920 pixels than they are stored. */
const CANVAS_SCALE = 1.5;
const CANVAS_HEIGHT = 1080;
/** A "circle" is drawn a little outside its ellipse. */
export const CIRCLE_SIZE = 1.08;
/** The ring under a light beam, in parts of the beam's radius. */
const BEAM_RING = { rx: 1.22, ry: 0.31 };
/** In pixels of the stored sizes: of the ring at each player of a link. */
const NODE_RADIUS = 32;

const ringScaleOf = ({ ringScale }: DrawingElement) => clamp(ringScale ?? 1, 0.5, 2.2);

export const highlightRadius = (element: DrawingElement, scale = CANVAS_SCALE) =>
  Math.max(36, (element.radius || 48) * scale) * ringScaleOf(element);
export const beamRadius = (element: DrawingElement, scale = CANVAS_SCALE) =>
  Math.max(40, (element.radius || 42) * scale) * ringScaleOf(element);
export const nodeRadius = (element: DrawingElement, scale = CANVAS_SCALE) =>
  NODE_RADIUS * scale * ringScaleOf(element);

/** The ring that a "circle" lays on the grass: around its centre, or at the feet of the player whom its box frames. */
export function ringEllipse(element: DrawingElement): RingEllipse | null {
  const { x, y, width, height, radius } = element;
  if (x == null || y == null) return null;
  const scale = ringScaleOf(element);
  const flat = (cx: number, cy: number, rx: number) => ({ cx, cy, rx, ry: Math.max(8, 0.36 * rx) });
  if (radius != null && !width && !height) return flat(x, y, Math.max(20, radius * scale));
  if (width == null) return null;
  const w = Math.abs(width);
  const h = Math.abs(height ?? width);
  if (w < 2 && h < 2) return null;
  const left = width < 0 ? x + width : x;
  const top = height != null && height < 0 ? y + height : y;
  return flat(left + w / 2, top + 0.88 * h, Math.max(20, 0.52 * scale * Math.max(w, 1.15 * h)));
}

/** A ring of this width at this height of the picture: the camera sees it flatter the further away it lies. */
export const perspectiveRingRadii = (rx: number, y: number, canvasHeight: number) => ({
  rx,
  ry: Math.max(5, rx * (0.15 + 0.22 * clamp(y / Math.max(1, canvasHeight), 0.06, 1))),
});

/** A light beam; an older spotlight is a box without a radius. */
export const isBeam = ({ tool, radius }: DrawingElement) =>
  tool === 'player-beam' || (tool === 'spotlight' && radius != null);

/** A part of the picture, enlarged. */
export const isLens = ({ tool }: DrawingElement) => tool === 'magnifier';

/** The ring on the grass as it is seen, which is larger than the stored one. */
export function seenRing(element: DrawingElement): RingEllipse | null {
  const { tool, x, y } = element;
  if (tool === 'circle') {
    const ring = ringEllipse(element);
    const size = CANVAS_SCALE * CIRCLE_SIZE;
    return ring && { ...ring, rx: ring.rx * size, ry: ring.ry * size };
  }
  if (x == null || y == null) return null;
  if (tool === 'highlight-player') {
    return { cx: x, cy: y, ...perspectiveRingRadii(highlightRadius(element), y, CANVAS_HEIGHT) };
  }
  if (!isBeam(element)) return null;
  const radius = beamRadius(element);
  return { cx: x, cy: y, rx: BEAM_RING.rx * radius, ry: Math.max(9, BEAM_RING.ry * radius) };
}

export function magnifierCircle(element: DrawingElement): MagnifierCircle | null {
  const { x, y, width, height, radius } = element;
  if (!isLens(element) || x == null || y == null) return null;
  const isBox = width != null && height != null && (radius == null || (width !== 0 && height !== 0));
  if (isBox) {
    const r = Math.max(24, Math.min(Math.abs(width), Math.abs(height)) / 2);
    return { cx: x + width / 2, cy: y + height / 2, r };
  }
  return radius == null ? null : { cx: x, cy: y, r: Math.max(24, radius) };
}

/** How far up a light beam reaches from the feet: beyond the upper edge of the canvas, whatever its height `h`. */
export const playerBeamHeight = (baseY: number, h = 720) =>
  Math.max(baseY + Math.max(120, 0.12 * h), 1.05 * h);

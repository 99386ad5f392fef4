import { canvasToVideoPoint, type VideoPicture } from '../canvasToVideo';
import { clamp } from '../geometry/plane';
import { floorForegroundMask, withBareLegs } from './floorMask';
import { grassForegroundMask } from './grassMask';
import { withoutPitchLines, withoutThinLines } from './pitchLines';
import { rgbaOfYuv, type YuvPixels } from './yuvPixels';

export interface Box {
  x1: number;
  y1: number;
  x2: number;
  y2: number;
}

/** All pixels of a frame, four bytes each. */
export interface RgbaPixels {
  width: number;
  height: number;
  rgba: Uint8ClampedArray;
}

export type FramePixels = RgbaPixels | YuvPixels;

/** A frame in which players are looked for, and the canvas that lies on it. */
export type PlayersFrame = FramePixels &
  Pick<VideoPicture, 'crop'> & {
    canvasWidth: number;
    canvasHeight: number;
  };

/** A rectangle of a frame, or every so many of its pixels in both directions. */
export interface FramePart {
  left: number;
  top: number;
  w: number;
  h: number;
  stride: number;
}

/** A part of a frame, in pixels of the video. */
export interface ForegroundRegion {
  /** 1 where the ground is not seen. */
  fg: Uint8Array;
  rgba: Uint8ClampedArray;
  w: number;
  h: number;
  /** What exactly these pixels cover, in pixels of the canvas. */
  canvasBox: Box;
}

const MOST_PIXELS = 400_000;

/**
 * Reads what lies in a box of the canvas; null where that is too large, too small or outside. With a `stride` of 2 it takes
 * every other pixel in both directions. `bodyH` is how tall players look there, in pixels of the canvas.
 */
export function sampleForegroundRegion(
  frame: PlayersFrame,
  box: Box,
  { stride = 1, bodyH = expectedPlayerHeight(box.y2, frame.canvasHeight) } = {},
): ForegroundRegion | null {
  const { width, height, canvasWidth, canvasHeight } = frame;
  const from = canvasToVideoPoint(frame, { x: box.x1, y: box.y1 }, canvasWidth, canvasHeight);
  const to = canvasToVideoPoint(frame, { x: box.x2, y: box.y2 }, canvasWidth, canvasHeight);
  if (!from || !to) return null;
  const left = Math.max(0, Math.floor(from.x));
  const top = Math.max(0, Math.floor(from.y));
  const w = Math.floor((Math.min(width, Math.ceil(to.x)) - left) / stride);
  const h = Math.floor((Math.min(height, Math.ceil(to.y)) - top) / stride);
  // Not "w < 3": a place that is no number has no pixels either.
  if (!(w >= 3 && h >= 3 && w * h <= MOST_PIXELS)) return null;
  const part = { left, top, w, h, stride };
  const rgba = 'yuv' in frame ? rgbaOfYuv(frame, part) : partOf(frame, part);
  const x1 = box.x1 + (left - from.x) / from.scaleX;
  const y1 = box.y1 + (top - from.y) / from.scaleY;
  const bodyPx = (bodyH * from.scaleY) / stride;
  const withoutLines = (mask: Uint8Array) => withoutPitchLines(withoutThinLines(mask, w, h), w, h, bodyPx);
  const onGrass = grassForegroundMask(rgba, w * h);
  return {
    fg: onGrass
      ? withoutLines(onGrass)
      : withBareLegs(withoutLines(floorForegroundMask(rgba, w, h)), w, h, bodyPx),
    rgba,
    w,
    h,
    canvasBox: { x1, y1, x2: x1 + (w * stride) / from.scaleX, y2: y1 + (h * stride) / from.scaleY },
  };
}

function partOf({ width, rgba }: RgbaPixels, { left, top, w, h, stride }: FramePart) {
  const part = new Uint8ClampedArray(w * h * 4);
  for (let y = 0; y < h; y++) {
    const start = ((top + y * stride) * width + left) * 4;
    if (stride === 1) {
      part.set(rgba.subarray(start, start + w * 4), y * w * 4);
      continue;
    }
    for (let x = 0, from = start, to = y * w * 4; x < w; x++, from += 4 * stride, to += 4) {
      part[to] = rgba[from]!;
      part[to + 1] = rgba[from + 1]!;
      part[to + 2] = rgba[from + 2]!;
    }
  }
  return part;
}

/** Pixels of the canvas for one of the region. */
export const regionScale = ({ canvasBox, w, h }: ForegroundRegion) => ({
  x: (canvasBox.x2 - canvasBox.x1) / w,
  y: (canvasBox.y2 - canvasBox.y1) / h,
});

/** How tall a player looks whose feet are at this height of the canvas. */
export const expectedPlayerHeight = (y: number, canvasHeight: number) =>
  canvasHeight * (0.06 + 0.13 * clamp(y / Math.max(1, canvasHeight), 0, 1));

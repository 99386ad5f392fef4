import type { FramePixels } from '../../drawing/players/foregroundRegion';
import { lumaOf } from '../../drawing/players/grassMask';

/** A small grey copy of a frame: 0 to 255, by rows. */
export interface LumaGrid {
  data: Float32Array;
  w: number;
  h: number;
}

export const LUMA_GRID_WIDTH = 192;
export const LUMA_GRID_HEIGHT = 108;

/** How far the whole picture has moved, in cells of the grid. */
interface CameraShift {
  dx: number;
  dy: number;
}

/** So many pixels across and down speak for a cell. */
const SAMPLES = 2;

export function lumaGridOf(frame: FramePixels): LumaGrid {
  const { width, height } = frame;
  const lumaAt = lumaReader(frame);
  const [w, h] = [LUMA_GRID_WIDTH, LUMA_GRID_HEIGHT];
  const data = new Float32Array(w * h);
  const pixelAt = (sample: number, samples: number, pixels: number) =>
    Math.floor(((sample + 0.5) / samples) * pixels);
  const columns = Int32Array.from({ length: w * SAMPLES }, (_, column) =>
    pixelAt(column, w * SAMPLES, width),
  );
  for (let row = 0; row < h * SAMPLES; row++) {
    const start = pixelAt(row, h * SAMPLES, height) * width;
    const cells = Math.floor(row / SAMPLES) * w;
    for (let column = 0; column < columns.length; column++) {
      data[cells + Math.floor(column / SAMPLES)]! += lumaAt(start + columns[column]!) / SAMPLES ** 2;
    }
  }
  return { data, w, h };
}

function lumaReader(frame: FramePixels): (pixel: number) => number {
  if ('yuv' in frame) return (pixel) => frame.yuv[pixel]!;
  const { rgba } = frame;
  return (pixel) => lumaOf(rgba[4 * pixel]!, rgba[4 * pixel + 1]!, rgba[4 * pixel + 2]!);
}

function halveLumaGrid({ data, w, h }: LumaGrid): LumaGrid {
  const half = { data: new Float32Array((w >> 1) * (h >> 1)), w: w >> 1, h: h >> 1 };
  for (let y = 0; y < half.h; y++) {
    for (let x = 0; x < half.w; x++) {
      const i = 2 * y * w + 2 * x;
      half.data[y * half.w + x] = (data[i]! + data[i + 1]! + data[i + w]! + data[i + w + 1]!) / 4;
    }
  }
  return half;
}

/** How much b differs from a that has moved by (dx, dy). Large grids are compared at every other row and column. */
export function meanAbsoluteDifference(
  a: LumaGrid,
  b: LumaGrid,
  dx: number,
  dy: number,
  margin: number,
): number {
  const { w, h } = a;
  const stride = w > 120 ? 2 : 1;
  // What a shift takes out of the grid is left out, in whole strides: the same cells of a are compared at each shift.
  const first = (shift: number) => margin + stride * Math.ceil(Math.max(0, -shift - margin) / stride);
  const lastColumn = Math.min(w - margin, w - dx);
  const lastRow = Math.min(h - margin, h - dy);
  const there = dy * w + dx;
  let sum = 0;
  let count = 0;
  for (let y = first(dy); y < lastRow; y += stride) {
    for (let i = y * w + first(dx), end = y * w + lastColumn; i < end; i += stride) {
      sum += Math.abs(a.data[i]! - b.data[i + there]!);
      count++;
    }
  }
  return count ? sum / count : Number.POSITIVE_INFINITY;
}

/** The whole shift around a centre by which b looks most like a that has moved. */
export function searchBlockShift(
  a: LumaGrid,
  b: LumaGrid,
  centre: CameraShift,
  radius: number,
  margin: number,
): CameraShift & { cost: number } {
  let best = { ...centre, cost: Number.POSITIVE_INFINITY };
  for (let dy = centre.dy - radius; dy <= centre.dy + radius; dy++) {
    for (let dx = centre.dx - radius; dx <= centre.dx + radius; dx++) {
      const cost = meanAbsoluteDifference(a, b, dx, dy, margin);
      if (cost < best.cost) best = { dx, dy, cost };
    }
  }
  return best;
}

/** Where the lowest point lies between three neighbours, from the middle one. */
export function parabolicOffset(before: number, here: number, after: number): number {
  const bend = before - 2 * here + after;
  return bend > 1e-6 ? Math.max(-0.5, Math.min(0.5, (before - after) / (2 * bend))) : 0;
}

/** The quickest pans move a frame by a tenth of its width until the next one that is read. */
const WIDE_RADIUS = 5;
const NEAR_RADIUS = 1;
const MARGIN = 8;
/** A movement that makes the pictures only this much more alike is noise on the grass. */
const LEAST_GAIN = 0.9;
const MOST_DIFFERENCE = 24;

const twice = ({ dx, dy }: CameraShift) => ({ dx: 2 * dx, dy: 2 * dy });

export function estimateCameraShift(before: LumaGrid, now: LumaGrid): CameraShift {
  const half = [halveLumaGrid(before), halveLumaGrid(now)] as const;
  const quarter = [halveLumaGrid(half[0]), halveLumaGrid(half[1])] as const;
  const wide = searchBlockShift(...quarter, { dx: 0, dy: 0 }, WIDE_RADIUS, MARGIN / 4);
  const near = searchBlockShift(...half, twice(wide), NEAR_RADIUS, MARGIN / 2);
  const { dx, dy, cost } = searchBlockShift(before, now, twice(near), NEAR_RADIUS, MARGIN);
  // Another picture altogether: the film was cut here.
  if (!(cost < MOST_DIFFERENCE)) return { dx: 0, dy: 0 };
  const costAt = (x: number, y: number) => meanAbsoluteDifference(before, now, x, y, MARGIN);
  // Along a line that fills the picture all places look alike: there only the other direction counts.
  const isMovedAcross = cost < LEAST_GAIN * costAt(0, dy);
  const isMovedDown = cost < LEAST_GAIN * costAt(dx, 0);
  return {
    dx: isMovedAcross ? dx + parabolicOffset(costAt(dx - 1, dy), cost, costAt(dx + 1, dy)) : 0,
    dy: isMovedDown ? dy + parabolicOffset(costAt(dx, dy - 1), cost, costAt(dx, dy + 1)) : 0,
  };
}

import type { Point } from '../drawingElement';
import { feetRows, takeBlob } from './blobs';
import {
  expectedPlayerHeight,
  type ForegroundRegion,
  type PlayersFrame,
  regionScale,
  sampleForegroundRegion,
} from './foregroundRegion';

/** Where his feet are on the canvas, and how tall he looks there. */
export interface FoundPlayer extends Point {
  bodyH: number;
}

/** The player who stands at this point of the canvas, or right beside it. */
export function detectPlayerAt(frame: PlayersFrame, { x, y }: Point): FoundPlayer | null {
  const expected = expectedPlayerHeight(y, frame.canvasHeight);
  const region = sampleForegroundRegion(frame, {
    x1: x - 0.7 * expected,
    x2: x + 0.7 * expected,
    y1: y - 1.2 * expected,
    y2: y + 0.9 * expected,
  });
  if (!region) return null;
  const { w, h, canvasBox } = region;
  const scale = regionScale(region);
  const nearest = nearestForeground(region, {
    x: (x - canvasBox.x1) / scale.x,
    y: (y - canvasBox.y1) / scale.y,
  });
  if (nearest === null) return null;

  const { pixels, minX, maxX, minY, maxY } = takeBlob(region.fg, w, h, [nearest]);
  const height = maxY - minY + 1;
  const isStanding = height >= 4 && height >= 0.7 * (maxX - minX + 1) && height <= 0.98 * h;
  if (pixels.length < 8 || !isStanding) return null;
  const feet = pixels.filter((pixel) => pixel >= (maxY - feetRows(height) + 1) * w);
  const column = feet.reduce((sum, pixel) => sum + (pixel % w), 0) / feet.length;
  return {
    x: canvasBox.x1 + (column + 0.5) * scale.x,
    y: canvasBox.y1 + (maxY + 1) * scale.y,
    bodyH: height * scale.y,
  };
}

function nearestForeground({ fg, w, h }: ForegroundRegion, point: Point): number | null {
  let nearest: number | null = null;
  let least = Math.max(4, 0.35 * w) ** 2;
  for (let y = 0, i = 0; y < h; y++) {
    const down = (0.7 * (y - point.y)) ** 2;
    for (let x = 0; x < w; x++, i++) {
      if (!fg[i]) continue;
      const far = (x - point.x) ** 2 + down;
      if (far < least || (far === least && nearest === null)) {
        least = far;
        nearest = i;
      }
    }
  }
  return nearest;
}

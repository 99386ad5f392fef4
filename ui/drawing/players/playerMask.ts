import { clamp } from '../geometry/plane';
import { takeBlob } from './blobs';
import { type ForegroundRegion, regionScale } from './foregroundRegion';

const CROWDED = 0.4;

/**
 * The pixels of the one player who stands with his feet at this place of the canvas, or null: a crowd or a group is not cut
 * out.
 */
export function playerMask(
  region: ForegroundRegion,
  feetY: number,
  centreX: number,
  expectedHeight: number,
): readonly number[] | null {
  const { fg, w, h, canvasBox } = region;
  const scale = regionScale(region);
  const feetRow = clamp(Math.round((feetY - canvasBox.y1) / scale.y), 0, h);
  if (feetRow < 3) return null;
  let count = 0;
  for (let i = 0; i < feetRow * w; i++) count += fg[i]!;
  if (count > CROWDED * feetRow * w) return null;

  const centre = (centreX - canvasBox.x1) / scale.x;
  const reach = Math.max(2, (0.22 * expectedHeight) / scale.x);
  const firstColumn = Math.max(0, Math.floor(centre - reach));
  const lastColumn = Math.min(w - 1, Math.ceil(centre + reach));
  const seeds: number[] = [];
  for (let y = Math.max(0, Math.round(feetRow - (0.45 * expectedHeight) / scale.y)); y < feetRow; y++) {
    for (let x = firstColumn; x <= lastColumn; x++) if (fg[y * w + x]) seeds.push(y * w + x);
  }
  if (seeds.length === 0) return null;
  const { pixels, minX, maxX } = takeBlob(fg.slice(), w, feetRow, seeds);
  return (maxX - minX + 1) * scale.x > 0.9 * expectedHeight ? null : pixels;
}

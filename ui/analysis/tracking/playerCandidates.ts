import { type Blob, feetRows, takeBlob } from '../../drawing/players/blobs';
import type { ForegroundRegion } from '../../drawing/players/foregroundRegion';
import { type ColorHistogram, HUE_BIN_COUNT, hueBinOf } from './playerColors';

/** Somebody who may be the one that is followed, in pixels of the region. */
export interface BlobCandidate {
  /** Between his feet. */
  fx: number;
  fy: number;
  heightPx: number;
  /** Of his shirt and shorts. */
  hist: ColorHistogram;
}

/** Everything that hangs together and has this many pixels. */
export function findForegroundComponents(
  mask: Uint8Array,
  w: number,
  h: number,
  leastPixels: number,
): Blob[] {
  const left = mask.slice();
  const found: Blob[] = [];
  for (let i = left.indexOf(1); i >= 0; i = left.indexOf(1, i)) {
    const blob = takeBlob(left, w, h, [i]);
    if (blob.pixels.length >= leastPixels) found.push(blob);
  }
  return found;
}

/** The players in a region, where one is about `bodyPx` tall. Those who stand together are several tries side by side. */
export function findPlayerCandidates(region: ForegroundRegion, bodyPx: number): BlobCandidate[] {
  const leastHeight = 0.3 * bodyPx;
  const bodyWidth = Math.max(3, 0.45 * bodyPx);
  const leastPixels = Math.max(6, Math.round(0.04 * bodyPx ** 2));
  return findForegroundComponents(region.fg, region.w, region.h, leastPixels).flatMap((blob) => {
    const { pixels, minX, maxX, minY, maxY } = blob;
    if (maxY - minY + 1 < leastHeight) return [];
    if (maxX - minX + 1 <= 1.6 * bodyWidth) return oneBehindAnother(pixels, region, minX, maxX, bodyPx);
    const windows: BlobCandidate[] = [];
    const step = Math.max(1, Math.round(bodyWidth / 3));
    for (let centre = minX + bodyWidth / 2; centre <= maxX - bodyWidth / 2 + 0.5; centre += step) {
      const [x0, x1] = [Math.floor(centre - bodyWidth / 2), Math.ceil(centre + bodyWidth / 2)];
      const candidates = oneBehindAnother(pixels, region, x0, x1, bodyPx);
      windows.push(...candidates.filter(({ heightPx }) => heightPx >= leastHeight));
    }
    return windows;
  });
}

/** Higher than one player is who stands before another. */
const TWO_PLAYERS = 1.25;

/** Who stands there; of two the whole, and each of them: the head of the one behind is seen, the feet of the other. */
function oneBehindAnother(
  pixels: readonly number[],
  region: ForegroundRegion,
  x0: number,
  x1: number,
  bodyPx: number,
): BlobCandidate[] {
  const whole = candidateFromColumns(pixels, region, x0, x1);
  if (!whole) return [];
  if (whole.heightPx <= TWO_PLAYERS * bodyPx) return [whole];
  const top = whole.fy - whole.heightPx;
  const behind = pixels.filter((pixel) => pixel < Math.round(top + bodyPx) * region.w);
  const before = pixels.filter((pixel) => pixel >= Math.round(whole.fy - bodyPx) * region.w);
  const each = [behind, before].flatMap((own) => candidateFromColumns(own, region, x0, x1) ?? []);
  return [whole, ...each];
}

export function candidateFromColumns(
  pixels: readonly number[],
  { w, rgba }: ForegroundRegion,
  x0: number,
  x1: number,
): BlobCandidate | null {
  const own = pixels.filter((pixel) => pixel % w >= x0 && pixel % w <= x1);
  if (own.length < 4) return null;
  let top = Number.POSITIVE_INFINITY;
  let bottom = -1;
  for (const pixel of own) {
    const row = Math.floor(pixel / w);
    if (row < top) top = row;
    if (row > bottom) bottom = row;
  }
  const heightPx = bottom - top + 1;
  const firstFeetRow = bottom - feetRows(heightPx) + 1;
  const hist = new Array<number>(HUE_BIN_COUNT).fill(0);
  let torso = 0;
  let feet = 0;
  let feetColumns = 0;
  for (const pixel of own) {
    const column = pixel % w;
    const row = (pixel - column) / w;
    if (row >= firstFeetRow) {
      feet++;
      feetColumns += column;
    }
    if (row < top + 0.12 * heightPx || row > top + 0.7 * heightPx) continue;
    torso++;
    hist[hueBinOf(rgba[pixel * 4]!, rgba[pixel * 4 + 1]!, rgba[pixel * 4 + 2]!)]!++;
  }
  return {
    fx: feetColumns / feet + 0.5,
    fy: bottom + 1,
    heightPx,
    hist: hist.map((count) => count / Math.max(1, torso)),
  };
}

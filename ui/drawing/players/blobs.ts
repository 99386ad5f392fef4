/** Pixels that hang together, as indices `y * width + x`, and the columns and rows that they reach. */
export interface Blob {
  pixels: readonly number[];
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

/** Collects what hangs together with the seeds, up to row `h`, and takes it out of the mask. */
export function takeBlob(mask: Uint8Array, w: number, h: number, seeds: readonly number[]): Blob {
  const pixels: number[] = [];
  const blob = { pixels, minX: w, maxX: -1, minY: h, maxY: -1 };
  const take = (pixel: number) => {
    if (!mask[pixel]) return;
    mask[pixel] = 0;
    pixels.push(pixel);
  };
  seeds.forEach(take);
  // The list grows while it is walked through.
  for (let i = 0; i < pixels.length; i++) {
    const pixel = pixels[i]!;
    const x = pixel % w;
    const y = (pixel - x) / w;
    if (x < blob.minX) blob.minX = x;
    if (x > blob.maxX) blob.maxX = x;
    if (y < blob.minY) blob.minY = y;
    if (y > blob.maxY) blob.maxY = y;
    if (x > 0) take(pixel - 1);
    if (x < w - 1) take(pixel + 1);
    if (y > 0) take(pixel - w);
    if (y < h - 1) take(pixel + w);
  }
  return blob;
}

/** The lowest rows of a body this high show where the feet are. */
export const feetRows = (height: number) => Math.max(1, Math.round(0.12 * height));

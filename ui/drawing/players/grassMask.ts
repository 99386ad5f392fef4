const DARK_LUMA = 38;
/** How far the channels of a pixel may lie from the usual grass of its picture, all together. */
const CLOSE_TO_MEDIAN = 70;
const SAME_HUE = 0.045;

export const lumaOf = (r: number, g: number, b: number) => 0.299 * r + 0.587 * g + 0.114 * b;

/** Pure black counts as grass in the shade, too: players in black are found badly. */
export const isGrassColor = (r: number, g: number, b: number): boolean =>
  lumaOf(r, g, b) < DARK_LUMA && g >= r - 4 && g >= b - 6 ? true : g > r + 6 && g > b + 2;

/** The first bin at which half of all are counted. */
export function histogramMedian(histogram: Uint32Array, half: number): number {
  let count = 0;
  for (let bin = 0; bin < histogram.length; bin++) {
    count += histogram[bin]!;
    if (count >= half) return bin;
  }
  return histogram.length - 1;
}

/** 1 for each pixel that is not grass; null where most of the picture is none. */
export function grassForegroundMask(rgba: Uint8ClampedArray, pixelCount: number): Uint8Array | null {
  const histograms = [new Uint32Array(256), new Uint32Array(256), new Uint32Array(256)] as const;
  for (let i = 0; i < pixelCount * 4; i += 4) {
    histograms[0][rgba[i]!]!++;
    histograms[1][rgba[i + 1]!]!++;
    histograms[2][rgba[i + 2]!]!++;
  }
  const [mr, mg, mb] = histograms.map((histogram) => histogramMedian(histogram, pixelCount / 2)) as [
    number,
    number,
    number,
  ];
  if (mg < mr - 12 || mg < mb + 12) return null;
  const medianSum = mr + mg + mb + 1;
  const [redShare, greenShare] = [mr / medianSum, mg / medianSum];
  const brightest = 1.12 * lumaOf(mr, mg, mb);

  const mask = new Uint8Array(pixelCount);
  for (let pixel = 0, i = 0; pixel < pixelCount; pixel++, i += 4) {
    const r = rgba[i]!;
    const g = rgba[i + 1]!;
    const b = rgba[i + 2]!;
    if (isGrassColor(r, g, b)) continue;
    if (Math.abs(r - mr) + Math.abs(g - mg) + Math.abs(b - mb) < CLOSE_TO_MEDIAN) continue;
    const sum = r + g + b + 1;
    const isSameHue = Math.abs(r / sum - redShare) + Math.abs(g / sum - greenShare) < SAME_HUE;
    if (isSameHue && lumaOf(r, g, b) <= brightest) continue;
    mask[pixel] = 1;
  }
  return mask;
}

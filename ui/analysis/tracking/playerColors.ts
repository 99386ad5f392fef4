/** Dark, grey and white, then a pale and a strong one for each twelfth of the colour wheel. */
export const HUE_BIN_COUNT = 27;
const HUES = 12;

/** Shares of the colours of a player, by which he is known again. */
export type ColorHistogram = readonly number[];

export function hueBinOf(r: number, g: number, b: number): number {
  const max = Math.max(r, g, b);
  const span = max - Math.min(r, g, b);
  if (max / 255 < 0.2) return 0;
  const saturation = span / max;
  if (saturation < 0.2) return max / 255 > 0.65 ? 2 : 1;
  const sextant = max === r ? ((g - b) / span + 6) % 6 : max === g ? (b - r) / span + 2 : (r - g) / span + 4;
  return 3 + 2 * Math.min(HUES - 1, Math.floor((sextant / 6) * HUES)) + (saturation > 0.55 ? 1 : 0);
}

/** 1 for the same colours, 0 where they share none. */
export const histogramSimilarity = (a: ColorHistogram, b: ColorHistogram): number =>
  a.reduce((sum, share, bin) => sum + Math.sqrt(share * b[bin]!), 0);

/*
 * Pins the bins of some plain colours, and the similarity at both its ends and half way.
 */
import { expect, test } from 'vitest';
import { HUE_BIN_COUNT, histogramSimilarity, hueBinOf } from './playerColors';

test.each([
  ['dark', [10, 10, 10], 0],
  ['grey', [128, 128, 128], 1],
  ['white', [240, 240, 240], 2],
  ['pink', [255, 180, 180], 3],
  ['red', [255, 0, 0], 4],
  ['yellow', [255, 255, 0], 8],
  ['green', [0, 255, 0], 12],
  ['blue', [0, 0, 255], 20],
  ['almost red again', [255, 0, 10], 26],
] as const)('%s', (_, [r, g, b], bin) => expect(hueBinOf(r, g, b)).toBe(bin));

test('players are alike as far as they share colours', () => {
  const only = (...bins: number[]) =>
    Array.from({ length: HUE_BIN_COUNT }, (_, bin) => (bins.includes(bin) ? 1 / bins.length : 0));
  expect(histogramSimilarity(only(4), only(4))).toBe(1);
  expect(histogramSimilarity(only(4), only(20))).toBe(0);
  // Each has a half in two bins, and bin 4 is the one they share: the root of 0.5 * 0.5 gives 0.5.
  expect(histogramSimilarity(only(4, 2), only(4, 20))).toBeCloseTo(0.5);
});

/*
 * Sums and typical values for lists of numbers, where an empty list gives null instead of a
 * division by zero.
 */
import { toTenth } from '../format';

export const sumOf = <Item>(items: readonly Item[], numberOf: (item: Item) => number): number =>
  items.reduce((sum, item) => sum + numberOf(item), 0);

export function medianOf(values: readonly number[]): number | null {
  const sorted = values.toSorted((a, b) => a - b);
  // For 10, 20, 30, 40 this is index 2, so 30, and its mean with 20 gives 25. An empty list has
  // nothing here.
  const upper = sorted[Math.floor(sorted.length / 2)];
  if (upper === undefined) return null;
  return sorted.length % 2 === 1 ? upper : (sorted[sorted.length / 2 - 1]! + upper) / 2;
}

/** Mean and median of some seconds, with one decimal; null without any. */
export const typicalSeconds = (seconds: readonly number[]) => {
  const median = medianOf(seconds);
  return {
    average: median === null ? null : toTenth(sumOf(seconds, (one) => one) / seconds.length),
    median: median === null ? null : toTenth(median),
  };
};

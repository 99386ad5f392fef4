/*
 * Sorts players into two sides by the colour of their kits. Two seed colours are refined in
 * rounds, each becoming the mean of the players nearest to it, and the mean place then tells which
 * group is home. If the colours leave one group empty, the place alone divides them.
 */
import { colorDistance, type Detection, type Rgb } from './playerBlobs';

const ROUNDS = 8;

/** Pulls the usual kits apart. */
const kitKey = ([r, g, b]: Rgb) =>
  0.86 * r + 1.08 * b - 0.34 * g + 0.22 * (Math.max(r, g, b) - Math.min(r, g, b));

const meanColor = (group: readonly Detection[]): Rgb => {
  const mean = (channel: 0 | 1 | 2) =>
    group.reduce((sum, { color }) => sum + color[channel], 0) / group.length;
  return [mean(0), mean(1), mean(2)];
};
const meanX = (group: readonly Detection[]) => group.reduce((sum, { x }) => sum + x, 0) / group.length;

/** Home is the group that stands further left. */
export function splitPlayersByKitColor(detections: readonly Detection[]): {
  home: Detection[];
  away: Detection[];
} {
  // One player alone is home.
  if (detections.length < 2) return { home: [...detections], away: [] };
  const byKey = detections.toSorted((one, other) => kitKey(one.color) - kitKey(other.color));
  const highest = kitKey(byKey.at(-1)!.color);
  // The seeds are the two ends of the key: red 200, 40, 40 has 236.8 and blue 40, 60, 200 has
  // 265.2.
  let seeds: [Rgb, Rgb] = [byKey[0]!.color, detections.find(({ color }) => kitKey(color) === highest)!.color];
  const joined = () => {
    const isFirst = ({ color }: Detection) =>
      colorDistance(color, seeds[0]) <= colorDistance(color, seeds[1]);
    return [detections.filter(isFirst), detections.filter((one) => !isFirst(one))] as const;
  };
  for (let round = 0; round < ROUNDS; round++) {
    const [one, other] = joined();
    // An empty group has no mean colour: the division by its length would give NaN.
    if (!one.length || !other.length) break;
    seeds = [meanColor(one), meanColor(other)];
  }
  const [one, other] = joined();
  if (one.length && other.length)
    return meanX(one) <= meanX(other) ? { home: one, away: other } : { home: other, away: one };
  const byPlace = detections.toSorted((a, b) => a.x - b.x);
  const half = Math.ceil(byPlace.length / 2);
  return { home: byPlace.slice(0, half), away: byPlace.slice(half) };
}

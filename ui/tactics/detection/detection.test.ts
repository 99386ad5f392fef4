/*
 * Checks the detection on painted pictures, from raw pixels to pieces, so no video or canvas is
 * needed. One test goes straight to the split by kit.
 */
import { expect, test } from 'vitest';
import { playersFromPixels } from './detectPlayersFromVideoFrame';
import type { Detection, Rgb } from './playerBlobs';
import { splitPlayersByKitColor } from './splitPlayersByKitColor';

const GRASS: Rgb = [60, 130, 60];
const RED: Rgb = [200, 40, 40];
const BLUE: Rgb = [40, 60, 200];

/** Grass with players of 10 x 26 pixels, each by the place of his feet. */
function picture(players: readonly (readonly [footX: number, footY: number, kit: Rgb])[]) {
  // The size makes percents easy to follow: 118 of 1180 is 10, and 330 of 660 is 50.
  const [width, height] = [1180, 660];
  const data = new Uint8ClampedArray(4 * width * height);
  const paint = (x: number, y: number, color: Rgb) => data.set([...color, 255], 4 * (y * width + x));
  for (let y = 0; y < height; y++) for (let x = 0; x < width; x++) paint(x, y, GRASS);
  // The foot row is the last one painted, and the columns run from footX - 5 to footX + 4.
  for (const [footX, footY, kit] of players)
    for (let y = footY - 25; y <= footY; y++) for (let x = footX - 5; x < footX + 5; x++) paint(x, y, kit);
  return { data, width, height };
}

test('players on the grass become pieces at their feet, and the kits tell the sides', () => {
  const players = playersFromPixels(
    picture([
      [118, 330, RED],
      [354, 165, RED],
      [826, 330, BLUE],
      [1062, 495, BLUE],
    ]),
  );
  // Pieces come in the order of their weight, not of their place, hence the sorting below.
  const sides = (team: string) =>
    players.filter((player) => player.team === team).map(({ x }) => Math.round(x));
  expect([sides('home').toSorted((a, b) => a - b), sides('away').toSorted((a, b) => a - b)]).toEqual([
    [10, 30],
    [70, 90],
  ]);
  expect(players.find(({ x }) => Math.round(x) === 10)!.y).toBeCloseTo(50, 0);
});

// The four strips form one blob 40 pixels wide, above the limit of about 33, and its halves have
// their centres 20 apart.
test('two who stand shoulder to shoulder are two', () => {
  const pair = [
    [300, 300, RED],
    [310, 300, RED],
    [320, 300, RED],
    [330, 300, RED],
  ] as const;
  expect(playersFromPixels(picture(pair))).toHaveLength(2);
});

// Two full sides: 11 each in football, 7 in handball.
test('grass alone gives the first formation', () => {
  expect(playersFromPixels(picture([]))).toHaveLength(22);
  expect(playersFromPixels(picture([]), 'handball')).toHaveLength(14);
});

// With one colour the first group takes everybody, so place decides, and the odd one goes to the
// left side. The split reads just x and colour, so the cast is enough here.
test('equal kits are split by their place', () => {
  const same = [5, 1, 4, 2, 3].map((x) => ({ x, color: RED }) as Detection);
  const { home, away } = splitPlayersByKitColor(same);
  expect([home, away].map((side) => side.map(({ x }) => x))).toEqual([
    [1, 2, 3],
    [4, 5],
  ]);
});

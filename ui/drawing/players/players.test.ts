import { describe, expect, test } from 'vitest';
import { distance } from '../geometry/plane';
import { detectPlayerAt } from './detectPlayer';
import { expectedPlayerHeight, type PlayersFrame, sampleForegroundRegion } from './foregroundRegion';
import { isGrassColor } from './grassMask';
import { playerMask } from './playerMask';
import { BLUE, drawnFrame, drawnHeight, RED } from './testPitch';

const PLAYERS = [
  { x: 400, y: 500, shirt: RED },
  { x: 900, y: 700, shirt: BLUE },
  { x: 1500, y: 350, shirt: RED },
];

test.each([
  ['grass', [60, 120, 50], true],
  ['grass in the shade', [20, 30, 18], true],
  ['pure black', [0, 0, 0], true],
  ['a red shirt', [200, 30, 40], false],
  ['a line', [230, 230, 230], false],
] as const)('%s', (_, [r, g, b], isGrass) => expect(isGrassColor(r, g, b)).toBe(isGrass));

describe('the player at a point', () => {
  const frame = drawnFrame(PLAYERS, { width: 1920 });

  test.each(PLAYERS)('is found by his feet at $x, $y', (player) => {
    const found = detectPlayerAt(frame, { x: player.x + 20, y: player.y - 10 })!;
    expect(distance(found, player)).toBeLessThan(3);
    expect(found.bodyH / drawnHeight(player)).toBeCloseTo(1, 1);
  });

  test.each(['court', 'wood'] as const)('is found in a hall: %s', (ground) => {
    const hall = drawnFrame(PLAYERS, { width: 1920, ground, cameraX: 500 });
    for (const player of PLAYERS) {
      const found = detectPlayerAt(hall, { x: player.x + 10, y: player.y - 10 })!;
      expect(distance(found, player)).toBeLessThan(8);
    }
    expect(detectPlayerAt(hall, { x: 1200, y: 900 })).toBeNull();
  });

  test('is found on a line that runs up the picture', () => {
    const onLine = { x: 645, y: 600, shirt: RED };
    const found = detectPlayerAt(drawnFrame([onLine], { width: 1920 }), { x: 650, y: 590 })!;
    expect(distance(found, onLine)).toBeLessThan(8);
  });

  test('is nobody on the grass, on a line of the pitch, or beside the picture', () => {
    const places = [
      { x: 1200, y: 900 },
      { x: 1100, y: 300 },
      { x: 1284, y: 800 },
      { x: -500, y: 900 },
      { x: Number.NaN, y: 1 },
    ];
    expect(places.map((place) => detectPlayerAt(frame, place))).toEqual(places.map(() => null));
  });

  test('is no strip of boards, which lies flat', () => {
    const boards = painted(frame, (x, y) => y > 880 && y < 910 && x > 1100 && x < 1300);
    expect(detectPlayerAt(boards, { x: 1200, y: 900 })).toBeNull();
  });

  test('is not looked for in a part that is too large', () => {
    expect(sampleForegroundRegion(frame, { x1: 0, y1: 0, x2: 700, y2: 600 })).toBeNull();
    expect(sampleForegroundRegion(frame, { x1: 0, y1: 0, x2: 660, y2: 600 })).not.toBeNull();
  });
});

describe('who stands in a ring', () => {
  const maskAt = (frame: PlayersFrame, { x, y }: { x: number; y: number }) => {
    const tall = expectedPlayerHeight(y, 1080);
    const box = { x1: x - 0.6 * tall, x2: x + 0.6 * tall, y1: y - 1.25 * tall, y2: y + 20 };
    const region = sampleForegroundRegion(frame, box)!;
    return { region, pixels: playerMask(region, y + 2, x, tall) };
  };

  test('is cut out with his whole body, and nothing else', () => {
    const { region, pixels } = maskAt(drawnFrame(PLAYERS), PLAYERS[1]!);
    expect(pixels!.length).toBeGreaterThan(500);
    const widest = 0.17 * drawnHeight(PLAYERS[1]!);
    const box = region.canvasBox;
    const columns = pixels!.map((pixel) => box.x1 + ((pixel % region.w) + 0.5) * 2);
    expect(Math.max(...columns.map((x) => Math.abs(x - PLAYERS[1]!.x)))).toBeLessThan(widest);
  });

  test('is nobody in a crowd or on empty grass', () => {
    const grass = drawnFrame([]);
    const crowd = painted(grass, (x, y) => (x >> 3) % 3 > 0 && y < 400);
    expect(maskAt(crowd, { x: 800, y: 700 }).pixels).toBeNull();
    expect(maskAt(grass, { x: 800, y: 700 }).pixels).toBeNull();
  });
});

/** The frame with some of its pixels in red. */
function painted(
  frame: ReturnType<typeof drawnFrame>,
  isPainted: (x: number, y: number) => boolean,
): PlayersFrame {
  const rgba = frame.rgba.slice();
  for (let i = 0; i < rgba.length / 4; i++) {
    if (isPainted(i % frame.width, Math.floor(i / frame.width))) rgba.set(RED, 4 * i);
  }
  return { ...frame, rgba };
}

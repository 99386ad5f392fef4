/*
 * Checks playback from both ends: the timeline turns milliseconds into a frame and a fraction, and
 * boardAt turns these into pieces and drawings. Small builders make records with usual values, so
 * that each test names just what matters to it. The expected numbers include the easing.
 */
import { expect, test } from 'vitest';
import { AS_DRAWN, type BoardFrame, type BoardPlayer, type BoardStroke, makeBoardFrame } from '../board';
import { boardAt, boardFrameSignature } from './boardAt';
import { boardTimelineDuration, frameAtTime } from './timeline';

const stroke = (id: string, more: Partial<BoardStroke> = {}): BoardStroke => ({
  id,
  tool: 'line',
  points: [
    { x: 0, y: 0 },
    { x: 10, y: 0 },
  ],
  color: '#fff',
  strokeWidth: 0.55,
  lineStyle: 'solid',
  filled: false,
  ...AS_DRAWN,
  ...more,
});
const player = (more: Partial<BoardPlayer>): BoardPlayer => ({
  id: 'p',
  team: 'away',
  number: 1,
  x: 10,
  y: 10,
  ...more,
});
const frame = (players: BoardPlayer[], strokes: BoardStroke[] = []): BoardFrame =>
  makeBoardFrame(players, null, strokes, []);

// Hold 500, move 1000, hold 500. Each limit belongs to the part that ends there: 1500 is still the
// first frame with its move done, and only 2001 is past the end.
test.each([
  [500, 0, 0, false],
  [1000, 0, 0.5, false],
  [1500, 0, 1, false],
  [1501, 1, 0, false],
  [2001, 1, 0, true],
])('after %d ms of two frames', (ms, index, frac, done) => {
  const frames = [frame([]), frame([])];
  expect(boardTimelineDuration(frames)).toBe(2000);
  expect(frameAtTime(frames, ms)).toEqual({ index, frac, done });
});

test('frames without times have some, and one frame is always at its end', () => {
  // 400 + 800 + 400: the last frame's move does not count.
  expect(boardTimelineDuration([{}, {}])).toBe(1600);
  expect(boardTimelineDuration([])).toBe(0);
  expect(frameAtTime([{}], 0).done).toBe(true);
});

test('half way, pieces are half way; what has no size has its usual one', () => {
  const frames = [frame([player({ size: 20 })]), frame([player({ x: 30 }), player({ id: 'new' })])];
  // Size goes from 20 to the usual one, 32, so half way is 26. The new piece is not there yet.
  expect(boardAt(frames, 0, 0.5).players).toMatchObject([{ id: 'p', x: 20, y: 10, size: 26 }]);
  expect(boardAt(frames, 1, 0).players).toHaveLength(2);
});

// The half way values may lie outside -180 to 180, as 185 does. Exactly half a turn keeps its
// sign: 180 and -180 go opposite ways.
test.each([
  [180, -170, 185],
  [-170, 180, -175],
  [0, 180, 90],
  [0, -180, -90],
  [10, 350, 0],
])('a view turns from %d° to %d° the shorter way', (from, to, half) => {
  const frames = [frame([player({ visionAngle: from })]), frame([player({ visionAngle: to })])];
  expect(boardAt(frames, 0, 0.5).players[0]!.visionAngle).toBe(half);
});

test('drawings move, come in by their own time, and go', () => {
  // Its delay leaves a tenth of the move, and its length asks for a whole one, so it is still
  // being drawn at the end.
  const late = { appearDelay: 0.9, appearLength: 1 };
  const frames = [
    frame([], [stroke('stays'), stroke('goes'), stroke('hidden', { hidden: true })]),
    frame([], [stroke('stays', { rotation: 90 }), stroke('comes'), stroke('late', late)]),
  ];
  const at = (fraction: number) =>
    boardAt(frames, 0, fraction).strokes.map(({ stroke, reveal, opacity }) => [
      stroke.id,
      Number(reveal.toFixed(2)),
      Number(opacity.toFixed(2)),
    ]);
  expect(at(0)).toEqual([
    ['stays', 1, 1],
    ['goes', 1, 1],
  ]);
  // Drawings that go come last. Their fade ends at a raw fraction of about 0.44, between this
  // check and the next.
  expect(at(0.4).map(([id]) => id)).toEqual(['stays', 'comes', 'goes']);
  expect(at(0.45).map(([id]) => id)).toEqual(['stays', 'comes']);
  expect(at(1)).toEqual([
    ['stays', 1, 1],
    ['comes', 1, 1],
    ['late', 0.22, 1],
  ]);
  // Easing is symmetrical, so at 0.5 the turn is exactly half done.
  expect(boardAt(frames, 0, 0.5).strokes[0]!.stroke.rotation).toBe(45);
});

test('when a drawing was made makes no other board', () => {
  // The two frames differ only in the time of their drawing.
  const [old, young] = [1, 2].map((createdAt) => frame([], [stroke('s', { createdAt })]));
  expect(boardFrameSignature(old!)).toBe(boardFrameSignature(young!));
  expect(boardFrameSignature(old!)).not.toBe(boardFrameSignature(frame([])));
});

/*
 * Checks how a row of board frames becomes the timed pictures of a film, and what size that film
 * gets. Frames built here hold for 500 ms and move for 1000 ms, and the expected durations rest on
 * those two times.
 */
import { expect, test } from 'vitest';
import { type BoardConnector, type BoardPlayer, type BoardStroke, makeBoardFrame } from '../board';
import { filmSize } from './boardFilm';
import { filmSteps } from './filmSteps';

const player: BoardPlayer = { id: 'p', team: 'home', number: 1, x: 10, y: 10, visionOn: true };
const line = {
  id: 's',
  tool: 'line',
  points: [{ x: 0, y: 0 }],
  rotation: 0,
  scaleX: 1,
  scaleY: 1,
} as BoardStroke;
const link = { id: 'c', from: 'p', to: 'q' } as BoardConnector;
const first = makeBoardFrame([player], null, [line], []);

test.each([
  ['a piece that moves', makeBoardFrame([{ ...player, x: 20 }], null, [line], [])],
  ['a view that turns', makeBoardFrame([{ ...player, visionAngle: 40 }], null, [line], [])],
  ['a drawing that turns', makeBoardFrame([player], null, [{ ...line, rotation: 9 }], [])],
  ['a drawing that goes', makeBoardFrame([player], null, [{ ...line, hidden: true }], [])],
])('%s is filmed all the way', (_, next) => {
  // The move of 1000 ms gives 25 pictures of 40 ms and the last frame adds one, so 26. The first
  // picture carries the hold as well: 500 + 40 = 540.
  const steps = filmSteps([first, next]);
  expect(steps).toHaveLength(26);
  expect(steps.slice(0, 2)).toEqual([
    { index: 0, frac: 0, durationMs: 540 },
    { index: 0, frac: 1 / 25, durationMs: 40 },
  ]);
  expect(steps.at(-1)).toEqual({ index: 1, frac: 0, durationMs: 500 });
});

test('what only stands still is drawn once for each frame', () => {
  // A new link is no motion, so the move needs two pictures: 500 + 50 ms with the old links, then
  // 950 ms with the new.
  const linked = makeBoardFrame([player], null, [line], [link]);
  expect(filmSteps([first, linked]).map(({ frac, durationMs }) => [frac, durationMs])).toEqual([
    [0, 550],
    [0.5, 950],
    [0, 500],
  ]);
  // Shorter than one slot of 40 ms, so this pair gets two pictures although its piece and line go.
  const quick = { ...first, transitionMs: 30 };
  expect(filmSteps([quick, makeBoardFrame([], null, [], [])])).toHaveLength(3);
});

test.each([
  [900, 563, 1280, 800],
  [500, 313, 1000, 626],
  [1776, 888, 1280, 640],
])('a board of %d x %d makes a film of %d x %d', (width, height, filmWidth, filmHeight) => {
  expect(filmSize({ width, height })).toEqual({ width: filmWidth, height: filmHeight });
});

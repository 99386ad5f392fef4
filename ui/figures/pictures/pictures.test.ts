// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { nextTurn } from '../../../bridge/turns';
import { markerAt } from './markerAt';
import { drawAllPictures, drawWhenSeen } from './pictureQueue';

/**
 * Plays the browser's part by telling the queue what came into sight or left it. The queue keeps
 * its one observer, so only the first drawWhenSeen sets this.
 */
let report: (entries: { target: Element; isIntersecting: boolean }[]) => void;

beforeEach(() => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(callback: typeof report) {
        report = callback;
      }
      observe() {}
      unobserve() {}
    },
  );
});
afterEach(() => vi.unstubAllGlobals());

const seen = (target: Element) => ({ target, isIntersecting: true });
const elements = (count: number) => Array.from({ length: count }, () => document.createElement('div'));

test('pictures are drawn in turn as they come into sight, and all of them when a report is printed', async () => {
  const drawn: number[] = [];
  const places = elements(5);
  const root = document.createElement('div');
  root.append(...places.slice(0, 4));
  // All five are registered, but only the first four lie in root: the last must stay undrawn.
  const takeBack = places.map((place, index) => drawWhenSeen(place, () => drawn.push(index)));

  report([seen(places[2]!), seen(places[0]!), seen(places[1]!)]);
  // The first at once, the next ones after a breath. One of them is out of sight again by then.
  expect(drawn).toEqual([2]);
  report([{ target: places[0]!, isIntersecting: false }]);
  for (let turn = 0; turn < 5; turn += 1) await nextTurn();
  expect(drawn).toEqual([2, 1]);

  // Place 0 left the queue undrawn and 3 never came into sight; both follow in the order of
  // registration.
  await drawAllPictures(root);
  // Neither one again nor what belongs to another report.
  expect(drawn).toEqual([2, 1, 0, 3]);
  // The queue outlives a test, so place 4 would otherwise stay registered.
  for (const forget of takeBack) forget();
});

test('a picture that fails holds up no other', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const bad = document.createElement('div');
  const good = document.createElement('div');
  const root = document.createElement('div');
  root.append(bad, good);
  const draw = vi.fn();
  // Registered first and so drawn first: an error let through would end the loop before the good
  // one.
  drawWhenSeen(bad, () => {
    throw new Error('no canvas');
  });
  drawWhenSeen(good, draw);
  await drawAllPictures(root);
  expect(draw).toHaveBeenCalledOnce();
});

// With radius 20, x = 12 is 12 from a and 18 from b, so a wins. At 15 both are 15 away and the
// later marker wins. 100 is 40 from the last two, out of reach.
test.each([
  ['beside all', 100, 0, undefined],
  ['in one', 0, 0, 'a'],
  ['nearer to the lower one', 12, 0, 'a'],
  ['equally near: the one on top', 15, 0, 'b'],
  ['two on one place: the one on top', 60, 0, 'd'],
])('the marker under the pointer, %s', (_, x, y, hit) => {
  const marker = (event: string, at: number) => ({ event, x: at, y: 0, r: 20 });
  expect(markerAt([marker('a', 0), marker('b', 30), marker('c', 60), marker('d', 60)], x, y)).toBe(hit);
});

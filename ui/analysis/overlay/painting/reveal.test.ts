/*
 * Checks at which seconds playback stops for drawings and for the ends of texts, and how long a
 * drawing stays visible around its start. The steps are fed in by hand, with no video or real
 * clock, and each result goes into the next step as it would during playback.
 */
import { expect, test } from 'vitest';
import type { DrawingElement } from '../../../drawing/drawingElement';
import { endingTexts, newReveals, playedTo } from './reveal';
import { visibleAt } from './visibleAt';

/**
 * The start time doubles as the id, so the wanted lists can name drawings by their second.
 */
const at = (...starts: number[]): DrawingElement[] =>
  starts.map((startTime) => ({ id: `${startTime}`, tool: 'pen', startTime }));

/** Plays through the times, and goes on from where it was stopped. */
function stopsOf(elements: DrawingElement[], times: readonly (number | 'clip')[]) {
  let reveals = newReveals(1.8);
  const stops: [number, string][] = [];
  for (const time of times) {
    if (time === 'clip') reveals = { ...reveals, previousTime: null };
    else {
      const before = reveals.startedMs;
      const step = playedTo(reveals, elements, { time, isPlaying: true, nowMs: time });
      reveals = step.reveals;
      // A drawing began in this step if its start time is new or has changed; `nowMs` is the video
      // time here, so a second start at 4.99 differs from the first at 4.98.
      const began = [...reveals.startedMs].filter(([id, ms]) => before.get(id) !== ms).map(([id]) => id);
      if (step.stopAt !== null) stops.push([step.stopAt, began.join()]);
    }
  }
  return stops;
}

// In the second case the step from 10 to 30 passes both starts, so both begin and the stop is the
// earlier, 15. With 'clip' between, nothing counts as passed, and 30 is too late for 15.
test.each([
  [
    'one after the other',
    [12, 12.08],
    [11.9, 11.97, 12.01, 12.05, 12.09, 12.2],
    [
      [12, '12'],
      [12.08, '12.08'],
    ],
  ],
  ['jumped over: back to the first of them', [15, 20], [10, 30], [[15, '15,20']]],
  ['a clip that is asked for begins anew', [15], [10, 'clip', 30, 30.04], []],
  [
    'once more after going back',
    [5],
    [4.98, 5.1, 'clip', 3, 4.99],
    [
      [5, '5'],
      [5, '5'],
    ],
  ],
] as const)('playback stops at drawings: %s', (_, starts, times, wanted) => {
  expect(stopsOf(at(...starts), times)).toEqual(wanted);
});

test('texts stop playback at their end: those that end together once, not in turns', () => {
  const text = (id: string, endTime: number): DrawingElement => ({ id, tool: 'text', startTime: 5, endTime });
  const texts = [text('a', 8), text('b', 8), text('c', 8.1)];
  let last: readonly string[] = [];
  // 7.97 stops for a and b, 8.07 once more because c has joined them. At 8.15 all three are in
  // `last`, and at 8.4 no end is near.
  const stops = [7.9, 7.97, 8, 8.07, 8.15, 8.2, 8.4].filter((time) => {
    const ending = endingTexts(texts, time, last);
    last = ending ?? last;
    return ending;
  });
  expect(stops).toEqual([7.97, 8.07]);
});

test('a drawing shows on its frame and the ones beside it, and longer once playback has stopped there', () => {
  const shows = (time: number, shown: string[] = []) =>
    visibleAt(at(10), time, { ...newReveals(1.8), shown: new Set(shown) }, 0).length === 1;
  expect([9.95, 9.96, 9.97, 10.04, 10.05].map((time) => shows(time))).toEqual([
    false,
    true,
    true,
    true,
    false,
  ]);
  // Being in `shown` widens the window: 0.3 seconds to either side still shows, 0.4 after does
  // not.
  expect([9.7, 10.3, 10.4].map((time) => shows(time, ['10']))).toEqual([true, true, false]);
});

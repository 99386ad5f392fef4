/*
 * Checks that the frame expected at a moment follows from the last one seen, its length and the
 * playback rate.
 */
import { expect, test } from 'vitest';
import { frameInSight, seeFrame } from './frameInSight';

test('marks are drawn for the frame that shows when they do', () => {
  const seen = seeFrame(seeFrame(null, 2, 1000), 2.04, 1040);
  const inSight = (atMs: number, rate = 1) => frameInSight(seen, atMs, rate);
  expect([inSight(1000), inSight(1079), inSight(1081), inSight(1081, 0.25)]).toEqual([
    2.04, 2.04, 2.08, 2.04,
  ]);
  // Nearly eight seconds later, only six frames of 0.04 are added: 2.04 + 0.24.
  expect(inSight(9000)).toBeCloseTo(2.28);
});

test('frames that were left out do not make the others longer', () => {
  const quick = seeFrame(seeFrame(null, 2, 0), 2.02, 20);
  expect(seeFrame(quick, 2.1, 100).seconds).toBeCloseTo(0.02);
});

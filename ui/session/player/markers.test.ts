/*
 * Checks which markers stay visible when several stand close together.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { markersOf, uncovered } from './markers';

/**
 * The index as id keeps markers of one time in the order given.
 */
const at = (...times: number[]) =>
  markersOf(times.map((timestamp, index) => ({ id: `${index}`, type: 'shot', timestamp }) as MatchEvent));

test.each([
  { name: 'of one place the last one shows', times: [1, 1, 5], shown: [1, 5] },
  {
    name: 'a dense row does not vanish behind its last one',
    times: [1, 1.2, 1.4, 1.6, 1.8],
    shown: [1.2, 1.8],
  },
])('markers: $name', ({ times, shown }) => {
  // The time serves as the position, so the limit is 0.5. From the end: 1.8 shows, 1.6 and 1.4 are
  // too near, 1.2 is 0.6 away and shows, 1 is too near to that.
  expect(uncovered(at(...times), ({ time }) => time).map(({ time }) => time)).toEqual(shown);
});

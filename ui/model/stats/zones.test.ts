/*
 * Checks on which side of the half-way line and in which zone a point falls for either direction
 * of attack, and the regain figures split by half.
 */
import { expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import { regainLossStats } from './regains';
import { isInOpponentHalf, isInOwnHalf, zoneGridCounts, zoneIndex } from './zones';

test.each([true, false])('the half-way line is in the opponent half (attacking right: %s)', (attackRight) => {
  expect(isInOpponentHalf({ x: 50 }, attackRight)).toBe(true);
  expect(isInOwnHalf({ x: 50 }, attackRight)).toBe(false);
  expect(isInOwnHalf({}, attackRight)).toBe(false);
});

test('regains and losses are counted by half of the pitch', () => {
  // The recovery at 20 has no place, so it counts in the total of 2 but not in opp.
  const { events } = readMatch(`
    10 home ball-recovery 6 @60,50, 20 home ball-recovery 6
    30 home miscontrol 8 @30,50, 40 home interception 6 @30,50`);
  expect(regainLossStats(events, true)).toEqual({
    recovery: { total: 2, opp: 1 },
    loss: { total: 1, own: 1 },
    interception: { total: 1, opp: 0 },
  });
});

test('the zone grid follows the direction of attack and keeps the edges', () => {
  // For 50, 34 the column is 2 and the row 1, so 1 * 4 + 2 = 6. Attacking left, 0, 0 turns into
  // 100, 100 and lands in the last zone, 11.
  expect([zoneIndex(100, 100), zoneIndex(0, 0, false), zoneIndex(50, 34)]).toEqual([11, 11, 6]);
  expect(zoneGridCounts([{ x: 0, y: 0 }, { x: 0, y: 1 }, { x: 5 }])).toEqual([2, ...Array(11).fill(0)]);
});

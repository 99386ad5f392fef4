/*
 * Pins the geometry of the momentum plot: the curves as strings, the home share of the bar and the
 * minutes that get a tick.
 */
import { expect, test } from 'vitest';
import { event } from '../../model/samples/testEvents';
import { minuteLine } from '../../model/stats/matchTime';
import { curveOf, homeShareOf, ticksOf } from './momentumShape';

/**
 * Half strength for home gives 112 - 0.5 * 112 * 0.92 = 60.48, and full strength for away 112 +
 * 103.04 = 215.04, each rounded to one decimal.
 */
const points = [
  { minute: 0, home: 0, away: 1, delta: -1 },
  { minute: 1, home: 0.5, away: 0, delta: 0.5 },
];

test('home rises from the middle, away falls', () => {
  expect(curveOf({ points }, 'home')).toEqual({
    line: '0.0,112.0 900.0,60.5',
    area: '0,112 0.0,112.0 900.0,60.5 900,112',
  });
  expect(curveOf({ points }, 'away').line).toBe('0.0,215.0 900.0,112.0');
});

test('equal teams share the bar', () => {
  const shareOf = (homeDominantMin: number, awayDominantMin: number) =>
    homeShareOf({ line: minuteLine([], 'football'), points, goals: [], homeDominantMin, awayDominantMin });
  expect([shareOf(0, 0), shareOf(2, 1), shareOf(0, 3)]).toEqual([50, 67, 0]);
});

test('the last minute has a tick of its own', () => {
  const ticksUpTo = (minute: number) =>
    ticksOf(minuteLine([event('pass', {}, { timestamp: minute * 60 })], 'football'));
  expect(ticksUpTo(45)).toEqual([0, 15, 30, 45]);
  // 47 is no quarter of an hour and is listed only because the line ends there.
  expect(ticksUpTo(47)).toEqual([0, 15, 30, 45, 47]);
});

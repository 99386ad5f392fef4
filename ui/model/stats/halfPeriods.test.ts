import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { halfPeriodStats, halfPeriodStatsHtml } from './halfPeriods';

const event = (half: string, teamId: 'home' | 'away', value = 'Complete'): MatchEvent => ({
  id: `${half}${teamId}${value}`,
  type: 'pass',
  timestamp: 0,
  playerId: 'p1',
  teamId,
  subTags: [
    { category: 'Half', value: half },
    { category: 'Outcome', value },
  ],
});

const NORMAL_TIME = [event('1st', 'home'), event('1st', 'away', 'Out'), event('2nd', 'home')];

test('events are counted by half and team', () => {
  const stats = halfPeriodStats([...NORMAL_TIME, event('extra', 'away')]);
  expect(stats).toMatchObject({
    s1: { total: 2, rate: 50 },
    s2: { rate: 100 },
    sAll: { total: 4 },
    hasExtra: true,
  });
  expect(stats.home).toEqual({ all: 2, h1: 1, h2: 1, et: 0 });
  expect(stats.away).toEqual({ all: 2, h1: 1, h2: 0, et: 1 });
});

test('the report block has a card for extra time only when there was any', () => {
  expect(halfPeriodStatsHtml(NORMAL_TIME)).not.toContain('Extra Time');
  const arabic = halfPeriodStatsHtml([...NORMAL_TIME, event('extra', 'home')], { isAr: true });
  expect(arabic).toContain('الأوقات الإضافية');
  expect(arabic).toContain('2 / 1 50%');
});

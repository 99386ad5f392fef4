import { expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import { halfPeriodStats, halfPeriodStatsHtml } from './halfPeriods';

const NORMAL_TIME = `
  10 home pass 7 Complete 1st_Half, 20 away pass 4 Outcome=Out 1st_Half
  30 home pass 7 Complete 2nd_Half`;

test('events are counted by half and team', () => {
  const stats = halfPeriodStats(readMatch(`${NORMAL_TIME}, 40 away pass 4 Complete Extra_1`).events);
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
  expect(halfPeriodStatsHtml(readMatch(NORMAL_TIME).events)).not.toContain('Extra Time');
  const withExtraTime = readMatch(`${NORMAL_TIME}, 40 home pass 7 Complete Extra_1`).events;
  const arabic = halfPeriodStatsHtml(withExtraTime, { isAr: true });
  expect(arabic).toContain('الأوقات الإضافية');
  expect(arabic).toContain('2 / 1 50%');
});

test('beside the number of events the successful ones are a share of the judged', () => {
  const { events } = readMatch(
    '10 home pass 7 Complete 1st_Half, 20 home pass 7 1st_Half, 30 home pass 7 1st_Half',
  );
  expect(halfPeriodStatsHtml(events)).toContain('1 / 1 100%');
});

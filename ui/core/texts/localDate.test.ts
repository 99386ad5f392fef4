/*
 * Sets the zone through TZ, so that 02:00 in Greenwich is still 21:00 of the day before in New
 * York.
 */
import { expect, test, vi } from 'vitest';
import { localDate } from './localDate';

test.each([
  { zone: 'Africa/Cairo', time: '2026-08-05T22:30:00Z', date: '2026-08-06' },
  { zone: 'America/New_York', time: '2026-01-01T02:00:00Z', date: '2025-12-31' },
])('the day in $zone is not always the one in Greenwich', ({ zone, time, date }) => {
  vi.stubEnv('TZ', zone);
  expect(localDate(new Date(time))).toBe(date);
  vi.unstubAllEnvs();
});

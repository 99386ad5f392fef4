/*
 * Pins down the wording of press figures: durations, verdicts at and just past their limits, and
 * labels in English and Arabic.
 */
import { expect, test } from 'vitest';
import {
  formatDurationShort,
  formatPpda,
  ppdaColorClass,
  ppdaVerdict,
  pressHeightLabel,
  regainVerdict,
} from './pressWords';

// The unit is chosen before rounding, so 59.6 still reads in seconds as 60s, while 119.6 is
// rounded to 120 first and splits into 2m 0s.
test.each([
  [0, '0s'],
  [42.4, '42s'],
  [59.6, '60s'],
  [61, '1m 1s'],
  [119.6, '2m 0s'],
  [-1, '—'],
  [Number.NaN, '—'],
])('%d seconds read "%s"', (seconds, text) => expect(formatDurationShort(seconds, 'en')).toBe(text));

test('figures are judged up to and with their limits', () => {
  const words = [null, 0, 6, 6.01, 10, 14, 14.01].map((ppda) => ppdaVerdict(ppda, 'en'));
  expect(words).toEqual([
    'Not enough data',
    'Very strong press',
    'Very strong press',
    'Solid press',
    'Solid press',
    'Average press',
    'Light press',
  ]);
  // Unknown, good, fair and poor must each get a class of their own.
  expect(new Set([null, 6, 10, 14].map(ppdaColorClass)).size).toBe(4);
  expect([null, 12, 25, 25.1].map((seconds) => regainVerdict(seconds, 'en'))).toEqual([
    'No regains yet',
    'Quick regain',
    'Average regain',
    'Slow regain',
  ]);
  expect([formatPpda(null), formatPpda(6)]).toEqual(['—', '6.00']);
});

test('texts are in the language of the reader', () => {
  expect([formatDurationShort(42, 'ar'), formatDurationShort(125, 'ar')]).toEqual(['42 ث', '2د 5ث']);
  expect(pressHeightLabel('mid', 'ar', 'handball')).toBe('دفاع 5-1');
  expect(pressHeightLabel('mid', 'en', 'football')).toBe('Mid Press');
});

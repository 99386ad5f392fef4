/*
 * Checks how tagged phases are grouped into five-minute columns and named in the reader's
 * language.
 */
import { expect, test } from 'vitest';
import { event } from '../../model/samples/testEvents';
import { phaseTimeline } from './phaseTimeline';

const at = (timestamp: number, eventLabel?: string) => event('phase-build-up', {}, { timestamp, eventLabel });

test('every phase stands in its five minutes, however late', () => {
  // Given out of order on purpose of the check: second 299 falls in 0', 300 and 301 in 5', and
  // 7300, minute 121, in 120'. Series keep the order of the list, so High Press comes first.
  const { series, buckets } = phaseTimeline(
    [
      at(300, 'High_Press'),
      at(0, 'adv-build-up'),
      at(299, 'Build Up'),
      at(301, 'Build Up'),
      at(7300, 'Build Up'),
    ],
    'en',
  );
  expect(series).toEqual(['High Press', 'Build Up']);
  expect(
    buckets.map(({ from, parts }) => [
      from,
      ...parts.map((part) => `${series[part.series]} ${part.events.length}`),
    ]),
  ).toEqual([
    ["0'", 'Build Up 2'],
    ["5'", 'High Press 1', 'Build Up 1'],
    ["120'", 'Build Up 1'],
  ]);
});

test('names follow the reader; without a time nothing has a place', () => {
  expect(phaseTimeline([at(0, 'Build Up')], 'ar').series).toEqual(['بناء اللعب']);
  expect(phaseTimeline([at(Number.NaN, 'Build Up')], 'en')).toEqual({ series: [], buckets: [] });
});

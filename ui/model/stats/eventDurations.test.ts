import { describe, expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import {
  buttonTimingRows,
  estimateEventDurations,
  eventGroups,
  formatTimingDuration,
  panelTimingSummary,
} from './eventDurations';

const at = (id: string, timestamp: number, more: Partial<MatchEvent> = {}): MatchEvent => ({
  id,
  type: 'pass',
  timestamp,
  playerId: '',
  teamId: 'home',
  ...more,
});

test('an event lasts as long as its clip, else until the next one', () => {
  const events = [
    at('last', 410),
    at('long', 10),
    at('first', 0),
    at('b', -5, { startClip: 5, endClip: 5 }),
    at('a', -5),
    at('clip', 20, { startClip: 15, endClip: 40 }),
  ];
  expect(Object.fromEntries(estimateEventDurations(events))).toEqual({
    a: 12,
    b: 5,
    first: 10,
    long: 10,
    clip: 25,
    last: 12,
  });
  expect(estimateEventDurations([at('x', 0), at('y', 400)]).get('x')).toBe(180);
  // One without a time is nobody's next event.
  expect(estimateEventDurations([at('x', 0), at('y', Number.NaN)]).get('x')).toBe(12);
  expect(panelTimingSummary(events)).toEqual({
    totalSec: 74,
    withClip: 1,
    avgSec: 74 / 6,
    longest: 25,
    totalEvents: 6,
    estimated: true,
  });
  expect(panelTimingSummary([])).toMatchObject({ totalSec: 0, avgSec: 0, longest: 0, estimated: false });
});

describe('time by button', () => {
  const won = [{ category: 'Outcome', value: 'Complete' }];
  const events = [
    at('1', 0, { subTags: won }),
    at('2', 10, { teamId: 'away' }),
    at('3', 20, { type: 'shot', eventLabel: 'Long Shot' }),
    at('4', 60, { type: 'shot', eventLabel: '12' }),
  ];

  test('names that read alike have one row', () => {
    const labels = ['Long_Ball', 'Long-Ball', 'long ball'];
    const tagged = labels.map((eventLabel, index) =>
      at(`${index}`, index, { type: `own-${index}`, eventLabel }),
    );
    expect(buttonTimingRows(tagged, [])).toMatchObject([{ label: 'Long Ball', count: 3 }]);
    // Events are not called by a number, so their button has no row beside theirs.
    const numbered = at('5', 0, { type: 'shot', eventLabel: '7' });
    expect(eventGroups([numbered], [{ label: '7', eventType: 'shot' }])).toMatchObject([{ label: 'Shot' }]);
  });

  test('one row for each label, also of what no button made, the longest first', () => {
    const buttons = [
      { label: 'Pass', eventType: 'pass' },
      { label: 'pass ', eventType: 'shot' },
      { label: ' ', eventType: 'shot' },
      { label: 'long shot', eventType: '' },
      { label: 'Corner', eventType: 'corner' },
    ];
    expect(buttonTimingRows(events, buttons)).toMatchObject([
      { key: 'long shot::', label: 'Long Shot', count: 1, totalSec: 40, sharePct: 56, estimatedSec: 40 },
      {
        key: 'Pass::pass',
        count: 2,
        home: 1,
        away: 1,
        totalSec: 20,
        avgSec: 10,
        sharePct: 28,
        successLabel: '2 / 1 100%',
      },
      { key: 'shot', label: 'Shot', count: 1, totalSec: 12, sharePct: 17 },
    ]);
  });

  test('without named buttons the events name the rows', () => {
    const rows = buttonTimingRows(events, [{ label: '', eventType: 'pass' }]);
    expect(rows.map(({ key, label, totalSec }) => [key, label, totalSec])).toEqual([
      ['Long Shot', 'Long Shot', 40],
      ['pass', 'Pass', 20],
      ['shot', 'Shot', 12],
    ]);
  });
});

test.each([
  [0, '—', '—'],
  [null, '—', '—'],
  [12.46, '12.5s', '12.5ث'],
  [8, '8s', '8ث'],
  [59.94, '59.9s', '59.9ث'],
  [59.95, '1m 0s', '1د 0ث'],
  [75, '1m 15s', '1د 15ث'],
  [119.6, '2m 0s', '2د 0ث'],
])('%d seconds read %s', (seconds, en, ar) => {
  expect([formatTimingDuration(seconds), formatTimingDuration(seconds, 'ar')]).toEqual([en, ar]);
});

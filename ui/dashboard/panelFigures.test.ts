/*
 * Checks the figures of a board on small matches written as text: how events are matched to
 * buttons, judged and totalled, and what an event with missing fields does to them.
 */
import { expect, test } from 'vitest';
import { readMatch } from '../model/samples/matchText';
import { panelFigures, recentEvents } from './panelFigures';

const BUTTONS = ['Pass', 'Shot', 'Tackle'].map((label) => ({
  id: label,
  label,
  eventType: label.toLowerCase(),
  disabled: false,
  locationMode: 'none' as const,
}));

test('an event without a name counts for both buttons of its type, and once in the total', () => {
  const { events } = readMatch(`
    10 home pass 7 Outcome=Success
    20 away pass 4 Outcome=Unsuccess
    30 home shot 9 Goal
    40 home tackle 5`);
  const keyPasses = { ...BUTTONS[0]!, id: 'key', label: 'Key Pass' };
  const nameless = events.map((event) => ({ ...event, eventLabel: undefined }));
  const { outcomes, rate } = panelFigures(nameless, [...BUTTONS, keyPasses]);
  const rows = [...outcomes.rows, { label: 'Total', ...outcomes.total }].map((row) => [
    row.label,
    row.all.length,
    row.success.length,
    row.fail.length,
    row.homeWon.length,
    row.rate,
  ]);
  // Both pass buttons claim the same two passes, yet the total holds three events, not five. Two
  // of three succeeded, hence 67. The tackle has no outcome, so its button has no row.
  expect(rows.sort()).toEqual([
    ['Key Pass', 2, 1, 1, 1, 50],
    ['Pass', 2, 1, 1, 1, 50],
    ['Shot', 1, 1, 0, 1, 100],
    ['Total', 3, 2, 1, 2, 67],
  ]);
  expect(rate).toBe(67);
});

test('an event without a time is none of the recent ones, and spoils no figure', () => {
  const { events } = readMatch(
    Array.from({ length: 30 }, (_, index) => `${index + 1} home pass 7`).join('\n'),
  );
  const broken = {
    ...events[0]!,
    id: 'broken',
    timestamp: Number.NaN,
    subTags: undefined,
    eventLabel: undefined,
  };
  const all = [broken, ...events];
  // The broken event is dropped before sorting; of the other 30, seconds 30 down to 7 remain.
  expect(recentEvents(all).map(({ timestamp }) => timestamp)).toEqual(
    Array.from({ length: 24 }, (_, index) => 30 - index),
  );
  const { summary, timing } = panelFigures(all, BUTTONS);
  // The broken event still counts: 31 in the summary and, by its type, 31 for the first button.
  expect([summary.totalEvents, Number.isFinite(summary.totalSec), timing[0]?.count]).toEqual([31, true, 31]);
});

/*
 * Checks how events get their numbers and how a list is sorted by them. Most cases build sequences
 * from a handful of events and read the labels back by id, so ids must differ within a test. The
 * helper puts events on one board and team unless told otherwise, which makes them one group if
 * their names agree.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import {
  buildEventSequences,
  eventBaseLabel,
  eventSequenceLabel,
  sortBySequence,
  stripSequenceSuffix,
} from './eventSequence';

const event = (id: string, timestamp: number, more: Partial<MatchEvent> = {}): MatchEvent => ({
  id,
  timestamp,
  type: 'pass',
  playerId: '',
  teamId: 'home',
  panelId: 'board',
  ...more,
});

// Only a lone 0 or two and more digits after a blank are cut. "12" stays, having no name before
// it.
test.each([
  ['Pass 0', 'Pass'],
  [' Pass 05 ', 'Pass'],
  ['Pass 100', 'Pass'],
  ['Pass 5', 'Pass 5'],
  ['12', '12'],
  ['', ''],
])('%j without its sequence number is %j', (label, base) => expect(stripSequenceSuffix(label)).toBe(base));

test.each([
  { of: { eventLabel: 'Wide 03' }, base: 'Wide' },
  { of: { eventLabel: ' ', type: 'ind-press' }, base: 'Press' },
  { of: { type: 'hb-phase-7m-throw' }, base: 'Hb Phase 7m Throw' },
])('$of is called $base', ({ of, base }) => expect(eventBaseLabel(event('a', 0, of))).toBe(base));

test('events are numbered by time within their board, team and label', () => {
  // "a" and "b" share second 10, so their ids decide: "a" is 0, "b" 01 and "c" 02. "Pass 5" keeps
  // its digit and starts a group of its own.
  const events = [
    event('c', 30),
    event('b', 10),
    event('a', 10),
    event('away', 5, { teamId: 'away' }),
    event('five', 6, { eventLabel: 'Pass 5' }),
    event('other', 7, { panelId: 'board-2' }),
  ];
  const sequences = buildEventSequences(events);
  const labels = events.map((one) => eventSequenceLabel(one, sequences));
  expect(labels).toEqual(['Pass 02', 'Pass 01', 'Pass 0', 'Pass 0', 'Pass 5 0', 'Pass 0']);
  expect(sequences.get('c')).toMatchObject({ index: 2, total: 3, groupFirstTimestamp: 10 });
  expect(eventSequenceLabel(events[0]!, null)).toBe('Pass');
});

test('the video of the second half goes on with the numbers of the first', () => {
  // By bare timestamps 5 would come before 900; the order of the videos puts "v1" first.
  const events = [event('second', 5, { videoId: 'v2' }), event('first', 900, { videoId: 'v1' })];
  const sequences = buildEventSequences(events, [{ id: 'v1' }, { id: 'v2' }]);
  expect(events.map((one) => eventSequenceLabel(one, sequences))).toEqual(['Pass 01', 'Pass 0']);
});

// Padding sets a least width of two, so index 100 is not cut.
test('numbers grow past two digits', () => {
  const sequences = buildEventSequences(Array.from({ length: 101 }, (_, i) => event(`e${i}`, i)));
  expect([10, 100].map((i) => sequences.get(`e${i}`)?.label)).toEqual(['Pass 10', 'Pass 100']);
});

test('sorting keeps a sequence together, and the given list as it was', () => {
  const shot = { type: 'shot' };
  const events = [
    event('late-shot', 40, shot),
    event('pass-2', 30),
    event('shot', 20, shot),
    event('pass', 10),
  ];
  // The pass group starts at 10 and the shots at 20, so "pass-2" at 30 still precedes the shot at
  // 20.
  const sorted = sortBySequence(events, buildEventSequences(events));
  expect(sorted.map(({ id }) => id)).toEqual(['pass', 'pass-2', 'shot', 'late-shot']);
  expect(events[0]?.id).toBe('late-shot');
});

/*
 * Runs five small events through the option builders and then through the filters themselves. The
 * events differ in board, name, player and sub-tags so that each rule has one that passes and one
 * that fails. Both tests read the same list, so a changed event shifts the counts and the expected
 * ids together.
 */
import { expect, test } from 'vitest';
import type { MatchEvent, SubTag } from '../core/data/records';
import {
  boardFilterOptions,
  eventFilterOptions,
  filterVisibleEvents,
  labelFilterOptions,
  parseLabelFilter,
  playerFilterOptions,
} from './eventListFilters';

const tag = (id: string, more: Partial<MatchEvent>): MatchEvent => ({
  id,
  type: 'pass',
  timestamp: 0,
  playerId: '',
  teamId: 'home',
  ...more,
});
const outcome = (...values: string[]): SubTag[] => values.map((value) => ({ category: 'Outcome', value }));

const scouting = { panelKind: 'individual', panelName: ' Scouting ' };
const phases = { panelKind: 'phases', panelName: 'Game Phases', type: 'phase-build-up' };
/**
 * "c" gets the board name Individual from its kind, while "e" bears that name without a kind and
 * so belongs to no board.
 */
const events = [
  tag('a', { ...scouting, playerId: 'p9', subTags: outcome('key-pass', 'Key Pass') }),
  tag('b', { ...scouting, playerId: 'p7', eventLabel: 'Long Pass', subTags: outcome('Lost', '') }),
  tag('c', { panelKind: 'individual', playerId: 'p7' }),
  tag('d', { ...phases, eventLabel: 'Build Up', playerId: 'p7', subTags: outcome('Lost') }),
  tag('e', { panelName: 'Individual', playerId: 'p7' }),
];
/**
 * Listed against the alphabet, so the expected order shows the sorting by name.
 */
const players = [
  { id: 'p7', name: 'Omar', number: 7, position: 'CM', teamId: 'home' },
  { id: 'p9', name: 'Ali', number: 9, position: 'ST', teamId: 'home' },
];

test('what each filter offers', () => {
  expect(boardFilterOptions(events)).toEqual([
    ['Game Phases', 1],
    ['Individual', 1],
    ['Scouting', 2],
  ]);
  expect(eventFilterOptions(events, 'all', 'p7')).toEqual([
    ['Long Pass', 1],
    ['Pass', 1],
  ]);
  // "key-pass" and "Key Pass" clean to one value, so event "a" alone counts 2; the empty value of
  // "b" is dropped.
  expect(labelFilterOptions(events, 'all', 'all', 'all')).toEqual([
    { event: 'Build Up', labels: [['Lost', 1]] },
    { event: 'Long Pass', labels: [['Lost', 1]] },
    { event: 'Pass', labels: [['Key Pass', 2]] },
  ]);
  expect(playerFilterOptions(events, players, 'all', 'all')).toEqual([
    { id: 'p9', name: 'Ali', number: 9, count: 1 },
    { id: 'p7', name: 'Omar', number: 7, count: 2 },
  ]);
});

// The letters are the ids expected, in list order. In the last row "b" fits board and player but
// is called Long Pass, so nothing is left.
test.each([
  { panelFilter: 'Scouting', shown: 'ab' },
  { panelFilter: 'Individual', shown: 'c' },
  { eventFilter: 'Pass', shown: 'ace' },
  { label: 'Lost', shown: 'bd' },
  { label: 'Long Pass::Lost', shown: 'b' },
  { playerFilter: 'p7', shown: 'bc' },
  { panelFilter: 'Scouting', playerFilter: 'p7', label: 'Pass::Key Pass', shown: '' },
])('$shown pass $panelFilter $eventFilter $label $playerFilter', ({ shown, label = 'all', ...filters }) => {
  const visible = filterVisibleEvents(events, {
    panelFilter: 'all',
    eventFilter: 'all',
    playerFilter: 'all',
    ...filters,
    parsedLabelFilter: parseLabelFilter(label),
  });
  expect(visible.map(({ id }) => id).join('')).toBe(shown);
});

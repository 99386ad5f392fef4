// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { event } from '../../model/samples/testEvents';
import { useEventList } from '../../session/eventList/useEventList';
import {
  eventDetails,
  eventsOfSide,
  listedEvents,
  liveSearchTexts,
  newestFirst,
  type SideFilter,
  sideSummary,
} from './liveEvents';

const player = { id: 'p', name: 'Omar Said', number: 9, position: '', teamId: 'home' };
const events = [
  event('pass', {}, { id: 'a', eventLabel: 'Pass', timestamp: 1, playerId: 'p' }),
  event(
    'shot',
    {},
    { id: 'b', eventLabel: undefined, timestamp: 2, playerId: '', teamId: 'away', notes: 'Header' },
  ),
  event('pass', {}, { id: 'c', eventLabel: 'Pass', timestamp: 3, panelName: 'Scouting' }),
  event('pass', {}, { id: 'd', eventLabel: 'Pass', timestamp: 4, panelKind: 'fast-tag' }),
];
const listed = listedEvents(events);
function find(side: SideFilter, text = '') {
  const events = eventsOfSide(listed, side);
  const textsOf = (found: readonly MatchEvent[]) => liveSearchTexts(found, new Map([['p', player]]), 'en');
  const { result } = renderHook(() => useEventList({ events, order: newestFirst, textsOf }));
  act(() => result.current.setSearch(text));
  return result.current.shown.map(({ id }) => id);
}

test('newest first, without Fast Tags, by side and by any word that the row shows', () => {
  expect(find('all')).toEqual(['c', 'b', 'a']);
  expect(find('home')).toEqual(['c', 'a']);
  expect(find('away')).toEqual(['b']);
  expect(find('all', ' omar ')).toEqual(['a']);
  expect(find('all', 'HEAD')).toEqual(['b']);
  expect(find('all', 'scout')).toEqual(['c']);
  expect(find('away', 'omar')).toEqual([]);
});

test('each side counts what it did most, in the language of the reader', () => {
  expect(sideSummary(listed, 'home', 'en')).toEqual({ count: 2, top: [{ label: 'Pass', count: 2 }] });
  expect(sideSummary(listed, 'away', 'en').top).toEqual([{ label: 'Shot', count: 1 }]);
  expect(sideSummary(listed, 'away', 'ar').top[0]?.label).toMatch(/تسديد/);
});

test('the receiver is no answer to a question', () => {
  const subTags = [
    { category: '__receiver', value: 'p' },
    { category: 'Outcome', value: 'Complete' },
  ];
  expect(eventDetails({ ...events[2]!, subTags }, 'en')).toEqual(['Scouting', 'Complete']);
});

// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { Language, MatchEvent } from '../../core/data/records';
import { event } from '../../model/samples/testEvents';
import { useEventList } from '../../session/eventList/useEventList';
import {
  eventDetails,
  eventPlayer,
  eventsOfSide,
  listedEvents,
  liveSearchTexts,
  newestFirst,
  type SideFilter,
  sideSummary,
} from './liveEvents';

const player = { id: 'p', name: 'Omar Said', number: 9, position: '', teamId: 'home' };
/**
 * Each event tests one thing: a is found by its player, b has no label and is named by its type, c
 * is found by its panel, and d is a Fast Tag, which listedEvents leaves out.
 */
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
/**
 * Sends side, order and search through the real useEventList, with the texts of liveSearchTexts to
 * search in. The result is read again after act, because the new search shows only in the next
 * render.
 */
function find(side: SideFilter, text = '') {
  const events = eventsOfSide(listed, side);
  const textsOf = (found: readonly MatchEvent[]) => liveSearchTexts(found, [player], 'en');
  const { result } = renderHook(() => useEventList({ events, order: newestFirst, textsOf }));
  act(() => result.current.setSearch(text));
  return result.current.shown.map(({ id }) => id);
}

test('newest first, without Fast Tags, by side and by any word that the row shows', () => {
  expect(find('all')).toEqual(['c', 'b', 'a']);
  expect(find('home')).toEqual(['c', 'a']);
  expect(find('away')).toEqual(['b']);
  // Spaces around the search and its case don't matter. The name comes from the player list, as
  // the event holds only the id p.
  expect(find('all', ' omar ')).toEqual(['a']);
  expect(find('all', 'HEAD')).toEqual(['b']);
  expect(find('all', 'scout')).toEqual(['c']);
  // Side and search must both fit: Omar's only tag belongs to the home side.
  expect(find('away', 'omar')).toEqual([]);
});

test('buttons whose names differ in their number only stay apart', () => {
  const zones = ['Zone 14', 'Zone 18', 'Zone 14'].map((eventLabel) => event('own', {}, { eventLabel }));
  // Turns each entry into a pair of label and count. Were the numbers ignored, the three zones
  // would fall together into one entry of 3.
  const counted = (lang: Language) => sideSummary(zones, 'home', lang).top.map((top) => Object.values(top));
  expect(counted('en')).toEqual([
    ['Zone 14', 2],
    ['Zone 18', 1],
  ]);
  expect(counted('ar')).toEqual([
    ['المنطقة 14', 2],
    ['المنطقة 18', 1],
  ]);
});

test('each side counts what it did most, in the language of the reader', () => {
  // Two passes, a and c: the Fast Tag d would have made it three.
  expect(sideSummary(listed, 'home', 'en')).toEqual({ count: 2, top: [{ label: 'Pass', count: 2 }] });
  expect(sideSummary(listed, 'away', 'en').top).toEqual([{ label: 'Shot', count: 1 }]);
  expect(sideSummary(listed, 'away', 'ar').top[0]?.label).toMatch(/تسديد/);
});

const OMAR = '22222222-2222-4222-8222-222222222222';
/**
 * Same name and number, another id. The expected words hold "9 Omar Said", so an id that is not
 * resolved fails the case.
 */
const players = [player, { ...player, id: OMAR, name: 'Omar Said', number: 9 }];
const tags = (subTags: Record<string, string>) =>
  Object.entries(subTags).map(([category, value]) => ({ category, value }));

// The words must match exactly and in order, so what is missing from them is tested too: the
// goal's coordinates and the minute of the substitution are not shown. A bare value such as 2
// keeps its category, "Level: 2", while "On Target" stands alone. The shirt 14 is read from the
// playerId itself, as no player in the list has that id.
test.each<{ shown: Partial<MatchEvent>; lang: Language; words: string[]; who?: string }>([
  {
    shown: { subTags: tags({ Outcome: 'Complete' }), receiverId: OMAR, panelName: 'Scouting' },
    lang: 'en',
    words: ['Scouting', 'Complete', 'Receiver: 9 Omar Said'],
  },
  {
    shown: {
      type: 'hb-live-goal',
      playerId: 'opp-shirt-14',
      panelName: 'Handball Live Tag',
      subTags: tags({ HbLiveZone: 'center_9m', HbAttackSystem: '3-3', HbHalf: '1', HbGoalCorner: '4' }),
    },
    lang: 'ar',
    words: ['9م وسط'],
    who: '14',
  },
  {
    shown: { subTags: tags({ 'Goal-X': '13', 'Goal-Y': '0', Outcome: 'On Target', Level: '2' }) },
    lang: 'en',
    words: ['On Target', 'Level: 2'],
  },
  {
    shown: { type: 'substitution', subTags: tags({ PlayerOn: OMAR, Reason: 'Tactical', Minute: '60' }) },
    lang: 'ar',
    words: ['اللاعب الداخل: 9 Omar Said', 'تكتيكي'],
  },
])('a follower reads $words, as the analyst does', ({ shown, lang, words, who = '' }) => {
  // The player of event a is cleared before the case is laid over it, or cases without a player
  // would show shirt 9.
  const tagged = { ...events[0]!, playerId: '', ...shown };
  // Takes out the invisible marks that isolate text direction, so that the expected words can be
  // written plainly.
  const read = eventDetails(tagged, players, lang).map((text) => text.replace(/[\u2066-\u2069]/g, ''));
  expect(read).toEqual(words);
  expect(eventPlayer(tagged, players).shirt).toBe(who);
});

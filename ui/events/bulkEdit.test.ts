/*
 * Checks the rules of bulk editing on one sample event: what happens to its sub-tags, its type and
 * board, its players and its clip. Most edits run through a helper that starts from an edit
 * without changes and overrides single fields, so each case shows just what it is about. Sub-tags
 * are written as short "category=value" texts, which keeps their order visible in the
 * expectations.
 */
import { expect, test } from 'vitest';
import type { MatchEvent, Player, SubTag } from '../core/data/records';
import { createTagButton, type TagPanel } from '../model/tagPanel';
import {
  type BulkEdit,
  bulkChoiceGroups,
  bulkEditPatch,
  bulkEditProblem,
  bulkSubTagGroups,
  duplicatesOf,
  liveEventsLeftOut,
  mergeSubTagGroups,
  NO_CHANGE,
  pickedType,
  teamPatch,
} from './bulkEdit';

/**
 * Two players at home and one away: enough for a pass within a team and for a receiver on the
 * other side.
 */
const players = [
  { id: 'h9', number: 9, name: 'Omar', teamId: 'home' },
  { id: 'h7', number: 7, name: 'Ali', teamId: 'home' },
  { id: 'a1', number: 1, name: 'Jon', teamId: 'away' },
] as Player[];

/**
 * Pairs are split at spaces, so a category or value with a space in it can't be written this way.
 */
const tags = (text: string): SubTag[] =>
  text.split(' ').map((pair) => {
    const [category = '', value = ''] = pair.split('=');
    return { category, value };
  });
/**
 * Leaves undefined as it is. A patch that doesn't touch the sub-tags can thus be told from one
 * with an empty list, which would give an empty text.
 */
const shown = (subTags: SubTag[] | undefined) =>
  subTags?.map(({ category, value }) => `${category}=${value}`).join(' ');

/**
 * Player and receiver both play for the home team. The note holds the receiver and a position, and
 * the sub-tags mix ordinary ones with a half and an internal one, so each rule has something to
 * keep and something to drop.
 */
const event: MatchEvent = {
  id: 'e',
  type: 'pass',
  eventLabel: 'Pass',
  timestamp: 100,
  playerId: 'h9',
  receiverId: 'h7',
  teamId: 'home',
  notes: '→ 7 Ali • @ (1,2)',
  subTags: tags('Zone=Left Half=1st __receiver=h7 Outcome=Lost'),
};

const board: TagPanel = {
  id: 'b',
  name: 'Mine',
  kind: 'custom',
  buttons: [createTagButton({ id: 'shot', label: 'Shot', eventType: 'shot' })],
  groups: [],
  passwordProtected: false,
  layout: 'grid',
  canvasWidth: 1,
  canvasHeight: 1,
};

/**
 * The choices come from an event on the board "b", which is what makes the value "b::shot"
 * resolvable. The event that is edited can be another one.
 */
const edited = (change: Partial<BulkEdit>, edits = event) => {
  const groups = bulkChoiceGroups([{ ...event, panelId: 'b' }], [board]);
  const edit = { ...NO_CHANGE, ...change };
  return bulkEditPatch(edits, edit, pickedType(groups, edit.type), players);
};

// In the third column undefined means that the patch has no sub-tags at all. A replaced or new
// sub-tag stands at the end, under the spelling of the edit and without its outer spaces.
test.each<[string, Partial<BulkEdit>, string | undefined]>([
  ['the half is left to the time', { half: 'auto' }, 'Zone=Left __receiver=h7 Outcome=Lost'],
  ['another half', { half: 'Extra 1' }, 'Zone=Left __receiver=h7 Outcome=Lost Half=Extra 1'],
  [
    'a value takes the place of the old one',
    { subTagMode: 'set', category: ' zone', value: 'Right ' },
    'Half=1st __receiver=h7 Outcome=Lost zone=Right',
  ],
  [
    'a category is removed',
    { subTagMode: 'remove', category: 'ZONE' },
    'Half=1st __receiver=h7 Outcome=Lost',
  ],
  [
    'only one value of it',
    { subTagMode: 'remove', category: 'Zone', value: 'Right' },
    'Zone=Left Half=1st __receiver=h7 Outcome=Lost',
  ],
  ['all are cleared', { subTagMode: 'clear' }, 'Half=1st __receiver=h7'],
  [
    'a new type without the old sub-tags, but with a new one',
    { type: 'b::shot', clearOldSubTags: true, subTagMode: 'set', category: 'Foot', value: 'Left' },
    'Half=1st __receiver=h7 Foot=Left',
  ],
  ['a new type alone', { type: 'b::shot' }, undefined],
])('sub-tags: %s', (_, change, expected) => {
  expect(shown(edited(change).subTags)).toBe(expected);
});

test('a new type brings its board', () => {
  expect(edited({ type: 'b::shot' })).toEqual({
    type: 'shot',
    eventLabel: 'Shot',
    panelId: 'b',
    panelName: 'Mine',
    panelKind: 'custom',
  });
});

test('who goes over to the other team leaves its players behind, and no others', () => {
  // The event is already at home, so nothing is patched, not even its players.
  expect(edited({ team: 'home' })).toEqual({});
  expect(edited({ team: 'swap' })).toEqual({
    teamId: 'away',
    playerId: '',
    receiverId: undefined,
    notes: '@ (1,2)',
  });
  // An id that is not in the list is kept, as nothing shows which team it belongs to. The receiver
  // "a1" already plays for the team that the event goes to.
  expect(edited({ team: 'away' }, { ...event, playerId: 'unknown', receiverId: 'a1' })).toEqual({
    teamId: 'away',
  });
});

test('a sub-tag needs a name, and none that the application uses itself', () => {
  const isRefused = (change: Partial<BulkEdit>) => bulkEditProblem({ ...NO_CHANGE, ...change }) !== null;
  expect(isRefused({ subTagMode: 'set', category: 'Zone', value: ' ' })).toBe(true);
  expect(isRefused({ subTagMode: 'set', category: '__receiver', value: 'h7' })).toBe(true);
  // Removing needs no value: without one, the whole category goes.
  expect(isRefused({ subTagMode: 'remove', category: 'Zone' })).toBe(false);
});

test('categories are suggested once, with the values of all events', () => {
  // Differs from the first event in the spelling of the category and repeats one of its values, so
  // both kinds of duplicate have to collapse.
  const other = { ...event, id: 'f', subTags: tags('zone=Right Zone=Left __x=1') };
  expect(
    mergeSubTagGroups([{ category: 'Zone', values: ['Left'] }], [{ category: 'zone', values: ['Right'] }]),
  ).toEqual([{ category: 'Zone', values: ['Left', 'Right'] }]);
  const zone = bulkSubTagGroups([event, other], undefined, []).find(({ category }) => category === 'Zone');
  expect(zone?.values).toEqual(['Left', 'Right']);
});

test('a copy stays in its list, and its clip moves along', () => {
  // The copy moves from 100 to 3, which is 97 back. The clip would start at 95 - 97 = -2 and is
  // held at 0; its end becomes 110 - 97 = 13.
  const copied = { ...event, panelId: 'b', panelName: 'Mine', startClip: 95, endClip: 110 };
  const [[type, notes, subTags, extras] = []] = duplicatesOf([copied], 3);
  expect([type, notes, subTags]).toEqual([event.type, event.notes, event.subTags]);
  expect(extras).toMatchObject({ eventLabel: 'Pass', panelId: 'b', timestamp: 3, startClip: 0, endClip: 13 });
});

test('tags of the handball live board are neither copied nor moved to a team, which is told', () => {
  const goal = { ...event, type: 'hb-live-goal' };
  // The live event is dropped before copying, so the result is shorter than the input.
  expect(duplicatesOf([goal, event], 3).map(([type]) => type)).toEqual(['pass']);
  expect(teamPatch(goal, 'away', players)).toBeNull();
  expect(liveEventsLeftOut([goal, event])?.en).toContain('left out: 1');
  expect(liveEventsLeftOut([event])).toBeUndefined();
});

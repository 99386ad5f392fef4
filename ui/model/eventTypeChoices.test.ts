/*
 * Checks how an event is traced back to its board, which types it can be changed to, and which
 * sub-tags a button offers. The boards are built by hand with few buttons, except where the
 * factory's own Scouting board is needed. Two of them share a caption on purpose, so that a match
 * by caption can be ambiguous.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import {
  buttonSubTagGroups,
  eventTypeChoicesForEvent,
  resolveEventPanel,
  subTagGroupsForChoice,
} from './eventTypeChoices';
import { createFootballFactoryPanels } from './factory/footballPanels';
import { factorySubTagGroups } from './subTagGroups';
import { createTagButton, type TagButtonConfig, type TagPanel } from './tagPanel';

const event = (more: Partial<MatchEvent> = {}): MatchEvent => ({
  id: 'e',
  type: 'pass',
  timestamp: 0,
  playerId: '',
  teamId: 'home',
  ...more,
});

/**
 * The id doubles as caption, while the type gets a prefix. So the default event type "pass"
 * matches no button by type, not even the one with the id "pass".
 */
const button = (id: string, more: Partial<TagButtonConfig> = {}) =>
  createTagButton({ id, label: id, eventType: `type-${id}`, ...more });

const board = (id: string, buttons: TagButtonConfig[], more: Partial<TagPanel> = {}): TagPanel => ({
  id,
  name: `Board ${id}`,
  buttons,
  groups: [],
  passwordProtected: false,
  kind: 'custom',
  layout: 'grid',
  canvasWidth: 100,
  canvasHeight: 100,
  ...more,
});

const phases = board('phases', [button('shared'), button('only-here')], { kind: 'phases' });
const quick = board('quick', [button('shared'), button('pass')], { kind: 'individual', flowMode: 'quick' });
const boards = [phases, quick];

// The rows run from the strongest clue to the weakest. In the first, id and name point to
// different boards and the id wins. In the last, both boards have "shared" and neither has the
// type "pass", which leaves the active board.
test.each<[string, Partial<MatchEvent>, string | undefined]>([
  ['its id', { panelId: 'quick', panelName: 'Board phases' }, 'quick'],
  [
    'its name, when the board came back under another id',
    { panelId: 'old', panelName: 'Board quick' },
    'quick',
  ],
  ['its kind', { panelKind: 'phases' }, 'phases'],
  ['a caption that one board has', { eventLabel: ' only-here ' }, 'phases'],
  [
    'a type that one board has, when two have the caption',
    { eventLabel: 'shared', type: 'type-pass' },
    'quick',
  ],
  ['nothing: the active board', { eventLabel: 'shared' }, 'phases'],
])('the board of an event is known by %s', (_, fields, found) => {
  expect(resolveEventPanel(event(fields), boards, 'phases')?.id).toBe(found);
});

// The active board "phases" is passed in both calls and must not be taken: its kind does not suit
// an event of an individual board.
test('an event of an individual board that is gone takes no other board than a quick one', () => {
  const old = event({ panelKind: 'individual', panelName: 'Gone' });
  expect(resolveEventPanel(old, boards, 'phases')).toBe(quick);
  expect(resolveEventPanel(old, [phases], 'phases')).toBeUndefined();
});

test('an event that is none of its board’s buttons keeps its own type and name, first in the list', () => {
  const foreign = event({ panelId: 'phases', type: 'toss', eventLabel: 'Coin toss' });
  const { choices, selected } = eventTypeChoicesForEvent(foreign, boards);
  // The key is made from the event's type, as there is no button id to use.
  expect(selected).toEqual({ key: '_current:toss', eventType: 'toss', label: 'Coin toss' });
  expect(choices.map(({ label }) => label)).toEqual(['Coin toss', 'shared', 'only-here']);
  // The type alone finds the button here, although the caption has changed since; no extra choice
  // is needed.
  const known = event({ panelId: 'phases', type: 'type-shared', eventLabel: 'Old name' });
  expect(eventTypeChoicesForEvent(known, boards).selected.buttonId).toBe('shared');
});

test('the sub-tags of a button are those that tagging offers', () => {
  const scouting = createFootballFactoryPanels().find(({ name }) => name === 'Scouting')!;
  // Takes the first button whose type has factory groups, whichever type that is.
  const shot = scouting.buttons.find(({ eventType }) => factorySubTagGroups(eventType).length > 0)!;
  // The button's own groups are cleared so that they do not enter the comparison. The factory's
  // categories must then lead, in their order, and Impact must close the list.
  const categories = buttonSubTagGroups(scouting, { ...shot, customSubTagGroups: undefined }).map(
    ({ category }) => category,
  );
  const ofFactory = factorySubTagGroups(shot.eventType).map(({ category }) => category);
  expect(categories.slice(0, ofFactory.length)).toEqual(ofFactory);
  expect(categories.slice(-1)).toEqual(['Impact']);
});

test('label buttons that mark a button come before all other sub-tags', () => {
  const label = (text: string, subCategory = 'Zone') =>
    button(text, { mode: 'label', subCategory, labelTargets: ['shared'] });
  // The twin has the same text under another id, so "Left" must be offered once. The blank
  // category of "Bad" falls back to Label.
  const labelled = board('l', [
    button('shared'),
    label('Left'),
    { ...label('Left'), id: 'twin' },
    label('Right'),
    label('Bad', ' '),
  ]);
  const at = event({ panelId: 'l', eventLabel: 'shared' });
  expect(subTagGroupsForChoice(at, [labelled], 'shared')).toEqual([
    { category: 'Zone', values: ['Left', 'Right'] },
    { category: 'Label', values: ['Bad'] },
  ]);
});

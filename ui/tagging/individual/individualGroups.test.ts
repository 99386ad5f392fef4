/*
 * Checks how tag buttons are sorted into the titled groups of the Individual boards: by the
 * button's own group where the board has it, otherwise by its event type. The long table also sets
 * the board's choice beside the one used in reports, which differs for some event types. Sections
 * are compared as plain records from group id to button ids, so the order of buttons within a
 * group counts too.
 */
import { expect, test } from 'vitest';
import { classifyButtonGroup, REPORT_BUTTON_GROUPS } from '../../boards/reportButtons';
import { createTagButton, type TagGroup } from '../../model/tagPanel';
import { autoGroupIndividualButtons, individualGroupKind, recordFirstSections } from './individualGroups';

const { attack, defense, gk } = REPORT_BUTTON_GROUPS;

const group = (id: string, name: string): TagGroup => ({ id, name, color: '#123456', collapsed: false });
/**
 * The first two groups can be matched by name alone, since their ids say nothing; the third is
 * matched by its id as well as its name.
 */
const GROUPS = [group('g1', 'Attack'), group('g2', 'Defence'), group('grp-gk', 'Keepers')];

// Id and name both count, and 'attack' is the fallback: "Anything" with id g3 matches no rule and
// lands there.
test.each([
  ['grp-gk-1', 'Keepers', 'gk'],
  ['g', 'GK', 'gk'],
  ['g2', 'Out of possession', 'defense'],
  ['grp-def', 'Work', 'defense'],
  ['g3', 'Anything', 'attack'],
])('%s "%s" is of kind %s', (id, name, kind) => expect(individualGroupKind({ id, name })).toBe(kind));

const button = (eventType: string, groupId?: string) =>
  createTagButton({ id: eventType, eventType, groupId });
const inGroups = (sections: { id: string; buttons: { id: string }[] }[]) =>
  Object.fromEntries(sections.map(({ id, buttons }) => [id, buttons.map((one) => one.id)]));

test('buttons find a group by their event type; nothing is left out', () => {
  // 'tackle' names a group the board lacks, so its event type decides. 'shot' stays in g2 although
  // its type is an attacking one, because an existing group wins. The disabled 'cross' appears
  // nowhere.
  const buttons = [
    button('pass'),
    button('tackle', 'gone'),
    button('gk-sweeper'),
    button('shot', 'g2'),
    button('anything'),
    { ...button('cross'), disabled: true },
  ];
  expect(inGroups(autoGroupIndividualButtons(buttons, GROUPS))).toEqual({
    g1: ['pass'],
    g2: ['tackle', 'shot'],
    'grp-gk': ['gk-sweeper'],
    _other: ['anything'],
  });
  expect(inGroups(autoGroupIndividualButtons(buttons.slice(0, 1), []))).toEqual({ _all: ['pass'] });
});

// 'ind-press' is defence on the board but attack in reports. The hb- types match no rule of the
// board and go to Other; even 'hb-gk-sweeper' does, as only a leading "gk-" or "gk_" marks a
// keeper's type.
test.each([
  {
    board: 'g1',
    report: attack,
    types: `pass ground-pass low-pass high-pass shot dribble carry cross off-ball-run touch-in-box won-foul
        foul-conceded ball-loss miscontrol dispossessed goal-for offside`,
  },
  {
    board: 'g2',
    report: defense,
    types: `tackle aerial-duel duel duel-ground interception clearance block ball-recovery second-ball pressure
        foul-committed dribbled-past goal-against def-error fifty-fifty`,
  },
  { board: 'g2', report: attack, types: 'ind-press' },
  {
    board: 'grp-gk',
    report: gk,
    types: `gk-primary gk-additional gk-saved-shot gk-cross-saved gk-sweeper gk-smother gk-conceded-goal
        gk-prevented-own-goal`,
  },
  {
    board: '_other',
    report: attack,
    types: `hb-pass hb-shot hb-goal hb-assist hb-breakthrough hb-fast-break hb-7m hb-turnover hb-offensive-foul
        hb-pick-roll possession highlight`,
  },
  {
    board: '_other',
    report: defense,
    types: `hb-steal hb-block hb-tackle hb-interception hb-neutralization hb-foul hb-2min hb-yellow hb-red
        hb-timeout`,
  },
  { board: '_other', report: gk, types: 'hb-save hb-gk-conceded hb-gk-7m-save hb-gk-sweeper' },
])('a button without a group: $board on the board, $report in reports', ({ board, report, types }) => {
  const eventTypes = types.split(/\s+/);
  const buttons = eventTypes.map((eventType) => button(eventType));
  expect(inGroups(autoGroupIndividualButtons(buttons, GROUPS))).toEqual({ [board]: eventTypes });
  // Comparing sets makes one stray event type fail its whole row.
  expect(new Set(eventTypes.map((eventType) => classifyButtonGroup(eventType)))).toEqual(new Set([report]));
});

// Unlike the quick board, this one never looks at the event type to find a group, so 'new' goes to
// Other. Descriptors are left out.
test('a new button without a group can be pressed on the record-first board', () => {
  const buttons = [
    button('pass', 'g1'),
    button('new'),
    { ...button('sub', 'g1'), type: 'descriptor' as const },
  ];
  expect(inGroups(recordFirstSections(buttons, GROUPS))).toEqual({ g1: ['pass'], _other: ['new'] });
});

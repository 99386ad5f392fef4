/*
 * Checks how boards, buttons and events are classified: which flows a board runs, which buttons
 * may record together, which events count for a team statistic, which sub-tags are offered and
 * which sport a board belongs to. Most cases are table rows laid over neutral defaults, so a row
 * names just the fields that decide its result. The functions are called directly on plain
 * objects, without storage or screen.
 */
import { describe, expect, test } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import { isForeignSportCorePanel, panelBelongsToSport } from './coreBoards';
import { formatClock } from './format';
import { factorySubTagGroups, resolveSubTagGroups } from './subTagGroups';
import {
  companionButtonIds,
  createTagButton,
  isDetailedFlowPanel,
  isIndividual2Panel,
  isQuickFlowPanel,
  isRecordFirstPanel,
  type TagButtonConfig,
  type TagPanel,
} from './tagPanel';
import { eventMatchesTeamStat, teamStatNameOfButton } from './teamStats';

type Identity = Pick<TagPanel, 'id' | 'name' | 'kind' | 'flowMode'>;

// A stated `flowMode` replaces the flow known from the name, except that the id
// `panel-individual-2` stays record-first beside "quick", which gives that row two flows. An
// explicit kind "custom" shuts out the three flows that need an individual board, but the test for
// Individual 2 does not look at the kind.
test.each<{ panel: Partial<Identity>; flows: string[] }>([
  { panel: { name: 'Individual' }, flows: ['quick'] },
  { panel: { name: 'Individual', flowMode: 'record-first' }, flows: ['record-first', 'individual 2'] },
  { panel: { name: 'Individual', flowMode: 'location-first' }, flows: ['record-first', 'individual 2'] },
  {
    panel: { id: 'panel-individual-2', kind: 'individual', flowMode: 'quick' },
    flows: ['quick', 'record-first', 'individual 2'],
  },
  { panel: { name: 'Scouting' }, flows: ['detailed'] },
  { panel: { name: 'Scouting', kind: 'custom' }, flows: [] },
  { panel: { name: 'Individual 2', kind: 'custom' }, flows: ['individual 2'] },
  { panel: { kind: 'individual', flowMode: 'detailed' }, flows: ['detailed'] },
])('the flows of $panel', ({ panel, flows }) => {
  // The id and name "x" match no known board, so a row without them is judged by its kind and flow
  // mode alone.
  const asked = { id: 'x', name: 'x', ...panel };
  const tests = {
    quick: isQuickFlowPanel,
    detailed: isDetailedFlowPanel,
    'record-first': isRecordFirstPanel,
    'individual 2': isIndividual2Panel,
  };
  const found = Object.entries(tests).filter(([, isFlow]) => isFlow(asked));
  expect(found.map(([flow]) => flow)).toEqual(expect.arrayContaining(flows));
  // `arrayContaining` accepts extra flows, so the length is what rules them out; the order of the
  // flows plays no part.
  expect(found).toHaveLength(flows.length);
});

// An explicit companion link is looked at first and outweighs a conflict, while the general leave
// of a label button gives way to one. Links count from either side. Disabled buttons and
// descriptors drop out before any link is read.
test.each<{ name: string; a: Partial<TagButtonConfig>; b: Partial<TagButtonConfig>; together: boolean }>([
  { name: 'two ordinary buttons', a: {}, b: {}, together: false },
  { name: 'named by the other one', a: {}, b: { linkedMainCompanions: ['a'] }, together: true },
  { name: 'a label button', a: { mode: 'label' }, b: {}, together: true },
  { name: 'a label in conflict', a: { mode: 'label' }, b: { linkedConflicts: ['a'] }, together: false },
  {
    name: 'a companion in conflict',
    a: { linkedMainCompanions: ['b'], linkedConflicts: ['b'] },
    b: {},
    together: true,
  },
  {
    name: 'a disabled companion',
    a: { linkedMainCompanions: ['b'] },
    b: { disabled: true },
    together: false,
  },
  { name: 'a descriptor', a: { mode: 'label' }, b: { type: 'descriptor' }, together: false },
])('recording together: $name', ({ a, b, together }) => {
  const [first, second] = [createTagButton({ id: 'a', ...a }), createTagButton({ id: 'b', ...b })];
  expect([...companionButtonIds(first, [first, second])]).toEqual(together ? ['b'] : []);
});

describe('Teams Stats', () => {
  const tag = (value: string) => [{ category: 'TeamsStats', value }];

  // An empty tag value does not count as a name, so the id decides: "ts-shots-on-home" gives the
  // key "shots-on" and thus "Shots on Target". The key "corner-count" is in no stat, hence
  // undefined.
  test.each([
    { id: 'ts-free-kicks-away', name: 'Free Kicks' },
    { id: 'ts-shots-on-home', fixedSubTags: tag(''), name: 'Shots on Target' },
    { id: 'x', fixedSubTags: tag('Goals'), name: 'Goals' },
    { id: 'ts-corner-count-home', name: undefined },
  ])('the stat of $id', ({ name, ...button }) => expect(teamStatNameOfButton(button)).toBe(name));

  // The team is compared before the tag, so a matching tag on the other team's event is not
  // counted. A label counts regardless of case and outer blanks, but needs the event type or a
  // team board to back it.
  test.each<{ event: Partial<MatchEvent>; counts: boolean }>([
    { event: { subTags: tag('Shots') }, counts: true },
    { event: { subTags: tag('Shots'), teamId: 'away' }, counts: false },
    { event: { eventLabel: ' shots ', type: 'shot' }, counts: true },
    { event: { eventLabel: 'Shots', type: 'pass' }, counts: false },
    { event: { eventLabel: 'Shots', type: 'pass', panelKind: 'team' }, counts: true },
    { event: { type: 'shot' }, counts: false },
  ])('$event counts: $counts', ({ event, counts }) => {
    // The row is spread last so that it can replace the team and type given here.
    const whole = { teamId: 'home' as const, type: 'pass', ...event };
    expect(eventMatchesTeamStat(whole, 'home', 'shot', 'Shots')).toBe(counts);
  });

  // Label, stat name and type all agree here, so nothing but the rule on digits can make the
  // result false.
  test('a label of digits only never counts', () => {
    const event = { teamId: 'home' as const, type: 'shot', eventLabel: '12' };
    expect(eventMatchesTeamStat(event, 'home', 'shot', '12')).toBe(false);
  });
});

describe('sub-tags on offer', () => {
  const button = (fields: Partial<TagButtonConfig>) => createTagButton(fields);
  const factory = factorySubTagGroups('tackle');

  test('a button’s own groups win, even without any', () => {
    const linked = [button({ label: 'Left Foot' })];
    // An empty list is an answer of its own: falling through to the linked buttons would offer
    // "Left Foot".
    expect(resolveSubTagGroups({ parent: button({ customSubTagGroups: [] }), linked, factory })).toEqual([]);
  });

  test('linked buttons come next, each value once', () => {
    // "left foot " equals the first label but for case and a blank, so the first spelling stays;
    // the blank label is dropped, and the blank category of "Head" becomes "Other".
    const labels = ['Left Foot', 'left foot ', ' ', 'Head'];
    const linked = labels.map((label) => button({ label, subCategory: label === 'Head' ? ' ' : 'Foot' }));
    expect(resolveSubTagGroups({ parent: button({}), linked, factory })).toEqual([
      { category: 'Foot', values: ['Left Foot'] },
      { category: 'Other', values: ['Head'] },
    ]);
    // With no usable label the result is the very `factory` array, hence `toBe`.
    expect(resolveSubTagGroups({ linked: [button({ label: '' })], factory })).toBe(factory);
  });

  test('the factory hands out copies, and nothing for unknown types', () => {
    // Were the lists shared between calls, the pushed value would turn up in the next one.
    factorySubTagGroups('pass')[0]?.values.push('changed');
    expect(factorySubTagGroups('pass')[0]?.values).toEqual(['Complete', 'Incomplete']);
    // "constructor" is a name that every plain object inherits, so a careless look-up by key would
    // find something.
    expect(factorySubTagGroups('constructor')).toEqual([]);
  });
});

test.each<{ panel: Partial<TagPanel>; sports: string[] }>([
  { panel: { name: 'Handball Phases' }, sports: ['handball'] },
  { panel: { id: 'panel-individual' }, sports: ['football'] },
  { panel: { name: 'Mine' }, sports: ['football'] },
  { panel: { name: 'Mine', sport: 'handball' }, sports: ['handball'] },
  { panel: { name: 'Handball Phases', sport: 'football' }, sports: ['football'] },
  { panel: { id: 'panel-handball-live', sport: 'football' }, sports: [] },
])('$panel belongs to $sports', ({ panel, sports }) => {
  expect(['football', 'handball'].filter((sport) => panelBelongsToSport(panel, sport))).toEqual(sports);
  // Both functions must agree: a board is not foreign to a sport it belongs to. For the row
  // without sports this holds trivially.
  expect(sports.some((sport) => isForeignSportCorePanel(panel, sport))).toBe(false);
});

// Seconds are cut, not rounded, and minutes run on past 59 instead of turning into hours.
test.each([
  [59.9, '00:59'],
  [61, '01:01'],
  [6000, '100:00'],
  [Number.NaN, '00:00'],
])('%d seconds read %s', (seconds, text) => expect(formatClock(seconds)).toBe(text));

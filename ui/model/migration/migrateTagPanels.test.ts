import { describe, expect, test } from 'vitest';
import type { Sport } from '../../core/data/records';
import { createDefaultPanelsForSport } from '../coreBoards';
import { buildIndividualPanel } from '../factory/footballPanels';
import { createTagButton, type TagButtonConfig, type TagPanel } from '../tagPanel';
import { migrateTagPanels } from '.';
import { markEdited } from './upgrades';

const board = (fields: Partial<TagPanel>): TagPanel => ({
  id: 'own',
  name: 'Mine',
  buttons: [],
  groups: [],
  passwordProtected: false,
  layout: 'grid',
  canvasWidth: 600,
  canvasHeight: 400,
  ...fields,
});
const button = (id: string, fields: Partial<TagButtonConfig> = {}) =>
  createTagButton({ id, label: id, ...fields });
const group = (id: string, name: string) => ({ id, name, color: '#111111', collapsed: false });

const byId = (panels: TagPanel[], id: string) => panels.find((panel) => panel.id === id)!;
const buttonOf = (panel: TagPanel, id: string) => panel.buttons.find((item) => item.id === id)!;
const identities = (panels: TagPanel[]) => panels.map(({ id, name }) => `${id}: ${name}`);

const FOOTBALL_CORE = ['panel-game-phases', 'panel-individual-2', 'panel-scouting'];

const oldGamePhases = board({
  id: 'gp-old',
  name: 'Game Phases',
  buttons: [
    button('gp-build-up', { label: 'Build Up', mode: 'manual', x: 10, y: 10 }),
    button('b2', { label: 'High Press', mode: 'manual', exclusionGroup: 'phase' }),
    button('b3', { label: 'Att 3rd', exclusionGroup: 'phase' }),
    button('mine', { mode: 'manual', x: 300, y: 200, width: 110, height: 38 }),
    button('small', { mode: 'manual', x: 590, y: 390, width: 40, height: 20, fontSize: 9 }),
  ],
});

const teamStats = board({
  id: 'stats-1',
  name: 'Teams Stats',
  buttons: [
    button('ts-half-b', { x: 200 }),
    button('ts-kickoff', { x: 90 }),
    button('ts-half-a', { x: 10, mode: 'label' }),
    button('ts-free-kicks-away', { teamOverride: 'away', preDuration: 5 }),
    button('note', { mode: 'manual', preDuration: 5 }),
  ],
});

const oldIndividual = board({
  id: 'ind-x',
  name: 'Individual 2',
  buttons: [
    button('t', { eventType: 'tackle', shape: 'square' }),
    button('c', { eventType: 'carry' }),
    button('a1', { eventType: 'aerial-duel', label: 'Duel (Aerial)' }),
    button('a2', { eventType: 'aerial-duel', label: 'In the air' }),
    button('r', { eventType: 'ball-recovery', label: 'Ball Recovery', useCustomSubTags: true }),
  ],
});

const oldHandballPhases = board({
  id: 'panel-handball-phases',
  name: 'Handball Phases',
  groups: [group('a', 'Attack'), group('t', 'Transitions'), group('r', 'Restarts'), group('d', 'Defence')],
  buttons: [button('old')],
});

const oneTransitionGroup = board({
  id: 'panel-handball-phases',
  name: 'Handball Phases',
  groups: [
    group('grp-hb-ph-trans', 'Attack → Defence'),
    group('grp-hb-ph-defense', 'Defence'),
    group('custom', 'Custom'),
  ],
  buttons: [
    button('t', { groupId: 'grp-hb-ph-trans', y: 10, height: 42 }),
    button('d', { groupId: 'grp-hb-ph-defense', y: 90, height: 42 }),
    button('free'),
  ],
});

test.each<{ name: string; sport: Sport; stored: unknown }>([
  { name: 'nothing (football)', sport: 'football', stored: null },
  { name: 'nothing (handball)', sport: 'handball', stored: [] },
  { name: 'factory boards (football)', sport: 'football', stored: createDefaultPanelsForSport('football') },
  { name: 'factory boards (handball)', sport: 'handball', stored: createDefaultPanelsForSport('handball') },
  { name: 'early Game Phases', sport: 'football', stored: [oldGamePhases] },
  {
    name: 'records with hardly a field',
    sport: 'football',
    stored: [
      { id: 'panel-individual-2', buttons: [{ eventType: 'tackle' }, { eventType: 'carry' }] },
      { id: 'panel-game-phases', buttons: [{ id: 1, label: 'Low Block' }, { label: 'Att' }] },
      { name: 'Teams Stats', buttons: [{ id: 'ts-kickoff' }, { id: 'ts-goals-home', teamOverride: 'home' }] },
    ],
  },
  { name: 'early Teams Stats', sport: 'football', stored: [teamStats] },
  { name: 'early Individual', sport: 'football', stored: [oldIndividual] },
  {
    name: 'Individual without its later buttons',
    sport: 'football',
    stored: [board({ id: 'panel-individual-2' })],
  },
  { name: 'first Handball Phases', sport: 'handball', stored: [oldHandballPhases] },
  { name: 'Handball Phases with one transition', sport: 'handball', stored: [oneTransitionGroup] },
  {
    name: 'boards that share names with core boards',
    sport: 'football',
    stored: [
      ...createDefaultPanelsForSport('football'),
      oldGamePhases,
      oldIndividual,
      board({ name: 'Handball Phases', sport: 'football' }),
    ],
  },
])('migrating twice equals migrating once, also through JSON: $name', ({ sport, stored }) => {
  const once = migrateTagPanels(stored, sport);
  expect(migrateTagPanels(once, sport)).toStrictEqual(once);
  expect(migrateTagPanels(JSON.parse(JSON.stringify(once)), sport)).toStrictEqual(once);
});

describe('which boards stay', () => {
  test('removed boards and boards of the other sport go, core boards come first', () => {
    const own = board({});
    const stored = [
      own,
      board({ id: 'panel-individual', name: 'Individual' }),
      board({ id: 'x', name: 'Beach', sport: 'handball' }),
      board({ id: 'y', name: 'Handball Live' }),
      teamStats,
    ];
    const panels = migrateTagPanels(stored);
    expect(panels.map(({ id }) => id)).toEqual([...FOOTBALL_CORE, 'own', 'stats-1']);
    expect(stored[0]).toBe(own);
    expect(own.sport).toBeUndefined();
  });

  test('one broken entry does not take the others with it', () => {
    const stored = [null, 'text', { id: 'own', name: 'Mine', buttons: [null, { id: 'a' }] }, { id: 'bare' }];
    const panels = migrateTagPanels(stored, 'handball');
    expect(byId(panels, 'own').buttons.map(({ id }) => id)).toEqual(['a']);
    expect(byId(panels, 'bare').buttons).toEqual([]);
  });

  test('a board of the user’s own keeps its buttons beside the core board of its name', () => {
    const mine = board({ name: 'Game Phases', kind: 'custom', buttons: [button('Att'), button('b')] });
    const panels = migrateTagPanels([...createDefaultPanelsForSport('football'), mine]);
    expect(byId(panels, 'own')).toMatchObject({ name: 'Game Phases (2)', kind: 'custom' });
    expect(byId(panels, 'own').buttons.map(({ mode }) => mode)).toEqual(['auto', 'auto']);
  });

  test.each<Sport>(['football', 'handball'])(
    'a %s board that the user has made keeps its pre-roll',
    (sport) => {
      const made = markEdited(board({ buttons: [button('a', { mode: 'manual', preDuration: 20 })] }));
      expect(byId(migrateTagPanels([made], sport), 'own').buttons[0]!.preDuration).toBe(20);
    },
  );

  test('a board named like a core board of the other sport is renamed when it says its sport', () => {
    const named = board({ name: 'Game Phases' });
    const stored = [
      { ...named, id: 'a' },
      { ...named, id: 'b', sport: 'handball' },
    ];
    const own = migrateTagPanels(stored, 'handball').slice(3);
    expect(identities(own)).toEqual(['b: Game Phases (2)']);
  });
});

describe('football boards', () => {
  test('Game Phases gets its labels, outcomes, timing and canvas', () => {
    const panel = byId(migrateTagPanels([oldGamePhases]), 'panel-game-phases');
    expect(panel).toMatchObject({ layout: 'free', canvasWidth: 460, canvasHeight: 392, kind: 'phases' });
    expect(panel.appliedUpgrades).toEqual(['tag-pre-3s-v1', 'gp-no-location-pre3', 'gp-layout-v3']);
    expect(panel.groups).toHaveLength(4);
    expect(buttonOf(panel, 'b3')).toMatchObject({ mode: 'label', subCategory: 'Third', preDuration: 0 });
    expect(buttonOf(panel, 'b3')).not.toHaveProperty('exclusionGroup');
    expect(buttonOf(panel, 'b2').customSubTagGroups).toEqual([
      { category: 'Outcome', values: ['Success', 'Unsuccess'] },
    ]);
    expect(buttonOf(panel, 'gp-unsuccess').labelTargets).toEqual(['gp-build-up', 'b2']);
    expect(buttonOf(panel, 'gp-build-up')).toMatchObject({ x: 8, y: 8, width: 100, color: '#14532D' });
    expect(buttonOf(panel, 'mine')).toMatchObject({ x: 230, y: 196, width: 84, height: 37, preDuration: 3 });
    expect(buttonOf(panel, 'small')).toMatchObject({ x: 400, y: 358, width: 60, height: 34, fontSize: 11 });
  });

  test('Teams Stats headers are ordered by place and its recordings start at the press', () => {
    const panel = byId(migrateTagPanels([teamStats]), 'stats-1');
    expect(panel.kind).toBe('team');
    expect(panel.buttons.map(({ label, mode, preDuration }) => [label, mode, preDuration])).toEqual([
      ['2nd Half', 'label', 0],
      ['1st Half', 'label', 0],
      ['Kickoff', 'manual', 0],
      ['Free Kicks', 'manual', 0],
      ['note', 'manual', 3],
    ]);
  });

  test('Individual keeps its buttons and captions of the user’s own', () => {
    const panel = byId(migrateTagPanels([oldIndividual]), 'panel-individual-2');
    expect(panel).toMatchObject({ name: 'Individual', flowMode: 'record-first' });
    expect(panel.buttons.map(({ label }) => label)).toEqual(['t', 'c', 'Aerial', 'In the air', 'Recovery']);
    expect(buttonOf(panel, 't')).toMatchObject({ shape: 'float3d', color: '#312E81', textColor: '#FFFFFF' });
    expect(buttonOf(panel, 'r').customSubTagGroups).toHaveLength(3);
  });

  test('Individual from before "Carry" gets the factory’s buttons, and stays hidden', () => {
    const stored = board({ id: 'panel-individual-2', hidden: true, buttons: [button('x')] });
    const panel = byId(migrateTagPanels([stored]), 'panel-individual-2');
    expect(panel).toMatchObject({ buttons: buildIndividualPanel().buttons, hidden: true });
  });
});

describe('handball boards', () => {
  test('the first Handball Phases board is replaced', () => {
    const panel = byId(migrateTagPanels([oldHandballPhases], 'handball'), 'panel-handball-phases');
    expect(panel.buttons).toHaveLength(12);
    const own = { ...oldHandballPhases, id: 'own' };
    expect(byId(migrateTagPanels([own], 'handball'), 'own').buttons.map(({ id }) => id)).toEqual(['old']);
  });

  test('a current board from which groups were taken away is not', () => {
    const factory = byId(createDefaultPanelsForSport('handball'), 'panel-handball-phases');
    const groups = factory.groups.filter(({ name }) => /Defence/.test(name));
    const panels = migrateTagPanels([{ ...factory, groups, buttons: [button('mine')] }], 'handball');
    expect(byId(panels, 'panel-handball-phases').buttons.map(({ id }) => id)).toEqual(['mine']);
  });

  test('one transition group becomes two, stacked in the factory’s order', () => {
    const panel = byId(migrateTagPanels([oneTransitionGroup], 'handball'), 'panel-handball-phases');
    expect(panel.groups.map(({ name }) => name)).toEqual([
      'Defence',
      'Defence → Attack',
      'Attack → Defence',
      'Custom',
    ]);
    expect(panel.buttons.map(({ id, y }) => [id, y])).toEqual([
      ['d', 10],
      ['t', 84],
      ['hb-ph-fast-return', 158],
      ['free', 0],
    ]);
  });

  test('the live board takes its present name', () => {
    const panels = migrateTagPanels(
      [board({ id: 'panel-handball-live', name: 'Handball Live' })],
      'handball',
    );
    expect(byId(panels, 'panel-handball-live').name).toBe('Handball Live Tag');
  });
});

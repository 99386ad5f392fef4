import { readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { createDefaultPanelsForSport } from './coreBoards';
import { FAIL_WORDS, SUCCESS_WORDS } from './data/eventTypeSets';
import { FOOTBALL_SUB_TAG_GROUPS, HANDBALL_SUB_TAG_GROUPS } from './data/subTagGroups';
import * as eventTypes from './eventTypes';
import { readableTextColor } from './format';
import type { TagButtonConfig } from './tagPanel';
import { TEAM_STATS } from './teamStats';

const { EVENT_TYPES, eventTypeEntry, eventTypeHsl } = eventTypes;
const PANELS = [...createDefaultPanelsForSport('football'), ...createDefaultPanelsForSport('handball')];
const factoryButton = (id: string) => PANELS.flatMap(({ buttons }) => buttons).find((item) => item.id === id);

/** The tables are long: their sizes and a few values deep inside tell when one was cut or shifted. */
test('the vocabulary is complete', () => {
  const shortcuts = EVENT_TYPES.filter(({ shortcut }) => shortcut);
  const withSubTags = EVENT_TYPES.filter(({ subTags }) => Object.keys(subTags).length > 0);
  expect({
    types: new Set(EVENT_TYPES.map(({ type }) => type)).size,
    handball: EVENT_TYPES.filter(({ type }) => type.startsWith('hb-')).length,
    shortcuts: shortcuts.length,
    withSubTags: withSubTags.length,
    footballSubTags: Object.keys(FOOTBALL_SUB_TAG_GROUPS).length,
    handballSubTags: Object.keys(HANDBALL_SUB_TAG_GROUPS).length,
    teamStats: TEAM_STATS.length,
    outcomeWords: [SUCCESS_WORDS.size, FAIL_WORDS.size],
    buttons: PANELS.map(({ name, buttons }) => `${name} ${buttons.length}`),
  }).toEqual({
    types: 81,
    handball: 24,
    shortcuts: 15,
    withSubTags: 34,
    footballSubTags: 30,
    handballSubTags: 23,
    teamStats: 15,
    outcomeWords: [20, 25],
    buttons: [
      'Game Phases 29',
      'Individual 20',
      'Scouting 25',
      'Handball Individual 24',
      'Handball Phases 12',
      'Handball Live Tag 12',
    ],
  });
  expect(EVENT_TYPES[56]).toMatchObject({ type: 'gk-prevented-own-goal', color: 'bg-event-gk-additional' });
  expect(eventTypeEntry('goal-against')?.subTags.Effect).toEqual(['From Error', 'Unstoppable']);
  expect(HANDBALL_SUB_TAG_GROUPS['hb-gk-conceded']?.Pressure?.[3]).toBe('Empty Goal');
  expect([eventTypeHsl('recovery'), eventTypeHsl('hb-shot')]).toEqual(['187, 94%, 53%', '217, 91%, 60%']);
});

test.each<[id: string, fields: Partial<TagButtonConfig>]>([
  ['gp-indirect-fk', { eventType: 'phase-indirect-fk', x: 116, y: 296, exclusionGroup: 'set-piece' }],
  ['gp-def', { mode: 'label', shape: 'triangle', subCategory: 'Side', x: 293, preDuration: 0 }],
  ['ind2-foul-conceded', { label: 'Foul Won', color: '#C8F04A', textColor: '#0A0A0A', x: 110, y: 74 }],
  ['ind2-ball-recovery', { useCustomSubTags: true }],
  ['sco-fifty-fifty', { label: '( 50/50) [ Loose  - won ]', color: '#991B1B', x: 176, y: 218 }],
  ['def-hb-timeout', { locationMode: 'none', preDuration: 3, x: 260, y: 176 }],
  ['hb-ph-2min', { fontSize: 10, preDuration: 0, x: 286, y: 306, customSubTagGroups: [] }],
  ['live-hb-block', { mode: 'auto', postDuration: 5, x: 298, y: 114 }],
])('factory button %s', (id, fields) => expect(factoryButton(id)).toMatchObject(fields));

test('factory boards are new on every call', () => {
  const [first, second] = [createDefaultPanelsForSport('handball'), createDefaultPanelsForSport('handball')];
  expect(first).toEqual(second);
  first[1]?.buttons[3]?.customSubTagGroups?.[0]?.values.push('changed');
  expect(first).not.toEqual(second);
  expect(createDefaultPanelsForSport('handball')).toEqual(second);
});

test('every button lies on its canvas and overlaps no other', () => {
  const faults = PANELS.flatMap(({ buttons, canvasWidth, canvasHeight }) =>
    buttons.filter(
      (a) =>
        a.x < 0 ||
        a.y < 0 ||
        a.x + a.width > canvasWidth ||
        a.y + a.height > canvasHeight ||
        buttons.some(
          (b) =>
            a !== b &&
            a.x < b.x + b.width &&
            b.x < a.x + a.width &&
            a.y < b.y + b.height &&
            b.y < a.y + a.height,
        ),
    ),
  );
  expect(faults.map(({ id }) => id)).toEqual([]);
});

test('the style sheet has the colour of every event type', () => {
  const css = readFileSync(new URL('./eventColors.css', import.meta.url), 'utf8');
  const [, searched = ''] = /@source inline\(".*\{([^}]*)\}"\)/.exec(css) ?? [];
  const keys = new Set(EVENT_TYPES.map(({ color }) => color.replace('bg-event-', '')));
  expect(new Set(searched.split(','))).toEqual(keys);
  expect([...keys].filter((key) => !css.includes(`--color-event-${key}:`))).toEqual([]);
});

describe('look-ups by free text', () => {
  test('find nothing in what every object has', () => {
    expect(eventTypeEntry('constructor')).toBeUndefined();
    expect(eventTypes.EVENT_TYPE_LABELS.get('constructor')).toBeUndefined();
    expect(eventTypes.isGoalkeeperSaveType('constructor')).toBe(false);
  });

  test('a button’s own word on the goal mouth wins over its type', () => {
    const { needsGoalMouth, defaultLocationMode } = eventTypes;
    expect([needsGoalMouth(' Shot '), needsGoalMouth('shot', false), needsGoalMouth('pass')]).toEqual([
      true,
      false,
      false,
    ]);
    expect([defaultLocationMode('CARRY'), defaultLocationMode('shot')]).toEqual(['double', 'single']);
  });
});

test.each([
  ['#AEE51A', '#0A0A0A'],
  ['#fff', '#0A0A0A'],
  ['#C7D2FE80', '#0A0A0A'],
  ['#818CF8', '#FFFFFF'],
  ['', '#FFFFFF'],
  ['hsl(50, 90%, 90%)', '#FFFFFF'],
])('text on %s is %s', (fill, text) => expect(readableTextColor(fill)).toBe(text));

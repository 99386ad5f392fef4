/*
 * Guards the event vocabulary, the factory boards and the text colour rule against unnoticed
 * changes. The football and handball boards are built once when the module loads, and the button
 * and layout tests read that shared list. The test for fresh boards builds its own, because it
 * changes one of them. The style sheet is read as plain text and compared with the colours of the
 * event types.
 */
import { readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { createDefaultPanelsForSport } from './coreBoards';
import * as eventTypes from './eventTypes';
import { readableTextColor } from './format';
import type { TagButtonConfig } from './tagPanel';

const { EVENT_TYPES, eventTypeEntry } = eventTypes;
const PANELS = [...createDefaultPanelsForSport('football'), ...createDefaultPanelsForSport('handball')];
/**
 * Takes the first match over both sports. An unknown id gives undefined, which toMatchObject
 * rejects, so a removed or renamed button fails its row.
 */
const factoryButton = (id: string) => PANELS.flatMap(({ buttons }) => buttons).find((item) => item.id === id);

test('every event type stands once, and so does every key', () => {
  const types = EVENT_TYPES.map(({ type }) => type);
  // Types without a shortcut are dropped first, otherwise two of them would count as a repeated
  // key.
  const keys = EVENT_TYPES.map(({ shortcut }) => shortcut).filter(Boolean);
  // A Set keeps the first of each value in order, so a repeat shortens the left side: a, b, a
  // becomes a, b and no longer equals the list.
  expect([...new Set(types)]).toEqual(types);
  expect([...new Set(keys)]).toEqual(keys);
});

// Fields that a row leaves out may change freely. An array must match in length too, so
// customSubTagGroups: [] asks for a button with no groups at all.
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
  // The change goes deep on purpose, as a shallow copy would still share these values. If the path
  // is missing, nothing is pushed and the next expectation fails, so the test cannot pass without
  // a change.
  first[1]?.buttons[3]?.customSubTagGroups?.[0]?.values.push('changed');
  expect(first).not.toEqual(second);
  expect(createDefaultPanelsForSport('handball')).toEqual(second);
});

test('every button lies on its canvas and overlaps no other', () => {
  // Buttons are compared within their own panel only. The comparisons are strict, so touching
  // edges pass: one from x 0 with width 50 and one at x 50 do not overlap.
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
  // Compared as sets, so order does not matter, but a colour missing from the sheet and one left
  // over there both fail.
  expect(new Set(searched.split(','))).toEqual(keys);
  // Being in the inline list is not enough: each key needs its --color-event- variable as well.
  expect([...keys].filter((key) => !css.includes(`--color-event-${key}:`))).toEqual([]);
});

describe('look-ups by free text', () => {
  test('find nothing in what every object has', () => {
    // Plain objects inherit a constructor member, so a look-up by bare index would return a
    // function here instead of nothing.
    expect(eventTypeEntry('constructor')).toBeUndefined();
    expect(eventTypes.EVENT_TYPE_LABELS.get('constructor')).toBeUndefined();
    expect(eventTypes.isGoalkeeperSaveType('constructor')).toBe(false);
  });

  test('a button’s own word on the goal mouth wins over its type', () => {
    const { needsGoalMouth, defaultLocationMode } = eventTypes;
    // Spaces around the type and its case are ignored. The second argument, when given, decides
    // against the type: a shot with false needs no goal mouth.
    expect([needsGoalMouth(' Shot '), needsGoalMouth('shot', false), needsGoalMouth('pass')]).toEqual([
      true,
      false,
      false,
    ]);
    expect([defaultLocationMode('CARRY'), defaultLocationMode('shot')]).toEqual(['double', 'single']);
  });
});

// Short hex and hex with alpha are judged like six digits. A fill that is not hex gets white text,
// even the pale hsl one.
test.each([
  ['#AEE51A', '#0A0A0A'],
  ['#fff', '#0A0A0A'],
  ['#C7D2FE80', '#0A0A0A'],
  ['#818CF8', '#FFFFFF'],
  ['', '#FFFFFF'],
  ['hsl(50, 90%, 90%)', '#FFFFFF'],
])('text on %s is %s', (fill, text) => expect(readableTextColor(fill)).toBe(text));

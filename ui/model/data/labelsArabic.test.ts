import { expect, test } from 'vitest';
import { EVENT_TYPES } from '../eventTypes';
import { createFootballFactoryPanels } from '../factory/footballPanels';
import { createHandballFactoryPanels } from '../factory/handballPanels';
import { factorySubTagGroups } from '../subTagGroups';
import { translateLabel } from '../uiLabels';
import * as tables from './labelsArabic';

test('the tables are whole', () => {
  const sizes = Object.entries(tables).map(([name, labels]) => [name, new Map(labels).size]);
  expect(Object.fromEntries(sizes)).toEqual({
    EVENT_TYPE_AR: 85,
    EVENT_LABEL_AR: 43,
    SUB_TAG_AR: 170,
    POSITION_AR: 14,
    PANEL_NAME_AR: 9,
    PHASE_AR: 21,
    UI_LABEL_AR: 225,
    BOARD_WORD_AR: 64,
    MATCH_BAR_AR: 32,
  });
  // A text that two keys share by accident would take one English name away.
  expect(new Set(tables.UI_LABEL_AR.map(([, arabic]) => arabic)).size).toBe(204);
});

test('every known event type but one has an Arabic name', () => {
  const named = new Map(tables.EVENT_TYPE_AR);
  expect(EVENT_TYPES.map(({ type }) => type).filter((type) => !named.has(type))).toEqual(['touch-in-box']);
});

test('every word of the factory boards and the event types has an Arabic form', () => {
  const boards = [...createFootballFactoryPanels(), ...createHandballFactoryPanels()];
  const buttons = boards.flatMap((board) => board.buttons);
  const subTags = [
    ...buttons.flatMap(({ eventType }) => factorySubTagGroups(eventType)),
    ...buttons.flatMap(({ customSubTagGroups }) => customSubTagGroups ?? []),
    ...EVENT_TYPES.flatMap((type) => Object.entries(type.subTags ?? {})).map(([category, values]) => ({
      category,
      values,
    })),
  ];
  const words = [
    ...boards.flatMap(({ name, groups }) => [name, ...groups.map((group) => group.name)]),
    ...buttons.map(({ label }) => label),
    ...subTags.flatMap(({ category, values }) => [category, ...values]),
  ];
  const english = words.filter((word) => /[a-z]/i.test(word) && translateLabel(word, 'ar') === word);
  // Arabic analysts write the positions of handball in these letters, too.
  expect([...new Set(english)]).toEqual(['LB', 'CB', 'RB', 'LW', 'P', 'RW']);
});

import { expect, test } from 'vitest';
import { EVENT_TYPES } from '../eventTypes';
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
  });
  // A text that two keys share by accident would take one English name away.
  expect(new Set(tables.UI_LABEL_AR.map(([, arabic]) => arabic)).size).toBe(205);
});

test('every known event type but one has an Arabic name', () => {
  const named = new Map(tables.EVENT_TYPE_AR);
  expect(EVENT_TYPES.map(({ type }) => type).filter((type) => !named.has(type))).toEqual(['touch-in-box']);
});

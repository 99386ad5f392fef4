/*
 * Pins down the rules for editing sub-tag groups as plain functions from one list to the next. One
 * test covers the stored form and the comparison, the table covers one edit per row. An edit that
 * is refused gives back an equal list, which lets a caller notice that nothing happened.
 */
import { expect, test } from 'vitest';
import type { SubTagGroup } from '../../model/tagPanel';
import {
  addCategory,
  addValue,
  deleteValue,
  normalizeSubTagGroups,
  renameCategory,
  renameValue,
  sameSubTagGroups,
} from './subTagGroupEdits';

const OUTCOME: SubTagGroup = { category: 'Outcome', values: ['Won', 'Lost'] };
const TYPE: SubTagGroup = { category: 'Type', values: [] };
const GROUPS = [OUTCOME, TYPE];

test('groups are stored with trimmed names; a group without values stays, a blank value never', () => {
  // The cast lets a number and blank names in, as loosely typed data might hold them: 3 becomes
  // "3", and the blank category becomes "Other".
  const typed = [
    { category: ' ', values: [' Won ', '', 3] },
    { category: ' Type ', values: [] },
  ] as SubTagGroup[];
  const stored = [{ category: 'Other', values: ['Won', '3'] }, TYPE];
  expect(normalizeSubTagGroups(typed)).toEqual(stored);
  expect(sameSubTagGroups(typed, stored)).toBe(true);
  // The order of the groups counts in the comparison.
  expect(sameSubTagGroups(stored, [...stored].reverse())).toBe(false);
});

/**
 * Expected groups after an edit to the values of the first category, with the second left alone.
 */
const outcome = (...values: string[]) => [{ category: 'Outcome', values }, TYPE];

// Names match regardless of case, but an entry never collides with itself: "Won" may become "won",
// not "lost".
test.each([
  ['a new category', addCategory(GROUPS, ' Height '), [...GROUPS, { category: 'Height', values: [] }]],
  ['a category that exists', addCategory(GROUPS, 'outcome'), GROUPS],
  ['a renamed category', renameCategory(GROUPS, 0, ' Result '), [{ ...OUTCOME, category: 'Result' }, TYPE]],
  ['a category of the same name in other letters', renameCategory(GROUPS, 1, 'TYPE')[1]?.category, 'TYPE'],
  ['a category renamed to blanks', renameCategory(GROUPS, 0, '  '), GROUPS],
  ['a category renamed to another one', renameCategory(GROUPS, 0, 'type'), GROUPS],
  ['a new value', addValue(GROUPS, 0, ' Drawn '), outcome('Won', 'Lost', 'Drawn')],
  ['a value that exists', addValue(GROUPS, 0, 'won'), GROUPS],
  ['a renamed value', renameValue(GROUPS, 0, 'Won', 'won'), outcome('won', 'Lost')],
  ['a value renamed to another one', renameValue(GROUPS, 0, 'Won', 'lost'), GROUPS],
  ['a value renamed to blanks', renameValue(GROUPS, 0, 'Won', ' '), GROUPS],
  ['a deleted value', deleteValue(GROUPS, 0, 'Won'), outcome('Lost')],
])('editing sub-tags: %s', (_, edited, expected) => expect(edited).toEqual(expected));

/*
 * Checks the edits of interface texts as plain values, without drawing anything: setting and
 * taking back a text, searching keys and rules, and finding places that an edit left out. The
 * tests use keys of the real dictionary, "save" and "selectedCount", so they depend on those keys
 * staying there.
 */
import { expect, test } from 'vitest';
import type { UiTextOverrides } from '../../core/texts/textOverrides';
import {
  baseText,
  editedCount,
  findKeys,
  findRules,
  missingPlaces,
  shownText,
  withoutTexts,
  withText,
} from './textEdits';

const NONE: UiTextOverrides = { en: {}, ar: {}, replace: [] };

// Blanks around a text are kept, as " Keep " shows; trimming serves only to tell whether it is
// blank.
test('a text is edited until it is blank or says again what it said', () => {
  const edited = withText(withText(NONE, 'en', 'save', ' Keep '), 'ar', 'save', 'خزّن');
  expect(edited).toEqual({ en: { save: ' Keep ' }, ar: { save: 'خزّن' }, replace: [] });
  // "save" is edited in both languages but counts once, and the key that the dictionary lacks
  // makes it 2.
  expect(editedCount({ ...edited, en: { ...edited.en, goneKey: 'x' } })).toBe(2);
  expect(withText(edited, 'en', 'save', '  ').en).toEqual({});
  expect(withText(edited, 'en', 'save', baseText('en', 'save')).en).toEqual({});
  expect(withoutTexts(edited, 'save')).toEqual(NONE);
  expect(shownText(NONE, 'en', 'save')).toBe('Save');
});

test('a search finds keys, texts in both languages and what was put in their place', () => {
  const texts = withText(NONE, 'en', 'save', 'Zebra');
  expect(findKeys(texts, ' zEBRA ', false)).toEqual(['save']);
  expect(findKeys(texts, '', true)).toEqual(['save']);
  // Other keys may have the same Arabic words, so this asks only that "save" is among those found.
  expect(findKeys(texts, baseText('ar', 'save'), false)).toContain('save');
  expect(findKeys(texts, 'no such words', false)).toEqual([]);
  const replace = [
    { from: 'Match center', to: 'Match room' },
    { from: 'Zoo', to: 'Park' },
  ];
  // Found by its new text and in another letter case; the place is 1, as in the whole list,
  // although it is the only result.
  expect(findRules({ ...texts, replace }, 'PARK')).toEqual([{ rule: replace[1], at: 1 }]);
});

test('an edited text that leaves out a number is told', () => {
  // An unedited text is compared with itself and so lacks nothing.
  expect(missingPlaces(NONE, 'en', 'selectedCount')).toEqual([]);
  expect(missingPlaces(withText(NONE, 'en', 'selectedCount', 'Chosen'), 'en', 'selectedCount')).toEqual([
    '{n}',
  ]);
});

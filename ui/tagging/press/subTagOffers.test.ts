/*
 * Checks which sub-tags are offered for a button or an event type, and how lists from several
 * sources are joined. Small boards from `boardOf` are the input, and the expected lists fix the
 * order as well as the content. Spelling that differs in case or outer spaces must not give a
 * second entry.
 */
import { expect, test } from 'vitest';
import { mergeFlowSubTagGroups, staticSubTagGroupsFor, subTagGroupsFromButtons } from './subTagOffers';
import { boardOf } from './testPresses';

/**
 * Shared by two tests: as the custom groups of a button and as the starting groups of a merge. A
 * merge that wrote into it would spoil the other test.
 */
const how = { category: 'How', values: ['Well'] };
const board = boardOf([
  { id: 'pos', label: 'GK Positioning', eventType: 'unheard-of' },
  { id: 'own', eventType: 'pass', useCustomSubTags: true, customSubTagGroups: [how] },
]);

test.each([
  ['the words of a goalkeeping caption', 'pos', ['Action', 'Decision', 'Execution', 'Impact']],
  ["a button's own groups alone", 'own', ['How']],
  ['the scales for an unknown type', undefined, ['Decision', 'Execution', 'Impact']],
])('offers %s', (_, buttonId, categories) => {
  // Without a button id no board is searched, so neither a caption nor custom groups can add
  // anything.
  const groups = staticSubTagGroupsFor([board], 'unheard-of', buttonId);
  expect(groups.map(({ category }) => category)).toEqual(categories);
});

test('labels join the group of their category, once', () => {
  const buttons = boardOf([
    { id: '1', label: ' well ', mode: 'label', subCategory: 'How' },
    { id: '2', label: 'Badly', mode: 'label', subCategory: 'How' },
    { id: '3', label: 'Left', type: 'descriptor', subCategory: '' },
    { id: '4', label: 'No label', mode: 'manual' },
  ]).buttons;
  // ' well ' is already there as 'Well', an empty category falls back to 'Type', button 4 is
  // neither descriptor nor label, and 'gone' matches no button.
  expect(subTagGroupsFromButtons(['1', '2', '3', '4', 'gone'], buttons, [how])).toEqual([
    { category: 'How', values: ['Well', 'Badly'] },
    { category: 'Type', values: ['Left'] },
  ]);
  // 'Badly' went into a copy, not into the caller's group.
  expect(how.values).toEqual(['Well']);
});

test('a player flow shows each category and value once, without those asked elsewhere', () => {
  const linked = boardOf([{ id: 'l', label: 'Good', type: 'descriptor', subCategory: 'Outcome' }]).buttons;
  const groups = mergeFlowSubTagGroups(linked, [
    { category: 'outcome ', values: ['good', 'Bad'] },
    { category: 'Set Piece', values: ['Corner'] },
  ]);
  // The linked button comes first, so its spelling 'Outcome' stays, and 'good' is left out as a
  // repeat of 'Good'. 'Set Piece' is among the hidden categories.
  expect(groups.map(({ category, items }) => [category, items.map(({ label }) => label)])).toEqual([
    ['Outcome', ['Good', 'Bad']],
  ]);
});

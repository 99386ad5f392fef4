/*
 * Checks which command a key leads to on the tagging screen, and which button already holds a
 * shortcut. All cases share one small board and one idle screen; a case overrides only the key or
 * the part of the screen it is about.
 */
import { expect, test } from 'vitest';
import { boardOf } from './press/testPresses';
import { sharesKeyWith, type TagScreen, tagCommand } from './tagShortcuts';

/**
 * The order matters: 'off' has L too and comes first, so L reaches 'clearance' only because
 * disabled buttons are skipped. 'foul' has F to show that the Fast Tag wins over it.
 */
const board = boardOf([
  { id: 'off', shortcut: 'L', disabled: true },
  { id: 'clearance', shortcut: 'L' },
  { id: 'foul', shortcut: 'F' },
  { id: 'arabic', shortcut: 'ش' },
  { id: 'digit', shortcut: '1' },
  { id: 'ball', shortcut: 'B' },
]);
const SCREEN: TagScreen = { board, fastTag: 'idle', isAsking: false, isEditing: false };
const press = (buttonId: string) => ({ do: 'press', buttonId });

// What is typed is looked up before the Latin letter of the key's place: 'ش' on KeyA finds
// 'arabic', while 'م' on KeyL finds no button itself and goes on to L.
test.each([
  ['a letter, whatever its case', { key: 'l', code: 'KeyL' }, press('clearance')],
  ['the same key on an Arabic keyboard', { key: 'م', code: 'KeyL' }, press('clearance')],
  ['an Arabic letter before the place of its key', { key: 'ش', code: 'KeyA' }, press('arabic')],
  ['the letter, not the place, on other Latin keyboards', { key: 'q', code: 'KeyL' }, null],
  ['a digit', { key: '1', code: 'Digit1' }, press('digit')],
  ['a digit on an Arabic keyboard', { key: '١', code: 'Digit1' }, press('digit')],
  ['a letter without a button', { key: 'k', code: 'KeyK' }, null],
  ['a key with a name', { key: 'Enter', code: 'Enter' }, null],
  ['a letter with Ctrl', { key: 'l', code: 'KeyL', ctrlKey: true }, null],
  ['F, never its button', { key: 'f', code: 'KeyF' }, { do: 'toggleFastTag' }],
  ['F on an Arabic keyboard', { key: 'ب', code: 'KeyF' }, { do: 'toggleFastTag' }],
  ['the Arabic key of two letters', { key: 'لا', code: 'KeyB' }, press('ball')],
  ['Shift+F, which fills the screen', { key: 'F', code: 'KeyF', shiftKey: true }, null],
])('%s', (_, key, command) => {
  // Spread first, so that a row's own ctrlKey or shiftKey wins.
  const modifiers = { ctrlKey: false, metaKey: false, altKey: false, shiftKey: false };
  expect(tagCommand({ ...modifiers, ...key }, SCREEN)).toEqual(command);
});

const nothing = { do: 'nothing' };

test.each([
  ['a Fast Tag runs', { fastTag: 'running' }, { l: nothing, f: { do: 'toggleFastTag' } }],
  ['a Fast Tag is named', { fastTag: 'naming' }, { l: null, f: null }],
  ['a question is open', { isAsking: true }, { l: nothing, f: nothing }],
  ['the board is edited', { isEditing: true }, { l: nothing, f: nothing }],
  [
    'the board is edited and a Fast Tag runs',
    { isEditing: true, fastTag: 'running' },
    { l: nothing, f: nothing },
  ],
] as const)('while %s the keys of buttons neither tag nor move the video', (_, screen, commands) => {
  // K has no button, so it stays null in each of these states and is left to the player.
  for (const [key, command] of Object.entries({ ...commands, k: null })) {
    const modifiers = { ctrlKey: false, metaKey: false, altKey: false, shiftKey: false };
    const pressed = { ...modifiers, key, code: `Key${key.toUpperCase()}` };
    expect(tagCommand(pressed, { ...SCREEN, ...screen })).toEqual(command);
  }
});

test.each([
  ['l', 'clearance'],
  ['K', undefined],
  ['', undefined],
])('who gives a new button the key "%s" learns which one has it', (shortcut, id) => {
  expect(sharesKeyWith({ id: 'new', shortcut }, board)?.id).toBe(id);
});

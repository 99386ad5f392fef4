import { expect, test } from 'vitest';
import { boardOf } from './press/pressSession';
import { tagCommand } from './tagShortcuts';

const board = boardOf([
  { id: 'off', shortcut: 'L', disabled: true },
  { id: 'clearance', shortcut: 'L' },
  { id: 'foul', shortcut: 'F' },
  { id: 'arabic', shortcut: 'ش' },
  { id: 'digit', shortcut: '1' },
]);
const press = (buttonId: string) => ({ do: 'press', buttonId });

test.each([
  ['a letter, whatever its case', { key: 'l', code: 'KeyL' }, press('clearance')],
  ['the same key on an Arabic keyboard', { key: 'م', code: 'KeyL' }, press('clearance')],
  ['an Arabic letter before the place of its key', { key: 'ش', code: 'KeyA' }, press('arabic')],
  ['the letter, not the place, on other Latin keyboards', { key: 'q', code: 'KeyL' }, null],
  ['a digit', { key: '1', code: 'Digit1' }, press('digit')],
  ['a letter without a button', { key: 'k', code: 'KeyK' }, null],
  ['a key with a name', { key: 'Enter', code: 'Enter' }, null],
  ['a letter with Ctrl', { key: 'l', code: 'KeyL', ctrlKey: true }, null],
  ['F, never its button', { key: 'f', code: 'KeyF' }, { do: 'toggleFastTag' }],
  ['F on an Arabic keyboard', { key: 'ب', code: 'KeyF' }, { do: 'toggleFastTag' }],
  ['Shift+F, which fills the screen', { key: 'F', code: 'KeyF', shiftKey: true }, null],
])('%s', (_, key, command) => {
  const modifiers = { ctrlKey: false, metaKey: false, altKey: false, shiftKey: false };
  expect(tagCommand({ ...modifiers, ...key }, { board, fastTag: 'idle' })).toEqual(command);
});

test('while a Fast Tag runs only its own key acts', () => {
  const keyOf = (key: string) => ({
    key,
    code: `Key${key.toUpperCase()}`,
    ctrlKey: false,
    metaKey: false,
    altKey: false,
    shiftKey: false,
  });
  expect(tagCommand(keyOf('l'), { board, fastTag: 'running' })).toBeNull();
  expect(tagCommand(keyOf('f'), { board, fastTag: 'running' })).toEqual({ do: 'toggleFastTag' });
  expect(tagCommand(keyOf('f'), { board, fastTag: 'naming' })).toBeNull();
});

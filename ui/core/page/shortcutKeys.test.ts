// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { historyStep, latinKey } from './shortcutKeys';

// Every row is spread over `shiftKey: false`, so only the one that names Shift has it pressed. The
// last two rows share key and code: with Shift, '[' on KeyF is read by its place as 'f', without
// it the typed sign stands.
test.each([
  ['a Latin letter, whatever its place', { key: 'Q', code: 'KeyA' }, 'q'],
  ['the name of a key', { key: 'ArrowLeft', code: 'ArrowLeft' }, 'ArrowLeft'],
  ['an Arabic letter', { key: 'ن', code: 'KeyK' }, 'k'],
  ['an Arabic letter where others have a sign', { key: 'ج', code: 'BracketLeft' }, '['],
  ['two Arabic letters of one key', { key: 'لا', code: 'KeyB' }, 'b'],
  ['an Arabic digit', { key: '٧', code: 'Digit7' }, '7'],
  ['the sign that F gives with Shift on an Arabic keyboard', { key: '[', code: 'KeyF', shiftKey: true }, 'f'],
  ['a sign typed with AltGr on a letter', { key: '[', code: 'KeyF' }, '['],
])('%s', (_, pressed, key) => expect(latinKey({ shiftKey: false, ...pressed })).toBe(key));

test.each([
  ['z', false, 'undo'],
  ['ئ', false, 'undo'],
  ['Z', true, 'redo'],
  ['~', true, 'redo'],
])('Ctrl with %s, Shift %s: %s', (key, shiftKey, step) => {
  // The code is KeyZ in every row, so 'ئ' and '~' can become z by place alone.
  const pressed = new KeyboardEvent('keydown', { key, code: 'KeyZ', shiftKey, ctrlKey: true });
  expect(historyStep(pressed)).toBe(step);
});

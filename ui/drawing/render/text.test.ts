/*
 * Checks how texts are wrapped, which way they run, how their font is put together and how colours
 * are read.
 */
import { expect, test } from 'vitest';
import { hexToRgb } from '../colors';
import { readableInk } from './labels';
import { textDirection, textFontSpec, wrapTextLines } from './text';

test('texts break between words, and keep the empty lines of their author', () => {
  // Each character is 1 wide, so the widths below count characters: "start wider" is 11 and still
  // fits into 11.
  const ctx = { measureText: (text: string) => ({ width: text.length }) as TextMetrics };
  const wrap = (text: string, width: number) => wrapTextLines(ctx, text, width);
  expect(wrap('start wider', 6)).toEqual(['start', 'wider']);
  expect(wrap('start wider', 11)).toEqual(['start wider']);
  expect(wrap('one\n\ntwo', 20)).toEqual(['one', '', 'two']);
  expect(wrap('a counterattack b', 5)).toEqual(['a', 'counterattack', 'b']);
});

test('a text runs in the direction of its first letter', () => {
  // Digits, marks and brackets are passed over until a letter is found; "12" has none and runs
  // left to right.
  expect(['9.8 م (يمين)', '«ابدأ» now', 'Press 4-4-2', '12'].map(textDirection)).toEqual([
    'rtl',
    'rtl',
    'ltr',
    'ltr',
  ]);
});

test('fonts of texts', () => {
  const font = (fields: object) => textFontSpec({ id: 'el-1', tool: 'text', ...fields }).css;
  // The size of 200 in the second case ends at the upper limit of 96.
  expect(font({})).toBe('normal 700 34px Inter, system-ui, sans-serif');
  expect(font({ fontSize: 200, fontBold: false, fontItalic: true, fontFamily: 'Arial' })).toBe(
    'italic 500 96px Arial',
  );
});

test('colours', () => {
  expect(hexToRgb(' #3B82F6 ')).toEqual({ r: 59, g: 130, b: 246 });
  expect(['#fff', 'red', undefined].map((text) => hexToRgb(text))).toEqual([null, null, null]);
  // Black and an unreadable colour both become white, while the yellow stays as it is.
  expect(['#eab308', '#000000', 'red'].map(readableInk)).toEqual(['#eab308', '#ffffff', '#ffffff']);
});

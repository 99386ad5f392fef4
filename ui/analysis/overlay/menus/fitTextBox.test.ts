/*
 * Checks that the box of an older text keeps its size while the words fit, and otherwise grows
 * around its centre line.
 */
import { expect, test, vi } from 'vitest';
import { EMPTY_CANVAS } from '../canvasState';
import { withFittedTexts } from './fitTextBox';

/** Letters as wide as they are high. */
class Letters {
  font = '';
  getContext = () => this;
  /**
   * Needs a whole number before "px" in the font: at 20px, the 8 characters of "Too high" measure
   * 160.
   */
  measureText = (text: string) => ({ width: text.length * Number(/(\d+)px/.exec(this.font)![1]) });
}

test('the box of a text grows with it, down and to both sides', () => {
  vi.stubGlobal('OffscreenCanvas', Letters);
  const fitted = (text: string, fontSize: number) => {
    const box = { id: 'a', tool: 'text', x: 500, y: 300, width: 200, height: 60 };
    const state = { ...EMPTY_CANVAS, elements: [{ ...box, text, fontSize }], selectedIds: ['a'] };
    return withFittedTexts(state).elements[0]!;
  };
  expect(fitted('Too high', 20)).toMatchObject({ x: 500, y: 300, width: 200, height: 60 });
  expect(fitted('Too\nhigh\nhere', 20).height).toBeGreaterThanOrEqual(3 * 24);
  const large = fitted('Too high', 80);
  // The longest word has 4 letters of 80 each.
  expect(large.width).toBeGreaterThanOrEqual(4 * 80);
  // The centre from before: 500 + 200 / 2.
  expect(large.x! + large.width! / 2).toBe(600);
  expect(large.height).toBeGreaterThanOrEqual(2 * 97);
});

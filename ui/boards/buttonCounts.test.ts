/*
 * Checks that joining counters to a board replaces only the button whose numbers changed and
 * leaves the board itself alone.
 */
import { expect, test } from 'vitest';
import { boardOf } from '../tagging/press/testPresses';
import { createCountJoin } from './buttonCounts';

test('a click changes the record of its own button, and nothing of the board', () => {
  const board = boardOf([{ id: 'a' }, { id: 'b', clickCount: 9 }]);
  const join = createCountJoin();
  const before = join(board, {});
  const after = join(board, { a: { clickCount: 2, totalDuration: 12 } });
  expect(after.buttons.map(({ clickCount, totalDuration }) => [clickCount, totalDuration])).toEqual([
    [2, 12],
    [0, 0],
  ]);
  // The same object, not just an equal one: that lets an untouched button skip its redraw.
  expect(after.buttons[1]).toBe(before.buttons[1]);
  expect(board.buttons[1]?.clickCount).toBe(9);
});

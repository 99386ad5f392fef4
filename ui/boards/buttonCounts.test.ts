import { expect, test } from 'vitest';
import { boardOf } from '../tagging/press/pressSession';
import { addRecordedSeconds, createCountJoin, incrementButtonClickCount, totalClicks } from './buttonCounts';

test('a click changes the record of its own button, and nothing of the board', () => {
  const board = boardOf([{ id: 'a' }, { id: 'b', clickCount: 9 }]);
  const join = createCountJoin();
  const before = join(board, {});
  const counters = addRecordedSeconds(incrementButtonClickCount({}, ['a', 'a']), 'a', 12);
  const after = join(board, counters);
  expect(after.buttons.map(({ clickCount, totalDuration }) => [clickCount, totalDuration])).toEqual([
    [2, 12],
    [0, 0],
  ]);
  expect(after.buttons[1]).toBe(before.buttons[1]);
  expect(board.buttons[1]?.clickCount).toBe(9);
  expect(totalClicks([board], { ...counters, gone: { clickCount: 5, totalDuration: 0 } })).toBe(2);
});

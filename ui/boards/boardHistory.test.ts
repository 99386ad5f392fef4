/*
 * Checks undo and redo of whole board lists. The functions return a new history each time, so the
 * tests hand the result of one step on to the next.
 */
import { expect, test } from 'vitest';
import { boardOf } from '../tagging/press/testPresses';
import { BOARD_HISTORY_DEPTH, NO_BOARD_HISTORY, rememberBoards, stepBack, stepForward } from './boardHistory';

const list = (name: number) => [boardOf([], { name: String(name) })];

test('steps back and forth through the edits that are kept', () => {
  const edits = Array.from({ length: 25 }, (_, index) => list(index));
  const history = edits.reduce(rememberBoards, NO_BOARD_HISTORY);
  // Each edit keeps the last 20 steps and adds one, so 25 edits leave 21: lists 4 to 24.
  expect(history.undo).toHaveLength(BOARD_HISTORY_DEPTH + 1);

  const back = stepBack(history, list(25));
  expect(back?.boards).toBe(edits[24]);
  const forth = stepForward(back!.history, back!.boards);
  expect(forth?.boards).toEqual(list(25));
  // Back left lists 4 to 23; forth appends 24 and cuts to 20, so list 4 is lost.
  expect(forth?.history).toMatchObject({ undo: { length: BOARD_HISTORY_DEPTH }, redo: [] });
  expect(stepForward(forth!.history, forth!.boards)).toBeNull();
  expect(stepBack(NO_BOARD_HISTORY, list(0))).toBeNull();
});

test('an edit after an undo leaves nothing to redo', () => {
  const back = stepBack(rememberBoards(NO_BOARD_HISTORY, list(0)), list(1))!;
  expect(rememberBoards(back.history, back.boards).redo).toEqual([]);
});

/*
 * Checks where `moveButtonToTarget` puts a button in the list and which group it gets, on one
 * small board. Each result is written as a string of ids and groups, so a row shows order and
 * membership at once.
 */
import { expect, test } from 'vitest';
import { createTagButton } from '../../model/tagPanel';
import { type ButtonDropSpot, moveButtonToTarget } from './moveButtonToTarget';

/** "a1" is the button "a" in the group "1"; "c" has none. */
const BOARD = ['a1', 'b1', 'c', 'd2'].map((name) =>
  createTagButton({ id: name.slice(0, 1), groupId: name.slice(1) || undefined }),
);

/**
 * Leaving out `groupId` stands for an area that names no group.
 */
const beside = (id: string, place: 'before' | 'after', groupId?: string): ButtonDropSpot => ({
  kind: 'btn',
  id,
  place,
  groupId,
});
const group = (id: string): ButtonDropSpot => ({ kind: 'group', id });

// The last column is the whole list after the move: "b1 c a2 d2" means that "a" left group 1 and
// stands before "d" in group 2. Null means there is nothing to change, be it a move to the same
// place or an id that is not on the board.
test.each([
  ['before a button of another group', 'a', beside('d', 'before', '2'), 'b1 c a2 d2'],
  ['after the last button', 'b', beside('d', 'after', '2'), 'a1 c d2 b2'],
  ['back to the front', 'd', beside('a', 'before', '1'), 'd1 a1 b1 c'],
  ['the group of the button counts where the area names none', 'a', beside('d', 'after'), 'b1 c d2 a2'],
  ['to the end of a group', 'a', group('2'), 'b1 c d2 a2'],
  ['to the end of its own group', 'a', group('1'), 'b1 c d2 a1'],
  ['among ungrouped buttons it keeps its group', 'a', beside('c', 'after', '_ungrouped'), 'b1 c a1 d2'],
  ['to its own place', 'a', beside('b', 'before', '1'), null],
  ['on itself', 'a', beside('a', 'after', '1'), null],
  ['beside a button that is gone', 'a', beside('x', 'after', '1'), null],
  ['a button that is gone', 'x', group('1'), null],
])('moveButtonToTarget: %s', (_, buttonId, target, moved) => {
  const result = moveButtonToTarget(BOARD, buttonId, target, ['1', '2']);
  expect(result?.map(({ id, groupId = '' }) => id + groupId).join(' ') ?? null).toBe(moved);
});

import { expect, test } from 'vitest';
import { boardOf } from '../press/testPresses';
import { shownButtons } from './shownButtons';

const board = boardOf([
  { id: 'shot', label: 'Shot' },
  { id: 'pass', label: 'Pass' },
  { id: 'mine', label: 'شوت حر' },
]);

test.each([
  ['', ['shot', 'pass', 'mine']],
  [' SHO ', ['shot']],
  ['تسد', ['shot']],
  ['شوت', ['mine']],
])('the search "%s", in either language, finds %j', (search, ids) =>
  expect(shownButtons(board, search).map(({ id }) => id)).toEqual(ids),
);

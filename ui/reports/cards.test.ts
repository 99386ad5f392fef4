/*
 * Checks how rows are spread over pages and when a short card joins the sheet before it.
 */
import { expect, test } from 'vitest';
import { rowsOfPages } from '../model/rowsOfPages';
import { joinedCards, tableCards } from './cards';
import { cell } from './pieces';

test('rows fill page after page, and two lines have none of their own', () => {
  const lines = [1, 2, 3, 1, 9, 3];
  // With room for 4, 1 + 2 leaves no place for 3, while 3 + 1 fits exactly; 9 exceeds a page and
  // gets one alone.
  expect(rowsOfPages(lines, 4, (line) => line)).toEqual([[1, 2], [3, 1], [9], [3]]);
  expect(rowsOfPages([1, 2, 3, 4, 5, 6], 4)).toEqual([[1, 2, 3, 4, 5, 6]]);
  expect(rowsOfPages([1, 2, 3, 4, 5, 6, 7], 4)).toEqual([
    [1, 2, 3, 4],
    [5, 6, 7],
  ]);
  expect(rowsOfPages([], 4)).toEqual([]);
});

const card = (rows: number, title = String(rows)) =>
  tableCards({
    title,
    chip: '',
    foot: '',
    emptyText: 'None',
    letters: 90,
    head: [],
    rows: Array.from({ length: rows }, () => [cell('x')]),
  });

// Twenty rows make 348 pixels and two make 78; with the gap of 20 that is 446 of 630. After 37
// rows it would be 701.
test.each([
  ['a short table joins the one before it', [20, 2], 1],
  ['not when that is full', [37, 2], 2],
  ['a longer one has its own sheet', [2, 20], 2],
  ['no table says so', [20, 0], 1],
])('%s', (_, rows, sheets) => {
  expect(joinedCards(rows.flatMap((count) => card(count)))).toHaveLength(sheets);
});

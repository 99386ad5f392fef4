/*
 * Runs mergeEdits over pairs of edits that started from the same value. Each row gives a name, the
 * value before, one's own edit, what is stored by now, and the result expected from the merge.
 */
import { expect, test } from 'vitest';
import { mergeEdits } from './mergeEdits';

// In the row on list entries, "a" was taken away and "c" added here while "d" was added elsewhere:
// the stored list without "a" is b, d, and "c" goes to the end.
test.each([
  ['fields', { a: 1, b: 1 }, { a: 2, b: 1 }, { a: 1, b: 3 }, { a: 2, b: 3 }],
  ['the same field: the later one counts', { a: 1 }, { a: 2 }, { a: 3 }, { a: 2 }],
  ['a field that one adds and one that the other takes away', { a: 1 }, { a: 1, b: 2 }, {}, { b: 2 }],
  ['a field taken away here', { a: 1, b: 1 }, { b: 1 }, { a: 1, b: 2 }, { b: 2 }],
  [
    'records in records',
    { x: { a: 1, b: 1 } },
    { x: { a: 2, b: 1 } },
    { x: { a: 1, b: 2 } },
    { x: { a: 2, b: 2 } },
  ],
  ['entries of a list', ['a', 'b'], ['b', 'c'], ['a', 'b', 'd'], ['b', 'd', 'c']],
  ['the same entry added twice', [], ['a'], ['a'], ['a']],
  ['the order of a list that nobody else changed', ['a', 'b'], ['b', 'a'], ['a', 'b'], ['b', 'a']],
  [
    'records of a list',
    [{ from: 'a', to: 'b' }],
    [{ from: 'a', to: 'c' }],
    [
      { from: 'a', to: 'b' },
      { from: 'x', to: 'y' },
    ],
    [
      { from: 'x', to: 'y' },
      { from: 'a', to: 'c' },
    ],
  ],
])('two edits at once: %s', (_, before, mine, stored, merged) => {
  expect(mergeEdits<unknown>(before, mine, stored)).toEqual(merged);
});

/*
 * Checks the order that withSteadyPlaces gives. Each letter is an id: shown is what stood on the
 * screen, items is the list that arrives, and ends is the order expected from the two.
 */
import { expect, test } from 'vitest';
import { withSteadyPlaces } from './steadyPlaces';

test.each([
  { name: 'at first', shown: '', items: 'abc', ends: 'abc' },
  { name: 'a new one comes below', shown: 'abc', items: 'aXbc', ends: 'abcX' },
  { name: 'a new one takes the place of one that is gone', shown: 'abc', items: 'Xac', ends: 'aXc' },
  { name: 'fewer', shown: 'abc', items: 'c', ends: 'c' },
])('lines stay where they are read: $name', ({ shown, items, ends }) => {
  const placed = withSteadyPlaces(
    [...shown],
    [...items].map((id) => ({ id })),
  );
  expect(placed.map(({ id }) => id).join('')).toBe(ends);
});

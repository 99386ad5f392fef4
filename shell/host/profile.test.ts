/*
 * Checks how a window's place is found in the browser's preferences and when a window counts as
 * squeezed. Both tests share `place`, which measures 1210 − 10 = 1200 by 820 − 20 = 800.
 */
import { expect, test } from 'vitest';
import { isSqueezed, withWindowPlace } from './profile';

const START = 'http://127.0.0.1:4000/start';
const place = { left: 10, top: 20, right: 1210, bottom: 820, maximized: true };

test('the place that the browser wrote at a path is put where it looks for it', () => {
  const devtools = { ...place, left: 0 };
  const written = { '127': { 0: { 0: { '1_/start': place } } }, DevToolsApp: devtools };
  const stored = { browser: { theme: 2, app_window_placement: written } };
  const next = withWindowPlace(stored, START);
  expect(next.place).toEqual(place);
  const moved = {
    browser: { theme: 2, app_window_placement: { '127.0.0.1_/start': place, DevToolsApp: devtools } },
  };
  // `toEqual` passes over the key `127`, which remains with the value undefined.
  expect(next.preferences).toEqual(moved);
  // After a start whose browser wrote nothing.
  expect(withWindowPlace(next.preferences, START)).toEqual(next);
});

// With the rounding of 4, a width of 1199 still passes for 1200, but 728 + 4 = 732 is below 800.
test.each([
  { name: 'as meant', bounds: { width: 1200, height: 800 }, squeezed: false },
  { name: 'rounded', bounds: { width: 1199, height: 801 }, squeezed: false },
  { name: 'too low a screen', bounds: { width: 1200, height: 728 }, squeezed: true },
  { name: 'too narrow a screen', bounds: { width: 1024, height: 800 }, squeezed: true },
  {
    name: 'maximised already',
    bounds: { width: 1024, height: 728 },
    windowState: 'maximized',
    squeezed: false,
  },
])('without room the window opens maximised: $name', ({ bounds, windowState = 'normal', squeezed }) => {
  expect(isSqueezed(place, { ...bounds, windowState })).toBe(squeezed);
});

/*
 * Checks on which side of a drawing the menu opens.
 */
import { expect, test } from 'vitest';
import { besideDrawing } from './StyleMenu';

// The last place that fits is 1366 - 8 - 288 = 1070; the third case falls back to it.
test.each([
  { where: 'a drawing on the left', left: 100, right: 200, menu: 220 },
  { where: 'a drawing on the right', left: 1100, right: 1200, menu: 792 },
  { where: 'a wide one, nearer to the left', left: 200, right: 1060, menu: 1070 },
  { where: 'a wide one, nearer to the right', left: 290, right: 1300, menu: 8 },
])('the style menu stands beside $where', ({ left, right, menu }) => {
  expect(besideDrawing({ left, right }, 1366)).toBe(menu);
});

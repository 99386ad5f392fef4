/*
 * Checks that both stored forms of a goal place give percent of the frame, kept within 0 and 100,
 * and that incomplete or unreadable tags give null.
 */
import { expect, test } from 'vitest';
import { goalPointOf } from './goalPoint';

// The sketch's 90.0,83.3 gives (90 - 10) / 80 = 100% across and 1.5 * 83.3 - 25 = 99.95% down. Its
// 2.0,5.0 gives -10 and -17.5, both raised to 0.
test.each([
  { name: 'percent of the frame', tags: { 'Goal-X': '37', 'Goal-Y': '0' }, point: { x: 37, y: 0 } },
  { name: 'another spelling', tags: { goalX: '37', goalY: '120' }, point: { x: 37, y: 100 } },
  { name: 'the middle of the sketch', tags: { GoalMouth: '50.0,50.0' }, point: { x: 50, y: 50 } },
  { name: "the frame's corner in the sketch", tags: { GoalMouth: '90.0,83.3' }, point: { x: 100, y: 99.95 } },
  { name: 'beside the frame', tags: { GoalMouth: '2.0,5.0' }, point: { x: 0, y: 0 } },
  { name: 'half a point', tags: { 'Goal-X': '37', 'Goal-Y': '' }, point: null },
  { name: 'no number', tags: { 'Goal-X': 'abc', 'Goal-Y': '4' }, point: null },
  { name: 'nothing', tags: {}, point: null },
])('goalPointOf reads $name', ({ tags, point }) => {
  const subTags = Object.entries(tags).map(([category, value]) => ({ category, value: String(value) }));
  const found = goalPointOf(subTags);
  if (point) expect(found).toEqual({ x: expect.closeTo(point.x), y: expect.closeTo(point.y) });
  else expect(found).toBeNull();
});

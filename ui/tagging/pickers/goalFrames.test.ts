import { expect, test } from 'vitest';
import { GOAL_GEOMETRY, goalPointAt, sketchPointAt } from './goalFrames';

// Twice as large as the drawing, and off the corner.
const BOX = { left: 100, top: 50, width: 240, height: 128 };
const at = (x: number, y: number) => ({ clientX: BOX.left + 2 * x, clientY: BOX.top + 2 * y });

test.each([
  { name: 'the middle', pointer: at(60, 29), point: { x: 50, y: 50 } },
  { name: 'left of the post', pointer: at(2, 8), point: { x: 0, y: 0 } },
  { name: 'below the line', pointer: at(108, 63), point: { x: 100, y: 100 } },
])('goal point: $name', ({ pointer, point }) =>
  expect(goalPointAt(pointer, BOX, GOAL_GEOMETRY.small.football)).toEqual(point),
);

test('a drawing without a size gives no point', () => {
  const folded = { ...BOX, width: 0 };
  expect(goalPointAt(at(60, 29), folded, GOAL_GEOMETRY.small.football)).toBeNull();
  expect(sketchPointAt(at(60, 29), folded)).toBeNull();
});

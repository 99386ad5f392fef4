import { expect, test } from 'vitest';
import { isGoalOrShotOnTarget } from './shotOnTarget';

test.each([
  { type: 'HB-Goal', value: '', counts: true },
  { type: 'shot', value: 'Saved', counts: true },
  { type: 'hb-7m', value: 'Goal', counts: true },
  { type: 'shot', value: 'OnTarget', counts: true },
  { type: 'shot', value: 'Off target', counts: false },
  // How the goal stood, not where the ball went.
  { type: 'hb-shot', value: 'Empty Goal', counts: false },
  { type: 'hb-save', value: 'Save', counts: false },
])('$type with "$value" reached the goal: $counts', ({ type, value, counts }) => {
  expect(isGoalOrShotOnTarget({ type, subTags: [{ category: 'any', value }] })).toBe(counts);
});

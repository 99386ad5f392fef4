/*
 * Checks how the ends of a trimmed range push, stop and round when set or nudged, and how a
 * dragged drawing keeps within its view and its shortest length.
 */
import { expect, test } from 'vitest';
import { drawingWindow } from '../presentationStop';
import { retimedDrawing } from '../timeline/drawingDrag';
import { withInPoint, withNudge, withOutPoint } from './trimRange';

test.each([
  {
    name: 'IN set after OUT takes OUT along',
    // OUT lands 5 s after the new IN. In the next row 98 + 5 would pass the end, so it stops at
    // 100.
    edit: () => withInPoint({ in: 10, out: 20 }, 30, 100),
    trim: [30, 35],
  },
  { name: 'but not past the end', edit: () => withInPoint({ in: 10, out: 20 }, 98, 100), trim: [98, 100] },
  {
    name: 'OUT set before IN takes IN along',
    // 5 s before 3 would be negative, so IN stops at 0.
    edit: () => withOutPoint({ in: 10, out: 20 }, 3),
    trim: [0, 3],
  },
  {
    name: 'IN moves up to OUT and no further',
    // A gap of 0.2 s remains: IN stops at 10.3 instead of reaching 11.
    edit: () => withNudge({ in: 10, out: 10.5 }, 'in', 1, 100),
    trim: [10.3, 10.5],
  },
  {
    name: 'OUT moves to the end and no further',
    edit: () => withNudge({ in: 10, out: 99.5 }, 'out', 1, 100),
    trim: [10, 100],
  },
  {
    name: 'OUT behind the end of the video is not cut off there',
    // Cutting OUT to 100 would put it before IN at 195.
    edit: () => withNudge({ in: 195, out: 205 }, 'out', 1, 100),
    trim: [195, 205],
  },
  {
    name: 'a nudge is free of rounding errors',
    // In floating point 0.1 + 0.2 is slightly more than 0.3, and `toEqual` would notice.
    edit: () => withNudge({ in: 0.1, out: 9 }, 'in', 0.2, 100),
    trim: [0.3, 9],
  },
])('$name', ({ edit, trim }) => {
  const next = edit();
  expect([next.in, next.out]).toEqual(trim);
});

// The drawing runs from 20 to 25. Times fall on multiples of 0.04 s, so an end of 26.03 becomes
// 26.04.
test.each([
  { name: 'moves within the view', mode: 'move', delta: 90, window: [95, 100] },
  { name: 'keeps a shortest length at its start', mode: 'start', delta: 50, window: [24.96, 25] },
  { name: 'keeps a shortest length at its end', mode: 'end', delta: -50, window: [20, 20.04] },
  { name: 'lands on the grid', mode: 'end', delta: 1.03, window: [20, 26.04] },
] as const)('a dragged drawing $name', ({ mode, delta, window }) => {
  const shown = drawingWindow({ id: 'd', tool: 'arrow', startTime: 20 });
  const { start, end } = retimedDrawing(mode, shown, delta, { start: 0, end: 100, length: 100 });
  expect([start, end]).toEqual(window);
});

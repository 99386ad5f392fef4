/*
 * Checks the arithmetic behind dragging, resizing, selecting and aligning on a free board, without
 * rendering anything. Three buttons on a canvas of 600 by 800 are shared by the cases, which works
 * because the functions return new values. The expected numbers follow from the grid of 8 pixels
 * and the limits of each gesture.
 */
import { expect, test } from 'vitest';
import { createTagButton } from '../../model/tagPanel';
import { alignButtons, distributeButtons } from './alignButtons';
import {
  boxBetween,
  buttonsInBox,
  draggedPlaces,
  resizedButton,
  resizedCanvas,
  selectionAfterClick,
  selectionAtPress,
} from './freeBoardGestures';

const CANVAS = { width: 600, height: 800 };

const place = (id: string, x: number, y: number, width = 80, height = 40) =>
  createTagButton({ id, x, y, width, height });

const A = place('a', 16, 16);
const B = place('b', 160, 100, 120, 56);
const C = place('c', 400, 16);

// The limit comes before the snap: 600 - 60 = 540 becomes 544, so 56 pixels of the button stay
// inside. In the last case the first button can rise by only 16, and the other follows that, not
// the pointer.
test.each([
  ['to the next line of the grid', [A], { x: 13, y: 3 }, [[32, 16]]],
  ['not off the canvas to the right and below', [A], { x: 9000, y: 9000 }, [[544, 768]]],
  ['not off the canvas to the left and above', [A], { x: -99, y: -99 }, [[0, 0]]],
  [
    'others by what the first one moved, each kept on the canvas',
    [A, C],
    { x: 200, y: -99 },
    [
      [216, 0],
      [544, 0],
    ],
  ],
])('dragging buttons: %s', (_, buttons, moved, places) =>
  expect(draggedPlaces(buttons, moved, CANVAS).map(({ x, y }) => [x, y])).toEqual(places),
);

test('sizes snap and have limits', () => {
  // 110 + 13 = 123 snaps to 120, while 56 - 90 falls below the smallest height of 16.
  expect(resizedButton({ width: 110, height: 56 }, { x: 13, y: -90 })).toEqual({ width: 120, height: 16 });
  expect(resizedCanvas(CANVAS, { x: -999, y: 50 }, 'x')).toEqual({ width: 200, height: 800 });
  expect(resizedCanvas(CANVAS, { x: 50, y: 9000 }, 'y')).toEqual({ width: 600, height: 2400 });
});

// Edges count as touching: the first rectangle starts at 96, 56, exactly where a ends, and one
// pixel further a is missed. The last one lies over a, but a width of 4 is still a click.
test.each([
  ['what it touches', { x: 96, y: 56 }, { x: 160, y: 120 }, ['a', 'b']],
  ['whichever way it is drawn', { x: 160, y: 120 }, { x: 97, y: 57 }, ['b']],
  ['nothing when it is hardly drawn', { x: 20, y: 20 }, { x: 24, y: 60 }, []],
])('a selection rectangle selects %s', (_, from, to, ids) =>
  expect(buttonsInBox([A, B, C], boxBetween(from, to))).toEqual(ids),
);

test.each([
  ['a click selects one alone', 'ab', 'a', false, 'a'],
  ['with a key it adds', 'a', 'b', true, 'ab'],
  ['with a key it takes away', 'ab', 'b', true, 'a'],
])('%s', (_, before, id, isAdding, after) => {
  const found = new Set(before);
  expect([...selectionAfterClick(found, id, isAdding)].join('')).toBe(after);
  // Whatever the click will do, the press has the button in the selection: it may become a drag.
  expect(selectionAtPress(found, id, isAdding).has(id)).toBe(true);
});

// The group spans 16 to 480 across and ends at 156 below. For the bottom, 156 - 56 = 100 snaps to
// 104, so even the lowest button moves.
test.each([
  ['left', { a: { x: 16 }, b: { x: 16 }, c: { x: 16 } }],
  ['right', { a: { x: 400 }, b: { x: 360 }, c: { x: 400 } }],
  ['hcenter', { a: { x: 208 }, b: { x: 192 }, c: { x: 208 } }],
  ['bottom', { a: { y: 120 }, b: { y: 104 }, c: { y: 120 } }],
] as const)('aligning %s', (to, places) =>
  expect(Object.fromEntries(alignButtons([A, B, C], to))).toEqual(places),
);

test('distributing moves those between the outermost; too few are left alone', () => {
  // The order given does not matter, since the buttons are sorted by x first.
  expect(distributeButtons([C, A, B], 'horizontal')).toEqual([['b', { x: 192 }]]);
  expect(distributeButtons([A, B], 'horizontal')).toEqual([]);
  expect(alignButtons([A], 'left')).toEqual([]);
});

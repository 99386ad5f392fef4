/*
 * Checks that resizing a canvas and scaling buttons give exact places, sizes and font sizes. Both
 * tests start from one board with two buttons of 110 by 56, of which b stands near the lower right
 * corner, where the canvas limits take effect.
 */
import { expect, test } from 'vitest';
import { createTagButton, type TagPanel } from '../../model/tagPanel';
import { resizeBoardCanvas, scaleButtons } from './scaleBoard';

const BOARD: TagPanel = {
  id: 'board',
  name: 'Board',
  groups: [],
  passwordProtected: false,
  layout: 'free',
  canvasWidth: 600,
  canvasHeight: 800,
  buttons: [createTagButton({ id: 'a', x: 100, y: 200 }), createTagButton({ id: 'b', x: 480, y: 740 })],
};

const boxes = ({ buttons }: TagPanel) =>
  buttons.map(({ x, y, width, height, fontSize }) => [x, y, width, height, fontSize]);

test('buttons grow with the canvas, in many steps as in one', () => {
  // Each step gets BOARD as its base, so the narrow 333 leaves no rounding behind.
  const steps = [640, 333, 1200].reduce(
    (board, width) => resizeBoardCanvas(board, { width, height: 1600 }, BOARD),
    BOARD,
  );
  expect(steps).toEqual(resizeBoardCanvas(BOARD, { width: 1200, height: 1600 }));
  expect(boxes(steps)).toEqual([
    [200, 400, 220, 112, 24],
    [960, 1480, 220, 112, 24],
  ]);
});

test('scaled buttons keep their centre and stay on the canvas', () => {
  // The width grows to 121, and 100 + (110 - 121) / 2 = 94.5 rounds to 95.
  expect(boxes(scaleButtons(BOARD, 1.1, new Set(['a'])))).toEqual([
    [95, 197, 121, 62, 13],
    [480, 740, 110, 56, 12],
  ]);
  // Growing around its centre would put b at 425, 712; the canvas allows 380, 688.
  expect(boxes(scaleButtons(BOARD, 2))[1]).toEqual([380, 688, 220, 112, 24]);
});

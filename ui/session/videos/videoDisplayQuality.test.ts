/*
 * Checks the geometry and styles of a shown video with plain numbers, without rendering anything.
 */
import { expect, test } from 'vitest';
import { containBox, cropsMuch, panZoomStyle } from './videoDisplayQuality';

// In the cover case the scale is the larger of 800/1280 and 600/720, so the width is 1067 and the
// left edge -133.5, which Math.round takes up to -133.
test.each([
  { name: 'shrinks to fit', args: [1280, 720, 1920, 1080, 'contain'], box: [0, 0, 1280, 720] },
  { name: 'never grows', args: [1920, 1080, 1280, 720, 'contain'], box: [320, 180, 1280, 720] },
  { name: 'cover is larger than the area', args: [800, 600, 1280, 720, 'cover'], box: [-133, 0, 1067, 600] },
  { name: 'cover grows', args: [1920, 1080, 1280, 720, 'cover'], box: [0, 0, 1920, 1080] },
  { name: 'an unknown picture takes the area', args: [800, 600, 0, 0, 'contain'], box: [0, 0, 800, 600] },
] as const)('containBox: $name', ({ args, box: [left, top, width, height] }) =>
  expect(containBox(args[0], args[1], args[2], args[3], args[4])).toEqual({ left, top, width, height }),
);

// At 955 wide the covering picture is 537 high, and 6% off leaves 504.78: 510 passes and 387 does
// not. At 1280 by 800 it is 1422 wide, far beyond the 0.5% allowed at the sides.
test.each([
  { name: 'rounded to whole pixels', area: [955, 537], much: false },
  { name: 'a strip of grass', area: [955, 510], much: false },
  { name: 'a wide pane', area: [955, 387], much: true },
  { name: 'players at the sides', area: [1280, 800], much: true },
])('filling cuts off $name: too much is $much', ({ area: [width = 0, height = 0], much }) =>
  expect(cropsMuch(width, height, 1920, 1080)).toBe(much),
);

test('a picture at rest is not put on a layer of its own', () => {
  const rest = { panX: 0, panY: 0, zoom: 1, isPlaying: false, isPanning: false };
  expect(panZoomStyle(rest)).toMatchObject({ transform: undefined, willChange: undefined });
  expect(panZoomStyle({ ...rest, zoom: 2, isPlaying: true })).toMatchObject({
    transform: 'translate3d(0px, 0px, 0) scale(2)',
    transition: 'none',
    willChange: 'transform',
  });
});

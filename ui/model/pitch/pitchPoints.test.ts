/*
 * Checks how a click becomes a percentage of the court, and a percentage becomes metres.
 */
import { expect, test } from 'vitest';
import { sportPercentToMetres, sportPointFromPointer } from './pitchPoints';

/**
 * The court's view box of 43.7 by 20.9 at 20 pixels a metre.
 */
const BOX = { left: 100, top: 50, width: 874, height: 418 };

/** A court drawn at 20 pixels a metre, its view box starting at (100, 50) on the screen. */
function click(clientX: number, clientY: number, matrix = true) {
  // The inverse matrix, from screen to metres: clientX 537 gives 26.85 - 6.85 = 20 m, half of 40.
  // At 138 it gives 0.05 m, or 0.125 %, hence 0.1.
  const toMetres = { a: 1 / 20, b: 0, c: 0, d: 1 / 20, e: -1.85 - 100 / 20, f: -0.45 - 50 / 20 };
  const currentTarget = {
    getScreenCTM: () => (matrix ? { inverse: () => toMetres } : null),
    getBoundingClientRect: () => BOX,
  };
  return { clientX, clientY, currentTarget } as unknown as Parameters<typeof sportPointFromPointer>[0];
}

test.each([
  { name: 'on the centre spot', at: click(537, 259), point: { x: 50, y: 50 } },
  { name: 'on the right goal', at: click(960, 259), point: { x: 100, y: 50 } },
  { name: 'on the top margin', at: click(537, 52), point: { x: 50, y: 0 } },
  { name: 'rounded to a tenth', at: click(138, 59.5), point: { x: 0.1, y: 0.1 } },
  { name: 'without a matrix, on the edge of the box', at: click(100, 259, false), point: { x: 0, y: 50 } },
])('a click $name', ({ at, point }) => expect(sportPointFromPointer(at, 'handball')).toEqual(point));

// With a capital H the name gets the football size: half of 105 is 52.5.
test('metres depend on the sport, football being the default', () => {
  expect(sportPercentToMetres(75, 50, 'handball')).toEqual({ x: 30, y: 10 });
  expect(sportPercentToMetres(50, 50, 'Handball')).toEqual({ x: 52.5, y: 34 });
});

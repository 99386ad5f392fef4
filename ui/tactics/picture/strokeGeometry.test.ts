/*
 * Checks the geometry of strokes with plain numbers: control points of arrows, pen paths, hits and
 * misses, and the way back from a turned drawing.
 */
import { expect, test } from 'vitest';
import { AS_DRAWN, type BoardStroke } from '../board';
import { arcControlPoint, hitTestBoardStroke, smoothPenPath, untransformedPoint } from './strokeGeometry';

const point = (x: number, y: number) => ({ x, y });
/**
 * The overrides are spread last, so a case can replace the points or add a turn to the horizontal
 * line from 20 to 80.
 */
const stroke = (tool: BoardStroke['tool'], more: Partial<BoardStroke> = {}): BoardStroke => ({
  id: 's',
  tool,
  points: [point(20, 50), point(80, 50)],
  color: '#fff',
  strokeWidth: 0.55,
  lineStyle: 'solid',
  filled: false,
  ...AS_DRAWN,
  ...more,
});

// The distance is 60, so a high arrow's control point lies 0.56 * 60 = 33.6 off the middle and a
// curve's 22.8. Reversing the way leaves the first where it is and moves the second to the other
// side.
test.each([
  ['high', [20, 50], [80, 50], [50, 16.4]],
  ['high', [80, 50], [20, 50], [50, 16.4]],
  ['high', [50, 80], [50, 20], [16.4, 50]],
  ['high', [50, 20], [50, 80], [16.4, 50]],
  ['curve', [20, 50], [80, 50], [50, 72.8]],
  ['curve', [80, 50], [20, 50], [50, 27.2]],
] as const)('a %s arrow from %j to %j', (kind, from, to, control) => {
  const { x, y } = arcControlPoint(point(from[0], from[1]), point(to[0], to[1]), kind);
  expect([x, y].map((value) => Number(value.toFixed(6)))).toEqual(control);
});

test('a pen runs smoothly through its points', () => {
  expect(smoothPenPath([point(0, 0)])).toBe('');
  expect(smoothPenPath([point(0, 0), point(4, 4)])).toBe('M 0 0 L 4 4');
  expect(smoothPenPath([point(0, 0), point(4, 4), point(8, 0)])).toBe('M 0 0 Q 4 4 6 2 L 8 0');
});

// The tolerance of 2.8 is inclusive. The arc peaks at 50 + 22.8 / 2 = 61.4. An empty text still
// counts as 8 wide, so it reaches to 20 + 8 + 2.8 = 30.8.
test.each<[string, BoardStroke, number, number, boolean]>([
  ['near a line', stroke('line'), 50, 52.8, true],
  ['beside it', stroke('line'), 50, 52.9, false],
  ['on the arc of an arrow', stroke('arrow', { arc: 'curve' }), 50, 61.4, true],
  ['under the arc', stroke('arrow', { arc: 'curve' }), 50, 50, false],
  ['inside a box', stroke('rect', { points: [point(20, 20), point(60, 60)] }), 40, 40, true],
  ['an empty text', stroke('text', { text: '' }), 28 + 2.7, 50 - 4.6 - 2.7, true],
  ['beside an empty text', stroke('text', { text: '' }), 31, 50, false],
])('%s', (_, drawn, x, y, hits) => {
  expect(hitTestBoardStroke(drawn, x, y)).toBe(hits);
});

test('a turned drawing is found where it is seen', () => {
  // Turned and halved, the line stands upright from y 35 to 65. The seen point 50,64 goes back to
  // 78,50 on the line, while 78,50 goes back to 50,22 and misses.
  const turned = stroke('line', { rotation: 90, scaleX: 0.5 });
  const seen = untransformedPoint(turned, point(50, 64), 1.6);
  expect(hitTestBoardStroke(turned, seen.x, seen.y)).toBe(true);
  const before = untransformedPoint(turned, point(78, 50), 1.6);
  expect(hitTestBoardStroke(turned, before.x, before.y)).toBe(false);
});

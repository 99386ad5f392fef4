/*
 * Checks the zone lookup at its borders and on both halves of the court, then the order and count
 * of points in a ring.
 */
import { expect, test } from 'vitest';
import { hbCourtZoneAt } from './courtZones';
import { hbRadialPoints } from './radialPoints';

// The fourth entry is only a note. x is a percentage of 40 m: 83 leaves 17 %, or 6.8 m, which is
// beyond the 6.5 m limit, while 85 leaves 6 m.
test.each<[number, number, string, string?]>([
  [50, 50, 'long'],
  [30, 50, 'center_9m', 'exactly 12 m are not far away yet'],
  [95, 50, 'center_6m'],
  [5, 50, 'center_6m'],
  [-10, 50, 'center_6m', 'outside the court counts as its edge'],
  [95, 10, 'left_wing'],
  [5, 10, 'right_wing', 'the same edge is the other flank in front of the other goal'],
  [82.5, 10, 'left_wing', 'exactly 7 m'],
  [80, 10, 'left_9m'],
  [80, 90, 'right_9m'],
  [95, 22, 'left_6m'],
  [95, 78, 'right_6m'],
  [85, 50, 'center_6m'],
  [83, 50, 'center_9m'],
  [80, 30, 'left_9m'],
  [80, 70, 'right_9m'],
])('the point %d, %d lies in %s', (x, y, zone) => {
  expect(hbCourtZoneAt(x, y)).toBe(zone);
});

test('points stand in a ring, clockwise from the top', () => {
  const ring = hbRadialPoints(50, 50, 4, 2).map(({ x, y }) => [Math.round(x), Math.round(y)]);
  expect(ring).toEqual([
    [50, 48],
    [52, 50],
    [50, 52],
    [48, 50],
  ]);
  expect(hbRadialPoints(50, 50, 0, 2)).toEqual([]);
  expect(hbRadialPoints(50, 50, -1, 2)).toEqual([]);
});

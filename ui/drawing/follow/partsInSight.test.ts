/*
 * Checks what partsInSight leaves of links, arrows and tactics lines once some of their players
 * are no longer followed. The helpers give each point its own index as x, so a result can be read
 * as digits. Tracks end at second 2, 3 or 9: at second 5 the short ones are over while those until
 * 9 still run.
 */
import { expect, test } from 'vitest';
import type { DrawingElement, FollowMap } from '../drawingElement';
import { partsInSight } from './partsInSight';

/** From second 0 to this one; nobody is followed at a place without one. */
const until = (endT: number | null, x: number) => ({
  seed: { t: 0, x, y: 0 },
  ...(endT && {
    track: {
      startT: 0,
      endT,
      points: [0, endT].map((t) => ({ t, x, y: 0 })),
      ...(endT < 9 && { lostAt: endT }),
    },
  }),
});

/**
 * One entry per point: the second until which its player is followed, or null for a point with a
 * seed but no track.
 */
type Ends = (number | null)[];
const points = (ends: Ends) => ends.map((_, x) => ({ x, y: 0 }));

/** Where its own points follow players. */
const link = (ends: Ends, rest: Partial<DrawingElement> = {}): DrawingElement => ({
  id: 'link',
  tool: 'connect-nodes',
  points: points(ends),
  follow: Object.fromEntries(ends.map((end, i) => [`node-${i}`, until(end, i)])) as FollowMap,
  ...rest,
});

/** The columns of each part that shows. */
function partsAt(time: number, elements: DrawingElement[], canCorrect = false) {
  // The map holds all elements so that ties can be looked up by id, but parts are asked of the
  // last one only. Players therefore go before the line that is tested.
  const partsOf = partsInSight(new Map(elements.map((each) => [each.id, each])), { time, canCorrect });
  return partsOf(elements.at(-1)!);
}
const columns = (parts: readonly DrawingElement[]) =>
  parts.map((part) => part.points!.map(({ x }) => x).join('')).join(' ');

const AREA = { formationMode: 'area' } as const;
// A link is cut only while at least one track still runs, so it stays whole when all are lost or
// nobody was followed. An area closes over the gap: '023', where a line would give '0 23'.
test.each([
  ['all are there', [9, 9, 9], {}, '012'],
  ['one at the end is lost', [3, 9, 9], {}, '12'],
  ['one between others is lost', [9, 9, 3, 9, null], {}, '01 34'],
  ['one is left', [3, 9, 3], {}, '1'],
  ['all were lost long ago', [3, 2, 3], {}, '012'],
  ['nobody was followed', [null, null], {}, '01'],
  ['one of an area is lost', [9, 3, 9, 9], AREA, '023'],
])('a link when %s', (_, ends, rest, seen) => {
  expect(columns(partsAt(5, [link(ends, rest)]))).toBe(seen);
  // The shortest track lasts until second 2, so at second 1 nothing may be missing yet.
  expect(columns(partsAt(1, [link(ends, rest)]))).toBe(
    points(ends)
      .map(({ x }) => x)
      .join(''),
  );
});

test('who was lost a moment ago stands alone, to be dragged to where he is', () => {
  const four = link([9, 9, 3, 9]);
  // Point 2 was lost at second 3. At 5 that is 2 seconds ago, within the 5 that isLostAt allows;
  // at 8.5 it is 5.5, and the point is dropped.
  expect(columns(partsAt(5, [four], true))).toBe('01 3 2');
  expect(columns(partsAt(8.5, [four], true))).toBe('01 3');
});

test('an arrow is gone with one of its two players', () => {
  const ends = { x: 0, y: 0, endX: 9, endY: 0 };
  const arrow = { id: 'arrow', tool: 'arrow', ...ends, follow: { start: until(3, 0), end: until(9, 9) } };
  expect([2, 5].map((time) => partsAt(time, [arrow]).length)).toEqual([1, 0]);
  expect(partsAt(5, [arrow], true)).toEqual([arrow]);
});

test('lines of the tactics layer leave out their players, and have one name', () => {
  const player = (id: string, end: number): DrawingElement => ({
    id,
    tool: 'tac-player',
    x: 0,
    y: 0,
    follow: { center: until(end, 0) },
  });
  const players = [player('a', 9), player('b', 9), player('c', 3), player('d', 9), player('e', 9)];
  const nodeIds = players.map(({ id }) => id);
  // It has no follow map of its own: when each place ends is read from the tracks of the players
  // in nodeIds.
  const line: DrawingElement = {
    id: 'line',
    tool: 'tac-defline',
    points: points([9, 9, 3, 9, 9]),
    tactical: { kind: 'def-line', nodeIds },
  };
  expect(partsAt(5, [...players, line]).map(({ tactical }) => tactical)).toEqual([
    { kind: 'def-line', nodeIds: ['a', 'b'] },
    { kind: 'def-line', nodeIds: ['d', 'e'], label: '' },
  ]);
  const pass: DrawingElement = {
    id: 'pass',
    tool: 'tac-pass',
    x: 0,
    y: 0,
    endX: 9,
    endY: 0,
    tactical: { kind: 'pass-lane', startId: 'a', endId: 'c' },
  };
  expect([2, 5].map((time) => partsAt(time, [...players, pass]).length)).toEqual([1, 0]);
});

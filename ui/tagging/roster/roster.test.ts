/*
 * Checks the way from positions to places, from places to lines, and the spacing of shirts within
 * a line. Shirt numbers follow the order of the input, so expected results can name players by
 * number.
 */
import { describe, expect, test } from 'vitest';
import { assignRosterSlots } from './assignRosterSlots';
import { squadLines, standApart } from './squadLines';

/**
 * Numbers start at 1, since 0 would sort like a missing number.
 */
const squad = (positions: string[]) => positions.map((position, index) => ({ number: index + 1, position }));

/** Slots by shirt number, "bench" for those without. */
function placesOf(positions: string[], sport: string) {
  const { onField, bench } = assignRosterSlots(squad(positions), sport);
  const places = onField.map(({ player, slot }) => [player.number, slot.join()] as const);
  return Object.fromEntries([...places, ...bench.map(({ number }) => [number, 'bench'] as const)]);
}

describe('assignRosterSlots', () => {
  // `toMatchObject` lets a case name only the players that matter, as the squad of twelve does
  // with three of them.
  test.each([
    { name: 'a lone striker', positions: ['ST'], places: { 1: '86,38' } },
    {
      name: 'centre backs share, then move over, then fall back',
      positions: ['CB', 'CB', 'CB', 'CB', 'CB', 'CB'],
      places: { 1: '26,34', 2: '26,66', 3: '24,50', 4: '26,50', 5: '26,58', 6: '8,50' },
    },
    {
      name: 'goalkeepers come first, whatever their number',
      positions: ['', 'GK', 'GK'],
      places: { 1: '26,14', 2: '8,50', 3: '8,58' },
    },
    {
      name: 'a squad without positions fills the pitch, the rest sits on the bench',
      positions: Array<string>(12).fill(''),
      places: { 1: '8,50', 11: '78,82', 12: 'bench' },
    },
    { name: 'a position that no table knows', positions: ['constructor'], places: { 1: '8,50' } },
    {
      name: 'handball has places of its own',
      sport: 'handball',
      positions: ['LB', 'LB', 'P'],
      places: { 1: '42,22', 2: '42,30', 3: '72,50' },
    },
  ])('$name', ({ positions, places, sport = 'football' }) =>
    expect(placesOf(positions, sport)).toMatchObject(places),
  );
});

/**
 * Repeated below, this gives each position the numbers n and n + 7, so the left wings are 2 and 9.
 */
const HANDBALL_SEVEN = ['GK', 'LW', 'LB', 'CB', 'RB', 'RW', 'P'];

// Wings at depth 58 and pivots at 72 both lie beyond 50, so they form one line, sorted from left
// to right.
test.each([
  {
    name: 'a football squad with a second keeper',
    sport: 'football',
    positions: ['GK', 'GK', 'LB', 'CB', 'CB', 'RB', 'CM', 'ST'],
    lines: [[1, 2], [3, 4, 5, 6], [7], [8]],
  },
  {
    name: 'a handball squad with two of each position',
    sport: 'handball',
    positions: [...HANDBALL_SEVEN, ...HANDBALL_SEVEN],
    lines: [
      [1, 8],
      [3, 10, 4, 11, 5, 12],
      [2, 9, 7, 14, 6, 13],
    ],
  },
])('$name stands in lines, from the own goal on', ({ sport, positions, lines }) => {
  const { field, bench } = squadLines(squad(positions), sport);
  expect(field.map((line) => line.map(({ player }) => player.number))).toEqual(lines);
  expect(bench).toEqual([]);
});

// Half a shirt, 15, is the margin. In the crowded case the forward pass gives 150, 180, 210; the
// backward pass then pulls the last to 185 and the others to 155 and 125.
test.each([
  ['with room between them', [50, 150], [50, 150]],
  ['on one spot', [100, 100, 100], [100, 130, 160]],
  ['at the edges', [0, 200], [15, 185]],
  ['crowded at the far edge', [150, 180, 190], [125, 155, 185]],
])('shirts 30 wide on a line of 200, %s', (_, centres, places) =>
  expect(standApart(centres, 30, 200)).toEqual(places),
);

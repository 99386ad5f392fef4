/*
 * Checks the placing of teams on the board: the points of each sport, the layouts, who takes which
 * point, and that a frame does not share its pieces with the caller.
 */
import { expect, test } from 'vitest';
import { type BoardPlayer, type BoardTeam, makeBoardFrame } from './board';
import {
  defaultBoardPlayers,
  findFormation,
  formationsForSport,
  mapBoardPointToLayout,
  placeFormation,
} from './formations';

const piece = (team: BoardTeam, number: number): BoardPlayer => ({
  id: `${team}${number}`,
  team,
  number,
  x: 50,
  y: 50,
});
const placeOf = (players: BoardPlayer[], team: BoardTeam, number: number) => {
  const { x, y } = players.find((player) => player.team === team && player.number === number)!;
  return [x, y];
};

test('every formation has a point for each player of its sport', () => {
  // A set of one size means that the formations of that sport agree on the number of players.
  const sizes = (['football', 'handball'] as const).map((sport) => [
    ...new Set(formationsForSport(sport).map(({ home }) => home.length)),
  ]);
  expect(sizes).toEqual([[11], [7]]);
  // No handball formation has this id, so the first of the list comes back.
  expect(findFormation('handball', '4-4-2').id).toBe('6-0');
});

test('layouts turn and cut the whole pitch', () => {
  expect(mapBoardPointToLayout(6, 50, 'vertical')).toEqual({ x: 50, y: 94 });
  const half = defaultBoardPlayers('half');
  // The away piece stands at x 94 of the whole pitch: (94 - 50) * 2 = 88. The home one is left of
  // the middle and is held at the edge, 0.
  expect([placeOf(half, 'away', 1), placeOf(half, 'home', 10)]).toEqual([
    [88, 50],
    [0, 36],
  ]);
});

test('pieces keep their numbers in a formation, and gaps are filled by points', () => {
  const side = [5, 1, 2].map((number) => piece('home', number));
  const placed = placeFormation(
    [...side, piece('away', 1)],
    findFormation('football', '4-4-2'),
    'horizontal',
    'home',
  );
  // The three pieces, sorted, take points 1 to 3; points 4 to 11 get new pieces with those
  // numbers. So 5 occurs twice, and only the ids are unique.
  expect(placed.map(({ number }) => number)).toEqual([1, 2, 5, 4, 5, 6, 7, 8, 9, 10, 11, 1]);
  expect(placed.at(-1)).toEqual(piece('away', 1));
  expect(new Set(placed.map(({ id }) => id)).size).toBe(12);
});

test('pieces without a point wait at the edge of their side', () => {
  const crowd = Array.from({ length: 13 }, (_, index) => piece('away', index + 1));
  const placed = placeFormation(crowd, findFormation('football', '4-4-2'), 'horizontal');
  // Eleven points leave two pieces over, which are lined up from y 10 in steps of 8.
  expect([placeOf(placed, 'away', 12), placeOf(placed, 'away', 13)]).toEqual([
    [92, 10],
    [92, 18],
  ]);
});

test('a frame is a copy', () => {
  const player = piece('home', 1);
  const frame = makeBoardFrame([player], null, [], []);
  player.x = 0;
  expect(frame.players[0]!.x).toBe(50);
});

/*
 * Puts teams on the points of a formation. Points are percent of the whole lying pitch with home
 * on the left; for each side they are chosen or mirrored, then mapped to the layout, and only then
 * given to pieces. The functions return new lists and leave those they are given unchanged.
 */
import { clamp } from '../core/clamp';
import type { Sport } from '../core/data/records';
import { uniqueMs } from '../core/uniqueMs';
import type { Point } from '../drawing/drawingElement';
import { BOARD_TEAM_COLORS, type BoardLayout, type BoardPlayer, type BoardTeam, PIECE_SIZE } from './board';
import { FOOTBALL_FORMATIONS, type Formation, HANDBALL_FORMATIONS } from './data/formations';

/** Where a point of the whole, lying pitch is in a layout. "half" shows the right half: the rest gathers at its edge. */
export function mapBoardPointToLayout(x: number, y: number, layout: BoardLayout): Point {
  // A quarter turn that puts the left goal at the bottom: (6, 50) becomes (50, 94).
  if (layout === 'vertical') return { x: y, y: 100 - x };
  // The right half is stretched to the full width: 94 becomes 88, while 20 is first raised to 50
  // and becomes 0.
  if (layout === 'half') return { x: (clamp(x, 50, 100) - 50) * 2, y };
  return { x, y };
}

export const formationsForSport = (sport: Sport): readonly Formation[] =>
  sport === 'handball' ? HANDBALL_FORMATIONS : FOOTBALL_FORMATIONS;

export const defaultFormationId = (sport: Sport) => (sport === 'handball' ? '6-0' : '4-4-2');

export function findFormation(sport: Sport, id: string): Formation {
  const formations = formationsForSport(sport);
  // An unknown id, such as one of the other sport, gives the first formation, so the lists must
  // not be empty.
  return formations.find((formation) => formation.id === id) ?? formations[0]!;
}

export function formationPointsForTeam({ home, away }: Formation, team: BoardTeam): Formation['home'] {
  if (team === 'home') return home;
  // Without points of its own, away mirrors home from left to right: (6, 50) becomes (94, 50). An
  // empty list counts as none.
  return away?.length ? away : home.map(([x, y]) => [100 - x, y] as const);
}

function placeTeam(
  team: BoardTeam,
  players: readonly BoardPlayer[],
  points: Formation['home'],
  layout: BoardLayout,
  color: string,
): BoardPlayer[] {
  // `filter` makes a new array, so the sort does not reorder the caller's.
  const own = players.filter((player) => player.team === team).sort((a, b) => a.number - b.number);
  const ms = uniqueMs();
  const placed = points.map(([x, y], index): BoardPlayer => {
    const place = mapBoardPointToLayout(x, y, layout);
    const player = own[index];
    // Only the place changes; id, number and colour stay.
    if (player) return { ...player, ...place };
    const number = index + 1;
    return { id: `${team}-f-${number}-${ms}`, team, number, ...place, color, size: PIECE_SIZE };
  });
  // Pieces beyond the points form a column, which stops at 92: from the twelfth on they share one
  // place.
  const parked = own.slice(points.length).map((player, index) => ({
    ...player,
    x: team === 'home' ? 8 : 92,
    y: Math.min(92, 10 + 8 * index),
  }));
  return [...placed, ...parked];
}

/** Pieces keep their numbers and go to the points in that order; new ones are numbered like their points. */
export function placeFormation(
  players: readonly BoardPlayer[],
  formation: Formation,
  layout: BoardLayout,
  team: BoardTeam | 'both' = 'both',
  colors: Record<BoardTeam, string> = BOARD_TEAM_COLORS,
): BoardPlayer[] {
  // Home always comes before away in the result; a side that was not asked for keeps its pieces as
  // they are.
  return (['home', 'away'] as const).flatMap((side) =>
    team === 'both' || team === side
      ? placeTeam(side, players, formationPointsForTeam(formation, side), layout, colors[side])
      : players.filter((player) => player.team === side),
  );
}

export const defaultBoardPlayers = (layout: BoardLayout = 'horizontal', sport: Sport = 'football') =>
  placeFormation([], findFormation(sport, defaultFormationId(sport)), layout);

/*
 * Turns the board's ranking of a team's players into table rows, adding to a rated player his
 * commonest event types and the number of his located events.
 */
import type { MatchEvent, Player } from '../../core/data/records';
import type { RankedPlayer, RatedBoard } from '../../model/ratings/playerRating';
import { isLocated } from '../../model/stats/zones';

export type TeamPlayerRatingRow = Required<RankedPlayer<Player>> & {
  /** What he did most. */
  top: { type: string; count: number }[];
  located: number;
};

const MOST_TOP_TYPES = 5;

function topTypes(events: readonly MatchEvent[]) {
  const counts = new Map<string, number>();
  for (const { type } of events) counts.set(type, (counts.get(type) ?? 0) + 1);
  // The sort is stable, so types with equal counts keep the order in which they first occurred.
  return [...counts]
    .map(([type, count]) => ({ type, count }))
    .sort((a, b) => b.count - a.count)
    .slice(0, MOST_TOP_TYPES);
}

/** The players of a team who were scouted, the best first. */
export const teamPlayerRows = (players: readonly Player[], board: RatedBoard): TeamPlayerRatingRow[] =>
  board.ranked(players).flatMap(({ pillars, ...row }) => {
    // The empty list drops a player without pillars, which is what lets the row type require them.
    if (!pillars) return [];
    return { ...row, pillars, top: topTypes(row.events), located: row.events.filter(isLocated).length };
  });

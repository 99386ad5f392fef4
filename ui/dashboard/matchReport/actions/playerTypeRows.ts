import type { MatchEvent, Player } from '../../../core/data/records';
import { playerRows } from '../../../model/stats/byPlayer';
import { type OutcomeStats, outcomeStats } from '../../../model/stats/outcomes';

interface PlayerTypeRow {
  player: Player;
  /** One for each event type. */
  cells: OutcomeStats[];
  /** All his events, also of types without a column. */
  total: number;
}

/** Who did what how often, the busiest first. A player without any of the types has no row. */
export const playerTypeRows = (
  eventTypes: readonly string[],
  events: readonly MatchEvent[],
  players: readonly Player[],
): PlayerTypeRow[] =>
  playerRows(players, events, (player, own) => ({
    player,
    cells: eventTypes.map((wanted) => outcomeStats(own.filter(({ type }) => type === wanted))),
    total: own.length,
  }))
    .filter(({ cells }) => cells.some(({ total }) => total > 0))
    .sort((a, b) => b.total - a.total);

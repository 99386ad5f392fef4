import type { MatchEvent, Player } from '../../core/data/records';
import { isPassType, isPressureType } from '../eventTypes';
import { playerRows } from './byPlayer';
import { passMatrix } from './passes';
import { outcomeCell, type StatCell } from './statCells';

export interface TopPasserRow<P = Player> extends StatCell {
  player: P;
  /** How many different team-mates he looked for. */
  receivers: number;
}

export interface TeamPassMatrix<P = Player> {
  players: P[];
  /** [i][j] counts the passes from the i-th to the j-th player. */
  matrix: number[][];
  /** Passes made, and received, by each. */
  rowSums: number[];
  colSums: number[];
  total: number;
}

export interface PressureRankRow<P = Player> {
  player: P;
  events: MatchEvent[];
  count: number;
}

const passesOf = (events: readonly MatchEvent[]) => events.filter(({ type }) => isPassType(type));

export const topPassers = <P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
  limit = 12,
): TopPasserRow<P>[] =>
  playerRows(players, passesOf(events), (player, own) => ({
    player,
    ...outcomeCell(own),
    receivers: new Set(own.map(({ receiverId }) => receiverId).filter(Boolean)).size,
  }))
    .sort((a, b) => b.total - a.total || (b.rate ?? 0) - (a.rate ?? 0))
    .slice(0, limit);

const sumOf = (counts: readonly number[]) => counts.reduce((sum, count) => sum + count, 0);

/** Who passed to whom, the busiest passers first. Nothing when fewer than two players are linked. */
export function teamPassMatrix<P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
  limit = 14,
): TeamPassMatrix<P> | null {
  const passes = passesOf(events);
  const linked = new Set<string>();
  const made = new Map<string, number>();
  for (const { playerId, receiverId } of passes) {
    made.set(playerId, (made.get(playerId) ?? 0) + 1);
    if (playerId && receiverId) linked.add(playerId).add(receiverId);
  }
  const shown = players
    .filter(({ id }) => linked.has(id))
    .sort((a, b) => (made.get(b.id) ?? 0) - (made.get(a.id) ?? 0))
    .slice(0, limit);
  if (shown.length < 2) return null;
  const matrix = passMatrix(
    passes,
    shown.map(({ id }) => id),
  );
  const rowSums = matrix.map(sumOf);
  const total = sumOf(rowSums);
  if (total === 0) return null;
  const colSums = shown.map((_, column) => sumOf(matrix.map((row) => row[column]!)));
  return { players: shown, matrix, rowSums, colSums, total };
}

export const pressureByPlayer = <P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
): PressureRankRow<P>[] =>
  playerRows(
    players,
    events.filter(({ type }) => isPressureType(type)),
    (player, own) => ({ player, events: own, count: own.length }),
  ).sort((a, b) => b.count - a.count);

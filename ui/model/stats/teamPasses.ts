/*
 * Ranks players by their passes and by their pressure, and counts who passed to whom. Each
 * function first narrows the events to passes or to pressure, then groups them by player or lays
 * them out as a square matrix. Both matrix functions start from the players linked by a pass that
 * names passer and receiver, and share matrixOf for the sums. They differ in order, in the limit
 * and in what they do with a matrix of zeros.
 */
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

/**
 * Players with equal totals are ordered by rate, where a missing rate ranks like 0.
 */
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

/** The players that a pass names, as its passer or its receiver. */
function linkedPlayers<P extends Pick<Player, 'id'>>(passes: readonly MatchEvent[], players: readonly P[]) {
  // The ids are not checked against the players: a pass to a stranger still links its passer.
  const linked = new Set<string>();
  for (const { playerId, receiverId } of passes) {
    if (playerId && receiverId) linked.add(playerId).add(receiverId);
  }
  // filter makes a new list, so teamPassMatrix may sort the result in place without touching the
  // caller's players.
  return players.filter(({ id }) => linked.has(id));
}

function matrixOf<P extends Pick<Player, 'id'>>(
  passes: readonly MatchEvent[],
  players: P[],
): TeamPassMatrix<P> | null {
  if (players.length < 2) return null;
  const matrix = passMatrix(
    passes,
    players.map(({ id }) => id),
  );
  const rowSums = matrix.map(sumOf);
  const colSums = players.map((_, column) => sumOf(matrix.map((row) => row[column]!)));
  // Rows and columns hold the same cells, so either sums would give this total.
  return { players, matrix, rowSums, colSums, total: sumOf(rowSums) };
}

/** Who passed to whom, in the order of the players. Nothing when fewer than two players are linked. */
export function squadPassMatrix<P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
): TeamPassMatrix<P> | null {
  const passes = passesOf(events);
  return matrixOf(passes, linkedPlayers(passes, players));
}

/** The same of the busiest passers, who come first. */
export function teamPassMatrix<P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
  limit = 14,
): TeamPassMatrix<P> | null {
  const passes = passesOf(events);
  // Counts passes without a receiver as well, so the order follows all passes made, not the row
  // sums.
  const made = new Map<string, number>();
  for (const { playerId } of passes) made.set(playerId, (made.get(playerId) ?? 0) + 1);
  const busiest = linkedPlayers(passes, players)
    .sort((a, b) => (made.get(b.id) ?? 0) - (made.get(a.id) ?? 0))
    .slice(0, limit);
  const result = matrixOf(passes, busiest);
  // After the cut to the limit, the players left may have no passes among themselves. That gives
  // null here, whereas squadPassMatrix returns the zeros.
  return result?.total ? result : null;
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

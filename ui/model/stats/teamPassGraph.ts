/*
 * Turns a team's events into a graph of players, placed at the average of their touches and linked
 * by their passes. The first loop gathers places and pairs from the passes, the second adds the
 * place of every event. Nodes are averaged after both, and links come last because they point to
 * the node objects. A player without a located touch, or missing from the list, has no node, and
 * his links go with him.
 */
import type { MatchEvent, Player } from '../../core/data/records';
import { isPassType } from '../eventTypes';
import { passReceiverOf } from './passGraph';

interface TeamPassNode<P = Player> {
  player: P;
  /** The average place, in percent of the pitch. */
  x: number;
  y: number;
  touches: number;
}

interface TeamPassLink<P = Player> {
  a: TeamPassNode<P>;
  b: TeamPassNode<P>;
  /** Passes either way. */
  count: number;
}

type PlayerFields = Pick<Player, 'id' | 'number' | 'teamId'>;

/** Where the players of a team stood, and who played with whom. */
export function teamPassGraph<P extends PlayerFields>(
  events: readonly MatchEvent[],
  players: readonly P[],
): { nodes: TeamPassNode<P>[]; links: TeamPassLink<P>[] } {
  const places = new Map<string, { x: number; y: number; touches: number }>();
  const touch = (id: string, x?: number, y?: number) => {
    if (!id || x == null || y == null) return;
    const place = places.get(id) ?? { x: 0, y: 0, touches: 0 };
    places.set(id, { x: place.x + x, y: place.y + y, touches: place.touches + 1 });
  };
  const pairs = new Map<string, [a: string, b: string, count: number]>();
  for (const event of events) {
    const { playerId, type, x, y, endX, endY } = event;
    if (!playerId || !isPassType(type)) continue;
    touch(playerId, x, y);
    const receiver = passReceiverOf(event, players);
    if (!receiver) continue;
    // Half an end point is no use: unless both values are there, the receiver is placed where the
    // pass began.
    const hasEnd = endX != null && endY != null;
    touch(receiver, hasEnd ? endX : x, hasEnd ? endY : y);
    // Sorting the ids gives both directions one key: a pass from b to a is counted under 'a|b'
    // too.
    const [a, b] = playerId < receiver ? [playerId, receiver] : [receiver, playerId];
    const count = pairs.get(`${a}|${b}`)?.[2] ?? 0;
    pairs.set(`${a}|${b}`, [a, b, count + 1]);
  }
  // Passers count twice: where they pass is where they play.
  for (const { playerId, x, y } of events) touch(playerId, x, y);

  const nodes = new Map<string, TeamPassNode<P>>();
  for (const [id, { x, y, touches }] of places) {
    const player = players.find((one) => one.id === id);
    // A place exists only after a touch, so this never divides by 0. A pass at x 40 and a shot at
    // x 70 give (40 + 40 + 70) / 3 = 50.
    if (player) nodes.set(id, { player, x: x / touches, y: y / touches, touches });
  }
  const links = [...pairs.values()].flatMap(([idA, idB, count]) => {
    const a = nodes.get(idA);
    const b = nodes.get(idB);
    return a && b ? [{ a, b, count }] : [];
  });
  return { nodes: [...nodes.values()], links };
}

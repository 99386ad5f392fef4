import type { MatchEvent, Player } from '../../core/data/records';

/** Each player's events in their order, found in one run through the list. Events without a player are left out. */
export function eventsByPlayer<E extends Pick<MatchEvent, 'playerId'>>(
  events: readonly E[],
): ReadonlyMap<string, E[]> {
  const groups = new Map<string, E[]>();
  for (const event of events) {
    if (!event.playerId) continue;
    const group = groups.get(event.playerId);
    if (group) group.push(event);
    else groups.set(event.playerId, [event]);
  }
  return groups;
}

/** A row for each player with events, in the order of the players. */
export function playerRows<P extends Pick<Player, 'id'>, E extends Pick<MatchEvent, 'playerId'>, Row>(
  players: readonly P[],
  events: readonly E[],
  rowOf: (player: P, own: E[]) => Row,
): Row[] {
  const groups = eventsByPlayer(events);
  return players.flatMap((player) => {
    const own = groups.get(player.id);
    return own ? [rowOf(player, own)] : [];
  });
}

/** What no player of a team did: nobody was named, or he has left the squad. Without it the rows of players don't add up. */
export function eventsOfNobody<E extends Pick<MatchEvent, 'playerId'>>(
  players: readonly Pick<Player, 'id'>[],
  events: readonly E[],
): E[] {
  const ids = new Set(players.map(({ id }) => id));
  return events.filter(({ playerId }) => !ids.has(playerId));
}

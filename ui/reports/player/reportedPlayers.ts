import type { MatchEvent, Player } from '../../core/data/records';

/** Those a team's report is about: players with events, in their order. */
export function reportedPlayers({
  players,
  teamEvents,
}: {
  players: readonly Player[];
  teamEvents: readonly MatchEvent[];
}): Player[] {
  const active = new Set(teamEvents.map(({ playerId }) => playerId));
  return players.filter(({ id }) => active.has(id));
}

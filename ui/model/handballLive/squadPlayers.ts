import type { MatchEvent, Player } from '../../core/data/records';
import { shirtOfPlayerId, sideOf } from './liveEvents';

/** One copy for each event, so that what was drawn of it stays. */
const copies = new WeakMap<MatchEvent, MatchEvent>();

function eventOf(event: MatchEvent, playerId: string): MatchEvent {
  const known = copies.get(event);
  if (known?.playerId === playerId) return known;
  const copy = { ...event, playerId };
  copies.set(event, copy);
  return copy;
}

/**
 * Who was typed as a number and entered in the squad later is one player, as long as nobody else of his side wears that
 * number. The stored events keep the number: the squad can still change.
 */
export function squadPlayerId(event: MatchEvent, players: readonly Player[]): string {
  const shirt = shirtOfPlayerId(event.playerId);
  // Players without a number have 0.
  if (!Number(shirt)) return event.playerId;
  const [player, ...others] = players.filter(
    ({ number, teamId }) => teamId === sideOf(event) && String(number) === shirt,
  );
  return player && others.length === 0 ? player.id : event.playerId;
}

export function withSquadPlayers(
  events: readonly MatchEvent[],
  players: readonly Player[],
): readonly MatchEvent[] {
  if (!events.some(({ playerId }) => shirtOfPlayerId(playerId))) return events;
  return events.map((event) => {
    const playerId = squadPlayerId(event, players);
    return playerId === event.playerId ? event : eventOf(event, playerId);
  });
}

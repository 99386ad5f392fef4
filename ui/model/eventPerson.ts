import type { MatchEvent, Player } from '../core/data/records';
import { isHandballLiveEvent, shirtOfPlayerId } from './handballLive/liveEvents';
import { squadPlayerId } from './handballLive/squadPlayers';

/** An event is told by its player where one did it, else by its board. */
export const isPlayersEvent = (event: Pick<MatchEvent, 'panelKind' | 'type'>) =>
  !event.panelKind || event.panelKind === 'individual' || isHandballLiveEvent(event);

/** Who did it, as lists of events name him; undefined where it is not told by a player. */
export function eventPerson(event: MatchEvent, players: readonly Player[]): string | undefined {
  if (!isPlayersEvent(event)) return undefined;
  const playerId = squadPlayerId(event, players);
  const shirt = shirtOfPlayerId(playerId);
  return players.find(({ id }) => id === playerId)?.name || (shirt && `#${shirt}`) || undefined;
}

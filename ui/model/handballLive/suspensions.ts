import type { MatchEvent, Player, TeamSide } from '../../core/data/records';
import { newUuid } from '../../core/uuid';
import { liveEventsInOrder, shirtOfPlayerId, sideOf } from './liveEvents';
import { HB_HALF_LENGTH_SEC } from './matchClock';
import { withSquadPlayers } from './squadPlayers';

export const HB_SUSPENSION_SEC = 120;
const ON_COURT = 7;

export interface HbSuspension {
  id: string;
  playerId: string;
  teamId: TeamSide;
  /** Both are the empty text for a player whom nobody knows. */
  number: string;
  name: string;
  /** Seconds of the match. */
  startSec: number;
  endSec: number;
}

type Suspended = Pick<HbSuspension, 'playerId' | 'teamId' | 'number' | 'name'>;

export const createHbSuspension = ({
  clockSec,
  id = newUuid(),
  ...player
}: Suspended & { clockSec: number; id?: string }): HbSuspension => ({
  id,
  ...player,
  startSec: clockSec,
  endSec: clockSec + HB_SUSPENSION_SEC,
});

/** They are read from the events: one that is deleted or taken back frees its player. */
export const hbSuspensionsOf = (events: readonly MatchEvent[], players: readonly Player[]): HbSuspension[] =>
  liveEventsInOrder(
    withSquadPlayers(
      events.filter(({ type }) => type === 'hb-live-2min'),
      players,
    ),
  ).map(({ event, meta }) => {
    const player = players.find(({ id }) => id === event.playerId);
    return createHbSuspension({
      id: event.id,
      playerId: event.playerId,
      teamId: sideOf(event),
      number: player?.number ? String(player.number) : shirtOfPlayerId(event.playerId),
      name: player?.name ?? '',
      clockSec: meta.clockSec,
    });
  });

/**
 * The clock can go back to before one was given, and often stands when it is: events hold whole seconds. In extra time it
 * stands for good, and nobody would ever come back.
 */
export const activeHbSuspensions = (
  suspensions: readonly HbSuspension[],
  clockSec: number,
): HbSuspension[] =>
  clockSec >= 2 * HB_HALF_LENGTH_SEC
    ? []
    : suspensions.filter(({ startSec, endSec }) => startSec <= Math.round(clockSec) && clockSec < endSec);

export const hbPlayersOnCourt = (
  count: number,
  suspensions: readonly HbSuspension[],
  teamId: TeamSide,
  clockSec: number,
): number =>
  Math.max(
    0,
    count - activeHbSuspensions(suspensions, clockSec).filter((one) => one.teamId === teamId).length,
  );

/** "6v7", ours first, or "even". */
export function hbManpower(suspensions: readonly HbSuspension[], clockSec: number): string {
  const [home, away] = (['home', 'away'] as const).map((side) =>
    hbPlayersOnCourt(ON_COURT, suspensions, side, clockSec),
  );
  return home === away ? 'even' : `${home}v${away}`;
}

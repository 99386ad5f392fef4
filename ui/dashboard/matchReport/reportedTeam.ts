import type { Match, MatchEvent, Player, TeamSide } from '../../core/data/records';

/** The team that a match report is about, with what a board holds of it. */
export interface ReportedTeam {
  side: TeamSide;
  name: string;
  players: readonly Player[];
  events: MatchEvent[];
  /** Positions are stored as tagged: home attacks to the right, away to the left. */
  attackRight: boolean;
}

/** An event belongs to the team that it names, and to the team of its player. */
export function reportedTeam(
  side: TeamSide,
  match: Match,
  players: readonly Player[],
  panelEvents: readonly MatchEvent[],
): ReportedTeam {
  const own = players.filter(({ teamId }) => teamId === side);
  const ids = new Set(own.map(({ id }) => id));
  return {
    side,
    name: (side === 'home' ? match.homeTeam : match.awayTeam).name,
    players: own,
    events: panelEvents.filter(({ teamId, playerId }) => teamId === side || ids.has(playerId)),
    attackRight: side === 'home',
  };
}

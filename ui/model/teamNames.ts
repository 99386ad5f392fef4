import type { Match, TeamSide } from '../core/data/records';

/** Short names where they tell the teams apart: two clubs can both be "AL-". */
export function shortTeamNames({
  homeTeam,
  awayTeam,
}: Pick<Match, 'homeTeam' | 'awayTeam'>): Record<TeamSide, string> {
  const [home, away] = [homeTeam.shortName.trim(), awayTeam.shortName.trim()];
  return home && away && home !== away ? { home, away } : { home: homeTeam.name, away: awayTeam.name };
}

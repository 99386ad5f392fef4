import type { Language, Match, TeamSide } from '../core/data/records';
import { translatePositionWord } from './uiLabels';

/** Short names where they tell the teams apart: two clubs can both be "AL-". */
export function shortTeamNames(
  { homeTeam, awayTeam }: Pick<Match, 'homeTeam' | 'awayTeam'>,
  lang: Language = 'en',
): Record<TeamSide, string> {
  const [home, away] = [homeTeam.shortName.trim(), awayTeam.shortName.trim()];
  const differ = home && away && home !== away;
  // A quick match calls its teams "Home" and "Away".
  return {
    home: translatePositionWord(differ ? home : homeTeam.name, lang),
    away: translatePositionWord(differ ? away : awayTeam.name, lang),
  };
}

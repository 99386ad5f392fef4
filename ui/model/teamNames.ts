import type { Language, Match, MatchTeam, TeamSide } from '../core/data/records';
import { translatePositionWord } from './uiLabels';

/** With what so many names of clubs begin that it tells none from the others. */
const COMMON_BEGINNING = /^(?:al[\s\p{Pd}]\s*|(?:fc|sc)\s+|نادي\s+|ال)(?=\p{L})/iu;

const firstLetters = (name: string) => name.slice(0, 3).toUpperCase();

function shortNameOf(team: MatchTeam, lang: Language): string {
  // A quick match calls its teams "Home" and "Away".
  const translated = translatePositionWord(team.name, lang);
  if (translated !== team.name) return translated;
  const stored = team.shortName.trim();
  if (stored && stored !== firstLetters(team.name).trim()) return stored;
  let telling = team.name.trim();
  while (COMMON_BEGINNING.test(telling)) telling = telling.replace(COMMON_BEGINNING, '');
  return firstLetters(telling).trim();
}

/** The match with names for its teams: a quick match calls them "Home" and "Away", which readers see in their language. */
export function withNamedTeams<Played extends Pick<Match, 'homeTeam' | 'awayTeam'>>(
  match: Played,
  lang: Language,
): Played {
  const named = (team: MatchTeam, unnamed: string) => ({
    ...team,
    name: translatePositionWord(team.name || unnamed, lang),
  });
  return { ...match, homeTeam: named(match.homeTeam, 'Home'), awayTeam: named(match.awayTeam, 'Away') };
}

/** Short names where they tell the teams apart, else the whole ones. */
export function shortTeamNames(
  { homeTeam, awayTeam }: Pick<Match, 'homeTeam' | 'awayTeam'>,
  lang: Language = 'en',
): Record<TeamSide, string> {
  const [home, away] = [shortNameOf(homeTeam, lang), shortNameOf(awayTeam, lang)];
  const differ = home && away && home !== away;
  return differ
    ? { home, away }
    : { home: translatePositionWord(homeTeam.name, lang), away: translatePositionWord(awayTeam.name, lang) };
}

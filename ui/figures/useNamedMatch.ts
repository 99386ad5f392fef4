import { useMemo } from 'react';
import type { Match } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { resultSides } from '../model/matchResult';
import { withNamedTeams } from '../model/teamNames';
import { useMatchPart } from '../session/MatchContext';

/** The open match, for what tells who played. Documents get the match itself: they can be in the other language. */
export function useNamedMatch(): Match {
  const { lang } = useLang();
  const match = useMatchPart('match');
  return useMemo(() => withNamedTeams(match, lang), [match, lang]);
}

/** What a sheet is about, under its title: the competition, the date, who played and how it ended. */
export function useMatchLine(): string[] {
  const pick = usePick();
  const match = useNamedMatch();
  const { competition, date, homeTeam, awayTeam } = match;
  const result = resultSides(match);
  const between = result[0] ? result.join('') : pick('vs', 'ضد');
  const teams = `${homeTeam.name} ${between} ${awayTeam.name}`;
  return [competition, date, teams].filter((part): part is string => Boolean(part));
}

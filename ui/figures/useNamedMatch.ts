import { useMemo } from 'react';
import type { Match } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { withNamedTeams } from '../model/teamNames';
import { useMatchPart } from '../session/MatchContext';

/** The open match, for what tells who played. Documents get the match itself: they can be in the other language. */
export function useNamedMatch(): Match {
  const { lang } = useLang();
  const match = useMatchPart('match');
  return useMemo(() => withNamedTeams(match, lang), [match, lang]);
}

/** What a sheet is about, under its title: the competition, the date and who played. */
export function useMatchLine(): string[] {
  const pick = usePick();
  const { competition, date, homeTeam, awayTeam } = useNamedMatch();
  const teams = `${homeTeam.name} ${pick('vs', 'ضد')} ${awayTeam.name}`;
  return [competition, date, teams].filter((part): part is string => Boolean(part));
}

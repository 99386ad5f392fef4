import type { Language, MatchRow } from '../../core/data/records';
import { dateText } from '../../core/texts/dateText';

export const matchDateText = (match: Pick<MatchRow, 'match_date' | 'created_at'>, language: Language) =>
  dateText(match.match_date || match.created_at || '', language);

const TIME = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const;
const TIME_FORMATS = {
  en: new Intl.DateTimeFormat('en-GB', TIME),
  ar: new Intl.DateTimeFormat('ar', TIME),
};

type Titled = Pick<MatchRow, 'id' | 'home_team_name' | 'away_team_name' | 'match_date' | 'created_at'>;

/** The ids of matches that others have the names and the date of: quick matches are all called the same. */
export function lookAlikes(matches: readonly Titled[]): ReadonlySet<string> {
  const ids = new Map<string, string[]>();
  for (const match of matches) {
    const look = [match.home_team_name, match.away_team_name, matchDateText(match, 'en')].join('\n');
    const alike = ids.get(look);
    if (alike) alike.push(match.id);
    else ids.set(look, [match.id]);
  }
  return new Set([...ids.values()].filter((alike) => alike.length > 1).flat());
}

/** When the match was made, for example "14:32". */
export function matchTimeText({ created_at }: Pick<MatchRow, 'created_at'>, language: Language): string {
  const time = new Date(created_at ?? '');
  return Number.isNaN(time.getTime()) ? '' : TIME_FORMATS[language].format(time);
}

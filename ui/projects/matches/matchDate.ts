import type { Language, MatchRow } from '../../core/data/records';
import { dateText } from '../../core/texts/dateText';

export const matchDateText = (match: Pick<MatchRow, 'match_date' | 'created_at'>, language: Language) =>
  dateText(match.match_date || match.created_at || '', language);

const TIME = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const;
const TIME_FORMATS = {
  en: new Intl.DateTimeFormat('en-GB', TIME),
  ar: new Intl.DateTimeFormat('ar', TIME),
};

/** When the match was made, for example "14:32". */
export function matchTimeText({ created_at }: Pick<MatchRow, 'created_at'>, language: Language): string {
  const time = new Date(created_at ?? '');
  return Number.isNaN(time.getTime()) ? '' : TIME_FORMATS[language].format(time);
}

import type { Language, MatchRow, RowTime } from '../../core/records';

/** For example "5 Aug 2026"; what is no date is shown as it stands. */
export function dateText(value: RowTime, language: Language): string {
  // A date without a time would be read as midnight in Greenwich, which is the day before in America.
  const time = /^\d{4}-\d\d-\d\d$/.test(String(value)) ? `${value}T00:00` : value;
  try {
    return new Intl.DateTimeFormat(language === 'ar' ? 'ar' : 'en-GB', {
      day: 'numeric',
      month: 'short',
      year: 'numeric',
    }).format(new Date(time));
  } catch {
    return String(value);
  }
}

export const matchDateText = (match: Pick<MatchRow, 'match_date' | 'created_at'>, language: Language) =>
  dateText(match.match_date || match.created_at || '', language);

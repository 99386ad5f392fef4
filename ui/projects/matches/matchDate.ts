import type { Language, MatchRow, RowTime } from '../../core/data/records';

const PARTS = { day: 'numeric', month: 'short', year: 'numeric' } as const;
/** Made once: making one takes longer than drawing the card it is for. */
const FORMATS = {
  en: new Intl.DateTimeFormat('en-GB', PARTS),
  ar: new Intl.DateTimeFormat('ar', PARTS),
};

/** For example "5 Aug 2026"; what is no date is shown as it stands. */
export function dateText(value: RowTime, language: Language): string {
  // A date without a time would be read as midnight in Greenwich, which is the day before in America.
  const time = /^\d{4}-\d\d-\d\d$/.test(String(value)) ? `${value}T00:00` : value;
  try {
    return FORMATS[language].format(new Date(time));
  } catch {
    return String(value);
  }
}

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

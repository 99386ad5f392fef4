import type { Language, RowTime } from '../data/records';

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

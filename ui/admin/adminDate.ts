/*
 * Turns stored time texts into text for the reader's language. The exported functions differ just
 * in the parts they pass to formatted(), which shows a dash for a missing time.
 */
import type { Language } from '../core/data/records';

const PARTS: Intl.DateTimeFormatOptions = {
  year: 'numeric',
  month: 'short',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
};

/** What is no time stays as it is. */
function formatted(iso: string | null | undefined, lang: Language, parts: Intl.DateTimeFormatOptions) {
  if (!iso) return '—';
  try {
    // new Date() accepts text it cannot parse without complaint; it is format() that throws a
    // RangeError then, which leads to the catch.
    return new Intl.DateTimeFormat(lang, parts).format(new Date(iso));
  } catch {
    return iso;
  }
}

export const formatAdminDate = (iso: string | null | undefined, lang: Language) =>
  formatted(iso, lang, PARTS);

export const formatDay = (iso: string | null | undefined, lang: Language) =>
  formatted(iso, lang, { dateStyle: 'medium' });

export const formatShortTime = (iso: string | null | undefined, lang: Language) =>
  formatted(iso, lang, { dateStyle: 'short', timeStyle: 'short' });

/** Without the year, for lists of what has just happened. */
export const formatRecent = (iso: string | null | undefined, lang: Language) =>
  formatted(iso, lang, { ...PARTS, year: undefined });

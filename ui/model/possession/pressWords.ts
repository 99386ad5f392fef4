/*
 * Turns press heights, PPDA values and durations into the words and colour classes that a reader
 * sees, in Arabic or English. Texts with a fixed wording are kept as pairs of both languages. A
 * judged figure goes through a table of limits that holds word and colour in the same row, so the
 * two cannot disagree.
 */
import type { Language } from '../../core/data/records';
import type { PressHeight } from './phaseSides';

type Pair = readonly [en: string, ar: string];

/**
 * A language other than Arabic falls back to English.
 */
const inLanguage = ([en, ar]: Pair, lang: Language) => (lang === 'ar' ? ar : en);

const FOOTBALL_HEIGHTS: Record<PressHeight, Pair> = {
  high: ['High Press', 'ضغط عالٍ'],
  mid: ['Mid Press', 'ضغط متوسط'],
  low: ['Low Block', 'ضغط منخفض / كتلة منخفضة'],
};

const HANDBALL_HEIGHTS: Record<PressHeight, Pair> = {
  high: ['High Press', 'ضغط عالٍ'],
  mid: ['5-1 Defence', 'دفاع 5-1'],
  low: ['6-0 / Poss. Opp', 'دفاع 6-0 / استحواذ خصم'],
};

const SHORT_HEIGHTS: Record<PressHeight, Pair> = {
  high: ['High press', 'ضغط عالٍ'],
  mid: ['Mid press', 'ضغط متوسط'],
  low: ['Low block', 'كتلة منخفضة'],
};

/**
 * Sports other than handball take the football names.
 */
export const pressHeightLabel = (height: PressHeight, lang: Language, sport: string): string =>
  inLanguage((sport === 'handball' ? HANDBALL_HEIGHTS : FOOTBALL_HEIGHTS)[height], lang);

export const pressHeightShortLabel = (height: PressHeight, lang: Language): string =>
  inLanguage(SHORT_HEIGHTS[height], lang);

const GOOD = 'text-success';
const FAIR = 'text-warning';
const POOR = 'text-danger-text';
const UNKNOWN = 'text-muted-foreground';

/** The first row whose limit a value does not pass judges it: its word and its colour. */
type Verdicts = readonly (readonly [atMost: number, words: Pair, color: string])[];

/**
 * Limits must rise from row to row, since the first match wins: 6 is very strong, 6.01 solid. The
 * infinite last row catches every larger number.
 */
const PPDA_VERDICTS: Verdicts = [
  [6, ['Very strong press', 'ضغط قوي جداً'], GOOD],
  [10, ['Solid press', 'ضغط جيد'], FAIR],
  [14, ['Average press', 'ضغط متوسط'], POOR],
  [Number.POSITIVE_INFINITY, ['Light press', 'ضغط خفيف'], POOR],
];

const REGAIN_VERDICTS: Verdicts = [
  [12, ['Quick regain', 'استعادة سريعة'], GOOD],
  [25, ['Average regain', 'استعادة متوسطة'], FAIR],
  [Number.POSITIVE_INFINITY, ['Slow regain', 'استعادة بطيئة'], POOR],
];

/**
 * The null check has to come first: in a comparison null counts as 0, and missing data would get
 * the best verdict.
 */
const verdictOn = (value: number | null, verdicts: Verdicts) =>
  value === null ? undefined : verdicts.find(([atMost]) => value <= atMost);

export const ppdaVerdict = (ppda: number | null, lang: Language): string =>
  inLanguage(verdictOn(ppda, PPDA_VERDICTS)?.[1] ?? ['Not enough data', 'لا بيانات كافية'], lang);

export const ppdaColorClass = (ppda: number | null): string => verdictOn(ppda, PPDA_VERDICTS)?.[2] ?? UNKNOWN;

export const regainVerdict = (averageSec: number | null, lang: Language): string =>
  inLanguage(verdictOn(averageSec, REGAIN_VERDICTS)?.[1] ?? ['No regains yet', 'لا استعادات بعد'], lang);

export const regainColorClass = (averageSec: number | null): string =>
  verdictOn(averageSec, REGAIN_VERDICTS)?.[2] ?? UNKNOWN;

/** Always with two decimals. */
export const formatPpda = (ppda: number | null): string => (ppda === null ? '—' : ppda.toFixed(2));

/** "42s", "2m 5s". */
export function formatDurationShort(seconds: number, lang: Language): string {
  if (!Number.isFinite(seconds) || seconds < 0) return '—';
  const whole = Math.round(seconds);
  if (seconds < 60) return lang === 'ar' ? `${whole} ث` : `${whole}s`;
  const [minute, second] = lang === 'ar' ? ['د', 'ث'] : ['m', 's'];
  // Both parts come from the rounded total: 119.6 becomes 120 and reads 2m 0s, where splitting
  // before rounding could give 1m 60s.
  return `${Math.floor(whole / 60)}${minute} ${whole % 60}${second}`;
}

import type { Language } from '../core/data/records';
import { leftToRight } from '../core/texts/direction';
import { cleanLabel, spacedWords } from './cleanLabel';
import {
  BOARD_WORD_AR,
  EVENT_LABEL_AR,
  EVENT_TYPE_AR,
  MATCH_BAR_AR,
  POSITION_AR,
  SUB_TAG_AR,
  UI_LABEL_AR,
} from './data/labelsArabic';
import { HB_LIVE_LABELS_AR, HB_LIVE_TYPE_LABELS } from './handballLive/liveEvents';
import { asText } from './stats/subTagText';

type Label = string | null | undefined;

/** As it is when `cleanLabel` has been at it, too. */
const normalized = (text: string) => spacedWords(text).toLowerCase();

/** A look-up by the very key, else by the first key that differs only in case, blanks, "-" and "_". */
function dictionary(entries: Iterable<readonly [string, string]>) {
  const exact = new Map(entries);
  const loose = new Map<string, string>();
  for (const [key, text] of exact) {
    if (!loose.has(normalized(key))) loose.set(normalized(key), text);
  }
  return (query: string) => exact.get(query) ?? loose.get(normalized(query));
}

const eventTypeAr = dictionary([
  ...EVENT_TYPE_AR,
  ...HB_LIVE_TYPE_LABELS.map(([type, { ar }]) => [type, ar] as const),
]);
const eventLabelAr = dictionary([...EVENT_LABEL_AR, ...HB_LIVE_LABELS_AR]);
const subTagAr = dictionary([...SUB_TAG_AR, ...BOARD_WORD_AR, ...MATCH_BAR_AR]);
const positionAr = dictionary(POSITION_AR);
const uiLabelAr = dictionary(UI_LABEL_AR);
const uiLabelEn = dictionary([
  ...UI_LABEL_AR.map(([english, arabic]) => [arabic, english] as const),
  // People type the word with either last letter.
  ['فردي', 'Individual'],
  ['فردى', 'Individual'],
]);

const PARTS = ' · ';

/** The name of an event from its type and its English label. */
export const translateEventLabel = (type: string, lang: Language, englishLabel: string): string =>
  lang === 'ar'
    ? (eventTypeAr(type) ?? eventLabelAr(englishLabel) ?? eventLabelAr(type) ?? englishLabel)
    : englishLabel;

/** A sub-tag category or value. */
export const translateSubTagWord = (word: string, lang: Language): string =>
  lang === 'ar' ? (subTagAr(word) ?? word) : word;

/** A position or team-side word. */
export const translatePositionWord = (word: string, lang: Language): string =>
  lang === 'ar' ? (positionAr(word) ?? word) : word;

/** Any other label, in either direction: names of boards, groups and buttons, sub-tags, phases, sports. */
export function translateLabel(label: Label, lang: Language = 'en'): string {
  const text = asText(label).trim();
  if (!text) return '';
  if (lang === 'en') return uiLabelEn(text) ?? text;
  const known = uiLabelAr(text) ?? eventTypeAr(text) ?? eventLabelAr(text) ?? subTagAr(text);
  if (known !== undefined || !text.includes(PARTS)) return known ?? text;
  // "Stoppage · Throw-in"
  return text
    .split(PARTS)
    .map((part) => translateLabel(part, lang))
    .join(PARTS);
}

export const translateCleanLabel = (label: Label, lang: Language = 'en'): string =>
  translateLabel(cleanLabel(asText(label)), lang);

/** A label with a sequence number ("Build Up 03"): the name is translated, the number stays as it stands. */
export function translateSequenceLabel(label: Label, lang: Language = 'en'): string {
  const text = asText(label).trim();
  const [, name, number] = text.match(/^(.*?)(\s+(?:0|\d{2,}))$/s) ?? [];
  const shown = name ? translateCleanLabel(name, lang) + number : translateCleanLabel(text, lang);
  // Without a letter Arabic lines would turn "6-0 01" round.
  return lang === 'ar' && !/\p{L}/u.test(shown) ? leftToRight(shown) : shown;
}

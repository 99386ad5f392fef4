import type { Language } from '../core/data/records';
import { FOOTBALL_ROLE_NAMES, HANDBALL_ROLE_NAMES, type PositionGroup } from './data/positionTables';
import { FOOTBALL_ROLE_AR, HANDBALL_ROLE_AR } from './data/rolesArabic';
import { normalizePositionCode } from './positionCode';

// Patterns may stand anywhere in the text, and the first that fits decides: "LWB" is a back, not a winger.
const RULES: readonly [RegExp, PositionGroup][] = [
  [/^P$|PIVOT|CIRCLE|دائرة/, 'FWD'],
  [/(?<![A-Z0-9_])(?:GOAL|G\.?K)/, 'GK'],
  [/LB|RB|WB|FB|FULL.?BACK|^(?:LEFT|RIGHT).?BACK$/, 'FB'],
  [/CB|DC|DEF|CENT(?:RE|ER).?BACK/, 'DEF'],
  [/LW|WING|WG|(?<!FO)RW|RW(?!ARD)/, 'WIN'],
  // "TRE" is the trequartista, not the end of "CENTRE".
  [/AM|10|ATTACKING.?MID|(?<!CEN)TRE/, 'AM'],
  [/DM|CM|MC|MID|6|8|^[LR]M$/, 'MID'],
  [/ST|CF|FW|FORWARD|STRIKER|9/, 'FWD'],
];

const ARABIC = /[\u0600-\u06FF]/;

/** A position in Arabic as the Latin code of its sport; what no sport knows stays as it is. */
function latinCode(text: string): string {
  if (!ARABIC.test(text)) return text;
  const codes = ['football', 'handball'].map((sport) => normalizePositionCode(text, sport));
  return codes.find((code) => !ARABIC.test(code)) ?? text;
}

export function positionGroupOf(position: string | null | undefined): PositionGroup {
  const text = latinCode((position ?? '').trim().toUpperCase());
  return RULES.find(([pattern]) => pattern.test(text))?.[1] ?? 'GEN';
}

/** A match without a sport gets the names of football. */
export const roleNameOf = (group: PositionGroup, sport?: string | null): string =>
  (sport === 'handball' ? HANDBALL_ROLE_NAMES : FOOTBALL_ROLE_NAMES)[group];

/** A role as a verdict names it, in the reader's language. */
export function roleIn(lang: Language, role: string, sport?: string | null): string {
  const names = sport === 'handball' ? HANDBALL_ROLE_AR : FOOTBALL_ROLE_AR;
  return (lang === 'ar' && names.get(role)) || role;
}

/** A role in an English sentence: "a Winger", "an Attacking Midfielder". */
export const withArticle = (role: string): string => `${/^[aeiou]/i.test(role) ? 'an' : 'a'} ${role}`;

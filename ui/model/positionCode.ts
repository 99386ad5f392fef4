import { normalizeSport } from './matchSport';

/** Positions are free text, in any language and spelling. */
const canonicalPositionText = (position: string | null | undefined): string =>
  (position ?? '')
    .trim()
    .toUpperCase()
    .replaceAll('.', '')
    .replace(/\s+/g, ' ')
    // Sides are written as a noun or as an adjective: "ظهير يمين", "ظهير أيمن", "الظهير الأيمن".
    .replace(/(?<!\S)ال(?=\S)/g, '')
    .replace(/(?<!\S)[أا]يمن(?!\S)/g, 'يمين')
    .replace(/(?<!\S)[أا]يسر(?!\S)/g, 'يسار')
    // "لاعب وسط" is as much as "وسط".
    .replace(/^لاعب (?=\S)/, '');

type Rule = [beginning: RegExp, code: string];

// The first rule that fits wins. A dot is whatever may stand between two words: a blank, a hyphen or nothing.
const FOOTBALL_RULES: readonly Rule[] = [
  [/^(GK|GOAL|حارس(?!\S))/, 'GK'],
  [/^LWB/, 'LWB'],
  [/^(LB|LEFT.?BACK|ظهير يسار)/, 'LB'],
  [/^RWB/, 'RWB'],
  [/^(RB|RIGHT.?BACK|ظهير يمين)/, 'RB'],
  [/^(CB|CENT(RE|ER).?BACK|قلب دفاع|مدافع)/, 'CB'],
  [/^(CDM|DM|DEFENSIVE.?MID|محور|ارتكاز)/, 'CDM'],
  [/^(CAM|AM|ATTACKING.?MID|صانع)/, 'CAM'],
  [/^(CM|CENTRAL.?MID|وسط)/, 'CM'],
  [/^(LM|LEFT.?MID)/, 'LM'],
  [/^(RM|RIGHT.?MID)/, 'RM'],
  [/^(LW|LEFT.?WING|جناح يسار)/, 'LW'],
  [/^(RW|RIGHT.?WING|جناح يمين)/, 'RW'],
  [/^(ST|STRIKER|مهاجم|ر[أا]س حربة)/, 'ST'],
  [/^(CF|CENT(RE|ER).?FORWARD)/, 'CF'],
  [/^SS/, 'SS'],
];

const HANDBALL_RULES: readonly Rule[] = [
  [/^(G|حارس)/, 'GK'],
  [/^(LB|LCB|ظهير يسار|يسار)/, 'LB'],
  [/^(RB|RCB|ظهير يمين|يمين)/, 'RB'],
  [/^(?!.*BACK)(CB|وسط|منتصف|ظهير [أا]وسط|صانع)/, 'CB'],
  [/^(LW|جناح يسار)/, 'LW'],
  [/^(RW|جناح يمين)/, 'RW'],
  [/^(P|دائرة)/, 'P'],
];

/** A short code such as "GK" or "LB"; the empty text for no position. */
export function normalizePositionCode(position: string | null | undefined, sport: string): string {
  const text = canonicalPositionText(position);
  const isHandball = normalizeSport(sport) === 'handball';
  const rule = (isHandball ? HANDBALL_RULES : FOOTBALL_RULES).find(([beginning]) => beginning.test(text));
  return rule?.[1] ?? (text.split(isHandball ? ' ' : /[ /]/)[0] || text);
}

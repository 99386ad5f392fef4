import type { MatchEvent } from '../../core/data/records';
import { escapeHtml } from '../../core/texts/escapeHtml';
import { DESCRIPTIVE_CATEGORIES, SHOT_OUTCOME_BY_WORD, type ShotOutcome } from '../data/outcomeWords';
import { isGoalType, isShotType } from '../eventTypes';
import { categoryKey, valueText } from './subTagText';
import { isLocated } from './zones';

type ShotOutcomeCounts = Record<ShotOutcome | 'Unknown' | 'total', number>;

type ShotShape = 'star' | 'circle' | 'cross' | 'diamond' | 'square';

export const SHOT_OUTCOME_LEGEND: readonly {
  id: ShotOutcome;
  en: string;
  ar: string;
  color: string;
  shape: ShotShape;
}[] = [
  { id: 'Goal', en: 'Goal', ar: 'هدف', color: '#EAB308', shape: 'star' },
  { id: 'On Target', en: 'On Target', ar: 'على المرمى', color: '#8BC412', shape: 'circle' },
  { id: 'Off Target', en: 'Off Target', ar: 'خارج المرمى', color: '#DC2626', shape: 'cross' },
  { id: 'Blocked', en: 'Blocked', ar: 'محجوبة', color: '#9CA3AF', shape: 'diamond' },
  { id: 'Saved', en: 'Saved', ar: 'تصدّى', color: '#8BC412', shape: 'square' },
];

/** The shapes of markers as characters, for legends. */
export const MARKER_SHAPE_GLYPHS: Record<ShotShape | 'triangle', string> = {
  star: '★',
  circle: '●',
  cross: '✕',
  diamond: '◆',
  square: '■',
  triangle: '▲',
};

/** The first sub-tag with a known word decides; a type that is itself a goal needs none. */
export function shotOutcomeOf({
  type,
  subTags,
}: Pick<MatchEvent, 'type' | 'subTags'>): ShotOutcome | 'Unknown' {
  for (const tag of subTags ?? []) {
    const category = categoryKey(tag);
    if (DESCRIPTIVE_CATEGORIES.has(category)) continue;
    const word = valueText(tag).toLowerCase().replace(/[_-]+/g, ' ').trim();
    const outcome =
      SHOT_OUTCOME_BY_WORD.get(word) ??
      (/outcome|result|shot/.test(category) && SHOT_OUTCOME_BY_WORD.get(word.replace(/\s/g, '')));
    if (outcome) return outcome;
  }
  return isGoalType(type) ? 'Goal' : 'Unknown';
}

/** Whether a legend needs a word for shots of which nobody says how they ended. */
export const hasUnjudgedShots = (shots: readonly MatchEvent[]): boolean =>
  shots.some((shot) => isLocated(shot) && shotOutcomeOf(shot) === 'Unknown');

type ShotFields = Pick<MatchEvent, 'type' | 'subTags' | 'repeatsShot'>;

/** The other team's own goal is a goal, but nobody shot; and a shot can have an event of its own. */
export const isGoalWithoutShot = ({ type, subTags, repeatsShot }: ShotFields): boolean =>
  isGoalType(type) && (repeatsShot || (subTags ?? []).some((tag) => valueText(tag) === 'Own Goal'));

export const isShot = (event: ShotFields): boolean => isShotType(event.type) && !isGoalWithoutShot(event);

export function shotOutcomeCounts(events: readonly ShotFields[]): ShotOutcomeCounts {
  const counts = {
    Goal: 0,
    'On Target': 0,
    'Off Target': 0,
    Blocked: 0,
    Saved: 0,
    Unknown: 0,
    total: 0,
  };
  for (const event of events) {
    if (!isShot(event)) continue;
    counts[shotOutcomeOf(event)] += 1;
    counts.total += 1;
  }
  return counts;
}

/** A panel for reports printed on a light page; empty when there was no shot. */
export function shotOutcomesHtml(events: readonly ShotFields[], isAr = false): string {
  const counts = shotOutcomeCounts(events);
  if (counts.total === 0) return '';
  const chips = SHOT_OUTCOME_LEGEND.filter(({ id }) => counts[id] > 0).map(
    ({ id, en, ar, color, shape }) =>
      `<span style="display:inline-flex;align-items:center;gap:6px;padding:4px 10px;border:1px solid #E5E5E5;border-radius:999px;background:#FFFFFF;font-size:12px;color:#111111">` +
      `<span style="color:${color};font-size:14px;line-height:1">${MARKER_SHAPE_GLYPHS[shape]}</span>` +
      `${escapeHtml(isAr ? ar : en)} <strong>${counts[id]}</strong></span>`,
  );
  const none = isAr ? 'لا نتائج مسجّلة' : 'No explicit outcomes tagged';
  return (
    `<div style="margin-top:12px;padding:12px 14px;border:1px solid #E5E5E5;border-radius:10px;background:#F5F5F5;color:#111111">` +
    `<div style="margin-bottom:8px;font-size:13px;font-weight:700">` +
    `${isAr ? 'نتائج التسديدات' : 'Shot outcomes'} <span style="color:#555555">${counts.total}</span></div>` +
    `<div style="display:flex;flex-wrap:wrap;gap:8px">` +
    `${chips.join('') || `<span style="font-size:12px;color:#555555">${none}</span>`}</div></div>`
  );
}

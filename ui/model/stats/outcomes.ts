import type { MatchEvent } from '../../core/data/records';
import {
  DESCRIPTIVE_CATEGORIES,
  FAIL_WORDS,
  JUDGED_BY_OUTCOME,
  JUDGING_WORD_BY_ARABIC,
  SUCCESS_WORDS,
} from '../data/outcomeWords';
import { isGoalkeeperSaveType, isGoalType, isShotType } from '../eventTypes';
import { isHalfStartMarker } from './halfMarkers';
import { categoryKey, valueText } from './subTagText';

export type OutcomeClass = 'success' | 'fail' | 'neutral';

export interface OutcomeStats {
  /** Events without half-start markers. */
  total: number;
  success: number;
  fail: number;
  neutral: number;
  judged: number;
  /** Percent of the judged events, a whole number; null when none was judged. */
  rate: number | null;
}

type Judged = Pick<MatchEvent, 'type' | 'subTags'>;

const classes = new WeakMap<Judged, OutcomeClass>();

/** One failure among an event's sub-tags outweighs any success. Every figure asks for it: an event is judged once. */
export function outcomeClassOf(event: Judged): OutcomeClass {
  const known = classes.get(event);
  if (known) return known;
  const outcome = judge(event);
  classes.set(event, outcome);
  return outcome;
}

const inEnglish = (word: string) => JUDGING_WORD_BY_ARABIC.get(word) ?? word;

function judge({ type, subTags }: Judged): OutcomeClass {
  const byGoalkeeper = isGoalkeeperSaveType(type);
  let success = false;
  for (const tag of subTags ?? []) {
    const value = inEnglish(valueText(tag));
    const category = inEnglish(categoryKey(tag)).toLowerCase();
    const judged = JUDGED_BY_OUTCOME.get(value);
    if (judged && category !== 'outcome') continue;
    const won = judged === 'success' || SUCCESS_WORDS.has(value);
    if (!won && !judged && !FAIL_WORDS.has(value)) continue;
    // A shot counts as on target whatever the category that says so.
    const shotOnTarget = isShotType(type) && (value === 'Goal' || value === 'On Target');
    if (!shotOnTarget && DESCRIPTIVE_CATEGORIES.has(category)) continue;
    // What the shooter lost the goalkeeper won: these two words change sides.
    const turned = byGoalkeeper && (value === 'Saved' || value === 'Goal');
    if (won === turned) return 'fail';
    success = true;
  }
  return success || isGoalType(type) ? 'success' : 'neutral';
}

export function outcomeStats(events: readonly MatchEvent[]): OutcomeStats {
  const counts = { success: 0, fail: 0, neutral: 0 };
  for (const event of events) {
    if (!isHalfStartMarker(event)) counts[outcomeClassOf(event)] += 1;
  }
  return withRate(counts);
}

function withRate({ success, fail, neutral }: Record<OutcomeClass, number>): OutcomeStats {
  const judged = success + fail;
  return { total: judged + neutral, success, fail, neutral, judged, rate: percentOrNull(success, judged) };
}

/** Of lists that were judged one by one. */
export function sumOfOutcomes(parts: readonly OutcomeStats[]): OutcomeStats {
  const sum = (outcome: OutcomeClass) => parts.reduce((total, part) => total + part[outcome], 0);
  return withRate({ success: sum('success'), fail: sum('fail'), neutral: sum('neutral') });
}

export const percentOrNull = (part: number, whole: number): number | null =>
  whole > 0 ? Math.round((part / whole) * 100) : null;

/** Beside the number of all events: here the judged ones, of which the rate is a share. "—" when nobody judged. */
export const formatSuccess = ({ judged, success, rate }: Pick<OutcomeStats, 'judged' | 'success' | 'rate'>) =>
  formatCountSuccessRate(judged, success, rate);

/** "12 / 9 75%"; without a rate the total alone. */
export function formatCountSuccessRate(total: number, success: number, rate: number | null): string {
  if (total === 0) return '—';
  return rate === null ? String(total) : `${total} / ${success} ${rate}%`;
}

import type { Language } from '../../core/data/records';
import { isGoalType } from '../../model/eventTypes';
import { type OutcomeClass, outcomeClassOf } from '../../model/stats/outcomes';
import { translateLabel } from '../../model/uiLabels';

/** By what a value says of its event; further values of one kind begin again. Green and red are for outcomes only. */
export const SUBTAG_CHART_COLORS: Readonly<Record<OutcomeClass, readonly string[]>> = {
  success: ['#8BC412', '#4D7C0F', '#BEF264'],
  fail: ['#DC2626', '#F87171', '#991B1B'],
  neutral: ['#38BDF8', '#FBBF24', '#818CF8', '#94A3B8', '#0E7490', '#D8B4FE', '#A16207', '#1D4ED8'],
};

export interface SubTagShare {
  value: string;
  label: string;
  count: number;
  /** Of all values of the category, a whole number. */
  percent: number;
  color: string;
}

export interface SubTagValues {
  /** Of the events: what a shooter lost, a goalkeeper won. */
  type: string;
  category: string;
  /** How often each was given. */
  values: ReadonlyMap<string, number>;
}

/** The values of one category, the most frequent first. */
export function subTagShares({ type, category, values }: SubTagValues, lang: Language) {
  // A goal succeeds whatever is said of it, and here each value speaks for itself.
  const judged = isGoalType(type) ? 'shot' : type;
  const used = { success: 0, fail: 0, neutral: 0 };
  const colorOf = (value: string) => {
    const outcome = outcomeClassOf({ type: judged, subTags: [{ category, value }] });
    const colors = SUBTAG_CHART_COLORS[outcome];
    used[outcome] += 1;
    return colors[(used[outcome] - 1) % colors.length]!;
  };
  const total = [...values.values()].reduce((sum, count) => sum + count, 0);
  const shares = [...values]
    .sort(([, a], [, b]) => b - a)
    .map(
      ([value, count]): SubTagShare => ({
        value,
        label: translateLabel(value, lang),
        count,
        percent: Math.round((count / total) * 100),
        color: colorOf(value),
      }),
    );
  return { total, shares };
}

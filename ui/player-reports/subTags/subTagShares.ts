import type { Language } from '../../core/data/records';
import { translateLabel } from '../../model/uiLabels';

/** Of the n-th value of a list; further ones begin again. */
export const SUBTAG_CHART_COLORS: readonly string[] = [
  '#8BC412',
  '#DC2626',
  '#AEE51A',
  '#f472b6',
  '#fbbf24',
  '#DC2626',
  '#8BC412',
  '#818cf8',
  '#AEE51A',
  '#94a3b8',
];

export interface SubTagShare {
  value: string;
  label: string;
  count: number;
  /** Of all values of the category, a whole number. */
  percent: number;
  color: string;
}

/** The values of one category, the most frequent first. */
export function subTagShares(values: ReadonlyMap<string, number>, lang: Language) {
  const total = [...values.values()].reduce((sum, count) => sum + count, 0);
  const shares = [...values]
    .sort(([, a], [, b]) => b - a)
    .map(
      ([value, count], index): SubTagShare => ({
        value,
        label: translateLabel(value, lang),
        count,
        percent: Math.round((count / total) * 100),
        color: SUBTAG_CHART_COLORS[index % SUBTAG_CHART_COLORS.length]!,
      }),
    );
  return { total, shares };
}

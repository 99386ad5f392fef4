import type { MatchEvent } from '../../core/data/records';
import { topSubTagValues } from '../../model/stats/individual2';
import { bdi, cell, rowHeight, table } from '../pieces';
import type { ReportTexts } from '../reportTexts';

/** What was said most often about the events. */
export function subTagValueTable(
  events: readonly MatchEvent[],
  limit: number,
  { pick, nameOf }: ReportTexts,
): string {
  // Boards write some sub-tags in two ways, "outcome" and "Outcome": on paper they are one.
  const counts = new Map<string, { names: readonly string[]; n: number }>();
  for (const { category, value, n } of topSubTagValues(events, Number.POSITIVE_INFINITY)) {
    const names = [nameOf(category), nameOf(value)];
    const key = JSON.stringify(names);
    counts.set(key, { names, n: n + (counts.get(key)?.n ?? 0) });
  }
  const rows = [...counts.values()].sort((a, b) => b.n - a.n).slice(0, limit);
  return table(
    [cell(pick('Category', 'فئة')), cell(pick('Value', 'قيمة')), cell(pick('n', 'عدد'), 'num')],
    rows.map(({ names, n }) => [...names.map((name) => cell(bdi(name))), cell(n, 'num')]),
    '—',
    '',
    `--row:${rowHeight(580, rows.length, 19, 26)}px`,
  );
}

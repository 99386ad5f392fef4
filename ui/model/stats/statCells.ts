import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { tenthText } from '../format';
import { formatCountSuccessRate, outcomeStats, percentOrNull } from './outcomes';

/** One cell of a table; `line` is what it shows. */
export interface StatCell {
  total: number;
  success: number;
  /** Percent, a whole number. */
  rate: number | null;
  line: string;
}

export interface StatRow {
  key: string;
  label: InBothLanguages;
  match: StatCell;
  h1: StatCell;
  h2: StatCell;
}

export type CellBuilder = (events: readonly MatchEvent[]) => StatCell;

/** A table's events: of the whole match and of each half. Extra time is in the first list only. */
export interface MatchParts {
  match: readonly MatchEvent[];
  h1: readonly MatchEvent[];
  h2: readonly MatchEvent[];
}

export const EMPTY_STAT_CELL: StatCell = { total: 0, success: 0, rate: null, line: '-' };

export const countCell = (count: number): StatCell =>
  count === 0 ? EMPTY_STAT_CELL : { total: count, success: count, rate: null, line: String(count) };

export function rateCell(success: number, total: number): StatCell {
  if (total === 0) return EMPTY_STAT_CELL;
  const rate = percentOrNull(success, total);
  return { total, success, rate, line: formatCountSuccessRate(total, success, rate) };
}

export const outcomeCell: CellBuilder = (events) => {
  const { total, success, rate } = outcomeStats(events);
  return { total, success, rate, line: formatCountSuccessRate(total, success, rate) };
};

export const eventCountCell: CellBuilder = (events) => countCell(events.length);

/** How many of all events pass the test. */
export const shareCell =
  (test: (event: MatchEvent) => boolean): CellBuilder =>
  (events) =>
    rateCell(events.filter(test).length, events.length);

export const averageCell =
  (measure: (event: MatchEvent) => number | null): CellBuilder =>
  (events) => {
    const values = events.flatMap((event) => {
      const value = measure(event);
      return value !== null && Number.isFinite(value) ? [value] : [];
    });
    if (values.length === 0) return EMPTY_STAT_CELL;
    const mean = values.reduce((sum, value) => sum + value, 0) / values.length;
    return { total: values.length, success: 0, rate: null, line: tenthText(mean) };
  };

/** One row: the events that it keeps, in a cell for the match and for each half. */
export const statRow = (
  key: string,
  label: InBothLanguages,
  parts: MatchParts,
  keeps: (event: MatchEvent) => boolean,
  cellOf: CellBuilder,
): StatRow => ({
  key,
  label,
  match: cellOf(parts.match.filter(keeps)),
  h1: cellOf(parts.h1.filter(keeps)),
  h2: cellOf(parts.h2.filter(keeps)),
});

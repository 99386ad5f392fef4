import type { RowTime } from './records';

const UNNUMBERED = 999;

export const sortByShirtNumber = <Player extends { number?: number | null }>(players: Player[]): Player[] =>
  [...players].sort((a, b) => (a.number ?? UNNUMBERED) - (b.number ?? UNNUMBERED));

const timeText = (row: { created_at?: RowTime | null }) => String(row.created_at ?? '');

/** Within one store all times have one form, ISO text or milliseconds, so their texts compare like the times. */
const compareTimes = (a: string, b: string) => (a === b ? 0 : a < b ? -1 : 1);

export const sortNewestFirst = <Row extends { created_at?: RowTime | null }>(rows: Row[]): Row[] =>
  [...rows].sort((a, b) => compareTimes(timeText(b), timeText(a)));

export const sortOldestFirst = <Row extends { created_at?: RowTime | null }>(rows: Row[]): Row[] =>
  [...rows].sort((a, b) => compareTimes(timeText(a), timeText(b)));

/** New rows that are stored together would all have one time, and come back in any order. */
export function inThisOrder<Row extends object>(rows: readonly Row[]): (Row & { created_at: string })[] {
  const firstAt = Date.now() - rows.length;
  return rows.map((row, index) => ({ ...row, created_at: new Date(firstAt + index).toISOString() }));
}

/*
 * Lays out counts for the whole match and both halves as a table that adapts to its width.
 * useRowFit measures the frame and tells whether name and figures fit on one line. If they do,
 * each row is one line with its name in front; if not, the name gets a line of its own above the
 * figures, and parts without any figures are left out.
 */
import { Fragment, type ReactNode } from 'react';
import { useRowFit } from '../core/controls/useRowFit';
import { cx } from '../core/cx';
import { useLang } from '../core/texts/lang';
import type { StatRow } from '../model/stats/statCells';
import { CountWithRate } from './CountWithRate';

interface StatTableProps {
  title: string;
  rows: readonly StatRow[];
  /** Over the names, the match and both halves. */
  heads: readonly [name: string, match: string, firstHalf: string, secondHalf: string];
  /** What the eye shall find first. */
  isHighlighted?: (row: StatRow) => boolean;
  /** Stands in place of the rows when there are none. */
  empty?: ReactNode;
}

/**
 * These are the keys into a row's figures, and their order must match heads after its first entry,
 * since the headings are found by position.
 */
const PARTS = ['match', 'h1', 'h2'] as const;

/** Figures of the match and of each half, on cards and on paper. In a narrow place they stand below their name. */
export function StatTable({ title, rows, heads, isHighlighted, empty }: StatTableProps) {
  const { lang } = useLang();
  const { frame, fit } = useRowFit();
  const isInLine = fit === 'line';
  // On one line all three parts stay. In a narrow place a part needs at least one row with a total
  // above 0, which saves a column, for instance before the second half has figures.
  const parts = PARTS.filter((part) => isInLine || rows.some((row) => row[part].total > 0));
  return (
    <div ref={frame} className="min-w-0 overflow-x-auto">
      <h4 className="font-semibold text-xs">{title}</h4>
      {rows.length === 0 ? (
        <p className="py-3 text-muted-foreground text-xs">{empty}</p>
      ) : (
        <table
          aria-label={title}
          className={cx(
            'w-full border-separate border-spacing-0 text-xs',
            !isInLine && '[&_.inline-grid]:grid-cols-[3ch_4.5ch_5ch]',
          )}
        >
          <thead>
            <tr className="text-2xs text-muted-foreground *:whitespace-nowrap *:px-1.5 *:py-1 *:font-medium">
              {isInLine && (
                <th scope="col" className="text-start">
                  {heads[0]}
                </th>
              )}
              {parts.map((part) => (
                <th key={part} scope="col" className="text-end">
                  {heads[PARTS.indexOf(part) + 1]}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.map((row) => {
              // The same look goes on both lines of a narrow row, so that a highlight covers the
              // name as well as its figures.
              const look = isHighlighted?.(row) ? 'bg-[#ffff00] font-semibold text-black' : 'font-normal';
              // The header cell is built once and placed in one of two spots: in front of the
              // figures, or alone in a line where it spans the shown parts. The headings are
              // looked up through PARTS for a similar reason: if h1 is left out, h2 still has
              // index 2 and takes heads[3], not the head of the first half.
              const name = (
                <th
                  scope="row"
                  colSpan={isInLine ? 1 : parts.length}
                  className="border-t text-start [font-weight:inherit] leading-4"
                >
                  {row.label[lang]}
                </th>
              );
              return (
                <Fragment key={row.key}>
                  {!isInLine && <tr className={cx('*:px-1.5 *:pt-[3px]', look)}>{name}</tr>}
                  <tr className={cx('*:px-1.5 *:py-[3px]', look)}>
                    {isInLine && name}
                    {parts.map((part) => (
                      <td key={part} className={cx('text-end', isInLine && 'border-t')}>
                        <CountWithRate stats={row[part]} />
                      </td>
                    ))}
                  </tr>
                </Fragment>
              );
            })}
          </tbody>
        </table>
      )}
    </div>
  );
}

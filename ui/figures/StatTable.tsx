import type { ReactNode } from 'react';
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

const PARTS = ['match', 'h1', 'h2'] as const;

/** Figures of the match and of each half, on cards and on paper. A narrow place scrolls it sideways. */
export function StatTable({ title, rows, heads, isHighlighted, empty }: StatTableProps) {
  const { lang } = useLang();
  return (
    <div className="min-w-0">
      <h4 className="font-semibold text-xs">{title}</h4>
      {rows.length === 0 ? (
        <p className="py-3 text-muted-foreground text-xs">{empty}</p>
      ) : (
        <div className="overflow-x-auto">
          <table aria-label={title} className="w-full border-separate border-spacing-0 text-xs">
            <thead>
              <tr className="text-2xs text-muted-foreground *:whitespace-nowrap *:px-1.5 *:py-1 *:font-medium">
                {heads.map((head, index) => (
                  <th key={head} scope="col" className={index === 0 ? 'text-start' : 'text-end'}>
                    {head}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {rows.map((row) => (
                <tr
                  key={row.key}
                  className={cx(
                    '*:border-t *:px-1.5 *:py-[3px]',
                    isHighlighted?.(row) ? 'bg-[#ffff00] font-semibold text-black' : 'font-normal',
                  )}
                >
                  <th scope="row" className="text-start [font-weight:inherit] leading-4">
                    {row.label[lang]}
                  </th>
                  {PARTS.map((part) => (
                    <td key={part} className="text-end">
                      <CountWithRate stats={row[part]} />
                    </td>
                  ))}
                </tr>
              ))}
            </tbody>
          </table>
        </div>
      )}
    </div>
  );
}

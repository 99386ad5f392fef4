import type { CSSProperties, ReactNode } from 'react';
import { cx } from '../../core/cx';

interface MatrixCell {
  content: ReactNode;
  className?: string;
  style?: CSSProperties;
}

export interface MatrixRow {
  key: string;
  head: ReactNode;
  cells: readonly MatrixCell[];
  sum: ReactNode;
}

interface MatrixTableProps {
  label: string;
  corner?: ReactNode;
  columns: readonly { key: string; title: ReactNode; hint?: string }[];
  rows: readonly MatrixRow[];
  /** Heads the last column. */
  sumTitle?: string;
}

/** A wide table with a total at the end of each row. Its first column stays in sight. */
export function MatrixTable({ label, corner, columns, rows, sumTitle = 'Σ' }: MatrixTableProps) {
  return (
    <div className="-mx-2 overflow-x-auto">
      <table aria-label={label} className="w-full border-separate border-spacing-0">
        <thead className="text-2xs text-muted-foreground">
          <tr className="*:h-7 *:border-b *:px-2 *:font-normal">
            <th scope="col" className="sticky start-0 z-1 bg-card text-start">
              {corner}
            </th>
            {columns.map(({ key, title, hint }) => (
              <th key={key} scope="col" title={hint} className="min-w-8.5 whitespace-nowrap">
                {title}
              </th>
            ))}
            <th scope="col">{sumTitle}</th>
          </tr>
        </thead>
        <tbody>
          {rows.map(({ key, head, cells, sum }) => (
            <tr key={key} className="*:h-7 *:border-b *:px-2 last:*:border-b-0">
              <th
                scope="row"
                className="sticky start-0 z-1 max-w-50 whitespace-nowrap bg-card text-start font-normal"
              >
                {head}
              </th>
              {cells.map(({ content, className, style }, column) => (
                <td
                  key={columns[column]!.key}
                  className={cx('text-center tabular-nums', className)}
                  style={style}
                >
                  {content}
                </td>
              ))}
              <td className="text-center font-semibold tabular-nums">{sum}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

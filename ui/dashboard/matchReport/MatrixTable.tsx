/*
 * Adapts rows of ready-made cells to the general Table by adding a head column in front and a sum
 * column at the end. It adds up nothing itself: sums and totals arrive finished from the caller.
 * The two added columns have keys beginning with "=", which keeps them apart from ordinary ids and
 * type names.
 */
import type { CSSProperties, ReactNode } from 'react';
import { Table } from '../../core/controls/Table';

interface MatrixCell {
  content: ReactNode;
  className?: string;
  style?: CSSProperties;
}

export interface MatrixRow {
  key: string;
  head: ReactNode;
  /**
   * One cell per column and in the same order, since a cell is found by its place and not by a
   * key. A row with fewer cells than columns would throw.
   */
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

/** A wide table with a total at the end of each row. */
export function MatrixTable({ label, corner, columns, rows, sumTitle = 'Σ' }: MatrixTableProps) {
  return (
    <Table
      label={label}
      className="-mx-2 rounded-none border-0 [&_:is(td,th)]:px-2 [&_td]:h-7 [&_td]:py-0"
      rows={rows}
      rowKey={({ key }) => key}
      columns={[
        { key: '=head', title: corner, cell: ({ head }) => head },
        ...columns.map(({ key, title, hint }, place) => ({
          key,
          title: <span title={hint}>{title}</span>,
          align: 'center' as const,
          // The class needs a span to sit on, which is made only where there is content. An empty
          // string is returned as it is.
          cell({ cells }: MatrixRow) {
            const { content, className } = cells[place]!;
            return content && className ? <span className={className}>{content}</span> : content;
          },
          style: ({ cells }: MatrixRow) => cells[place]!.style,
        })),
        {
          key: '=sum',
          title: sumTitle,
          align: 'center',
          // An empty string stays empty instead of becoming an empty bold element.
          cell: ({ sum }) => sum && <b className="font-semibold">{sum}</b>,
        },
      ]}
    />
  );
}

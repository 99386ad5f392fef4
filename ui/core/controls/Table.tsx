import type { ComponentProps, KeyboardEvent, ReactNode } from 'react';
import { cx } from '../cx';

export interface Column<Row> {
  key: string;
  title: ReactNode;
  cell: (row: Row) => ReactNode;
  /** "end" for numbers. */
  align?: 'start' | 'center' | 'end';
  /** A CSS width, such as "6rem". */
  width?: string;
}

interface TableProps<Row> extends ComponentProps<'div'> {
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  rowKey: (row: Row) => string;
  onRowClick?: (row: Row) => void;
  selectedKey?: string | null;
  /** Stands in place of the rows when there are none. */
  empty?: ReactNode;
  /** The accessible name. */
  label: string;
}

const ALIGN = { start: 'text-start', center: 'text-center', end: 'text-end tabular-nums' };

export function Table<Row>({
  columns,
  rows,
  rowKey,
  onRowClick,
  selectedKey,
  empty,
  label,
  className,
  ...props
}: TableProps<Row>) {
  const pressRow = (event: KeyboardEvent<HTMLTableRowElement>, row: Row) => {
    const onTheRowItself = event.target === event.currentTarget;
    if (!onTheRowItself || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    onRowClick?.(row);
  };
  return (
    <div {...props} className={cx('min-h-0 overflow-auto rounded-lg border bg-card', className)}>
      <table aria-label={label} className="w-full border-separate border-spacing-0 text-sm">
        <thead className="sticky top-0 z-10 bg-card">
          <tr>
            {columns.map((column) => (
              <th
                key={column.key}
                scope="col"
                style={{ width: column.width }}
                className={cx(
                  'h-8 whitespace-nowrap border-b px-3 font-medium text-muted-foreground text-xs',
                  ALIGN[column.align ?? 'start'],
                )}
              >
                {column.title}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            <tr
              key={rowKey(row)}
              tabIndex={onRowClick ? 0 : undefined}
              onClick={onRowClick && (() => onRowClick(row))}
              onKeyDown={onRowClick && ((event) => pressRow(event, row))}
              aria-selected={selectedKey === rowKey(row) || undefined}
              className={cx(
                'group focus-visible:-outline-offset-2 aria-selected:bg-primary/12',
                onRowClick && 'hover:bg-foreground/4',
              )}
            >
              {columns.map((column) => (
                <td
                  key={column.key}
                  className={cx(
                    'h-9 border-b px-3 py-1 group-last:border-b-0',
                    ALIGN[column.align ?? 'start'],
                  )}
                >
                  {column.cell(row)}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      {rows.length === 0 && empty}
    </div>
  );
}

/*
 * Draws rows of data in the layout that `useRowFit` reports for the frame. "line" gives each row
 * one table row, "split" puts its head columns in a row above its figures, and "text" hands heads
 * and figures to `RowsAsText`. All three draw cells through the same column functions, and the
 * caller holds the selection.
 */
import { type ComponentProps, type CSSProperties, Fragment, type KeyboardEvent, type ReactNode } from 'react';
import { cx } from '../cx';
import { isBlank, RowsAsText } from './RowsAsText';
import { useRowFit } from './useRowFit';

export interface Column<Row> {
  key: string;
  title: ReactNode;
  cell: (row: Row) => ReactNode;
  /** "end" for numbers. */
  align?: 'start' | 'center' | 'end';
  /** A CSS width, such as "6rem". */
  width?: string;
  /** Tells it of a cell that is drawn as a dash. */
  isBlank?: (row: Row) => boolean;
  /** A ground that says something about the figure. */
  style?: (row: Row) => CSSProperties | undefined;
  /** Says whose row it is, and stands above the figures where the row is too wide. The first column does in any case. */
  isHead?: boolean;
}

interface TableProps<Row> extends ComponentProps<'div'> {
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  /**
   * Must be unique among the rows: React tells them apart by it, and the text layout finds the
   * pressed row by it.
   */
  rowKey: (row: Row) => string;
  onRowClick?: (row: Row) => void;
  selectedKey?: string | null;
  /** Stands in place of the rows when there are none. */
  empty?: ReactNode;
  /** The accessible name. */
  label: string;
}

/**
 * Digits of equal width keep figures in line from row to row.
 */
const ALIGN = { start: 'text-start', center: 'text-center tabular-nums', end: 'text-end tabular-nums' };

/** Important, as reports narrow the cells of their tables in ways of their own. */
const SPLIT_CELL = 'px-1!';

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
  // Key presses bubble up from controls inside the cells; without the check of the target, Enter
  // on a button there would press the row too. Preventing the default keeps Space from scrolling.
  const pressRow = (event: KeyboardEvent<HTMLTableRowElement>, row: Row) => {
    const onTheRowItself = event.target === event.currentTarget;
    if (!onTheRowItself || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    onRowClick?.(row);
  };
  const { frame, fit } = useRowFit();
  // With the columns name, team (`isHead`) and goals, the heads are name and team, and goals is
  // the only figure.
  const heads = columns.filter(({ isHead }, index) => isHead || index === 0);
  const figures = columns.filter((column) => !heads.includes(column));
  // A column's own `isBlank` goes before the general test of what its cell draws. With no rows
  // `every` is true, so each figure then counts as blank.
  const saysNothing = (column: Column<Row>) =>
    rows.every((row) => (column.isBlank ? column.isBlank(row) : isBlank(column.cell(row))));
  // Only the split layout leaves out blank figures, to save width; the line layout shows every
  // column, heads included.
  const shown = fit === 'split' ? figures.filter((column) => !saysNothing(column)) : columns;
  const headOf = (row: Row) => (
    <div className="flex items-center gap-2">
      {heads.map(({ key, cell }) => (
        <div key={key} className="min-w-0 last:flex-1">
          {cell(row)}
        </div>
      ))}
    </div>
  );
  // Both table rows of a split row get these, so either can be clicked and both are marked as
  // selected. Undefined leaves the attribute out.
  const rowProps = (row: Row) => ({
    onClick: onRowClick && (() => onRowClick(row)),
    'aria-selected': selectedKey === rowKey(row) || undefined,
    className: cx(
      'group focus-visible:-outline-offset-2 aria-selected:bg-primary/12',
      onRowClick && 'hover:bg-foreground/4',
    ),
  });
  // Kept apart from `rowProps` so that a row is a single tab stop: in the split layout only its
  // head row takes these. Without `onRowClick` it is none.
  const keyProps = (row: Row) => ({
    tabIndex: onRowClick ? 0 : undefined,
    onKeyDown: onRowClick && ((event: KeyboardEvent<HTMLTableRowElement>) => pressRow(event, row)),
  });
  // Column widths apply in the line layout alone. `empty` follows whichever layout is drawn, so a
  // table keeps its header row element above it.
  return (
    <div {...props} ref={frame} className={cx('min-h-0 overflow-auto rounded-lg border bg-card', className)}>
      {fit === 'text' ? (
        <RowsAsText
          label={label}
          selectedKey={selectedKey}
          onPress={
            onRowClick &&
            ((key) => {
              // `RowsAsText` reports only a key; one that matches no current row does nothing.
              const pressed = rows.find((row) => rowKey(row) === key);
              if (pressed) onRowClick(pressed);
            })
          }
          rows={rows.map((row) => ({
            key: rowKey(row),
            head: headOf(row),
            figures: figures.map(({ key, title, cell, style }) => ({
              key,
              title,
              value: cell(row),
              style: style?.(row),
            })),
          }))}
        />
      ) : (
        <table
          aria-label={label}
          className={cx(
            'w-full border-separate border-spacing-0 text-sm',
            fit === 'split' && '[&_.inline-grid]:grid-cols-[3ch_4.5ch_5ch]',
          )}
        >
          <thead className="sticky top-0 z-10 bg-card">
            <tr>
              {shown.map((column) => (
                <th
                  key={column.key}
                  scope="col"
                  style={{ width: fit === 'line' ? column.width : undefined }}
                  className={cx(
                    'h-8 border-b px-3 font-medium text-muted-foreground text-xs',
                    fit === 'line' ? 'whitespace-nowrap' : SPLIT_CELL,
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
              <Fragment key={rowKey(row)}>
                {fit === 'split' && (
                  <tr {...rowProps(row)} {...keyProps(row)}>
                    <th colSpan={shown.length} className="h-8 px-1 pt-1.5 text-start font-normal">
                      {headOf(row)}
                    </th>
                  </tr>
                )}
                <tr {...rowProps(row)} {...(fit === 'line' && keyProps(row))}>
                  {shown.map((column) => (
                    <td
                      key={column.key}
                      style={column.style?.(row)}
                      className={cx(
                        'h-9 border-b px-3 py-1 group-last:border-b-0',
                        fit === 'split' && ['h-7', SPLIT_CELL],
                        ALIGN[column.align ?? 'start'],
                      )}
                    >
                      {column.cell(row)}
                    </td>
                  ))}
                </tr>
              </Fragment>
            ))}
          </tbody>
        </table>
      )}
      {rows.length === 0 && empty}
    </div>
  );
}

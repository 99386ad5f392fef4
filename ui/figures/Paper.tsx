import type { ReactNode } from 'react';
import { BrandLogo } from '../core/controls/brand';
import { cx } from '../core/cx';
import { BrandLabel } from './reportBlocks';

interface PaperSheetProps {
  /** At the start of the head line: the brand, or whom the sheet is about. */
  start: ReactNode;
  title: string;
  /** Below the title. Each part keeps its own direction. */
  about: readonly string[];
  /** At the end of the head line. */
  end?: ReactNode;
  /** Marks the sheet for exports. */
  mark: Readonly<Record<`data-${string}`, string>>;
  children: ReactNode;
}

/** A sheet that looks printed: white in both themes. */
export function PaperSheet({ start, title, about, end, mark, children }: PaperSheetProps) {
  return (
    <section {...mark} className="paper rounded-lg p-4">
      <header className="mb-3 grid grid-cols-[minmax(0,1fr)_minmax(0,auto)_minmax(0,1fr)] items-center gap-4 border-b pb-2 max-sm:grid-cols-1 max-sm:gap-1.5 max-sm:*:text-start">
        <div className="min-w-0">{start}</div>
        <span className="min-w-0 text-center">
          <h3 className="font-semibold text-base">{title}</h3>
          <p className="text-balance text-2xs text-muted-foreground">
            {about.map((part, index) => (
              <span key={part}>
                {index > 0 && ' · '}
                <bdi>{part}</bdi>
              </span>
            ))}
          </p>
        </span>
        <div className="min-w-0 text-end">{end}</div>
      </header>
      <div className="grid gap-4">{children}</div>
    </section>
  );
}

/** The brand with what kind of document it is, in English everywhere. */
export const PaperBrand = ({ caption }: { caption: string }) => (
  <span className="inline-flex items-center gap-2 text-start">
    <BrandLogo size="sm" />
    <span className="grid">
      <BrandLabel size="md" />
      <span lang="en" className="text-2xs text-muted-foreground">
        {caption}
      </span>
    </span>
  </span>
);

interface PaperColumn<Row> {
  title: string;
  cell: (row: Row) => ReactNode;
  /** What the eye shall find first. */
  highlight?: boolean;
}

interface PaperTableProps<Row> {
  title: string;
  /** The first column names the row. */
  columns: readonly PaperColumn<Row>[];
  rows: readonly Row[];
  rowKey: (row: Row) => string;
  isHighlighted?: (row: Row) => boolean;
}

const HIGHLIGHT = 'bg-[#ffff00] border-[#f0e000] font-semibold text-black';

export function PaperTable<Row>({
  title,
  columns,
  rows,
  rowKey,
  isHighlighted = () => false,
}: PaperTableProps<Row>) {
  return (
    <div className="min-w-0">
      <PaperHeading>{title}</PaperHeading>
      <table aria-label={title} className="w-full border-separate border-spacing-0 border-x border-[#c8c8c8]">
        <thead>
          <tr className="text-2xs text-muted-foreground *:border-b *:px-2 *:py-1 *:font-medium">
            {columns.map((column, index) => (
              <th key={column.title} scope="col" className={index === 0 ? 'text-start' : 'text-end'}>
                {column.title}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            <tr key={rowKey(row)} className="*:border-b *:px-2 *:py-1">
              {columns.map((column, index) => (
                <td
                  key={column.title}
                  className={cx(
                    index > 0 && 'whitespace-nowrap text-end tabular-nums',
                    (column.highlight || isHighlighted(row)) && HIGHLIGHT,
                  )}
                >
                  {index > 0 ? <bdi dir="ltr">{column.cell(row)}</bdi> : column.cell(row)}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

/** Over a part of a sheet, with how much it shows. */
export const PaperHeading = ({ children, count }: { children: ReactNode; count?: number }) => (
  <h4 className="flex justify-between gap-2 border border-[#c8c8c8] bg-[#f0f0f0] px-2 py-1 font-semibold text-xs">
    {children}
    {count !== undefined && <span className="font-normal text-muted-foreground tabular-nums">{count}</span>}
  </h4>
);

/** Goals and saves of a sheet are judged in the same two colours. */
export const SavesAndGoals = ({ saves, conceded }: { saves: number; conceded: number | null }) => (
  <bdi dir="ltr" className="tabular-nums">
    <span className="font-semibold text-success">{saves} SV</span> ·{' '}
    <span className={cx('font-semibold', !!conceded && 'text-danger-text')}>{conceded ?? '—'} GA</span>
  </bdi>
);

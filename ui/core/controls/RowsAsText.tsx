import type { CSSProperties, ReactNode } from 'react';

interface RowText {
  key: string;
  head: ReactNode;
  figures: { key: string; title: ReactNode; value: ReactNode; style?: CSSProperties }[];
}

/** A cell that says nothing. */
export const isBlank = (value: ReactNode) =>
  value == null || typeof value === 'boolean' || (typeof value === 'string' && /^[\s·—]*$/.test(value));

interface RowsAsTextProps {
  label: string;
  rows: readonly RowText[];
  /** Shown on the name, which can be pressed then. */
  onPress?: (key: string) => void;
  selectedKey?: string | null;
}

/** A table for a narrow place: each row a name, and below it what it has of figures, each with its head. */
export function RowsAsText({ label, rows, onPress, selectedKey }: RowsAsTextProps) {
  return (
    <ul aria-label={label} className="text-sm">
      {rows.map(({ key, head, figures }) => (
        <li
          key={key}
          aria-current={selectedKey === key || undefined}
          className="border-b px-3 py-1.5 last:border-b-0 aria-[current]:bg-primary/12"
        >
          {onPress ? (
            <button type="button" onClick={() => onPress(key)} className="block min-h-8 w-full text-start">
              {head}
            </button>
          ) : (
            head
          )}
          {/* Parts of figures that stand below each other in a table stand close here. */}
          <dl className="flex flex-wrap gap-x-3.5 gap-y-0.5 ps-6.5 [&_.inline-grid]:inline-flex [&_.inline-grid]:gap-1">
            {figures
              .filter(({ value }) => !isBlank(value))
              .map((figure) => (
                <div key={figure.key} className="flex items-baseline gap-1 has-data-blank:hidden">
                  <dt className="text-muted-foreground text-xs">{figure.title}</dt>
                  <dd style={figure.style} className="rounded-sm px-0.5 tabular-nums">
                    {figure.value}
                  </dd>
                </div>
              ))}
          </dl>
        </li>
      ))}
    </ul>
  );
}

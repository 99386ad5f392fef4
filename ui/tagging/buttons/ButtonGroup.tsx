import type { ComponentProps, CSSProperties, ReactNode } from 'react';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import { translateLabel } from '../../model/uiLabels';

interface ButtonGroupProps extends ComponentProps<'section'> {
  /** Without one the buttons stand for themselves. */
  name: string;
  color: string;
  /** Of the buttons inside. */
  count: number;
  columns: number;
  /** How many such columns the whole board is wide. */
  boardColumns?: number;
  /** Stands at the end of the heading. */
  end?: ReactNode;
}

export const rowsOf = (count: number, columns: number) => Math.max(1, Math.ceil(count / columns));

/** Its least height keeps a caption of two lines readable; below that the board scrolls. */
const ROW_PX = { least: 25, most: 96 };
const HEADING = '[--heading:17px] short:[--heading:16px]';

/** All rows of a board share its free height: a button grows to three quarters of its width. */
function roomOf(rows: number, boardColumns: number): CSSProperties {
  const least = `calc(${rows * ROW_PX.least}px + var(--heading))`;
  const most = `calc(${rows} * min(${ROW_PX.most}px, 75cqw / ${boardColumns}) + var(--heading))`;
  return { flex: `${rows} 0 ${least}`, minHeight: least, maxHeight: most };
}

interface GroupsBesideProps {
  /** Of the tallest group. */
  rows: number;
  boardColumns: number;
  children: ReactNode[];
}

export const GroupsBeside = ({ rows, boardColumns, children }: GroupsBesideProps) => (
  <div className={cx('flex gap-3', HEADING)} style={roomOf(rows, boardColumns)}>
    {children.map((group, index) => (
      <div key={index} className="flex min-w-0 flex-1 flex-col">
        {group}
      </div>
    ))}
  </div>
);

/** Buttons under the name of their group. */
export function ButtonGroup({
  name,
  color,
  count,
  columns,
  boardColumns = columns,
  end,
  className,
  children,
  ...props
}: ButtonGroupProps) {
  const { lang } = useLang();
  const rows = rowsOf(count, columns);
  return (
    <section
      {...props}
      style={roomOf(rows, boardColumns)}
      className={cx('flex min-w-0 flex-col gap-0.5', name ? HEADING : '[--heading:0px]', className)}
    >
      {name && (
        <h4
          // Arabic letters would reach down to the numbers on the buttons below.
          className="flex h-[15px] short:h-[14px] shrink-0 items-center gap-1.5 font-semibold text-2xs rtl:-translate-y-[3px]"
          // Some colours alone are hard to read on one of the themes.
          style={{ color: `color-mix(in oklab, ${color} 55%, hsl(var(--foreground)))` }}
        >
          <span aria-hidden className="size-1.5 shrink-0 rounded-full" style={{ background: color }} />
          <span className="overflow-x-clip text-ellipsis whitespace-nowrap leading-[15px]">
            {translateLabel(name, lang)}
          </span>
          {end}
        </h4>
      )}
      <div
        className="grid min-h-0 flex-1 auto-rows-[minmax(0,1fr)] gap-1 @min-[34rem]:gap-1.5"
        style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}
      >
        {children}
      </div>
    </section>
  );
}

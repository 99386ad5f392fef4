/*
 * Draws a column chart out of plain elements, one button per player, with a dashed line at the
 * average. Columns, their counts and the line all get their position from heightOf, so they share
 * one scale. The shirt numbers below run through the same rows with the same widths and gaps,
 * which keeps each number under its column.
 */
import { Hint } from '../core/controls/Hint';
import { cx } from '../core/cx';
import type { TeamVolumeRow } from '../model/stats/challenges';

interface VolumeColumnsProps {
  /**
   * The order of the rows is the order of the columns from the start of the line; nothing is
   * sorted here.
   */
  rows: readonly TeamVolumeRow[];
  average: number;
  onSelectPlayer?: (playerId: string) => void;
}

/** One column a player, by shirt number, and a line at the average. */
export function VolumeColumns({ rows, average, onSelectPlayer }: VolumeColumnsProps) {
  // The busiest player fills the full height. With counts of 8 and 4 and an average of 6, the
  // columns reach 100% and 50% and the line stands at 75%.
  const most = Math.max(...rows.map(({ count }) => count));
  // Percentages refer to the area below the top padding. That padding leaves room for the count
  // above the tallest column, and the layer of the average line starts below it too, as otherwise
  // the line would be measured against a greater height than the columns.
  const heightOf = (count: number) => `${(count / most) * 100}%`;
  return (
    <div>
      <div className="relative flex h-36 gap-1 border-b pt-4">
        {rows.map(({ id, number, name, count, focus }) => (
          <Hint key={id} en={`No. ${number} · ${name}: ${count}`} ar={`رقم ${number} · ${name}: ${count}`}>
            <button
              type="button"
              aria-label={`${number} ${name}: ${count}`}
              onClick={onSelectPlayer && (() => onSelectPlayer(id))}
              className={cx(
                'group/column relative h-full min-w-0 flex-1 text-2xs tabular-nums',
                !onSelectPlayer && 'cursor-default',
              )}
            >
              <span
                className={cx(
                  'absolute inset-x-0 bottom-0 mx-auto max-w-5.5 rounded-t-sm',
                  focus ? 'bg-primary' : 'bg-muted-foreground/40 group-hover/column:bg-muted-foreground/65',
                )}
                style={{ height: heightOf(count) }}
              />
              <span
                className={cx('absolute inset-x-0', focus ? 'font-semibold' : 'text-muted-foreground')}
                style={{ bottom: heightOf(count) }}
              >
                {count}
              </span>
            </button>
          </Hint>
        ))}
        <span className="pointer-events-none absolute inset-x-0 top-4 bottom-0" aria-hidden>
          <span
            className="absolute inset-x-0 border-destructive border-t-2 border-dashed"
            style={{ bottom: heightOf(average) }}
          />
        </span>
      </div>
      <div className="flex gap-1 pt-1 text-center text-2xs text-muted-foreground tabular-nums" aria-hidden>
        {rows.map(({ id, number }) => (
          <span key={id} className="min-w-0 flex-1">
            {number}
          </span>
        ))}
      </div>
    </div>
  );
}

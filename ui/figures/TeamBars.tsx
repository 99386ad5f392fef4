/*
 * Compares two teams row by row with a pair of bars and their counts. One maximum over all rows
 * and both teams sets the scale, so lengths can be compared across rows too. The counts open
 * through ClipFigure with the events behind them, while the bars are hidden from screen readers.
 */
import type { ReactNode } from 'react';
import type { MatchEvent } from '../core/data/records';
import { ClipFigure } from './ClipFigure';

export interface TeamBarRow {
  key: string;
  label: string;
  home: readonly MatchEvent[];
  away: readonly MatchEvent[];
}

/** How often each team did something: two bars a row, all on one scale. */
export function TeamBars({ rows }: { rows: readonly TeamBarRow[] }) {
  // With counts of 3 and 6 as the largest, the bars take 50% and 100%. The lower bound of 1 keeps
  // rows without events at 0 / 1, an empty bar, instead of 0 / 0.
  const most = Math.max(1, ...rows.flatMap(({ home, away }) => [home.length, away.length]));
  return (
    <div className="grid grid-cols-[minmax(5rem,10rem)_minmax(0,1fr)_auto] items-center gap-x-3 gap-y-2">
      {rows.map(({ key, label, home, away }) => (
        <div key={key} className="contents">
          <span className="truncate" title={label}>
            <bdi>{label}</bdi>
          </span>
          <span className="grid gap-0.5" aria-hidden>
            <Bar share={home.length / most} className="bg-primary" />
            <Bar share={away.length / most} className="bg-destructive" />
          </span>
          <span className="grid text-end text-2xs tabular-nums leading-[0.8125rem]">
            <ClipFigure events={home} name={label} className="text-end">
              {home.length}
            </ClipFigure>
            <ClipFigure events={away} name={label} className="text-end">
              {away.length}
            </ClipFigure>
          </span>
        </div>
      ))}
    </div>
  );
}

const Bar = ({ share, className }: { share: number; className: string }): ReactNode => (
  <span className={`block h-[7px] rounded-xs ${className}`} style={{ width: `${share * 100}%` }} />
);

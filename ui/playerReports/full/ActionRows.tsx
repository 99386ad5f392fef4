/*
 * Draws a definition list with a label at one end of each line and a count with its rate at the
 * other. Outcomes are worked out from the row's events while drawing, so callers pass events and
 * no numbers.
 */
import type { MatchEvent } from '../../core/data/records';
import { ClipFigure } from '../../figures/ClipFigure';
import { CountWithRate } from '../../figures/CountWithRate';
import { outcomeStats } from '../../model/stats/outcomes';

interface EventRow {
  /**
   * Unique among the rows, as React tells the lines apart by it.
   */
  key: string;
  label: string;
  events: readonly MatchEvent[];
}

/** One line each: how often and how well. A press shows the clips. */
export const ActionRows = ({ rows }: { rows: readonly EventRow[] }) => (
  <dl className="grid">
    {rows.map(({ key, label, events }) => (
      <div key={key} className="flex min-h-7 items-center justify-between gap-2 border-b last:border-b-0">
        <dt className="flex min-w-0" title={label}>
          <bdi className="truncate">{label}</bdi>
        </dt>
        <dd className="shrink-0">
          <ClipFigure events={events} name={label}>
            <CountWithRate stats={outcomeStats(events)} />
          </ClipFigure>
        </dd>
      </div>
    ))}
  </dl>
);

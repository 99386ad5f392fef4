/*
 * Draws a stacked column chart from the buckets of `phaseTimeline`. A phase is known by its index
 * in `series`, which gives the pieces of a column and the legend the same colour and the pieces
 * their name. The first phase lies at the bottom. Five minutes without events have no column, so
 * neighbours such as 5' and 120' can be far apart in time.
 */
import { ChartNoAxesColumn } from 'lucide-react';
import { useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { CHART_PALETTE } from '../../figures/charts/chartStyle';
import { ReportSection } from '../../figures/reportBlocks';
import { phaseTimeline } from './phaseTimeline';

/** Colours that come a second time are fainter. */
const lookOf = (series: number) => ({
  background: CHART_PALETTE[series % CHART_PALETTE.length],
  opacity: series < CHART_PALETTE.length ? 1 : 0.55,
});

/** When each phase was tagged: a column for every five minutes, from left to right in both languages. */
export function TimelineCard({ events }: { events: readonly MatchEvent[] }) {
  const { lang } = useLang();
  const pick = usePick();
  // Names depend on the language, so a change of it groups the events anew.
  const { series, buckets } = useMemo(() => phaseTimeline(events, lang), [events, lang]);
  // Has to stay below the hooks, which must run in every rendering, and above the maximum, which
  // would be -Infinity for no buckets.
  if (buckets.length === 0) return null;
  // At least 1, as a bucket exists only with an event. The fullest column is 150 pixels high; with
  // 6 as the maximum, one of 3 events gets 75.
  const most = Math.max(...buckets.map((bucket) => bucket.events.length));
  return (
    <ReportSection icon={<ChartNoAxesColumn />} title={pick('Timeline', 'خط زمني')}>
      <div dir="ltr" className="grid auto-cols-fr grid-flow-col gap-1">
        {buckets.map(({ from, events: found, parts }) => (
          <div key={from} className="flex min-w-0 flex-col items-center">
            <div className="flex h-44 w-full max-w-12 flex-col justify-end text-center text-2xs text-muted-foreground tabular-nums">
              <ClipFigure events={found} name={<bdi dir="ltr">{from}</bdi>} className="w-full">
                {found.length}
                <span
                  className="flex w-full flex-col-reverse gap-px"
                  style={{ height: 150 * (found.length / most) }}
                >
                  {parts.map((part) => (
                    <span
                      key={part.series}
                      title={`${series[part.series]}: ${part.events.length}`}
                      className="rounded-xs"
                      style={{ flexGrow: part.events.length, ...lookOf(part.series) }}
                    />
                  ))}
                </span>
              </ClipFigure>
            </div>
            <span className="mt-1 text-2xs text-muted-foreground tabular-nums">{from}</span>
          </div>
        ))}
      </div>
      <ul className="mt-2 flex flex-wrap gap-x-3 gap-y-0.5 text-2xs text-muted-foreground">
        {series.map((name, index) => (
          <li key={name} className="flex items-center gap-1.5">
            <span className="size-2 rounded-full" style={lookOf(index)} />
            <bdi>{name}</bdi>
          </li>
        ))}
      </ul>
    </ReportSection>
  );
}

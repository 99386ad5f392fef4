/*
 * Draws a two-sided bar chart that sets the counts of the home team against those of the away
 * team. teamComparisonRows turns both event lists into labelled rows, the largest count of either
 * side sets one scale, and a row then lays out count, bar, label, bar and count. The row wrappers
 * use `contents`, so their children are items of the one outer grid and line up from row to row.
 */
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { TeamName } from '../../figures/Duel';
import { ReportSection } from '../../figures/reportBlocks';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { teamComparisonRows } from '../../model/stats/teamComparison';

interface HeadToHeadSectionProps {
  homeEvents: readonly MatchEvent[];
  awayEvents: readonly MatchEvent[];
}

/** What both teams did how often, on one scale. */
export function HeadToHeadSection({ homeEvents, awayEvents }: HeadToHeadSectionProps) {
  const { lang } = useLang();
  const pick = usePick();
  const match = useNamedMatch();
  const rows = useMemo(
    () => teamComparisonRows(homeEvents, awayEvents, match.sport),
    [homeEvents, awayEvents, match.sport],
  );
  // The 1 keeps the divisor above zero when there are no rows or only zeros. Rows of 12:8 and 3:6
  // give 12, so the bars of the second row fill 25% and 50% of their columns.
  const most = Math.max(1, ...rows.flatMap(({ home, away }) => [home, away]));
  return (
    <ReportSection title={pick('Head-to-Head Comparison', 'مقارنة الفريقين')}>
      <div className="grid grid-cols-[4ch_minmax(0,1fr)_auto_minmax(0,1fr)_4ch] items-center gap-x-2 leading-6.5">
        {rows.map(({ key, label, home, away, ...own }) => (
          <div key={key} className="contents tabular-nums">
            <ClipFigure
              events={own.homeEvents}
              name={label[lang]}
              className={cx('text-start', strength(home, away))}
            >
              {home}
            </ClipFigure>
            <Bar share={home / most} className="ms-auto bg-primary" />
            <span className="px-1 text-center text-muted-foreground text-xs">{label[lang]}</span>
            <Bar share={away / most} className="me-auto bg-destructive" />
            <ClipFigure
              events={own.awayEvents}
              name={label[lang]}
              className={cx('text-end', strength(away, home))}
            >
              {away}
            </ClipFigure>
          </div>
        ))}
      </div>
      <div className="mt-2 grid grid-cols-2 gap-4">
        <TeamName name={match.homeTeam.name} />
        <span className="flex min-w-0 justify-end">
          <TeamName name={match.awayTeam.name} isAway />
        </span>
      </div>
    </ReportSection>
  );
}

/**
 * A tie counts as strong for both: 4 and 4 are both bold, while 5 against 4 mutes only the 4.
 */
const strength = (own: number, other: number) => (own >= other ? 'font-semibold' : 'text-muted-foreground');

/**
 * The share is a fraction from 0 to 1 of the column width. Anything above zero gets at least 2 px,
 * so 1 out of 300 can still be seen, while zero has no width at all.
 */
const Bar = ({ share, className }: { share: number; className: string }) => (
  <span
    aria-hidden
    className={cx('h-2 rounded-xs', className)}
    style={{ width: `${share * 100}%`, minWidth: share > 0 ? 2 : 0 }}
  />
);

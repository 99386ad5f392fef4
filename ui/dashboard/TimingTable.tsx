/*
 * Shows for each button how often it was used, how much time it took, how that splits between the
 * teams and how well it went. The sums arrive in the figures; this code translates labels, marks
 * estimated times and appends a total row. Times come either from clips set while tagging or from
 * estimates, and the heading, the sign ≈ and the note below the table tell the reader how far to
 * rely on them.
 */
import { Clock } from 'lucide-react';
import { useMemo } from 'react';
import { type Column, Table } from '../core/controls/Table';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { ClipFigure } from '../figures/ClipFigure';
import { CountWithRate } from '../figures/CountWithRate';
import { ReportSection } from '../figures/reportBlocks';
import { formatTimingDuration } from '../model/stats/eventDurations';
import type { OutcomeStats } from '../model/stats/outcomes';
import { translateCleanLabel } from '../model/uiLabels';
import type { PanelFigures } from './panelFigures';

/**
 * The total row leaves out the last two fields, so it has an empty success cell and no sign for an
 * estimate.
 */
interface TimingRow {
  key: string;
  label: string;
  events: readonly MatchEvent[];
  home: number;
  away: number;
  totalSec: number;
  avgSec: number;
  sharePct: number;
  outcome?: OutcomeStats;
  isEstimated?: boolean;
}

/**
 * Must differ from the keys of the buttons: it names the total row, makes it bold and keeps a bar
 * from being drawn in it.
 */
const TOTAL = '=total';
/**
 * Keeps a bar visible beside a far longer one. A button with no time at all gets this width too.
 */
const LEAST_BAR_PERCENT = 3;

/** How long the match was spent on what each button tags. */
export function TimingTable({ figures }: { figures: PanelFigures }) {
  const { lang } = useLang();
  const pick = usePick();
  const { all, home, away, timing, summary } = figures;
  const rows = useMemo((): TimingRow[] => {
    // A time is marked only if no part of it comes from clips: 0 s of clips in a total of 40 s
    // gets the sign, 10 s of clips in the same total does not.
    const shown = timing.map((row) => ({
      ...row,
      label: translateCleanLabel(row.label, lang),
      isEstimated: row.clipSec === 0 && row.totalSec > 0,
    }));
    // The share is set to 100 and not summed, so it holds whatever the shares above add up to.
    const total = {
      key: TOTAL,
      label: pick('Total', 'المجموع'),
      events: all,
      home: home.length,
      away: away.length,
      totalSec: summary.totalSec,
      avgSec: summary.avgSec,
      sharePct: 100,
    };
    return [...shown, total];
  }, [timing, all, home, away, summary, lang, pick]);
  // Bars are measured against the longest button, not the total. Times of 120, 60 and 1 s give
  // 100%, 50% and, lifted from 0.8%, 3%. The 1 avoids a division by zero when no button has any
  // time and gives Math.max a value when there are no rows.
  const longest = Math.max(1, ...timing.map(({ totalSec }) => totalSec));
  const title = pick('Total timing per event in match', 'إجمالي توقيت كل حدث في المباراة');
  const strong = ({ key }: TimingRow) => cx(key === TOTAL && 'font-semibold');
  // For columns of plain text. The count has its own cell below because it also opens the clips.
  const figure = (key: string, name: string, of: (row: TimingRow) => string | number): Column<TimingRow> => ({
    key,
    title: name,
    align: 'end',
    cell: (row) => <span className={cx('whitespace-nowrap', strong(row))}>{of(row)}</span>,
  });
  return (
    <ReportSection
      title={title}
      icon={<Clock />}
      extra={
        <>
          <bdi dir="ltr" className="tabular-nums">
            {summary.withClip}/{summary.totalEvents}
          </bdi>{' '}
          {pick('with clips', 'بمقطع')}
        </>
      }
    >
      <Table
        label={title}
        className="-mx-3 rounded-none border-0 [&_:is(td,th)]:px-2"
        rows={rows}
        rowKey={({ key }) => key}
        columns={[
          {
            key: 'event',
            title: pick('Event', 'الحدث'),
            width: '34%',
            // The name is cut off when too long, with the full one in the title. The bar is hidden
            // from screen readers, as the column for total time says the same in words.
            cell: (row) => (
              <span className="block max-w-48" title={row.label}>
                <bdi className={cx('block truncate', strong(row))}>{row.label}</bdi>
                {row.key !== TOTAL && (
                  <span className="mt-0.5 block h-1 overflow-hidden rounded-full bg-foreground/8" aria-hidden>
                    <span
                      className="block h-full rounded-full bg-muted-foreground"
                      style={{ width: `${Math.max(LEAST_BAR_PERCENT, (row.totalSec / longest) * 100)}%` }}
                    />
                  </span>
                )}
              </span>
            ),
          },
          {
            key: 'count',
            title: pick('Count', 'عدد'),
            align: 'end',
            // The number is the length of the very list that is handed on for the clips, in the
            // total row as well.
            cell: (row) => (
              <ClipFigure events={row.events} name={row.label} className={strong(row)}>
                {row.events.length}
              </ClipFigure>
            ),
          },
          {
            key: 'total',
            title: pick('Total time', 'إجمالي الوقت'),
            align: 'end',
            cell: (row) => (
              <span className={cx('whitespace-nowrap', strong(row))}>
                {formatTimingDuration(row.totalSec, lang)}
                {row.isEstimated && (
                  <span title={pick('Estimated', 'تقديري')} className="text-muted-foreground">
                    {' '}
                    ≈
                  </span>
                )}
              </span>
            ),
          },
          figure('avg', pick('Avg', 'متوسط'), ({ avgSec }) => formatTimingDuration(avgSec, lang)),
          figure('home', pick('Home', 'مضيف'), (row) => row.home),
          figure('away', pick('Away', 'ضيف'), (row) => row.away),
          figure('share', pick('Time %', 'حصة الوقت'), ({ sharePct }) => `${sharePct}%`),
          {
            key: 'ok',
            title: pick('OK', 'نجاح'),
            align: 'end',
            // A count that nobody judged would read as successes here.
            cell: ({ outcome }) =>
              outcome && (outcome.rate === null ? '—' : <CountWithRate stats={outcome} />),
          },
        ]}
      />
      <ClipNote withClip={summary.withClip} all={summary.totalEvents} />
    </ReportSection>
  );
}

/**
 * Three cases: 10 of 10 events with clips need no note, 4 of 10 get a quiet one with the number,
 * and 0 of 10 a warning that the times are estimates. With no events at all both numbers are 0 and
 * nothing is shown.
 */
function ClipNote({ withClip, all }: { withClip: number; all: number }) {
  const pick = usePick();
  if (withClip === all) return null;
  return withClip > 0 ? (
    <p className="mt-2 text-muted-foreground text-xs">
      {pick(
        `${withClip} events with explicit clips · rest estimated from gaps`,
        `${withClip} حدث بمقطع صريح · الباقي بتقدير فواصل زمنية`,
      )}
    </p>
  ) : (
    <p className="mt-2 text-warning text-xs">
      {pick(
        'No clip ranges set — timing is estimated from the event sequence. For precise numbers set start/end clip while tagging.',
        'لا توجد مدد مقاطع (start/end clip) — يُعرض التوقيت تقديرياً من التسلسل الزمني للأحداث. لإرقام أدق حدد نطاق المقطع أثناء التاج.',
      )}
    </p>
  );
}

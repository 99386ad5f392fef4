/*
 * Draws the report of one board from its events. DashboardPanelReport counts them once through
 * panelFigures and hands that single result to the leading figures, the tables and the footer, so
 * these blocks agree with each other. Two flags derived from it steer the layout: whether outcomes
 * are shown, and whether the timing table stays in the left column or moves below into Later.
 * Without events the counts are dropped and a notice stands beside the aside.
 */
import { ClipboardList, Layers, Users } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { ClipFigure } from '../figures/ClipFigure';
import { TeamSplit } from '../figures/Duel';
import { ExportButton } from '../figures/ExportButton';
import { HalfPeriodStats } from '../figures/HalfPeriodStats';
import {
  CollapsibleDetails,
  FactRows,
  KpiTile,
  ReportFooter,
  ReportHero,
  ReportShell,
} from '../figures/reportBlocks';
import { percentText } from '../model/format';
import { enduranceGradeLabel, teamEnduranceIndex } from '../model/ratings/endurance';
import { formatTimingDuration } from '../model/stats/eventDurations';
import type { DashboardButton } from './dashboardPanels';
import { EmptyNotice } from './EmptyPanelNotice';
import { Later } from './Later';
import { OutcomeTable } from './OutcomeTable';
import { type PanelFigures, panelFigures } from './panelFigures';
import { RecentEvents } from './RecentEvents';
import { TimingTable } from './TimingTable';
import type { PanelReportKind } from './useProReport';

interface DashboardPanelReportProps {
  kind: PanelReportKind;
  /**
   * Serves as the title of a custom board and stands in the footer of each report. Its wording
   * also has an effect: a label containing "scouting" in any letter case, or the Arabic word, adds
   * the endurance rows to the leading figures.
   */
  panelLabel: string;
  /** Those of the board. */
  events: MatchEvent[];
  /**
   * Part of the memo key of the figures: a caller that builds a new array on each render makes the
   * board count again each time.
   */
  buttons: readonly DashboardButton[];
  proReport: { isExporting: boolean; exportProReport: () => void };
  /** Other ways to save the board, beside the report. */
  exports?: ReactNode;
  /** What the figures mean for the match: beside them where there is room. */
  aside: ReactNode;
  /** Further charts of the board. */
  children?: ReactNode;
}

/** From here on a table fills the column beside what the figures mean. */
const FULL_COLUMN_ROWS = 10;

/**
 * The language codes are keys here, so that a title can be looked up by the current language. A
 * null title makes the report fall back to the board's own label.
 */
const KINDS = {
  phases: { icon: <Layers />, en: 'Game Phases', ar: 'مراحل اللعب' },
  standard: { icon: <Users />, en: 'Teams Stats', ar: 'إحصاءات الفريقين' },
  custom: { icon: <ClipboardList />, en: null, ar: null },
};

/** How much was tagged on a board, how long it took, how well it went, and what came last. */
export function DashboardPanelReport({
  kind,
  panelLabel,
  events,
  buttons,
  proReport,
  exports,
  aside,
  children,
}: DashboardPanelReportProps) {
  const { lang } = useLang();
  const pick = usePick();
  // Stands above the early return because hooks must run in the same order on each render. It
  // therefore also runs for an empty list.
  const figures = useMemo(() => panelFigures(events, buttons), [events, buttons]);
  if (events.length === 0) {
    return (
      <ReportShell>
        <EmptyNotice>
          {pick('No events tagged on this panel yet.', 'لا أحداث مسجّلة في هذه اللوحة بعد.')}
        </EmptyNotice>
        {aside}
      </ReportShell>
    );
  }
  // A phases board shows its outcomes even when no rate could be formed; the other kinds need a
  // rate that is not null. With outcomes shown, 9 outcome rows still leave room for the timing
  // table in this column, while 10 rows send it below.
  const showsOutcome = kind === 'phases' || figures.rate !== null;
  // A short table leaves its column half empty.
  const hasRoom = !showsOutcome || figures.outcomes.rows.length < FULL_COLUMN_ROWS;
  // Taking the icon out leaves just the two titles, which can then be indexed by language.
  const { icon, ...titles } = KINDS[kind];
  // Below 1200px both column wrappers are "contents": they vanish from the layout and their
  // children become items of the one-column grid. That is what lets order-last move the tables
  // behind the aside and the recent events, which sit in the other wrapper. From 1200px on the
  // wrappers are real flex columns and the source order holds again.
  return (
    <ReportShell>
      <div className="grid grid-cols-[minmax(0,1fr)] gap-3 min-[1200px]:grid-cols-[minmax(0,1fr)_26rem] min-[1600px]:grid-cols-[minmax(0,1fr)_32.5rem]">
        <div className="contents min-w-0 flex-col gap-3 min-[1200px]:flex">
          <ReportHero
            icon={icon}
            title={<bdi>{titles[lang] ?? panelLabel}</bdi>}
            right={
              <>
                {exports}
                <ExportButton busy={proReport.isExporting} onClick={proReport.exportProReport}>
                  {pick('Export pro report', 'تصدير تقرير احترافي')}
                </ExportButton>
              </>
            }
          >
            <LeadingFigures figures={figures} showsOutcome={showsOutcome}>
              {/scouting|سكوتينج/i.test(panelLabel) && <Endurance events={events} />}
            </LeadingFigures>
          </ReportHero>
          <HalfPeriodStats events={events} />
          {/* In one column the long table comes after what the figures mean. */}
          <div className="flex min-w-0 flex-1 flex-col gap-3 max-[1199px]:order-last">
            {showsOutcome && <OutcomeTable figures={figures} className={cx(!hasRoom && 'flex-1')} />}
            {hasRoom && <TimingTable figures={figures} />}
          </div>
        </div>
        <div className="contents min-w-0 flex-col gap-3 min-[1200px]:flex">
          {aside}
          <RecentEvents events={events} durations={figures.durations} />
        </div>
      </div>
      <Later>
        {!hasRoom && <TimingTable figures={figures} />}
        {children && (
          <CollapsibleDetails
            defaultOpen
            summary={pick('Maps & additional analytics', 'خرائط وتحليلات إضافية')}
          >
            {children}
          </CollapsibleDetails>
        )}
      </Later>
      <ReportFooter
        left={<bdi>{panelLabel}</bdi>}
        right={
          <>
            {pick(`${events.length} ev`, `${events.length} حدث`)} ·{' '}
            {formatTimingDuration(figures.summary.totalSec, lang)}
          </>
        }
      />
    </ReportShell>
  );
}

interface LeadingFiguresProps {
  figures: PanelFigures;
  /**
   * Handed down instead of being derived again, so that the success column here and the outcome
   * table of the report appear and vanish together.
   */
  showsOutcome: boolean;
  /** More about the teams. */
  children: ReactNode;
}

/** How much, whose, how well: one large figure each, and what belongs to it below. */
function LeadingFigures({ figures, showsOutcome, children }: LeadingFiguresProps) {
  const { lang } = useLang();
  const pick = usePick();
  // The groups are lists of events, not counts, because the clip figures need the events behind a
  // number. The rate can be null here, as a phases board shows the success column regardless.
  const { all, home, away, success, fail, homeWon, awayWon, rate, summary } = figures;
  const time = (seconds: number) => formatTimingDuration(seconds, lang);
  // A plain function that returns a tile, not a component. It takes the events so that the number
  // shown and the clips behind it come from the same list. "end" aligns the away tile to the outer
  // edge, opposite the home tile.
  const lead = (events: MatchEvent[], label: string, align?: 'end') => (
    <KpiTile
      size="lead"
      align={align}
      label={label}
      value={
        <ClipFigure events={events} name={label}>
          {events.length}
        </ClipFigure>
      }
    />
  );
  // From the sm width on, the grid makes equal columns out of however many children there are, so
  // two or three blocks need no separate classes. The note on timing below appears when the
  // summary says that some of it was estimated.
  return (
    <>
      <div className="grid gap-6 sm:auto-cols-fr sm:grid-flow-col min-[1200px]:gap-10">
        <div>
          {lead(all, pick('Events', 'أحداث'))}
          <FactRows
            rows={[
              [pick('Total timing', 'إجمالي التوقيت'), time(summary.totalSec)],
              [pick('Avg / event', 'متوسط / حدث'), time(summary.avgSec)],
              [pick('Longest', 'أطول مدة'), time(summary.longest)],
            ]}
          />
        </div>
        <div>
          <div className="flex justify-between gap-2">
            {lead(home, pick('Home', 'مضيف'))}
            {lead(away, pick('Away', 'ضيف'), 'end')}
          </div>
          <TeamSplit big home={home.length} away={away.length} className="my-2" />
          {children}
        </div>
        {showsOutcome && (
          <div>
            <KpiTile
              size="lead"
              label={pick('Success rate', 'نسبة النجاح')}
              value={<bdi dir="ltr">{percentText(rate)}</bdi>}
            />
            <FactRows
              rows={[
                [
                  pick('Total successful', 'إجمالي الأحداث الناجحة'),
                  <ClipFigure
                    key="won"
                    events={success}
                    name={pick('Total successful', 'إجمالي الأحداث الناجحة')}
                  >
                    {success.length}
                  </ClipFigure>,
                ],
                [
                  pick('Unsuccessful', 'غير ناجحة'),
                  <ClipFigure key="lost" events={fail} name={pick('Unsuccessful', 'غير ناجحة')}>
                    {fail.length}
                  </ClipFigure>,
                ],
                [
                  pick('Successful H / A', 'ناجحة مضيف / ضيف'),
                  <span key="teams">
                    <bdi>{homeWon.length}</bdi> / <bdi>{awayWon.length}</bdi>
                  </span>,
                ],
              ]}
            />
          </div>
        )}
      </div>
      {summary.estimated && (
        <p className="mt-2 text-warning text-xs">
          {pick(
            'Timing uses clip length when set; otherwise estimates the gap until the next event (max 3 minutes).',
            'التوقيت يجمع مدة المقطع عند توفرها، وإلا يُقدَّر من الفاصل حتى الحدث التالي (حد أقصى 3 دقائق).',
          )}
        </p>
      )}
    </>
  );
}

function Endurance({ events }: { events: MatchEvent[] }) {
  const { lang } = useLang();
  const pick = usePick();
  // Both teams are rated in one memo, so new events renew the two together. The result is read by
  // position: home first, then away.
  const [home, away] = useMemo(
    () => [teamEnduranceIndex(events, 'home'), teamEnduranceIndex(events, 'away')],
    [events],
  );
  // The grade is part of the row's label, after the dot, while the index is its value.
  return (
    <FactRows
      rows={[
        [`${pick('Home PEI', 'تحمل مضيف')} · ${enduranceGradeLabel(home.grade, lang)}`, home.index],
        [`${pick('Away PEI', 'تحمل ضيف')} · ${enduranceGradeLabel(away.grade, lang)}`, away.index],
      ]}
    />
  );
}

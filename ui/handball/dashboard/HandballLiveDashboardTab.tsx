/*
 * Shows a match that was tagged live, either as a report of figures, charts and texts or as the
 * coach's screen. The tab holds the two choices, view and scope; the scope goes to LiveReport and
 * to the exports, while the coach's screen gets the match data alone. LiveReport derives one
 * report from data and scope and hands parts of it to its sections, so their figures agree. Scenes
 * stands apart: it builds its clips straight from the events, with a filter of its own.
 */
import { FileText, Radio, Sheet } from 'lucide-react';
import { useMemo, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Segmented } from '../../core/controls/Segmented';
import { useLang, usePick } from '../../core/texts/lang';
import { ReportSection } from '../../figures/reportBlocks';
import { hbZoneLabel } from '../../model/handballLive/liveEvents';
import { buildHbReportClips, type HbClipFilter } from '../../model/handballLive/reportClips';
import { HandballLiveCoachView, Story } from '../coach/HandballLiveCoachView';
import { Points } from '../coach/Points';
import { ReportClips } from '../coach/ReportClips';
import {
  type ReportedMatch,
  type ReportScope,
  useLiveReport,
  useMatchStory,
  useTeamNames,
} from '../useLiveReport';
import { HbPlayersTable, HbSystemsTable } from './FigureTables';
import { Comparison, KeyFigures } from './KeyFigures';
import { AttackByAttack, HbGoalGrid, HbScoreTimelineChart, ShotMap } from './MatchPictures';
import { useLiveExports } from './useLiveExports';

/** The match that was tagged live: its report, or what the coach sees. */
export default function HandballLiveDashboardTab(shown: ReportedMatch) {
  const pick = usePick();
  const { match } = shown;
  const { homeName, awayName } = useTeamNames(match);
  // The report stays mounted in both views and is only hidden, so it goes on following the match.
  // The coach's screen is mounted when it is chosen, so any state within it starts afresh each
  // time.
  const [view, setView] = useState<'report' | 'coach'>('report');
  const [scope, setScope] = useState<ReportScope>('full');
  // Gets the same scope as the report on the screen. It is called here and not in LiveReport
  // because the export buttons stand in the header, which both views share.
  const { isSavingPdf, exportPdf, isSavingCsv, exportCsv } = useLiveExports(shown, scope);
  // A missing competition or date is filtered out before the facts are numbered, so a dot stands
  // only between two facts that are there and never at the start.
  return (
    <div className="grid grid-cols-[minmax(0,1fr)] gap-3">
      <header className="flex flex-wrap items-center gap-2">
        <div className="min-w-60 flex-1">
          <h2 className="wrap-anywhere font-semibold text-lg leading-6">
            <bdi>{homeName}</bdi> {pick('vs', 'ضد')} <bdi>{awayName}</bdi>
          </h2>
          <p className="text-muted-foreground text-xs">
            {[homeName, match.competition, match.date].filter(Boolean).map((fact, index) => (
              <span key={fact}>
                {index > 0 && ' · '}
                <bdi>{fact}</bdi>
              </span>
            ))}
          </p>
        </div>
        <Segmented
          label={pick('View', 'العرض')}
          value={view}
          onChange={setView}
          options={[
            { value: 'report', label: pick('Report', 'التقرير') },
            { value: 'coach', label: pick('Coach live', 'المدرب مباشر') },
          ]}
        />
        <Segmented
          label={pick('Scope', 'النطاق')}
          value={scope}
          onChange={setScope}
          options={[
            { value: 'full', label: pick('Full match', 'المباراة كاملة') },
            { value: 'h1', label: pick('First half', 'الشوط الأول') },
          ]}
        />
        <Button icon={<FileText />} busy={isSavingPdf} onClick={exportPdf}>
          PDF
        </Button>
        <Button icon={<Sheet />} busy={isSavingCsv} onClick={exportCsv}>
          Excel
        </Button>
      </header>
      {/* Its choices stay while the coach's screen is shown. */}
      <div hidden={view !== 'report'}>
        <LiveReport {...shown} scope={scope} />
      </div>
      {view === 'coach' && <HandballLiveCoachView {...shown} />}
    </div>
  );
}

/**
 * Widths in the twelve-column grid of LiveReport. A HALF fills the row until 1200px and then takes
 * six columns. A QUARTER fills it on a phone, shares it with one other from the sm width on, and
 * takes three columns from 1200px.
 */
const WIDE = 'col-span-full';
const HALF = 'col-span-full min-[1200px]:col-span-6';
const QUARTER = 'col-span-full sm:col-span-6 min-[1200px]:col-span-3';

/**
 * The scope is taken out, and the rest is passed on as plain match data. That rest is a new object
 * at each render, so whatever is memoized from it has to depend on its fields and not on the
 * object itself.
 */
function LiveReport({ scope, ...shown }: ReportedMatch & { scope: ReportScope }) {
  const pick = usePick();
  const { match } = shown;
  const report = useLiveReport(shown, scope);
  // The story is made from the finished report, so useLiveReport has to run first. Both get the
  // same scope, so that text and figures speak of the same part of the match.
  const story = useMatchStory(shown, report, scope);
  const names = useTeamNames(match);
  const { homeName, awayName } = names;
  // Home is our team and away the opponent. Shots are kept with the team that took them, so the
  // picture of our goalkeeper reads away.goalGrid and that of theirs reads home.goalGrid.
  const { home, away, homePlayers, awayPlayers } = report;
  // isOurGoal goes with the sections whose shots came at our goal: away.goalGrid,
  // home.byDefenseSystem and away.byAttackSystem. In the system tables it turns the tones round,
  // so that a high percentage there looks bad. The opponent's defence does without it, because the
  // goals counted there are ours.
  return (
    <div className="grid grid-cols-12 gap-3">
      <div className={WIDE}>
        <KeyFigures report={report} />
      </div>
      <ReportSection title={pick('Team comparison', 'مقارنة الفريقين')} className={HALF}>
        <Comparison report={report} {...names} />
      </ReportSection>
      <ReportSection title={pick('Score timeline', 'تطور النتيجة')} className={HALF}>
        <HbScoreTimelineChart points={report.scoreTimeline} homeLabel={homeName} awayLabel={awayName} />
      </ReportSection>
      <div className={HALF}>
        <HbPlayersTable title={pick('Our players', 'لاعبونا')} rows={homePlayers} />
      </div>
      <div className={HALF}>
        <HbPlayersTable title={pick(`${awayName} players`, `لاعبو ${awayName}`)} rows={awayPlayers} />
      </div>
      <ReportSection
        title={pick(`Our GK: where ${awayName} shot`, `حارسنا: أين سدد ${awayName}`)}
        className={QUARTER}
      >
        <HbGoalGrid grid={away.goalGrid} isOurGoal />
      </ReportSection>
      <ReportSection title={pick('Their GK: where we shot', 'حارسهم: أين سددنا')} className={QUARTER}>
        <HbGoalGrid grid={home.goalGrid} />
      </ReportSection>
      <div className={QUARTER}>
        <ShotMap
          title={pick('Our shot map', 'خريطة تسديداتنا')}
          points={home.shotPoints}
          players={homePlayers}
        />
      </div>
      <div className={QUARTER}>
        <ShotMap
          title={pick(`${awayName} shot map`, `خريطة تسديدات ${awayName}`)}
          points={away.shotPoints}
          players={awayPlayers}
          idPrefix="hb-opp"
        />
      </div>
      <div className={WIDE}>
        <AttackByAttack report={report} names={{ home: homeName, away: awayName }} />
      </div>
      <ReportSection title={pick('Key points', 'أهم النقاط')} className={HALF}>
        {report.insights.length > 0 ? (
          <Points points={report.insights} className="text-sm leading-5" />
        ) : (
          <p className="text-muted-foreground">
            {pick('No insights yet — keep tagging', 'لا ملاحظات بعد — تابع التاج')}
          </p>
        )}
      </ReportSection>
      <section className={`${HALF} rounded-lg bg-card px-4 pt-3 pb-4 ring-border not-dark:ring-1`}>
        <Story {...story} />
      </section>
      <Scenes {...shown} />
      <div className={`${HALF} grid content-start gap-3 sm:grid-cols-2`}>
        <HbSystemsTable title={pick('Our attack systems', 'أنظمة هجومنا')} rows={home.byAttackSystem} />
        <HbSystemsTable
          title={pick('Our defense (conceded)', 'دفاعنا (ما تلقّيناه)')}
          rows={home.byDefenseSystem}
          isOurGoal
        />
        <HbSystemsTable
          title={pick(`${awayName} attack`, `هجوم ${awayName}`)}
          rows={away.byAttackSystem}
          isOurGoal
        />
        <HbSystemsTable title={pick(`${awayName} defense`, `دفاع ${awayName}`)} rows={away.byDefenseSystem} />
        <Losses title={pick('Where we lose the ball', 'أين نفقد الكرة')} zones={home.lossesByZone} />
        <Losses title={pick(`Where ${awayName} loses`, `أين يفقدها ${awayName}`)} zones={away.lossesByZone} />
      </div>
      <p className={`${WIDE} flex items-center gap-1.5 text-muted-foreground text-xs`}>
        <Radio className="size-3.5" aria-hidden />
        {pick('Report updates live from Handball Live Tag', 'يتحدّث التقرير مباشرة من تاج مباشر كرة اليد')}
      </p>
    </div>
  );
}

/** Always of the whole match. */
function Scenes({ events, homePlayers, awayPlayers }: ReportedMatch) {
  const pick = usePick();
  // Kept in Scenes, so a change of filter renders only this section again and not the whole
  // report.
  const [filter, setFilter] = useState<HbClipFilter>('all');
  // With no limit, each clip that passes the filter is listed, in the order the builder gives. The
  // coach's screen differs here: it cuts its list to the latest ones and turns it round.
  const clips = useMemo(
    () => buildHbReportClips({ events, homePlayers, awayPlayers, filter, limit: Infinity }),
    [events, homePlayers, awayPlayers, filter],
  );
  const title = pick('Video clips from report', 'مقاطع الفيديو من التقرير');
  // The section has a fixed height and the list scrolls inside it, so a long match does not
  // stretch the page. Events are passed whole, whatever the filter, because ReportClips looks up
  // the event to play in them.
  return (
    <ReportSection
      title={title}
      className={`${HALF} h-105`}
      extra={
        <Segmented
          size="sm"
          label={title}
          value={filter}
          onChange={setFilter}
          options={[
            { value: 'all', label: pick('All', 'الكل') },
            { value: 'goals', label: pick('Goals', 'الأهداف') },
            { value: 'saves', label: pick('Saves', 'التصديات') },
            { value: 'turnovers', label: pick('TO', 'الفقدان') },
          ]}
        />
      }
    >
      <ReportClips clips={clips} events={events} className="-mx-2 h-full overflow-y-auto" />
    </ReportSection>
  );
}

/**
 * Shows one chip for each zone, in the order of the map. The zone's key is turned into a label
 * only here, so the same map serves both languages.
 */
function Losses({ title, zones }: { title: string; zones: ReadonlyMap<string, number> }) {
  const { lang } = useLang();
  // Comparing the size with zero gives true or false, and React prints nothing for false; a bare
  // zones.size && would print a 0 for an empty map.
  return (
    <ReportSection title={title} compact>
      {zones.size === 0 && '—'}
      <div className="flex flex-wrap gap-1.5">
        {[...zones].map(([zone, count]) => (
          <span key={zone} className="rounded-full bg-surface-3 px-2.5 py-0.5 text-xs leading-5">
            {hbZoneLabel(zone, lang === 'ar')}: <b className="font-semibold tabular-nums">{count}</b>
          </span>
        ))}
      </div>
    </ReportSection>
  );
}

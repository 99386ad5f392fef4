/*
 * Turns a match and its report into four panels: alerts, momentum bars, top scorers and the latest
 * clips. The figures come from builders in the model, memoized on their inputs, or from
 * hbTopScorers here, which Scorers runs for each team before HbScorerList draws the rows. Only
 * Alerts keeps state: it remembers the topics it has shown, so that it can mark the ones that came
 * last.
 */
import { useMemo, useState } from 'react';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import type { TeamSide } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { buildHbLiveAlerts } from '../../model/handballLive/alerts';
import type { HandballLiveReport, HbPlayerStats } from '../../model/handballLive/figures';
import { formatHbClockShort } from '../../model/handballLive/matchClock';
import { buildHbMomentum } from '../../model/handballLive/momentum';
import { buildHbReportClips } from '../../model/handballLive/reportClips';
import { type ReportedMatch, useTeamNames } from '../useLiveReport';
import { seeAlerts, topicOf } from './newAlerts';
import { ToneSign } from './Points';
import { ReportClips } from './ReportClips';

/* What the tabs of the coach's screen show. */

interface CoachTabProps extends ReportedMatch {
  report: HandballLiveReport;
}

export function Alerts({ events, homePlayers, awayPlayers, report }: CoachTabProps) {
  const { lang } = useLang();
  const pick = usePick();
  // The identity of this array is more than a matter of speed, because the check below takes a
  // different array as a sign that there is something to compare. If each render pass built a new
  // one, the check would never settle and setShown would ask for one render after another.
  const alerts = useMemo(
    () => buildHbLiveAlerts({ events, homePlayers, awayPlayers, report }),
    [events, homePlayers, awayPlayers, report],
  );
  // Keeps the alerts together with what seeAlerts made of them. React uses this initial value for
  // the first render only; there seeAlerts gets null and marks nothing as new.
  const [shown, setShown] = useState({ alerts, seen: seeAlerts(null, alerts) });
  // State set during rendering makes React run the component again before anything is painted, so
  // new alerts never appear without their mark. One extra pass is enough, as shown.alerts is then
  // the same array. The earlier seen is handed in because its marks stay when no topic was added.
  if (shown.alerts !== alerts) setShown({ alerts, seen: seeAlerts(shown.seen, alerts) });
  if (alerts.length === 0) {
    return (
      <p className="rounded-lg border border-dashed p-4 text-muted-foreground">
        {pick('Alerts appear as you tag events', 'تظهر التنبيهات مع تسجيل الأحداث')}
      </p>
    );
  }
  return (
    <ul className="text-base leading-5.5 @min-[1500px]:text-xl @min-[1500px]:leading-7">
      {alerts.map((alert) => {
        const { tone, textEn, textAr, clockSec } = alert;
        // The mark and the row's key both go by topic, not by id. "9m left; 2 of 6." and "9m left;
        // 3 of 6." from an insight have the same topic once the counts are removed, so the row
        // stays the same and is not marked as new again.
        const isNew = shown.seen.newest.includes(topicOf(alert));
        return (
          <li
            key={topicOf(alert)}
            className={cx(
              'flex min-h-9.5 items-center gap-3 border-border/70 border-b px-3 py-1.75 @min-[1500px]:min-h-12',
              isNew && 'bg-primary/12',
            )}
          >
            <ToneSign tone={tone} />
            <span className="wrap-anywhere min-w-0 flex-1">{lang === 'ar' ? textAr : textEn}</span>
            {isNew && (
              <span className="rounded-sm bg-primary/25 px-1.5 font-medium text-primary-text text-xs leading-5">
                {pick('New', 'جديد')}
              </span>
            )}
            {clockSec > 0 && (
              <time className="text-muted-foreground text-sm tabular-nums">
                {formatHbClockShort(clockSec)}
              </time>
            )}
          </li>
        );
      })}
    </ul>
  );
}

/**
 * Height in per cent of the chart. A level stretch gives 6, a stub that can still be seen; one
 * goal gives 38, two 66, three 94. Four would give 122 and are held at 100, so from there on only
 * the number above the bar tells the difference.
 */
const barHeight = (delta: number) => Math.min(100, Math.abs(delta) * 28 + (delta === 0 ? 6 : 10));

/** Our lead, two minutes after two minutes. Time runs from left to right in both languages. */
export function Momentum({ report }: Pick<CoachTabProps, 'report'>) {
  const pick = usePick();
  const buckets = useMemo(() => buildHbMomentum(report), [report]);
  // The other side's bars are striped as well as red, so the two can be told apart without seeing
  // colours. A level bucket is not below zero and therefore takes the ink of us, faded by the
  // opacity.
  const inks = {
    us: 'bg-[#2a9d62]',
    them: 'bg-[repeating-linear-gradient(135deg,#d2504a_0_5px,#b23a35_5px_8px)]',
  };
  // Bars and time labels are two separate rows that line up only because both use the same gap,
  // flex-1 and max-w-10; change them together. A label is written at each full ten minutes: t =
  // 600 gives 10′, while t = 720 leaves an empty span that holds its place. The padding above the
  // bars leaves room for the number over a bar of full height.
  return (
    <section className="@container flex h-full min-h-64 max-h-105 flex-col gap-2">
      <h3 className="font-semibold">
        {pick('Match momentum (goal diff / 2 min)', 'زخم المباراة (فارق الأهداف كل دقيقتين)')}
      </h3>
      <div
        dir="ltr"
        className="flex min-h-30 flex-1 items-end gap-1 border-muted-foreground/60 border-b pt-5"
      >
        {buckets.map(({ t, delta, home, away }) => (
          <div
            key={t}
            title={`${formatHbClockShort(t)} · ${home}:${away}`}
            className={cx(
              'relative max-w-10 flex-1 rounded-t-sm',
              delta < 0 ? inks.them : inks.us,
              delta === 0 && 'opacity-45',
            )}
            style={{ height: `${barHeight(delta)}%` }}
          >
            <span className="absolute -inset-x-1.5 -top-4.75 text-center font-semibold text-sm leading-4.5 tabular-nums">
              {/* On a phone the figures stand so close that only the colours have room to tell whose they are. */}
              <span className="@max-[500px]:hidden">{delta > 0 ? '+' : delta < 0 && '−'}</span>
              {delta !== 0 && Math.abs(delta)}
            </span>
          </div>
        ))}
      </div>
      <div dir="ltr" className="flex gap-1 text-muted-foreground text-xs tabular-nums">
        {buckets.map(({ t }) => (
          <span key={t} className="max-w-10 flex-1 whitespace-nowrap text-end">
            {t > 0 && t % 600 === 0 ? `${t / 60}′` : ''}
          </span>
        ))}
      </div>
      <p className="flex gap-5 text-sm">
        <span className="text-success">● {pick('Us', 'نحن')}</span>
        <span className="text-danger-text">● {pick('Them', 'هم')}</span>
      </p>
    </section>
  );
}

export type HbTopScorer = Pick<HbPlayerStats, 'playerId' | 'number' | 'name' | 'goals' | 'shots' | 'pct'>;

/**
 * Players with neither goals nor shots are dropped. More goals come first, and between equals more
 * shots: 5 of 9 stands above 5 of 6. Players equal in both keep the order they came in. Sorting
 * works in place, but on the array that filter has just made, so the report's own list is not
 * reordered.
 */
export const hbTopScorers = (players: readonly HbPlayerStats[], count = 8): HbTopScorer[] =>
  players
    .filter(({ goals, shots }) => goals > 0 || shots > 0)
    .sort((a, b) => b.goals - a.goals || b.shots - a.shots)
    .slice(0, count)
    .map(({ playerId, number, name, goals, shots, pct }) => ({ playerId, number, name, goals, shots, pct }));

export function Scorers({ match, report }: Pick<CoachTabProps, 'match' | 'report'>) {
  const pick = usePick();
  // Only the away name is needed, since the home team is addressed as "our" team.
  const { awayName } = useTeamNames(match);
  return (
    <div className="grid gap-5 sm:grid-cols-2">
      <HbScorerList
        title={pick('Our scorers', 'هدافونا')}
        rows={hbTopScorers(report.homePlayers)}
        side="home"
      />
      <HbScorerList
        title={pick(`${awayName} scorers`, `هدافو ${awayName}`)}
        rows={hbTopScorers(report.awayPlayers)}
        side="away"
      />
    </div>
  );
}

export function HbScorerList({
  title,
  rows,
  side,
}: {
  title: string;
  /**
   * Printed in the order given, so the caller does the sorting and cutting. An empty list shows a
   * dash.
   */
  rows: readonly HbTopScorer[];
  /**
   * Ends up only in data-side on the heading; the rows do not depend on it.
   */
  side: TeamSide;
}) {
  const pick = usePick();
  // A name that starts with # would repeat the number, so Name gets an empty text instead. It
  // stays in the row because its flex-1 pushes the figures to the far end. A player without a
  // number is shown as #?.
  return (
    <section className="min-w-0">
      <h3 className="truncate font-semibold" data-side={side}>
        {title}
      </h3>
      {rows.length === 0 && <p className="py-1.5">—</p>}
      {rows.map(({ playerId, number, name, goals, shots, pct }) => (
        <div
          key={playerId}
          className="flex items-baseline gap-2 border-border/70 border-b py-1.75 text-[0.9375rem] leading-5.5 @min-[1500px]:text-lg"
        >
          <bdi dir="ltr" className="min-w-8 text-muted-foreground tabular-nums">
            #{number || '?'}
          </bdi>
          <Name className="min-w-0 flex-1">{name.startsWith('#') ? '' : name}</Name>
          <bdi dir="ltr" className="whitespace-nowrap text-muted-foreground tabular-nums">
            <b className="font-bold text-foreground text-lg">{goals}</b> / {shots}{' '}
            <span className="inline-block min-w-12.5 text-end">({pct}%)</span>
          </bdi>
        </div>
      ))}
      <p className="mt-1.5 text-muted-foreground text-xs">{pick('Goals / shots', 'أهداف / تسديدات')}</p>
    </section>
  );
}

const SHOWN_CLIPS = 24;

/** The scene that was just played comes first. */
export function Clips({ events, homePlayers, awayPlayers }: ReportedMatch) {
  const pick = usePick();
  // The builder is asked for all clips, and the cut is made here at the end of the list: of 30
  // clips the 7th to the 30th remain, and the 30th is shown first. This relies on the builder
  // putting the oldest scene first. slice makes a copy, so reverse does not touch the builder's
  // array.
  const clips = useMemo(
    () =>
      buildHbReportClips({ events, homePlayers, awayPlayers, limit: Infinity }).slice(-SHOWN_CLIPS).reverse(),
    [events, homePlayers, awayPlayers],
  );
  return (
    <section>
      <h3 className="mb-1 font-semibold">{pick('Clips from report', 'مقاطع من التقرير')}</h3>
      <ReportClips clips={clips} events={events} className="grid gap-x-4 @min-[700px]:grid-cols-2" />
    </section>
  );
}

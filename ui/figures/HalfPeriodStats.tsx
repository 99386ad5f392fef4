/*
 * Splits the given events into halves and draws a column for each, followed by chips for how the
 * shots ended. `halfPeriodStats` does the counting, and `periods` lines up its results so that one
 * loop can draw them. A column takes one of two forms: figures with a bar below, or, where the
 * half is empty here but lies in another video, a note that names that video.
 */
import { useMemo } from 'react';
import { cx } from '../core/cx';
import type { MatchEvent, TeamSide } from '../core/data/records';
import { isolated } from '../core/texts/direction';
import { useLang, usePick } from '../core/texts/lang';
import { halfPeriodStats } from '../model/stats/halfPeriods';
import { otherVideoOfHalf } from '../model/stats/halves';
import { useMatchPart } from '../session/MatchContext';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { shownVideoLabel } from '../session/videos/videoLabels';
import { ClipFigure } from './ClipFigure';
import { CountWithRate } from './CountWithRate';
import { TEAM_FILLS } from './charts/chartStyle';
import { TeamSplit } from './Duel';
import { ReportSection } from './reportBlocks';
import { ShotOutcomeChips } from './ShotOutcomeChips';

interface HalfPeriodStatsProps {
  events: readonly MatchEvent[];
  /**
   * Makes only the large count of each half smaller.
   */
  compact?: boolean;
  /** Whose they all are: their share of the match then stands in place of that of each team. */
  ofTeam?: TeamSide;
}

/** The same events half by half, and how the shots among them ended. Nothing without events. */
export function HalfPeriodStats({ events, compact = false, ofTeam }: HalfPeriodStatsProps) {
  const pick = usePick();
  const { lang } = useLang();
  const allEvents = useMatchPart('events');
  const { videos, activeVideoId } = useVideoSource();
  // Stands before the return for no events, because hooks must run in the same order on every
  // render.
  const stats = useMemo(() => halfPeriodStats(events, allEvents), [events, allEvents]);
  if (events.length === 0) return null;
  const { home, away } = stats;
  // Extra time must stay last, since the `slice` below drops it by position when `hasExtra` is
  // false. `as const` keeps `half` as a literal for `otherVideoOfHalf`.
  const periods = [
    {
      half: '1st',
      name: pick('1st Half', 'الشوط الأول'),
      events: stats.h1,
      outcome: stats.s1,
      home: home.h1,
      away: away.h1,
    },
    {
      half: '2nd',
      name: pick('2nd Half', 'الشوط الثاني'),
      events: stats.h2,
      outcome: stats.s2,
      home: home.h2,
      away: away.h2,
    },
    {
      half: 'extra',
      name: pick('Extra Time', 'أوقات إضافية'),
      events: stats.extra,
      outcome: stats.sEt,
      home: home.et,
      away: away.et,
    },
  ] as const;
  /** A half without events, because it lies in a video that is not counted here. */
  const videoElsewhere = ({ half, events }: (typeof periods)[number]) => {
    // A half with events gives `false` here, which equals no video id, so `find` yields undefined
    // and the figures are drawn. Only an empty half is looked up among all events of the match,
    // starting from the active video.
    const otherId = events.length === 0 && otherVideoOfHalf(half, activeVideoId, allEvents);
    return videos.find(({ id }) => id === otherId);
  };
  return (
    <ReportSection
      title={pick('Half-period statistics', 'إحصائيات الأشواط')}
      extra={
        <>
          {pick('Match', 'مباراة')}: <span className="tabular-nums">{stats.sAll.total}</span>
        </>
      }
    >
      <div className="grid auto-cols-fr grid-flow-col gap-6">
        {periods.slice(0, stats.hasExtra ? 3 : 2).map((period) => {
          const elsewhere = videoElsewhere(period);
          const title = <p className="font-semibold text-muted-foreground text-xs">{period.name}</p>;
          if (elsewhere) {
            // The label goes into a plain string, where no `bdi` element can keep its direction
            // apart from the sentence around it; `isolated` has to do that.
            const label = isolated(shownVideoLabel(elsewhere.label, lang));
            return (
              <div key={period.name} className="min-w-0">
                {title}
                <p className="wrap-anywhere mt-1.5 text-muted-foreground text-xs">
                  {pick(`In the video “${label}”`, `في الفيديو «${label}»`)}
                </p>
              </div>
            );
          }
          // The rate is left out while it is null. Its `total` is replaced by `judged`: with 10
          // events of which 6 are judged, the large count says 10 and `CountWithRate` gets 6. With
          // `ofTeam` the bar is the half's share of `stats.sAll.total`, so 12 of 30 fill 40%, and
          // `Math.max` keeps a total of 0 from being divided by.
          return (
            <div key={period.name} className="min-w-0">
              {title}
              <div className="flex flex-wrap items-baseline justify-between gap-x-2">
                <ClipFigure
                  events={period.events}
                  name={period.name}
                  className={cx(
                    'font-semibold tabular-nums',
                    compact ? 'text-[1.125rem] leading-6' : 'text-[1.375rem] leading-8',
                  )}
                >
                  {period.events.length}
                </ClipFigure>
                {period.outcome.rate !== null && (
                  <CountWithRate stats={{ ...period.outcome, total: period.outcome.judged }} />
                )}
              </div>
              {ofTeam ? (
                <span className="block h-1 overflow-hidden rounded-full bg-foreground/8" aria-hidden>
                  <span
                    className="block h-full rounded-full"
                    style={{
                      width: `${(period.events.length / Math.max(1, stats.sAll.total)) * 100}%`,
                      background: TEAM_FILLS[ofTeam],
                    }}
                  />
                </span>
              ) : (
                <>
                  <TeamSplit home={period.home} away={period.away} />
                  <p className="mt-0.5 flex justify-between text-2xs text-muted-foreground tabular-nums">
                    <span>
                      {pick('home', 'مضيف')} {period.home}
                    </span>
                    <span>
                      {period.away} {pick('away', 'ضيف')}
                    </span>
                  </p>
                </>
              )}
            </div>
          );
        })}
      </div>
      <ShotOutcomeChips events={events} />
    </ReportSection>
  );
}

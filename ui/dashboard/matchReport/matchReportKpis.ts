/*
 * Turns a team's events into the few leading figures of the report. Each sport has a fixed list of
 * kinds, and each kind picks its own events; the result is counted, kinds without events are
 * dropped and the rest is cut to a maximum. The order of a list is therefore its priority, and
 * moving an entry can change which figures appear.
 */
import type { MatchEvent, Sport } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { isPassType, isPressureType, isTackleType } from '../../model/eventTypes';
import { normalizeSport } from '../../model/matchSport';
import { type OutcomeStats, outcomeStats } from '../../model/stats/outcomes';
import { keepingOf } from '../../model/stats/saves';
import { isShot } from '../../model/stats/shots';

interface KpiKind extends InBothLanguages {
  key: string;
  /** All of them succeeded: a rate would say nothing of what did not. */
  hasNoRate?: true;
  of: (events: readonly MatchEvent[]) => MatchEvent[];
}

/**
 * Keeps the events next to their statistics, so whoever shows a figure also has the events behind
 * it.
 */
export interface MatchReportKpi extends KpiKind {
  events: MatchEvent[];
  stats: OutcomeStats;
}

/**
 * Turns a test on the type name into a function that picks events from a list, the shape that a
 * kind needs.
 */
const ofTypes = (counts: (type: string) => boolean) => (events: readonly MatchEvent[]) =>
  events.filter(({ type }) => counts(type));
const ofType = (type: string) => ofTypes((other) => other === type);

/**
 * Shots are tested on the whole event and not on its type alone, so they bypass ofTypes.
 */
const SHOTS: KpiKind = { key: 'shot', en: 'Shots', ar: 'تسديدات', of: (events) => events.filter(isShot) };
const PASSES: KpiKind = { key: 'pass', en: 'Passes', ar: 'تمريرات', of: ofTypes(isPassType) };
/** As the goalkeeping sheet at the end of the report counts them. Their share of all shots stands there. */
const saves = (sport: Sport): KpiKind => ({
  key: 'save',
  en: 'Saves',
  ar: 'تصديات',
  hasNoRate: true,
  of: (events) => keepingOf(events, sport).saves,
});

/** The leading figures of a team, by how much they tell. */
export const MATCH_REPORT_KPI_KINDS: Record<'football' | 'handball', readonly KpiKind[]> = {
  football: [
    SHOTS,
    PASSES,
    { key: 'dribble', en: 'Dribbles', ar: 'مراوغات', of: ofType('dribble') },
    { key: 'tackle', en: 'Tackles', ar: 'تدخلات', of: ofTypes(isTackleType) },
    { key: 'ball-recovery', en: 'Recoveries', ar: 'استعادة', of: ofType('ball-recovery') },
    saves('football'),
    { key: 'pressure', en: 'Pressure', ar: 'ضغط', of: ofTypes(isPressureType) },
  ],
  handball: [
    SHOTS,
    PASSES,
    { key: 'breakthrough', en: 'Breakthroughs', ar: 'اختراق', of: ofType('hb-breakthrough') },
    { key: 'steal', en: 'Steals', ar: 'سرقات', of: ofType('hb-steal') },
    saves('handball'),
    { key: '2min', en: '2min', ar: 'دقيقتان', of: ofType('hb-2min') },
  ],
};

/**
 * Football has seven kinds and handball six, so only football can lose one: Pressure shows only
 * when another kind has no events.
 */
const MOST_KPIS = 6;

/** Those that the team has events for. */
export const matchReportKpis = (
  events: readonly MatchEvent[],
  sport: string | null | undefined,
): MatchReportKpi[] =>
  MATCH_REPORT_KPI_KINDS[normalizeSport(sport)]
    .map((kind) => {
      const own = kind.of(events);
      const stats = outcomeStats(own);
      // The rate is blanked on a copy. Empty kinds are removed before the cut, so they don't use
      // up one of the six places.
      return { ...kind, events: own, stats: kind.hasNoRate ? { ...stats, rate: null } : stats };
    })
    .filter((kpi) => kpi.events.length > 0)
    .slice(0, MOST_KPIS);

import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import {
  isGoalkeeperSaveType,
  isPassType,
  isPressureType,
  isShotType,
  isTackleType,
} from '../../model/eventTypes';
import { normalizeSport } from '../../model/matchSport';

interface KpiKind extends InBothLanguages {
  key: string;
  counts: (type: string) => boolean;
}

export interface MatchReportKpi extends KpiKind {
  events: MatchEvent[];
}

const is = (type: string) => (other: string) => other === type;

const SHOTS: KpiKind = { key: 'shot', en: 'Shots', ar: 'تسديدات', counts: isShotType };
const PASSES: KpiKind = { key: 'pass', en: 'Passes', ar: 'تمريرات', counts: isPassType };
const SAVES: KpiKind = {
  key: 'save',
  en: 'Saves',
  ar: 'تصديات',
  counts: (type) => isGoalkeeperSaveType(type) && type !== 'gk-conceded-goal' && type !== 'hb-gk-conceded',
};

/** The leading figures of a team, by how much they tell. */
export const MATCH_REPORT_KPI_KINDS: Record<'football' | 'handball', readonly KpiKind[]> = {
  football: [
    SHOTS,
    PASSES,
    { key: 'dribble', en: 'Dribbles', ar: 'مراوغات', counts: is('dribble') },
    { key: 'tackle', en: 'Tackles', ar: 'تدخلات', counts: isTackleType },
    { key: 'ball-recovery', en: 'Recoveries', ar: 'استعادة', counts: is('ball-recovery') },
    SAVES,
    { key: 'pressure', en: 'Pressure', ar: 'ضغط', counts: isPressureType },
  ],
  handball: [
    SHOTS,
    PASSES,
    { key: 'breakthrough', en: 'Breakthroughs', ar: 'اختراق', counts: is('hb-breakthrough') },
    { key: 'steal', en: 'Steals', ar: 'سرقات', counts: is('hb-steal') },
    SAVES,
    { key: '2min', en: '2min', ar: 'دقيقتان', counts: is('hb-2min') },
  ],
};

const MOST_KPIS = 6;

/** Those that the team has events for. */
export const matchReportKpis = (
  events: readonly MatchEvent[],
  sport: string | null | undefined,
): MatchReportKpi[] =>
  MATCH_REPORT_KPI_KINDS[normalizeSport(sport)]
    .map((kind) => ({ ...kind, events: events.filter(({ type }) => kind.counts(type)) }))
    .filter((kpi) => kpi.events.length > 0)
    .slice(0, MOST_KPIS);

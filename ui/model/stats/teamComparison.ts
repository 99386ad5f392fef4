import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { isPassType, isPressureType, isShotType, isTackleType } from '../eventTypes';
import { normalizeSport } from '../matchSport';
import { outcomeCell } from './statCells';

export interface TeamComparisonRow {
  key: string;
  label: InBothLanguages;
  home: number;
  away: number;
  homeLine: string;
  awayLine: string;
  homeEvents: MatchEvent[];
  awayEvents: MatchEvent[];
}

type Counts = (type: string) => boolean;
type Row = readonly [key: string, counts: Counts, en: string, ar: string];

const only =
  (...types: string[]): Counts =>
  (type) =>
    types.includes(type);

const FOOTBALL: readonly Row[] = [
  ['shot', isShotType, 'Shots', 'تسديدات'],
  ['pass', isPassType, 'Passes', 'تمريرات'],
  ['dribble', only('dribble'), 'Dribbles', 'مراوغات'],
  ['tackle', isTackleType, 'Tackles', 'تدخلات'],
  ['ball-recovery', only('ball-recovery'), 'Recoveries', 'استعادات'],
  ['pressure', isPressureType, 'Pressure', 'ضغط'],
];

const HANDBALL: readonly Row[] = [
  ['shot', isShotType, 'Shots', 'تسديدات'],
  ['pass', isPassType, 'Passes', 'تمريرات'],
  ['breakthrough', only('hb-breakthrough'), 'Breakthroughs', 'اختراق'],
  ['tackle', isTackleType, 'Tackles', 'تدخلات'],
  ['steal', only('hb-steal'), 'Steals', 'سرقات'],
];

/** The two teams side by side. */
export const teamComparisonRows = (
  homeEvents: readonly MatchEvent[],
  awayEvents: readonly MatchEvent[],
  sport?: string | null,
): TeamComparisonRow[] =>
  (normalizeSport(sport) === 'handball' ? HANDBALL : FOOTBALL).map(([key, counts, en, ar]) => {
    const ownHome = homeEvents.filter(({ type }) => counts(type));
    const ownAway = awayEvents.filter(({ type }) => counts(type));
    return {
      key,
      label: { en, ar },
      home: ownHome.length,
      away: ownAway.length,
      homeLine: outcomeCell(ownHome).line,
      awayLine: outcomeCell(ownAway).line,
      homeEvents: ownHome,
      awayEvents: ownAway,
    };
  });

/*
 * Builds the rows that set the events of two teams side by side. The sport selects one of two
 * fixed tables, and the test in each table row filters both teams' lists, so that the count, the
 * outcome line and the event list of a cell rest on the same events. A sport that does not
 * normalize to handball, or none at all, gets the football table.
 */
import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { isPassType, isPressureType, isTackleType } from '../eventTypes';
import { normalizeSport } from '../matchSport';
import { isShot } from './shots';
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

type Counts = (event: MatchEvent) => boolean;
type Row = readonly [key: string, counts: Counts, en: string, ar: string];

/**
 * Turns a test of the type string into one of the whole event, so that it fits the tables beside
 * isShot, which takes the event itself.
 */
const ofType =
  (test: (type: string) => boolean): Counts =>
  ({ type }) =>
    test(type);
const only = (wanted: string) => ofType((type) => type === wanted);

const FOOTBALL: readonly Row[] = [
  ['shot', isShot, 'Shots', 'تسديدات'],
  ['pass', ofType(isPassType), 'Passes', 'تمريرات'],
  ['dribble', only('dribble'), 'Dribbles', 'مراوغات'],
  ['tackle', ofType(isTackleType), 'Tackles', 'تدخلات'],
  ['ball-recovery', only('ball-recovery'), 'Recoveries', 'استعادات'],
  ['pressure', ofType(isPressureType), 'Pressure', 'ضغط'],
];

/**
 * The order here is the order of the rows. A row's key need not be an event type: 'steal' counts
 * events of type 'hb-steal'.
 */
const HANDBALL: readonly Row[] = [
  ['shot', isShot, 'Shots', 'تسديدات'],
  ['pass', ofType(isPassType), 'Passes', 'تمريرات'],
  ['breakthrough', only('hb-breakthrough'), 'Breakthroughs', 'اختراق'],
  ['tackle', ofType(isTackleType), 'Tackles', 'تدخلات'],
  ['steal', only('hb-steal'), 'Steals', 'سرقات'],
];

/** The two teams side by side. */
export const teamComparisonRows = (
  homeEvents: readonly MatchEvent[],
  awayEvents: readonly MatchEvent[],
  sport?: string | null,
): TeamComparisonRow[] =>
  (normalizeSport(sport) === 'handball' ? HANDBALL : FOOTBALL).map(([key, counts, en, ar]) => {
    const ownHome = homeEvents.filter(counts);
    const ownAway = awayEvents.filter(counts);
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

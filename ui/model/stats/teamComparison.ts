import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { outcomeCell } from './statCells';

export interface TeamComparisonRow {
  key: string;
  label: InBothLanguages;
  home: number;
  away: number;
  homeLine: string;
  awayLine: string;
}

const ROWS: readonly (readonly [types: readonly string[], en: string, ar: string])[] = [
  [['shot'], 'Shots', 'تسديدات'],
  [['pass'], 'Passes', 'تمريرات'],
  [['dribble'], 'Dribbles', 'مراوغات'],
  [['tackle'], 'Tackles', 'تدخلات'],
  [['ball-recovery'], 'Recoveries', 'استعادات'],
  [['pressure', 'ind-press'], 'Pressure', 'ضغط'],
];

/** The two teams side by side. */
export const teamComparisonRows = (
  homeEvents: readonly MatchEvent[],
  awayEvents: readonly MatchEvent[],
): TeamComparisonRow[] =>
  ROWS.map(([types, en, ar]) => {
    const cellOf = (events: readonly MatchEvent[]) =>
      outcomeCell(events.filter(({ type }) => types.includes(type)));
    const home = cellOf(homeEvents);
    const away = cellOf(awayEvents);
    return {
      key: types[0]!,
      label: { en, ar },
      home: home.total,
      away: away.total,
      homeLine: home.line,
      awayLine: away.line,
    };
  });

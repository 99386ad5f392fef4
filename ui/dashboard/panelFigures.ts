import type { MatchEvent } from '../core/data/records';
import {
  type ButtonTimingRow,
  buttonTimingRows,
  estimateEventDurations,
  panelTimingSummary,
} from '../model/stats/eventDurations';
import { outcomeClassOf, percentOrNull } from '../model/stats/outcomes';
import type { DashboardButton } from './dashboardPanels';

/** Events by how they ended: figures that count them can show their clips. */
interface JudgedEvents {
  all: MatchEvent[];
  success: MatchEvent[];
  fail: MatchEvent[];
  /** Successful ones of each team. */
  homeWon: MatchEvent[];
  awayWon: MatchEvent[];
  /** Percent of the judged ones; null when none was judged. */
  rate: number | null;
}

export interface OutcomeRow extends JudgedEvents {
  key: string;
  label: string;
}

const isOf = (team: string) => (event: MatchEvent) => event.teamId === team;

function judge(all: MatchEvent[]): JudgedEvents {
  const success = all.filter((event) => outcomeClassOf(event) === 'success');
  const fail = all.filter((event) => outcomeClassOf(event) === 'fail');
  return {
    all,
    success,
    fail,
    homeWon: success.filter(isOf('home')),
    awayWon: success.filter(isOf('away')),
    rate: percentOrNull(success.length, success.length + fail.length),
  };
}

/** The rows with a judged event, and their events together: one that two buttons made counts once there. */
function outcomeRows(rows: readonly ButtonTimingRow[]) {
  const judged = rows
    .filter(({ outcome }) => outcome.judged > 0)
    .map(({ key, label, events }): OutcomeRow => ({ key, label, ...judge(events) }));
  return { rows: judged, total: judge([...new Set(judged.flatMap(({ all }) => all))]) };
}

/** All figures of a board's report. */
export function panelFigures(events: MatchEvent[], buttons: readonly DashboardButton[]) {
  const durations = estimateEventDurations(events);
  const timing = buttonTimingRows(events, buttons, durations);
  return {
    ...judge(events),
    home: events.filter(isOf('home')),
    away: events.filter(isOf('away')),
    timing,
    summary: panelTimingSummary(events, durations),
    durations,
    outcomes: outcomeRows(timing),
  };
}

export type PanelFigures = ReturnType<typeof panelFigures>;

const RECENT_EVENTS = 24;

/** The last ones of the match, the latest first. Without a time an event has no place among them. */
export const recentEvents = (events: readonly MatchEvent[]): MatchEvent[] =>
  events
    .filter(({ timestamp }) => Number.isFinite(timestamp))
    .sort((a, b) => b.timestamp - a.timestamp)
    .slice(0, RECENT_EVENTS);

import type { ReportButton } from '../../../boards/reportButtons';
import type { MatchEvent, Player } from '../../../core/data/records';
import { eventsOfNobody, playerRows } from '../../../model/stats/byPlayer';
import type { HalfSplit } from '../../../model/stats/halves';
import { filterByOutcome, type OutcomeFilter } from '../../../model/stats/outcomeFilter';
import { type OutcomeStats, outcomeStats } from '../../../model/stats/outcomes';
import { isLocated } from '../../../model/stats/zones';

/** What a button of the board recorded. */
export interface ButtonEvents {
  button: ReportButton;
  matched: MatchEvent[];
}

interface HalfLists {
  h1: MatchEvent[];
  h2: MatchEvent[];
}

interface PlayerLine {
  /** Null for what nobody of the squad did. */
  player: Player | null;
  /** All of his, whatever the filter. */
  match: OutcomeStats;
  /** Only what passes the filter. */
  h1: OutcomeStats;
  h2: OutcomeStats;
}

export interface ActionPage extends ButtonEvents {
  /** What passes the filter; everything if nothing does. */
  view: MatchEvent[];
  /** The view, half by half. */
  split: HalfLists;
  stats: OutcomeStats;
  byPlayer: PlayerLine[];
  located: number;
  filteredCount: number;
}

/** The buttons that ask for a place and have events, those with most events first. */
export function buttonsWithEvents(
  buttons: readonly ReportButton[],
  events: readonly MatchEvent[],
): ButtonEvents[] {
  const labels = new Map(events.map((event) => [event, (event.eventLabel ?? '').toLowerCase()]));
  return buttons
    .filter(({ eventType, locationMode }) => eventType && locationMode !== 'none')
    .map((button) => {
      const label = button.label.toLowerCase();
      return {
        button,
        matched: events.filter((event) => event.type === button.eventType || labels.get(event) === label),
      };
    })
    .filter(({ matched }) => matched.length > 0)
    .sort((a, b) => b.matched.length - a.matched.length);
}

/** `halves` holds all events of the team, split once for all pages. */
export function actionPage(
  { button, matched }: ButtonEvents,
  filter: OutcomeFilter,
  players: readonly Player[],
  halves: Pick<HalfSplit<MatchEvent>, 'h1' | 'h2'>,
): ActionPage {
  const h1 = new Set(halves.h1);
  const h2 = new Set(halves.h2);
  const splitOf = (events: readonly MatchEvent[]): HalfLists => ({
    h1: events.filter((event) => h1.has(event)),
    h2: events.filter((event) => h2.has(event)),
  });
  const filtered = filterByOutcome(matched, filter);
  const passes = new Set(filtered);
  const view = filtered.length > 0 ? filtered : matched;
  const lineOf = (player: Player | null, own: readonly MatchEvent[]): PlayerLine => {
    const halvesOfHis = splitOf(own.filter((event) => passes.has(event)));
    return {
      player,
      match: outcomeStats(own),
      h1: outcomeStats(halvesOfHis.h1),
      h2: outcomeStats(halvesOfHis.h2),
    };
  };
  const others = eventsOfNobody(players, matched);
  return {
    button,
    matched,
    view,
    split: splitOf(view),
    stats: outcomeStats(matched),
    byPlayer: [
      ...playerRows(players, matched, lineOf).sort((a, b) => b.match.total - a.match.total),
      ...(others.length > 0 ? [lineOf(null, others)] : []),
    ],
    located: matched.filter(isLocated).length,
    filteredCount: filtered.length,
  };
}

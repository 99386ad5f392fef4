/*
 * Turns a player's events into a ranked list of pages, one for each report button. Buttons that
 * record no place are dropped first, then each remaining one collects its matching events, and
 * those without a located event go too. Sorting keeps the order of the buttons on a tie: with
 * located counts 3, 0, 7, 3 and a limit of 2, the 7 and the first 3 remain. Halves and outcomes
 * are computed last, for the remaining pages only.
 */
import type { ReportButton } from '../../boards/reportButtons';
import type { MatchEvent } from '../../core/data/records';
import { buttonMatcher } from '../../model/panelScope';
import { type HalfSplit, splitByHalf } from '../../model/stats/halves';
import { type OutcomeStats, outcomeStats } from '../../model/stats/outcomes';
import { isLocated } from '../../model/stats/zones';

export interface VisualActionPage {
  button: ReportButton;
  /** What the button recorded of the player. */
  matched: MatchEvent[];
  /**
   * How many of the matched events have a location; at least 1 on every page, and what the pages
   * are ranked by.
   */
  located: number;
  split: HalfSplit<MatchEvent>;
  stats: OutcomeStats;
}

/** A page for each button that recorded a place, those with most places first. */
export const visualActionPages = (
  events: readonly MatchEvent[],
  allEvents: readonly MatchEvent[],
  buttons: readonly ReportButton[],
  maxTypes: number,
): VisualActionPage[] =>
  buttons
    .filter(({ eventType, locationMode }) => eventType && locationMode !== 'none')
    .map((button) => {
      const matched = events.filter(buttonMatcher(button));
      return { button, matched, located: matched.filter(isLocated).length };
    })
    .filter(({ located }) => located > 0)
    .sort((a, b) => b.located - a.located)
    .slice(0, maxTypes)
    .map((page) => ({
      ...page,
      split: splitByHalf(page.matched, allEvents),
      stats: outcomeStats(page.matched),
    }));

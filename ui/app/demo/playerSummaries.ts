/*
 * Turns a list of events into the counts, pass accuracy and rating that the demo pages show.
 * Events are grouped by player, and each group is then rated and counted on its own. The counting
 * also works for a whole team's list.
 */
import type { MatchEvent, Player } from '../../core/data/records';
import { type PlayerRating, ratePlayer } from '../../model/ratings/playerRating';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import { percentOrNull } from '../../model/stats/outcomes';

/** The players of the demo matches played to the end: their reports say so too. */
const DEMO_MINUTES = 90;

/** The same number as in the player's report. */
export const demoRating = (events: readonly MatchEvent[], player: Player, isScouting = false): PlayerRating =>
  ratePlayer(events, player, { sport: 'football', isScouting, minutes: DEMO_MINUTES });

export interface EventSummary {
  count: number;
  passes: number;
  /** Percent. */
  accuracy: number;
  /**
   * Includes the goals, which are shots with a 'Goal' tag.
   */
  shots: number;
  goals: number;
  saves: number;
  defending: number;
}

export interface PlayerSummary extends EventSummary {
  player: Player;
  /**
   * The overall score alone, without the rest of the rating.
   */
  rating: number | null;
}

const ofType = (events: readonly MatchEvent[], ...types: string[]) =>
  events.filter(({ type }) => types.includes(type));

/** "Unsuccessful" holds the word, but does not begin with it. */
export const isDemoPassSuccess = ({ subTags }: Pick<MatchEvent, 'subTags'>) =>
  (subTags ?? []).some(
    ({ category, value }) =>
      category.toLowerCase() === 'outcome' && /\b(?:success|goal|on target|won|saved)/i.test(value),
  );

/**
 * Three events, two passes of which one succeeded and a tackle, give count 3, passes 2, accuracy
 * 50 and defending 1. Other types raise `count` only. Without passes the accuracy is 0, not null.
 */
export function summaryOf(events: readonly MatchEvent[]): EventSummary {
  const passes = ofType(events, 'pass');
  const shots = ofType(events, 'shot');
  return {
    count: events.length,
    passes: passes.length,
    accuracy: percentOrNull(passes.filter(isDemoPassSuccess).length, passes.length) ?? 0,
    shots: shots.length,
    goals: shots.filter(({ subTags }) => subTags?.some(({ value }) => value === 'Goal')).length,
    saves: ofType(events, 'gk-saved-shot', 'gk-cross-saved').length,
    defending: ofType(events, 'tackle', 'interception', 'clearance').length,
  };
}

/**
 * Gives one row per player in the given order. A player without events keeps a row with zero
 * counts, and events of players not listed are dropped.
 */
export function playerSummaries(players: readonly Player[], events: readonly MatchEvent[]): PlayerSummary[] {
  const own = eventsByPlayer(events);
  return players.map((player) => {
    const played = own.get(player.id) ?? [];
    return { player, rating: demoRating(played, player).overall, ...summaryOf(played) };
  });
}

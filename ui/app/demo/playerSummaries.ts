import type { MatchEvent, Player } from '../../core/data/records';
import { computeFairRating } from '../../model/ratings/fairRating';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import { percentOrNull } from '../../model/stats/outcomes';

/** The players of the demo matches played to the end: their reports say so too. */
export const DEMO_MINUTES = 90;

/** The same number as in the player's report. */
export const demoRating = (events: readonly MatchEvent[], { position }: Player): number =>
  computeFairRating(events, position, 'football', { minutesPlayed: DEMO_MINUTES }).overall;

export interface EventSummary {
  count: number;
  passes: number;
  /** Percent. */
  accuracy: number;
  shots: number;
  goals: number;
  saves: number;
  defending: number;
}

export interface PlayerSummary extends EventSummary {
  player: Player;
  rating: number;
}

const ofType = (events: readonly MatchEvent[], ...types: string[]) =>
  events.filter(({ type }) => types.includes(type));

/** "Unsuccessful" holds the word, but does not begin with it. */
export const isDemoPassSuccess = ({ subTags }: Pick<MatchEvent, 'subTags'>) =>
  (subTags ?? []).some(
    ({ category, value }) =>
      category.toLowerCase() === 'outcome' && /\b(?:success|goal|on target|won|saved)/i.test(value),
  );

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

export function playerSummaries(players: readonly Player[], events: readonly MatchEvent[]): PlayerSummary[] {
  const own = eventsByPlayer(events);
  return players.map((player) => {
    const played = own.get(player.id) ?? [];
    return { player, rating: demoRating(played, player), ...summaryOf(played) };
  });
}

/*
 * Works out how long a player was on the pitch and feeds that into his rating. usePlayerRating
 * calls usePlayedMinutes first, because the minutes are an input of computeFairRating, next to the
 * position and the sport of the open match. Both memos compare the event lists by identity, so a
 * caller that builds a new array on each render has everything computed again.
 */
import { useMemo } from 'react';
import type { MatchEvent, Player } from '../core/data/records';
import { computeFairRating, type FairRating } from '../model/ratings/fairRating';
import { estimateMinutesPlayed, playedMinutes } from '../model/ratings/minutesPlayed';
import { useMatchPart } from '../session/MatchContext';
import { usePlayerRecord } from '../session/playerRecord';

/** As typed in the player's report, else estimated; `scopeEvents` bring the substitutions. */
export function usePlayedMinutes(
  playerId: string,
  events: readonly MatchEvent[],
  scopeEvents: readonly MatchEvent[],
): number | null {
  const { minutesPlayed } = usePlayerRecord(playerId);
  const estimate = useMemo(
    () => estimateMinutesPlayed(playerId, events, scopeEvents),
    [playerId, events, scopeEvents],
  );
  // Typed minutes are weighed here, outside the memo, so typing a number does not repeat the
  // estimate.
  return playedMinutes(minutesPlayed, estimate);
}

/** How good a player was, for the minutes that he played. */
export function usePlayerRating(
  { id, position }: Pick<Player, 'id' | 'position'>,
  events: readonly MatchEvent[],
  scopeEvents: readonly MatchEvent[],
): { rating: FairRating; minutes: number | null } {
  const { sport } = useMatchPart('match');
  const minutes = usePlayedMinutes(id, events, scopeEvents);
  const rating = useMemo(
    () => computeFairRating(events, position, sport, { minutesPlayed: minutes }),
    [events, position, sport, minutes],
  );
  return { rating, minutes };
}

import { useMemo } from 'react';
import type { MatchEvent, Player } from '../core/data/records';
import { computeFairRating, type FairRating } from '../model/ratings/fairRating';
import { estimateMinutesPlayed, playedMinutes } from '../model/ratings/minutesPlayed';
import { useMatchPart } from '../session/MatchContext';
import { usePlayerRecord } from '../session/playerRecord';

interface RatedPlayer {
  rating: FairRating;
  minutes: number | null;
  /** Empty when there is none. */
  photoUrl: string;
}

/** How good a player was, for the minutes that were typed in his report; `scopeEvents` bring the substitutions. */
export function usePlayerRating(
  { id, position }: Pick<Player, 'id' | 'position'>,
  events: readonly MatchEvent[],
  scopeEvents: readonly MatchEvent[],
): RatedPlayer {
  const { sport } = useMatchPart('match');
  const { photoUrl, minutesPlayed: typed } = usePlayerRecord(id);
  return useMemo(() => {
    const minutes = playedMinutes(typed, estimateMinutesPlayed(id, events, scopeEvents));
    return {
      rating: computeFairRating(events, position, sport, { minutesPlayed: minutes }),
      minutes,
      photoUrl,
    };
  }, [id, position, events, scopeEvents, sport, typed, photoUrl]);
}

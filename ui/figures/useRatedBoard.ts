import type { MatchEvent } from '../core/data/records';
import { minutesInMatch, type PlayedMinutes } from '../model/ratings/minutesPlayed';
import { type RatedBoard, ratedBoard } from '../model/ratings/playerRating';
import { useMatchPart } from '../session/MatchContext';
import { useTypedMinutes } from '../session/playerRecord';
import { useKeptMatch } from './useKeptMatch';

/** How long each player was on the pitch in what the figures count: as typed on this device, else as tagged. */
export function usePlayedMinutes(): PlayedMinutes {
  const events = useMatchPart('filteredEvents');
  const allEvents = useMatchPart('events');
  const { sport } = useMatchPart('match');
  return minutesInMatch(events, { sport, allEvents, typedOf: useTypedMinutes() });
}

/** The ratings of a board's players: the same ones wherever its events are shown. */
export function useRatedBoard(events: readonly MatchEvent[], isScouting = false): RatedBoard {
  const kept = useKeptMatch();
  const played = usePlayedMinutes();
  return ratedBoard(events, { ...kept, isScouting, ...played });
}

import { useMemo } from 'react';
import { useMatchPart } from '../session/MatchContext';

/** The open match, as the figures of its goalkeepers need it. */
export function useKeptMatch() {
  const match = useMatchPart('match');
  const allPlayers = useMatchPart('allPlayers');
  const allEvents = useMatchPart('events');
  const countedEvents = useMatchPart('filteredEvents');
  return useMemo(
    () => ({ match, allPlayers, allEvents, countedEvents }),
    [match, allPlayers, allEvents, countedEvents],
  );
}

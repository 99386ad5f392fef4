import { useMemo } from 'react';
import type { MatchEvent } from '../core/data/records';
import { withSquadPlayers } from '../model/handballLive/squadPlayers';
import { normalizeSport } from '../model/matchSport';
import type { TimedVideo } from '../model/stats/eventsByVideo';
import { withMatchTime } from '../model/stats/matchTime';
import { useMatchPart } from '../session/MatchContext';
import { filterEvents } from '../session/match/eventFilter';
import { useVideoSource } from '../session/videos/VideoSourceProvider';

interface FigureEvents {
  /** All of the match. */
  events: MatchEvent[];
  /** Those that the figures count: of the video that is shown, or of all. */
  filteredEvents: MatchEvent[];
}

/**
 * The events of the open match as all its figures count them: with their match time, and with the players of its squads.
 * `knownVideos` are those of a match whose files are elsewhere.
 */
export function useFigureEvents(isWholeMatch: boolean, knownVideos?: readonly TimedVideo[]): FigureEvents {
  const stored = useMatchPart('events');
  const filtered = useMatchPart('filteredEvents');
  const eventFilter = useMatchPart('eventFilter');
  const teamFilter = useMatchPart('teamFilter');
  const { sport } = useMatchPart('match');
  const players = useMatchPart('allPlayers');
  const { videos } = useVideoSource();
  return useMemo(() => {
    const events = withMatchTime(
      withSquadPlayers(stored, players),
      knownVideos ?? videos,
      normalizeSport(sport),
    );
    if (isWholeMatch) {
      const choice = { eventFilter, teamFilter, videos, activeVideoId: null };
      return { events, filteredEvents: filterEvents(events, choice) };
    }
    const shown = new Set(filtered.map(({ id }) => id));
    return { events, filteredEvents: events.filter(({ id }) => shown.has(id)) };
  }, [stored, players, filtered, eventFilter, teamFilter, sport, videos, knownVideos, isWholeMatch]);
}

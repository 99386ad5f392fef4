/*
 * Narrows the match's events by type, team and active video, keeping their order, and leaves out
 * half-start markers whatever the filters say.
 */
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import { isLiveVideoEntry, type MatchVideo } from '../videos/matchVideos';

interface EventFilter {
  eventFilter: string;
  teamFilter: 'all' | TeamSide;
  videos: MatchVideo[];
  activeVideoId: string | null;
}

/** The events that the views show. */
export function filterEvents(
  events: readonly MatchEvent[],
  { eventFilter, teamFilter, videos, activeVideoId }: EventFilter,
): MatchEvent[] {
  const active = videos.find(({ id }) => id === activeVideoId);
  // An event without a video id is shown under a live video or the match's only one; among several
  // recordings its place is unknown.
  const takesUnbound = isLiveVideoEntry(active) || videos.length === 1;
  return events.filter(
    (event) =>
      (eventFilter === 'all' || event.type === eventFilter) &&
      (teamFilter === 'all' || event.teamId === teamFilter) &&
      (!activeVideoId || (event.videoId ? event.videoId === activeVideoId : takesUnbound)) &&
      !isHalfStartMarker(event),
  );
}

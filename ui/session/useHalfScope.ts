import { useMemo } from 'react';
import type { MatchEvent } from '../core/data/records';
import { withHalvesOfVideos } from '../model/stats/halves';
import { useMatchPart } from './MatchContext';
import { isLiveVideoEntry } from './videos/matchVideos';
import { useVideoSource } from './videos/VideoSourceProvider';

/** All events of the open match, from which figures take where each half begins. */
export function useHalfScope(): readonly MatchEvent[] {
  const events = useMatchPart('events');
  const { videos } = useVideoSource();
  return useMemo(
    () =>
      withHalvesOfVideos(
        events,
        videos.filter((video) => !isLiveVideoEntry(video)),
      ),
    [events, videos],
  );
}

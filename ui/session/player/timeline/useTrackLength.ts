import { useMemo, useSyncExternalStore } from 'react';
import { liveTagEngine } from '../../live/liveTagEngine';
import { useMatchClock, useMatchPart } from '../../MatchContext';
import { useVideoSource } from '../../videos/VideoSourceProvider';
import { lastEventSecond, matchLength } from './timelineView';

const SHORTEST_TRACK_SECONDS = 60;

/**
 * Whether a live session runs, whether its camera is what is seen, how far playback can go, and how long the timeline
 * is: tags may lie behind the end of their video, from a camera that was lost or a longer file.
 */
export function useTrackLength() {
  const { isOpening, videoSrc, videoDuration, isLiveSource, isLiveReviewMode } = useVideoSource();
  const { sport } = useMatchPart('match');
  const events = useMatchPart('filteredEvents');
  const lastEvent = useMemo(() => lastEventSecond(events), [events]);
  const isLive = useSyncExternalStore(liveTagEngine.subscribe, liveTagEngine.isActive);
  const isOfSession = isLive && isLiveSource;
  const isLiveView = isOfSession && !isLiveReviewMode;
  const liveSeconds = useMatchClock(({ currentTime }) =>
    isOfSession ? Math.max(Math.floor(currentTime), SHORTEST_TRACK_SECONDS) : 0,
  );
  const recorded = isLiveView ? 0 : videoDuration || liveTagEngine.elapsedSeconds();
  // A match stands for a video that is missing, so that tags can be taken, and for one that has not told its length
  // yet: marks and playhead must not be cut to nothing in the meantime.
  const fileLength =
    ((videoSrc || isOpening) && videoDuration) || matchLength([videoDuration, lastEvent], sport);
  const trackLength = isOfSession ? Math.max(liveSeconds, recorded) : fileLength;
  return {
    isLive,
    isLiveView,
    trackLength,
    timelineLength: isLiveView ? trackLength : Math.max(trackLength, lastEvent),
  };
}

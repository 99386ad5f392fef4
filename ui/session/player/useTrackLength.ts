import { useSyncExternalStore } from 'react';
import { liveTagEngine } from '../live/liveTagEngine';
import { useMatchClock } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';

const SHORTEST_TRACK_SECONDS = 60;
/**
 * The length of a match with breaks. It stands for a video that is missing, so that tags can be taken, and for one
 * that has not told its length yet: marks and playhead must not be cut to nothing in the meantime.
 */
export const CLOCK_ONLY_SECONDS = 5400;

/** Whether a live session runs, whether its camera is what is seen, and how long the timeline is. */
export function useTrackLength() {
  const { isOpening, videoSrc, videoDuration, isLiveSource, isLiveReviewMode } = useVideoSource();
  const isLive = useSyncExternalStore(liveTagEngine.subscribe, liveTagEngine.isActive);
  const isOfSession = isLive && isLiveSource;
  const liveSeconds = useMatchClock(({ currentTime }) =>
    isOfSession ? Math.max(Math.floor(currentTime), SHORTEST_TRACK_SECONDS) : 0,
  );
  const isLiveView = isOfSession && !isLiveReviewMode;
  const recorded = isLiveView ? 0 : videoDuration || liveTagEngine.elapsedSeconds();
  const fileLength = ((videoSrc || isOpening) && videoDuration) || CLOCK_ONLY_SECONDS;
  const trackLength = isOfSession ? Math.max(liveSeconds, recorded) : fileLength;
  return { isLive, isLiveView, trackLength };
}

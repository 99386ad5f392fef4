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

/** Whether the camera records, and how long the timeline is. */
export function useTrackLength() {
  const { isOpening, videoSrc, videoDuration, isLiveReviewMode } = useVideoSource();
  const isLive = useSyncExternalStore(liveTagEngine.subscribe, liveTagEngine.isActive);
  const liveSeconds = useMatchClock(({ currentTime }) =>
    isLive ? Math.max(Math.floor(currentTime), SHORTEST_TRACK_SECONDS) : 0,
  );
  const isLiveView = isLive && !isLiveReviewMode;
  const recorded = isLiveView ? 0 : videoDuration || liveTagEngine.elapsedSeconds();
  const fileLength = ((videoSrc || isOpening) && videoDuration) || CLOCK_ONLY_SECONDS;
  const trackLength = isLive ? Math.max(liveSeconds, recorded) : fileLength;
  return { isLive, isLiveView, trackLength };
}

import type { MatchEvent } from '../../core/data/records';
import { isDesktop } from '../../core/page/desktop';
import { createStore } from '../../core/store';
import { liveTagEngine } from '../live/liveTagEngine';
import type { VideoStore } from '../videos/VideoSourceProvider';
import { resumeTimeForVideo, savePlaybackPosition } from './playbackPosition';

const POSITION_DELAY_MS = 400;
/** With so little left to play the video counts as over. */
const OVER_SECONDS = 0.1;

export interface MatchClock {
  currentTime: number;
  isPlaying: boolean;
}

interface PlaybackClockOptions {
  matchId: string | null;
  sources: VideoStore;
  getEvents: () => MatchEvent[];
  isLoading: () => boolean;
  /** Another video has become active, and the clock stands where it goes on. */
  onVideoChange: (videoId: string | null) => void;
}

/** The playhead of the open match: where each video goes on, and the recorder's time while live. */
export function createPlaybackClock({
  matchId,
  sources,
  getEvents,
  isLoading,
  onVideoChange,
}: PlaybackClockOptions) {
  const clock = createStore<MatchClock>({ currentTime: 0, isPlaying: false });
  let videoId: string | null = null;
  /** The time is that of a picked file, of which nobody knows yet which video it is. */
  let isUnbound = false;
  /** Where the clock was put when the video opened, until the loaded events have had their say. */
  let openedAt: number | null = null;
  let positionTimer: ReturnType<typeof setTimeout> | undefined;
  let liveTimer: ReturnType<typeof setInterval> | undefined;

  const setCurrentTime = (currentTime: number) =>
    clock.update((now) => (now.currentTime === currentTime ? now : { ...now, currentTime }));
  const setIsPlaying = (isPlaying: boolean) =>
    clock.update((now) => (now.isPlaying === isPlaying ? now : { ...now, isPlaying }));

  /** The camera's own picture is seen, not what it has recorded. */
  function isLiveView(): boolean {
    const { isLiveSource, isLiveReviewMode } = sources.state.get();
    return isLiveSource && !isLiveReviewMode && liveTagEngine.isActive();
  }

  /** The clock moves in steps; a press while the camera runs must meet its moment. */
  const timeNow = () => (isLiveView() ? liveTagEngine.exactSeconds() : clock.get().currentTime);

  /** The user's own play and pause: a video that is over begins again, which a tag's press must not make it do. */
  function togglePlaying() {
    const { currentTime, isPlaying } = clock.get();
    const { videoSrc, videoDuration } = sources.state.get();
    const isOver = videoSrc && videoDuration > 0 && currentTime > videoDuration - OVER_SECONDS;
    if (!isPlaying && isOver) setCurrentTime(0);
    setIsPlaying(!isPlaying);
  }

  function savePosition() {
    clearTimeout(positionTimer);
    positionTimer = undefined;
    if (isUnbound || sources.state.get().isLiveSource) return;
    savePlaybackPosition(matchId, videoId, clock.get().currentTime);
  }

  const resumeTime = () =>
    videoId
      ? resumeTimeForVideo({
          matchId,
          videoId,
          events: getEvents(),
          singleVideo: sources.state.get().videos.length === 1,
        })
      : 0;

  function followRecorder() {
    const { isLiveSource, isLiveReviewMode } = sources.state.get();
    if (!isLiveSource || isLiveReviewMode) {
      clearInterval(liveTimer);
      liveTimer = undefined;
      return;
    }
    const tick = () => {
      if (liveTagEngine.isActive()) setCurrentTime(liveTagEngine.elapsedSeconds());
    };
    if (liveTimer) return;
    tick();
    liveTimer = setInterval(tick, isDesktop() ? 400 : 250);
  }

  function onSourceChange() {
    followRecorder();
    const { activeVideoId, isLiveSource, awaitsSlot } = sources.state.get();
    const isOther = activeVideoId !== videoId;
    const isNewlyBound = isUnbound && !awaitsSlot;
    if (isOther || awaitsSlot) savePosition();
    isUnbound = awaitsSlot;
    if (!isOther && !isNewlyBound) return;
    videoId = activeVideoId;
    if (isLiveSource) {
      // Until the camera gives its time, the playhead of the video before is not that of the recording.
      if (!liveTagEngine.isActive()) setCurrentTime(0);
      return;
    }
    const currentTime = resumeTime();
    openedAt = isLoading() ? currentTime : null;
    clock.update(() => ({ currentTime, isPlaying: false }));
    onVideoChange(videoId);
  }

  return {
    clock,
    isLiveView,
    timeNow,
    setCurrentTime,
    setIsPlaying,
    togglePlaying,
    savePosition,

    /** The video opened on the cached events; now all are here. A user who has gone on is left alone. */
    resumeAfterLoad() {
      const { currentTime, isPlaying } = clock.get();
      if (openedAt === null || sources.state.get().isLiveSource) return;
      if (!isPlaying && currentTime === openedAt) setCurrentTime(resumeTime());
      openedAt = null;
    },

    start() {
      const stops = [
        sources.state.subscribe(onSourceChange),
        clock.subscribe(() => {
          positionTimer ??= setTimeout(savePosition, POSITION_DELAY_MS);
        }),
      ];
      onSourceChange();
      return () => {
        for (const stop of stops) stop();
        clearInterval(liveTimer);
        liveTimer = undefined;
        if (positionTimer) savePosition();
      };
    },
  };
}

export type PlaybackClock = ReturnType<typeof createPlaybackClock>;

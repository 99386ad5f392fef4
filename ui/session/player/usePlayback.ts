/*
 * Builds one playback object from the match clock and the video store, gives it the rules of each
 * render, and attaches it to the video element while that element has a file. What the playback
 * reports flows back into the match, the video source and the player tracking. With neither a file
 * nor a live view, a timer moves the match clock instead. The playback is returned so that its
 * callers can steer it.
 */
import { type RefObject, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { type Notice, showNotice } from '../../core/texts/notice';
import { usePlayerTrack } from '../drawings/PlayerTrackProvider';
import { useMatchClockStore, useMatchOperations, useMatchPlaying } from '../MatchContext';
import { useVideoSource, useVideoStore } from '../videos/VideoSourceProvider';
import { createPlayback, type PlaybackRules } from './playback';
import { tellShownPlayhead } from './shownPlayhead';

const BEYOND_END: Notice = {
  kind: 'info',
  en: 'The video ends before this moment',
  ar: 'ينتهي الفيديو قبل هذه اللحظة',
  id: 'beyond-end',
};

interface PlaybackInput extends Omit<PlaybackRules, 'isBound' | 'isLive'> {
  video: RefObject<HTMLVideoElement | null>;
  /** The element shows a file. */
  hasSource: boolean;
  isLiveView: boolean;
}

/** Couples the video element of the player to the open match. */
export function usePlayback({ video, hasSource, isLiveView, ...rules }: PlaybackInput) {
  const clock = useMatchClockStore();
  const match = useMatchOperations();
  const source = useVideoSource();
  const sources = useVideoStore();
  const tracks = usePlayerTrack();
  // The callbacks below are made once but read this ref when they run. They so reach the functions
  // of the last render, and the playback need not be rebuilt.
  const latest = useRef({ match, source, tracks });
  latest.current = { match, source, tracks };

  const playback = useMemo(
    () =>
      createPlayback({
        clock,
        setCurrentTime: (seconds) => latest.current.match.setCurrentTime(seconds),
        setIsPlaying: (playing) => latest.current.match.setIsPlaying(playing),
        onDuration: (seconds) => latest.current.source.setVideoDuration(seconds),
        onClipEnd: () => latest.current.match.clearClipPlayback(),
        // A live source lets the clock lead except in review; any other source does so while its
        // video is not the active one. The store is read at the moment of the call, not at the
        // render.
        isClockAhead: () => {
          const { isLiveSource, isLiveReviewMode, sourceVideoId, activeVideoId } = sources.state.get();
          return isLiveSource ? !isLiveReviewMode : sourceVideoId !== activeVideoId;
        },
        onBeyondEnd: () => showNotice(BEYOND_END),
        onScopeEnd: () => latest.current.tracks.isTracking && latest.current.tracks.stopAutoTrack(),
      }),
    [clock, sources],
  );

  // Without a dependency list this runs after each render, as the rules arrive as a new object
  // each time. As a layout effect it precedes the start below, so playback starts with its rules
  // set.
  useLayoutEffect(() =>
    playback.setRules({
      ...rules,
      loop: rules.loop && !tracks.isTracking,
      isLive: isLiveView,
      isBound: source.sourceVideoId === source.activeVideoId,
    }),
  );
  useEffect(() => playback.start(), [playback]);
  useEffect(() => playback.watchPlayhead(tellShownPlayhead), [playback]);

  // What attach returns is the cleanup, which runs when the source goes away or the player
  // unmounts.
  useLayoutEffect(() => {
    if (hasSource && video.current) return playback.attach(video.current);
  }, [playback, hasSource, video]);

  // A tag must not get the time of the last push, which lies up to a third of a second back.
  useEffect(() => {
    // Capturing on the window comes before the handlers of the buttons and fields inside it, so
    // the time is told before they act.
    const names = ['pointerdown', 'keydown'] as const;
    for (const name of names) window.addEventListener(name, playback.tellTimeNow, true);
    return () => {
      for (const name of names) window.removeEventListener(name, playback.tellTimeNow, true);
    };
  }, [playback]);

  const { isPlaying, setCurrentTime } = useMatchPlaying();
  const lastSecond = rules.range.end;
  const runsAlone = isPlaying && !hasSource && !isLiveView;
  // Each tick reads the clock afresh, so a seek between two ticks counts. With a last second of
  // 5400, 5399.5 goes to 5400 and stays there.
  useEffect(() => {
    if (!runsAlone) return;
    const timer = setInterval(() => setCurrentTime(Math.min(lastSecond, clock.get().currentTime + 1)), 1000);
    return () => clearInterval(timer);
  }, [runsAlone, lastSecond, clock, setCurrentTime]);

  return playback;
}

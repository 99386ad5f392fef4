import { createStore } from '../../core/store';
import { showNotice } from '../../core/texts/notice';
import type { DrawingElement } from '../../drawing/drawingElement';
import { resetFollowToSeeds } from '../../drawing/follow/editTracks';
import { followNotices } from './followNotices';
import { type FollowMode, planFollowing, withTracks } from './followPlan';
import { loadTrackDuration, storeTrackDuration, type TrackDuration } from './trackingWindow';
import { trackPlayersInVideo } from './videoFrames';

interface FollowHost {
  video: () => HTMLVideoElement | null;
  /** Stops the video, and answers at which second. */
  stop: () => number;
  find: (id: string) => DrawingElement | undefined;
  /** Changes an element, if it is still there, as one step for undo. */
  change: (id: string, change: (element: DrawingElement) => DrawingElement) => void;
  canvas: { canvasWidth: number; canvasHeight: number };
}

interface FollowState {
  /** 0 to 1 while players are followed. */
  progress: number | null;
  duration: TrackDuration;
}

const LEAST_PROGRESS = 0.02;

/** Lets drawings follow the players on whom they lie, one drawing at a time. */
export function createFollowTracking({ video, stop, find, change, canvas }: FollowHost) {
  const state = createStore<FollowState>({ progress: null, duration: loadTrackDuration() });
  let running: AbortController | null = null;

  const showProgress = (progress: number | null) => state.update((now) => ({ ...now, progress }));
  function onProgress(progress: number) {
    const shown = state.get().progress ?? 0;
    if (progress === 1 || progress - shown >= LEAST_PROGRESS) showProgress(progress);
  }

  return {
    state,

    async follow(elementId: string, duration: TrackDuration, mode: FollowMode) {
      const [element, shown] = [find(elementId), video()];
      if (running || !element || !shown) return;
      storeTrackDuration(duration);
      state.update((now) => ({ ...now, duration }));
      const plan = planFollowing(element, { mode, duration, time: stop(), videoSeconds: shown.duration });
      if (!plan) return;
      const run = new AbortController();
      running = run;
      showProgress(0);
      const result = await trackPlayersInVideo(shown, { ...plan, canvas, signal: run.signal, onProgress });
      running = null;
      showProgress(null);
      if (!result.error) change(elementId, (now) => withTracks(now, plan, result.tracks));
      for (const notice of followNotices(plan, result)) showNotice(notice);
    },

    cancel: () => running?.abort(),

    /** The drawing stays where it was made; whom it lies on is kept. */
    forget: (elementId: string) =>
      change(elementId, (element) => ({ ...element, follow: resetFollowToSeeds(element.follow ?? {}) })),
  };
}

export type FollowTracking = ReturnType<typeof createFollowTracking>;

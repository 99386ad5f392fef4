import { isDesktop } from '../../core/page/desktop';
import type { Store } from '../../core/store';
import type { DrawingElement } from '../../drawing/drawingElement';
import type { ClipWindow } from '../../model/clipWindow';
import type { MatchClock } from '../match/playbackClock';
import { mustFollowClock, withinVideo } from './followTime';
import { createFrameSeeker, type FrameSeeker } from './frameSeeker';
import { limitStep, type PlaybackLimits, ROUNDING_SECONDS } from './playbackLimits';
import { presentationStop } from './presentationStop';
import type { TimelineRange } from './timeline/timelineView';

export interface PlaybackRules extends Omit<PlaybackLimits, 'clipEnd'> {
  speed: number;
  /** Half speed between the marks. */
  slowMotion: boolean;
  /** Where the playhead can stand. */
  range: TimelineRange;
  /** At each of these playback halts once. */
  halts: readonly DrawingElement[];
  /** The camera's picture can't be moved in. */
  isLive: boolean;
  /** False while the element still shows another video than the match's clock tells the time of. */
  isBound: boolean;
}

interface PlaybackHost {
  clock: Store<MatchClock>;
  setCurrentTime: (seconds: number) => void;
  setIsPlaying: (playing: boolean) => void;
  onDuration: (seconds: number) => void;
  onClipEnd: () => void;
  onScopeEnd: () => void;
  /** The clock has gone to the camera or to another video, though the element may still show the one before for a moment. */
  isClockAhead: () => boolean;
  /** Somebody has asked for a moment of which the video has no picture. */
  onBeyondEnd: () => void;
}

const SLOW_MOTION_SPEED = 0.5;
/** Tags of the last second may lie a little behind the last picture. */
const BEYOND_END_SECONDS = 1;
const LONGEST_VIDEO_SECONDS = 1e7;
/** A recording may not state its length; the browser finds it out when it has to go beyond the end. */
const BEYOND_EVERY_END = 1e101;

export const IDLE_RULES: PlaybackRules = {
  speed: 1,
  slowMotion: false,
  scope: null,
  trim: null,
  loop: false,
  range: { start: 0, end: 0, length: 0 },
  halts: [],
  isLive: false,
  isBound: true,
};

/** Keeps a video element and the clock of the match together. The clock says whether it plays. */
export function createPlayback(host: PlaybackHost) {
  const { clock, setIsPlaying } = host;
  // Every view that shows the time draws again with each push.
  const push = isDesktop()
    ? { everyMs: 200, everySeconds: 0.35 }
    : { everyMs: 1000 / 12, everySeconds: 0.25 };
  const watchers = new Set<(seconds: number) => void>();
  const shownHalts = new Set<string>();
  let rules = IDLE_RULES;
  let video: HTMLVideoElement | null = null;
  let seeker: FrameSeeker | null = null;
  let clipEnd: number | null = null;
  let previousTime: number | null = null;
  let hasLoaded = false;
  let isMeasuring = false;
  let animation = 0;
  let pushed = { atMs: 0, seconds: 0 };

  /**
   * Until the element has loaded the match's video its time says nothing, and the clock's place must not be lost. It is
   * ready a moment before it says so, and stands at its beginning until then.
   */
  const tellsTime = () =>
    Boolean(video && video.readyState > 0 && hasLoaded && !isMeasuring && rules.isBound) &&
    !host.isClockAhead();
  const position = () => (seeker && tellsTime() ? seeker.position() : clock.get().currentTime);
  const clamped = (seconds: number) => Math.min(Math.max(seconds, rules.range.start), rules.range.end);

  function setTime(seconds: number) {
    pushed = { atMs: performance.now(), seconds };
    host.setCurrentTime(seconds);
  }

  function pushTime(seconds: number) {
    const isDue = performance.now() - pushed.atMs >= push.everyMs;
    if (isDue || Math.abs(seconds - pushed.seconds) >= push.everySeconds) setTime(seconds);
  }

  /** The element moves first: it would follow the clock otherwise. */
  function goTo(seconds: number) {
    if (rules.isLive) return;
    seeker?.moveTo(seconds);
    setTime(seconds);
  }

  function pause() {
    video?.pause();
    setIsPlaying(false);
  }

  function applySpeed(seconds: number) {
    if (!video) return;
    const { slowMotion, trim, speed } = rules;
    const isSlow = slowMotion && trim && seconds >= trim.start && seconds <= trim.end;
    const wanted = isSlow ? SLOW_MOTION_SPEED : speed;
    if (Math.abs(video.playbackRate - wanted) > 0.01) video.playbackRate = wanted;
  }

  function haltAtDrawing(seconds: number, before: number | null): boolean {
    const halt = presentationStop(rules.halts, shownHalts, seconds, before);
    if (!halt) return false;
    shownHalts.add(halt.id);
    pause();
    goTo(halt.time);
    return true;
  }

  /** A clip that begins after the video has ended: whoever kept to it would seek its start for ever. */
  const hasPictureAt = (seconds: number) =>
    seconds - withinVideo(seconds, video?.duration ?? Number.NaN) <= ROUNDING_SECONDS;

  /** True when playback may simply go on. */
  function keepLimits(seconds: number): boolean {
    const scope = rules.scope && hasPictureAt(rules.scope.start) ? rules.scope : null;
    const step = limitStep(seconds, { ...rules, scope, clipEnd });
    if (!step) return true;
    if (step.do === 'jump') {
      goTo(step.to);
      return false;
    }
    pause();
    if (step.do === 'stop') {
      const last = withinVideo(step.to, video?.duration ?? Number.NaN);
      if (Math.abs(position() - last) > ROUNDING_SECONDS) goTo(last);
      host.onScopeEnd();
    }
    // Where playback keeps to a clip, the one that was asked for ends with it.
    if (clipEnd !== null) {
      clipEnd = null;
      host.onClipEnd();
    }
    return false;
  }

  function arriveAt(seconds: number, tellTime: (seconds: number) => void) {
    const before = previousTime;
    previousTime = seconds;
    if (haltAtDrawing(seconds, before)) return;
    applySpeed(seconds);
    tellTime(seconds);
    keepLimits(seconds);
  }

  function tick() {
    animation = 0;
    if (!video || !clock.get().isPlaying) return;
    const seconds = position();
    arriveAt(seconds, pushTime);
    for (const watch of watchers) watch(seconds);
    keepTicking();
  }

  function keepTicking() {
    if (!animation && video && clock.get().isPlaying) animation = requestAnimationFrame(tick);
  }

  async function play() {
    const element = video;
    try {
      await element?.play();
    } catch (error) {
      // A new source or a pause also ends the attempt; the flag then says what is wanted.
      if ((error as Error).name !== 'AbortError' && element === video) setIsPlaying(false);
    }
  }

  function applyPlaying() {
    if (!video) return;
    const { isPlaying, currentTime } = clock.get();
    if (!isPlaying) {
      if (!video.paused) video.pause();
      return;
    }
    const { scope } = rules;
    if (scope && (currentTime < scope.start || currentTime >= withinVideo(scope.end, video.duration))) {
      goTo(scope.start);
    }
    // The element would start at the beginning, and a tag that was meant for the end with it.
    if (video.ended) return setIsPlaying(false);
    keepTicking();
    if (video.paused) void play();
  }

  /** True when the clock stood where there is no picture. */
  function followClock(): boolean {
    const { currentTime, isPlaying } = clock.get();
    if (!video || !tellsTime()) return false;
    const wanted = withinVideo(currentTime, video.duration);
    if (mustFollowClock(position(), wanted, isPlaying)) seeker?.moveTo(wanted);
    // The next tag must get the time of the picture that is seen.
    const isBeyondEnd = currentTime - wanted > BEYOND_END_SECONDS;
    if (isBeyondEnd) setTime(wanted);
    return isBeyondEnd;
  }

  let wasPlaying = clock.get().isPlaying;
  function onClock() {
    const { isPlaying } = clock.get();
    if (isPlaying !== wasPlaying) {
      wasPlaying = isPlaying;
      applyPlaying();
    }
    if (followClock()) host.onBeyondEnd();
    // While it plays each frame tells them, and more exactly.
    if (!animation || !isPlaying) for (const watch of watchers) watch(clock.get().currentTime);
  }

  const hasDuration = () => Boolean(video && video.duration > 0 && video.duration < LONGEST_VIDEO_SECONDS);

  function restorePosition() {
    if (!video || !tellsTime()) return;
    const wanted = withinVideo(clock.get().currentTime, video.duration);
    if (Math.abs(position() - wanted) > 0.35) goTo(wanted);
  }

  const handlers = {
    loadstart() {
      previousTime = null;
      hasLoaded = false;
      isMeasuring = false;
      applyPlaying();
    },
    loadedmetadata() {
      hasLoaded = true;
      if (hasDuration()) return restorePosition();
      isMeasuring = true;
      if (video) video.currentTime = BEYOND_EVERY_END;
    },
    durationchange() {
      if (!video || !hasDuration()) return;
      host.onDuration(video.duration);
      if (!isMeasuring) return;
      isMeasuring = false;
      seeker?.moveTo(withinVideo(clock.get().currentTime, video.duration));
    },
    // The event may come late: what the element does at this moment counts.
    play: () => video?.paused === false && setIsPlaying(true),
    pause: () => video?.paused && !video.ended && setIsPlaying(false),
    ended() {
      setTime(position());
      // A clip may end after the video does.
      if (keepLimits(Number.POSITIVE_INFINITY)) return setIsPlaying(false);
      if (clock.get().isPlaying) void play();
    },
    timeupdate() {
      if (!tellsTime() || clock.get().isPlaying) return;
      // A jump passes over drawings; only playback halts at each.
      previousTime = null;
      arriveAt(position(), setTime);
    },
  };

  function playFrom(seconds: number, end: number | null) {
    clipEnd = end;
    previousTime = seconds;
    goTo(seconds);
    if (haltAtDrawing(seconds, seconds)) return;
    setIsPlaying(true);
    applyPlaying();
  }

  return {
    start: () => clock.subscribe(onClock),

    setRules(next: PlaybackRules) {
      const wasBound = rules.isBound;
      rules = next;
      applySpeed(position());
      if (!wasBound && next.isBound) followClock();
    },

    /** Call the answer when the element goes away or shows no file any more. */
    attach(element: HTMLVideoElement) {
      video = element;
      hasLoaded = false;
      const names = Object.keys(handlers) as (keyof typeof handlers)[];
      for (const name of names) element.addEventListener(name, handlers[name]);
      seeker = createFrameSeeker(element);
      // A quick file has told its length already.
      if (element.readyState > 0) {
        handlers.durationchange();
        handlers.loadedmetadata();
      }
      applyPlaying();
      return () => {
        for (const name of names) element.removeEventListener(name, handlers[name]);
        cancelAnimationFrame(animation);
        animation = 0;
        seeker?.close();
        seeker = null;
        video = null;
      };
    },

    /** Hears of the playhead at every frame while the video plays, else when it moves. */
    watchPlayhead(watch: (seconds: number) => void) {
      watchers.add(watch);
      return () => void watchers.delete(watch);
    },

    position,
    pause,
    playFrom,

    /** Opens a clip, while the range may still be that of the last one. */
    standAt(seconds: number) {
      pause();
      clipEnd = null;
      goTo(seconds);
    },

    seekTo(seconds: number, options: { pause?: boolean } = {}) {
      if (options.pause) {
        pause();
        clipEnd = null;
      }
      goTo(clamped(seconds));
    },

    skipBy: (seconds: number) => goTo(clamped(position() + seconds)),

    stepFrame(direction: -1 | 1) {
      if (!video || !seeker || !tellsTime()) return;
      pause();
      const { start, end } = rules.range;
      const last = rules.scope ? end : video.duration || end;
      goTo(Math.min(Math.max(seeker.stepTarget(direction), start), last));
    },

    /** The position at this very moment, for a press that must not be dated by the last push. */
    tellTimeNow() {
      if (tellsTime() && clock.get().isPlaying) setTime(position());
    },

    /** A clip that another player has begun also ends here, if it still plays. */
    goOnTo({ start, end }: ClipWindow) {
      const { isPlaying, currentTime } = clock.get();
      if (isPlaying && currentTime >= start - ROUNDING_SECONDS && currentTime < end) clipEnd = end;
    },

    forgetClipEnd() {
      clipEnd = null;
    },

    forgetHalt: (id: string) => void shownHalts.delete(id),
    forgetHalts: () => shownHalts.clear(),
  };
}

export type Playback = ReturnType<typeof createPlayback>;

// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '../../core/store';
import type { MatchClock } from '../match/playbackClock';
import { createPlayback, IDLE_RULES, type PlaybackRules } from './playback';

/**
 * Some cases ask for moments beyond it on purpose, such as 104, 130 and 195.
 */
const DURATION = 100;

/** A video element whose time stands still, and which jumps at once. */
class FakeVideo extends EventTarget {
  currentTime = 0;
  paused = true;
  /**
   * Setting currentTime does not touch this: a test that needs a seek under way switches it by
   * hand.
   */
  seeking = false;
  /**
   * Enough data to play; the test of a loading video lowers it.
   */
  readyState = 4;
  playbackRate = 1;
  /**
   * Can be changed later, as for a recording whose length becomes known only after a while.
   */
  constructor(public duration = DURATION) {
    super();
  }
  /**
   * Follows from the position, so moving back is enough to undo it.
   */
  get ended() {
    return this.currentTime >= this.duration;
  }
  /**
   * Begins again from 0 at the end, as a browser does. A test can thus tell by the position
   * whether a finished video was played once more.
   */
  async play() {
    if (this.ended) this.currentTime = 0;
    // Changed before the event, so that listeners see the new state.
    this.paused = false;
    this.dispatchEvent(new Event('play'));
  }
  pause() {
    this.paused = true;
    this.dispatchEvent(new Event('pause'));
  }
}

/**
 * Replaced before each test. open() takes the one that is there, so a test with a video of its own
 * sets it first.
 */
let video = new FakeVideo();
let clock = createStore<MatchClock>({ currentTime: 0, isPlaying: false });
/**
 * Which callbacks were called, in their order.
 */
let ended: string[] = [];
/**
 * Read through a function, so a test can still change it after open().
 */
let isClockAhead = false;

/**
 * Builds a playback on the fake video and the clock. The rules of a test come last and win over
 * the defaults, the range included.
 */
function open(rules: Partial<PlaybackRules> = {}) {
  const set = (change: Partial<MatchClock>) => clock.update((now) => ({ ...now, ...change }));
  const playback = createPlayback({
    clock,
    // Playback writes to the same clock that the tests set, so shown() sees the effect of both.
    setCurrentTime: (currentTime) => set({ currentTime }),
    setIsPlaying: (isPlaying) => set({ isPlaying }),
    onDuration: () => {},
    onClipEnd: () => ended.push('clip'),
    onScopeEnd: () => ended.push('scope'),
    isClockAhead: () => isClockAhead,
    onBeyondEnd: () => ended.push('no picture'),
  });
  playback.setRules({ ...IDLE_RULES, range: { start: 0, end: DURATION, length: DURATION }, ...rules });
  playback.start();
  // The cast hides that the fake has just a few members of a real element.
  playback.attach(video as unknown as HTMLVideoElement);
  // Play sets the clock's flag and does not touch the video: playback has to start that itself.
  return { ...playback, set, play: () => set({ isPlaying: true }) };
}

/** The video has run up to this second. */
async function runTo(seconds: number) {
  video.currentTime = seconds;
  await vi.advanceTimersByTimeAsync(20);
}

/**
 * The order of a browser: the last position, then pause, then ended.
 */
async function runToEnd() {
  await runTo(DURATION);
  video.pause();
  video.dispatchEvent(new Event('ended'));
}

/**
 * The position of the picture, the time of the clock, and whether the clock runs.
 */
const shown = () => [video.currentTime, clock.get().currentTime, clock.get().isPlaying];

beforeEach(() => {
  vi.useFakeTimers();
  video = new FakeVideo();
  // A new store each time, so a playback of an earlier test, which still holds the old one, cannot
  // interfere.
  clock = createStore<MatchClock>({ currentTime: 0, isPlaying: false });
  ended = [];
  isClockAhead = false;
});

test('at the camera or in a longer video the clock goes on, though the video before is still on the element', () => {
  const { set } = open();
  isClockAhead = true;
  // 109 is past the end of the video on the element, yet the clock is neither pulled back nor is
  // anybody told that there is no picture.
  set({ currentTime: DURATION + 9 });
  expect([clock.get().currentTime, ended]).toEqual([DURATION + 9, []]);
});

test.each([
  { name: 'a paused picture follows a small jump', isPlaying: false, at: 50, jumpTo: 51, picture: 51 },
  { name: 'a paused picture goes back to the start', isPlaying: false, at: 50, jumpTo: 0, picture: 0 },
  { name: 'a running picture is ahead of the clock', isPlaying: true, at: 50, jumpTo: 49, picture: 50 },
  { name: 'a running picture follows a real jump', isPlaying: true, at: 50, jumpTo: 47, picture: 47 },
])('$name', async ({ isPlaying, at, jumpTo, picture }) => {
  const { set } = open();
  set({ currentTime: at, isPlaying });
  // Puts the picture where the clock is, so that the jump below is the only difference. A running
  // picture ignores one second and follows three; a paused one follows even one.
  video.currentTime = at;
  set({ currentTime: jumpTo });
  expect(video.currentTime).toBe(picture);
});

test.each([
  { name: 'where it should', end: 20, arrives: () => runTo(20.02), at: 20.02 },
  {
    name: 'where it should, though a loop is on whose marks are gone',
    rules: { loop: true },
    end: 20,
    // A function, so that it acts on the video made for this case, after open() has run.
    arrives: () => runTo(20.02),
    at: 20.02,
  },
  {
    name: 'with the video, when that is shorter',
    end: 130,
    arrives: runToEnd,
    at: DURATION,
  },
  {
    name: 'where playback keeps to it, and a playlist may go on',
    rules: { scope: { start: 10, end: 20 } },
    end: 20,
    // Just short of 20, and still the end: picture and clock are then put exactly on 20.
    arrives: () => runTo(19.97),
    at: 20,
    told: ['scope', 'clip'],
  },
])('a clip ends $name', async ({ rules, end, arrives, at, told = ['clip'] }) => {
  const { playFrom } = open(rules);
  playFrom(10, end);
  // The clip must run on untouched before its end, or a stop at the start would pass for a proper
  // one.
  await runTo(11);
  expect(shown()).toEqual([11, 11, true]);
  await arrives();
  expect(shown()).toEqual([at, at, false]);
  expect(ended).toEqual(told);
});

test('a video that is over does not begin again when a press would play it', async () => {
  const { set } = open();
  set({ isPlaying: true });
  await runToEnd();
  // Had this played the video, the fake would have gone back to 0 and the positions below would
  // not be 100.
  set({ isPlaying: true });
  await runTo(video.currentTime);
  expect(shown()).toEqual([DURATION, DURATION, false]);
});

const CLIP = { start: 10, end: 20 };

test.each([
  { name: 'stops at its end', rules: { scope: CLIP, trim: CLIP }, after: [20, 20, false] },
  { name: 'starts again in a loop', rules: { scope: CLIP, trim: CLIP, loop: true }, after: [10, 10, true] },
  { name: 'starts again between marks', rules: { trim: CLIP, loop: true }, after: [10, 10, true] },
])('playback of a clip $name', async ({ rules, after }) => {
  const { play } = open({ ...rules, range: { ...CLIP, length: 10 } });
  play();
  // Slightly past the end, as a picture would be. Without a loop it is set back to 20 and stops;
  // with one it goes to 10 and runs on.
  await runTo(20.01);
  expect(shown()).toEqual(after);
});

test('a clip that ends after the video begins anew when it is played again', async () => {
  const { play } = open({ scope: { start: 90, end: 104 } });
  // The end at 104 is never reached, as the video is over at 100. The second round shows that play
  // then starts from 90 and does not stay at the end.
  for (let round = 0; round < 2; round += 1) {
    play();
    expect(shown()).toEqual([90, 90, true]);
    await runToEnd();
    expect(clock.get().isPlaying).toBe(false);
  }
});

test('a moment after the end of the video shows its last picture, which the clock tells the time of', async () => {
  const scope = { start: 195, end: 205 };
  const { standAt, set } = open({ scope, range: { ...scope, length: 10 } });
  // 99.95: the same margin that withinVideo keeps from the end.
  const last = video.duration - 0.05;
  // Both ways of asking, by standAt and by the clock, must end on the same picture and tell it
  // once; the list is emptied between them.
  for (const ask of [() => standAt(195), () => set({ currentTime: 200 })]) {
    ask();
    video.dispatchEvent(new Event('timeupdate'));
    expect([clock.get().currentTime, ended]).toEqual([last, ['no picture']]);
    ended = [];
  }
});

test('a presentation halts once at each drawing', async () => {
  const { play, seekTo } = open({ halts: [{ id: 'd', tool: 'arrow', startTime: 12, endTime: 15 }] });
  // But not where it is jumped over.
  for (const seconds of [5, 20, 5]) {
    // Going from 5 to 20 passes the drawing at 12, but a jump does not count as reaching it.
    seekTo(seconds);
    video.dispatchEvent(new Event('timeupdate'));
    expect(shown()).toEqual([seconds, seconds, false]);
  }
  play();
  await runTo(11.9);
  // Between 11.9 and 12.3 the start at 12 is crossed, so the picture is put back to 12 and halts.
  // The next play passes the same drawing without another halt.
  await runTo(12.3);
  expect(shown()).toEqual([12, 12, false]);
  play();
  await runTo(13);
  expect(shown()).toEqual([13, 13, true]);
});

test('during a seek only the last of the wanted places counts', () => {
  const { seekTo } = open();
  seekTo(10);
  video.seeking = true;
  for (const seconds of [20, 30, 40]) seekTo(seconds);
  // The clock is at 40 at once, while the picture stays at 10 until its seek is over; 20 and 30
  // are never shown.
  expect(shown()).toEqual([10, 40, false]);
  video.seeking = false;
  video.dispatchEvent(new Event('seeked'));
  expect(video.currentTime).toBe(40);
});

test('whoever draws the playhead hears of the jump that ends playing', async () => {
  const { play, seekTo, watchPlayhead } = open();
  let drawn = 0;
  watchPlayhead((seconds) => {
    drawn = seconds;
  });
  play();
  await runTo(20);
  expect(drawn).toBe(20);
  seekTo(70, { pause: true });
  // The jump pauses as well, so the watcher has to hear of 70 although nothing is playing any
  // more.
  await vi.advanceTimersByTimeAsync(100);
  expect(drawn).toBe(70);
});

test('pressing play, and skipping, while the video still loads goes on where it was', async () => {
  const { set, play, skipBy } = open();
  set({ currentTime: 50 });
  // What an element looks like after a new source: nothing loaded and position 0. The clock's 50
  // must not be overwritten by that 0.
  Object.assign(video, { readyState: 0, currentTime: 0 });
  video.dispatchEvent(new Event('loadstart'));
  play();
  await vi.advanceTimersByTimeAsync(1000);
  // Counts from the clock's 50, not from the 0 of the element, hence 55.
  skipBy(5);
  expect(clock.get()).toEqual({ currentTime: 55, isPlaying: true });
  // Frames come between the moment when it is ready and the one when it says so.
  Object.assign(video, { readyState: 1, currentTime: 0 });
  await vi.advanceTimersByTimeAsync(1000);
  expect(clock.get()).toEqual({ currentTime: 55, isPlaying: true });
  // From this event on the element can be moved, and the picture goes to the 55 that the clock has
  // kept.
  video.dispatchEvent(new Event('loadedmetadata'));
  expect(shown()).toEqual([55, 55, true]);
});

test('a recording without a length is measured, and goes on where it was', () => {
  video = new FakeVideo(Number.POSITIVE_INFINITY);
  const { set } = open();
  set({ currentTime: 30 });
  video.dispatchEvent(new Event('loadedmetadata'));
  // Asking for a place far past the end makes the browser find out where the recording ends.
  expect(video.currentTime).toBeGreaterThan(1e9);
  // What the browser would do, by hand: land on the real end and learn the length. The clock must
  // not take over that 100, and the picture returns to 30.
  video.currentTime = DURATION;
  video.duration = DURATION;
  video.dispatchEvent(new Event('timeupdate'));
  video.dispatchEvent(new Event('durationchange'));
  expect(shown()).toEqual([30, 30, false]);
});

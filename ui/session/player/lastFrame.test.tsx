// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { useRef } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '../../core/store';
import type { MatchClock } from '../match/playbackClock';
import { useLastFrame } from './lastFrame';

const clock = createStore<MatchClock>({ currentTime: 0, isPlaying: true });
// Vitest lifts this above the imports. That works because clock is read when the hook asks for the
// store, not when the mock is set up.
vi.mock('../MatchContext', () => ({ useMatchClockStore: () => clock }));

let isCovered = false;
function Player() {
  const video = useRef<HTMLVideoElement>(null);
  // Written while rendering, so it tells what the latest render got from the hook.
  isCovered = useLastFrame(video, 'match.mp4') !== undefined;
  return <video ref={video} muted />;
}

/**
 * The callback that was asked for last. The hook asks again after a frame that does not fit, so
 * each frameAt reaches the current one.
 */
let showFrame: VideoFrameRequestCallback = () => {};
const frameAt = (mediaTime: number) => act(() => showFrame(0, { mediaTime } as VideoFrameCallbackMetadata));

beforeEach(() => {
  vi.useFakeTimers();
  Object.assign(HTMLVideoElement.prototype, {
    requestVideoFrameCallback(callback: VideoFrameRequestCallback) {
      showFrame = callback;
      return 1;
    },
    cancelVideoFrameCallback() {},
  });
  // Without enough data and a width the hook would keep no frame. Being configurable, the
  // properties can be defined again before each test.
  for (const [name, value] of Object.entries({ readyState: 4, videoWidth: 1920, currentTime: 50 }))
    Object.defineProperty(HTMLVideoElement.prototype, name, { configurable: true, value });
});
afterEach(() => vi.useRealTimers());

test.each([
  { name: 'a clip that begins elsewhere', clockAt: 20, shown: 20.04 },
  { name: 'a video that has played on meanwhile', clockAt: 50.5, shown: 50.7 },
])('the picture of the last player goes with the first frame of $name', ({ clockAt, shown }) => {
  clock.update((now) => ({ ...now, currentTime: 50 }));
  const { rerender } = render(<Player key="tagging" />);
  // Another key makes React remove the first player and mount a second: the one leaves its frame,
  // the other takes it.
  rerender(<Player key="analysis" />);
  expect(isCovered).toBe(true);
  clock.update((now) => ({ ...now, currentTime: clockAt }));
  // Second 0 is far from the clock, so the cover stays; 20.04 against 20 and 50.7 against 50.5 are
  // within 0.4 and lift it.
  frameAt(0);
  expect(isCovered).toBe(true);
  frameAt(shown);
  expect(isCovered).toBe(false);
});

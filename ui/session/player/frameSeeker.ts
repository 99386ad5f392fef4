import { type FrameTiming, frameStepTarget, USUAL_FRAME_SECONDS, withSeenFrame } from './frameStep';

/** Moves a video element so that the picture keeps up with a drag, and exactly from frame to frame. */
export function createFrameSeeker(video: HTMLVideoElement) {
  /** Waits for the seek under way: else a drag would show no picture before it ends. */
  let next: number | null = null;
  let frames: FrameTiming | null = null;
  /** A step of guessed length, which may not have left the frame. */
  let guessedStep: -1 | 1 | null = null;
  let isOpen = true;

  const position = () => next ?? video.currentTime;

  function moveTo(seconds: number) {
    if (video.seeking) next = seconds;
    else video.currentTime = seconds;
  }

  function onSeeked() {
    if (next === null) return;
    const seconds = next;
    next = null;
    video.currentTime = seconds;
  }

  function forget() {
    next = null;
    frames = null;
    guessedStep = null;
  }

  function watchFrames() {
    video.requestVideoFrameCallback?.((_now, { mediaTime }) => {
      if (!isOpen) return;
      if (guessedStep && mediaTime === frames?.mediaTime) {
        moveTo(position() + guessedStep * USUAL_FRAME_SECONDS);
      } else guessedStep = null;
      frames = withSeenFrame(frames, mediaTime);
      watchFrames();
    });
  }

  video.addEventListener('seeked', onSeeked);
  video.addEventListener('loadstart', forget);
  watchFrames();

  return {
    position,
    moveTo,
    /** Where the neighbouring frame lies. */
    stepTarget(direction: -1 | 1): number {
      guessedStep = frames?.length ? null : direction;
      return frameStepTarget(position(), direction, frames);
    },
    close() {
      isOpen = false;
      video.removeEventListener('seeked', onSeeked);
      video.removeEventListener('loadstart', forget);
    },
  };
}

export type FrameSeeker = ReturnType<typeof createFrameSeeker>;

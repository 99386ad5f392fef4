import { videoPicture } from '../../tracking/screenFrame';

/** A jump that takes longer may never end, as in a damaged file. */
const LONGEST_JUMP_MS = 3000;

interface PictureWatch {
  /** With each frame that reaches the screen: its second of the video, and when it shows on the clock of the page. */
  onFrame: (mediaTime: number, shownMs: number) => void;
  /** A jump has ended, or will not. */
  onJumpEnd: () => void;
}

/** Follows which picture of the video is in sight. A jump leaves the old one there until the next is ready. */
export function watchPicture(video: HTMLVideoElement | null, { onFrame, onJumpEnd }: PictureWatch) {
  /** Null until it is known. */
  let pictureTime = video && !video.seeking ? video.currentTime : null;
  let framesShown = 0;
  let isJumpOverdue = false;
  let jumpLimit: ReturnType<typeof setTimeout> | undefined;
  let frameCallback = 0;

  function onVideoFrame(_now: number, { mediaTime, expectedDisplayTime }: VideoFrameCallbackMetadata) {
    waitForFrame();
    framesShown += 1;
    pictureTime = mediaTime;
    onFrame(mediaTime, expectedDisplayTime);
  }
  function waitForFrame() {
    frameCallback = video?.requestVideoFrameCallback?.(onVideoFrame) ?? 0;
  }

  function onSeeking() {
    clearTimeout(jumpLimit);
    isJumpOverdue = false;
    jumpLimit = setTimeout(() => {
      isJumpOverdue = true;
      onJumpEnd();
    }, LONGEST_JUMP_MS);
  }
  /** A jump within one frame brings no new one. */
  function onSeeked() {
    clearTimeout(jumpLimit);
    isJumpOverdue = false;
    pictureTime = video!.currentTime;
    onJumpEnd();
  }

  waitForFrame();
  if (video?.seeking) onSeeking();
  video?.addEventListener('seeking', onSeeking);
  video?.addEventListener('seeked', onSeeked);

  return {
    /** The second of the picture that a standing video shows, which is `clockTime` unless it jumps. */
    standingTime: (clockTime: number) => (video?.seeking && !isJumpOverdue ? pictureTime : clockTime),
    take: () => videoPicture(video, framesShown),
    stop() {
      clearTimeout(jumpLimit);
      video?.removeEventListener('seeking', onSeeking);
      video?.removeEventListener('seeked', onSeeked);
      if (frameCallback) video?.cancelVideoFrameCallback?.(frameCallback);
    },
  };
}

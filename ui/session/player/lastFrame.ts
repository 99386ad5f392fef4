import { type RefObject, useEffect, useLayoutEffect, useState } from 'react';

const SOON_MS = 1000;
const LONGEST_MS = 2000;
const SAME_FRAME_SECONDS = 0.1;

interface LastFrame {
  src: string;
  seconds: number;
  picture: HTMLCanvasElement;
  takenAt: number;
}

let last: LastFrame | null = null;

function keep(video: HTMLVideoElement, src: string) {
  if (video.readyState < HTMLMediaElement.HAVE_CURRENT_DATA || !video.videoWidth) return;
  const picture = document.createElement('canvas');
  picture.width = video.clientWidth;
  picture.height = video.clientHeight;
  picture.getContext('2d')?.drawImage(video, 0, 0, picture.width, picture.height);
  last = { src, seconds: video.currentTime, picture, takenAt: performance.now() };
}

function takeOver(src: string | null): LastFrame | null {
  const known = last;
  last = null;
  return known && known.src === src && performance.now() - known.takenAt < SOON_MS ? known : null;
}

/**
 * Tagging and analysis have players of their own, and a new one needs up to a second to find its place: it is black,
 * then shows the beginning of the video. Until then the last frame of the other covers it.
 */
export function useLastFrame(video: RefObject<HTMLVideoElement | null>, src: string | null) {
  const [frame, setFrame] = useState<LastFrame | null>(null);
  // The other player goes after this one was rendered, and before its effects run.
  useLayoutEffect(() => {
    const element = video.current;
    setFrame(takeOver(src));
    if (element && src) return () => keep(element, src);
  }, [video, src]);
  useEffect(() => {
    const element = video.current;
    if (!frame || !element) return;
    const onFrame: VideoFrameRequestCallback = (_, { mediaTime }) => {
      if (Math.abs(mediaTime - frame.seconds) < SAME_FRAME_SECONDS) setFrame(null);
      else request = element.requestVideoFrameCallback(onFrame);
    };
    let request = element.requestVideoFrameCallback(onFrame);
    // The user may have gone elsewhere meanwhile.
    const timer = setTimeout(() => setFrame(null), LONGEST_MS);
    return () => {
      element.cancelVideoFrameCallback(request);
      clearTimeout(timer);
    };
  }, [video, frame]);
  return frame?.picture;
}

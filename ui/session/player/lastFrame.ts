import { type RefObject, useEffect, useLayoutEffect, useState } from 'react';
import { useMatchClockStore } from '../MatchContext';

const SOON_MS = 1000;
const LONGEST_MS = 2000;
/** A running picture is ahead of the match's clock by this much. */
const SAME_PLACE_SECONDS = 0.4;

interface LastFrame {
  src: string;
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
  last = { src, picture, takenAt: performance.now() };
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
  const clock = useMatchClockStore();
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
      // Not with the old frame's time: the new player may begin elsewhere, or play on.
      if (Math.abs(mediaTime - clock.get().currentTime) < SAME_PLACE_SECONDS) setFrame(null);
      else request = element.requestVideoFrameCallback(onFrame);
    };
    let request = element.requestVideoFrameCallback(onFrame);
    const timer = setTimeout(() => setFrame(null), LONGEST_MS);
    return () => {
      element.cancelVideoFrameCallback(request);
      clearTimeout(timer);
    };
  }, [video, frame, clock]);
  return frame?.picture;
}

/*
 * Keeps volume and mute as state and applies both to the video element after each change.
 */
import { type RefObject, useEffect, useState } from 'react';

export function useSound(video: RefObject<HTMLVideoElement | null>, videoSrc: string | null) {
  const [volume, setVolume] = useState(80);
  const [muted, setMuted] = useState(false);
  useEffect(() => {
    if (!video.current) return;
    // The state counts to 100, the element to 1: 80 becomes 0.8.
    video.current.volume = muted ? 0 : volume / 100;
    video.current.muted = muted || videoSrc === null;
  }, [video, videoSrc, volume, muted]);
  return {
    volume,
    muted,
    toggleMuted: () => setMuted(!muted),
    setVolume(next: number) {
      // Moving the volume also ends a mute.
      setVolume(next);
      setMuted(false);
    },
  };
}

export type Sound = ReturnType<typeof useSound>;

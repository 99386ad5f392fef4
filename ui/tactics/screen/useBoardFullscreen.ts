import { useEffect, useRef, useState } from 'react';
import { toggleFullscreen } from '../../session/player/toggleFullscreen';

/** The whole page fills the screen: menus, questions and notices stand beside the board. Closing ends what the board began. */
export function useBoardFullscreen() {
  const [isFullscreen, setFullscreen] = useState(() => document.fullscreenElement !== null);
  const isOwn = useRef(false);
  useEffect(() => {
    const follow = () => {
      setFullscreen(document.fullscreenElement !== null);
      if (!document.fullscreenElement) isOwn.current = false;
    };
    document.addEventListener('fullscreenchange', follow);
    return () => {
      document.removeEventListener('fullscreenchange', follow);
      if (isOwn.current && document.fullscreenElement) void document.exitFullscreen();
    };
  }, []);
  const toggle = async () => {
    const wasOn = document.fullscreenElement !== null;
    await toggleFullscreen(document.documentElement);
    isOwn.current = !wasOn && document.fullscreenElement !== null;
  };
  return { isFullscreen, toggle };
}

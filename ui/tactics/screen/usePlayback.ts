import { useEffect } from 'react';
import { advancePlayback } from '../editor/frameList';
import type { BoardDesk } from './boardDesk';
import { useEditor } from './boardDesk';

/** Moves the board on with each picture of the screen, by the time that has really passed. */
export function usePlayback({ act }: BoardDesk) {
  const isPlaying = useEditor((editor) => editor.isPlaying);
  useEffect(() => {
    if (!isPlaying) return;
    let last = performance.now();
    const draw = (now: number) => {
      const elapsed = Math.max(0, now - last);
      last = now;
      act((editor) => advancePlayback(editor, elapsed));
      request = requestAnimationFrame(draw);
    };
    let request = requestAnimationFrame(draw);
    return () => cancelAnimationFrame(request);
  }, [isPlaying, act]);
}

import { useEffect, useRef } from 'react';
import { historyStep, listenForShortcuts } from '../core/page/shortcutKeys';

/** Space and the history keys, wherever the focus is. Presses that a view or the application took are left alone. */
export function useWorkspaceShortcuts(playPause: () => void, undo: () => void, redo: () => void) {
  const latest = useRef({ playPause, undo, redo });
  latest.current = { playPause, undo, redo };

  useEffect(() => {
    return listenForShortcuts((event, key) => {
      const plays = key === ' ' && !event.ctrlKey && !event.metaKey && !event.altKey;
      const command = plays ? 'playPause' : historyStep(event);
      if (!command) return;
      event.preventDefault();
      latest.current[command]();
    });
  }, []);
}

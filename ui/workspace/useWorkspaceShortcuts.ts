import { useEffect, useRef } from 'react';
import { listenForShortcuts } from '../core/page/shortcutKeys';

/** Space and the history keys, wherever the focus is. Presses that a view or the application took are left alone. */
export function useWorkspaceShortcuts(onPlayPause: () => void, onUndo: () => void, onRedo: () => void) {
  const latest = useRef({ onPlayPause, onUndo, onRedo });
  latest.current = { onPlayPause, onUndo, onRedo };

  useEffect(() => {
    function actionOf({ ctrlKey, metaKey, altKey, shiftKey }: KeyboardEvent, key: string) {
      const { onPlayPause, onUndo, onRedo } = latest.current;
      const isCommand = ctrlKey || metaKey;
      if (key === ' ' && !isCommand && !altKey) return onPlayPause;
      if (isCommand && key === 'y') return onRedo;
      if (isCommand && key === 'z') return shiftKey ? onRedo : onUndo;
    }
    return listenForShortcuts((event, key) => {
      const action = actionOf(event, key);
      if (!action) return;
      event.preventDefault();
      action();
    });
  }, []);
}

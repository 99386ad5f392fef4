import { useEffect, useRef } from 'react';
import { isShortcutPress, latinKey } from '../session/player/playerKeys';

/** Space and the history keys, wherever the focus is. Presses that a view or the application took are left alone. */
export function useWorkspaceShortcuts(onPlayPause: () => void, onUndo: () => void, onRedo: () => void) {
  const latest = useRef({ onPlayPause, onUndo, onRedo });
  latest.current = { onPlayPause, onUndo, onRedo };

  useEffect(() => {
    function actionOf(event: KeyboardEvent) {
      const { onPlayPause, onUndo, onRedo } = latest.current;
      const key = latinKey(event);
      const isCommand = event.ctrlKey || event.metaKey;
      if (key === ' ') return isCommand || event.altKey ? undefined : onPlayPause;
      if (!isCommand) return undefined;
      if (key === 'y') return onRedo;
      if (key === 'z') return event.shiftKey ? onRedo : onUndo;
    }
    const onKeyDown = (event: KeyboardEvent) => {
      const action = isShortcutPress(event) ? actionOf(event) : undefined;
      if (!action) return;
      event.preventDefault();
      action();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, []);
}

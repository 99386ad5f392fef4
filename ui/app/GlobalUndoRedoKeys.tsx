import { useEffect } from 'react';
import { sharedHistory } from '../core/page/sharedHistory';
import { isTextField, latinKey } from '../core/page/shortcutKeys';

function historyStep(event: KeyboardEvent): 'undo' | 'redo' | undefined {
  const key = latinKey(event);
  if (key === 'y') return 'redo';
  if (key === 'z') return event.shiftKey ? 'redo' : 'undo';
}

function onKeyDown(event: KeyboardEvent) {
  if (isTextField(event.target) || !(event.ctrlKey || event.metaKey)) return;
  const step = historyStep(event);
  const history = sharedHistory();
  if (!step || !history?.[step]) return;
  event.preventDefault();
  history[step]();
}

/** Undo and redo for whichever screen offers them at the moment. */
export function GlobalUndoRedoKeys() {
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, []);
  return null;
}

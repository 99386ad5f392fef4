/*
 * Listens for keys on the window and hands undo or redo to the history that is shared at that
 * moment.
 */
import { useEffect } from 'react';
import { sharedHistory } from '../core/page/sharedHistory';
import { historyStep, isTextField } from '../core/page/shortcutKeys';

function onKeyDown(event: KeyboardEvent) {
  if (isTextField(event.target)) return;
  const step = historyStep(event);
  const history = sharedHistory();
  // A history may offer just one of the steps. For a missing one the key keeps its default action.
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

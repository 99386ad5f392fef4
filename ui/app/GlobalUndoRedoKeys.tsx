import { useEffect } from 'react';
import { sharedHistory } from '../session/match/historyBridge';
import { latinKey } from '../session/player/shortcutKeys';

const TEXT_FIELDS =
  'textarea, input:not([type=range], [type=checkbox], [type=radio], [type=button], [type=color])';

const isTextField = (target: EventTarget | null) =>
  target instanceof HTMLElement && (target.isContentEditable || target.matches(TEXT_FIELDS));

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

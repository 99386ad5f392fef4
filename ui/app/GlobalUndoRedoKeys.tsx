import { useEffect } from 'react';

/** Put on the window by the screen that owns undo and redo at the moment. */
interface AnnouncedHistory {
  undo?: () => void;
  redo?: () => void;
}

const announcedHistory = () =>
  (window as { __drawingCanvasHistory?: AnnouncedHistory | null }).__drawingCanvasHistory;

const TEXT_FIELDS =
  'textarea, input:not([type=range], [type=checkbox], [type=radio], [type=button], [type=color])';

const isTextField = (target: EventTarget | null) =>
  target instanceof HTMLElement && (target.isContentEditable || target.matches(TEXT_FIELDS));

function historyStep({ key, code, shiftKey }: KeyboardEvent): 'undo' | 'redo' | undefined {
  // An Arabic keyboard has no Latin letters: there the place of the key counts.
  const letter = /^[a-z]$/i.test(key) ? key.toLowerCase() : code.replace('Key', '').toLowerCase();
  if (letter === 'y') return 'redo';
  if (letter === 'z') return shiftKey ? 'redo' : 'undo';
}

function onKeyDown(event: KeyboardEvent) {
  if (isTextField(event.target) || !(event.ctrlKey || event.metaKey)) return;
  const step = historyStep(event);
  const history = announcedHistory();
  if (!step || !history?.[step]) return;
  event.preventDefault();
  history[step]();
}

export function GlobalUndoRedoKeys() {
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, []);
  return null;
}

import { announce } from './windowEvents';

/** The undo and redo of whichever screen owns them at the moment; the application's keys act through it. */
export interface SharedHistory {
  undo: () => void;
  redo: () => void;
  readonly canUndo: boolean;
  readonly canRedo: boolean;
  __owner?: string;
}

const shared = () => window as { __drawingCanvasHistory?: SharedHistory | null };

export const sharedHistory = (): SharedHistory | null => shared().__drawingCanvasHistory ?? null;

/** Without telling anybody: the match only fills the place that others have left. */
export function setSharedHistory(history: SharedHistory | null) {
  shared().__drawingCanvasHistory = history;
}

/** Takes undo and redo over, also from the match. Answers the function that gives them back. */
export function claimHistory(own: SharedHistory): () => void {
  setSharedHistory(own);
  announce('drawing-canvas-history-change', own);
  return () => {
    if (sharedHistory() !== own) return;
    setSharedHistory(null);
    announce('drawing-canvas-history-change', null);
  };
}

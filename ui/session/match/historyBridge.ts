import { announce, onAnnounced } from '../../core/page/windowEvents';
import type { MatchStore } from './matchStore';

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

/** Takes undo and redo over, also from the match. Answers the function that gives them back. */
export function claimHistory(own: SharedHistory): () => void {
  shared().__drawingCanvasHistory = own;
  announce('drawing-canvas-history-change', own);
  return () => {
    if (sharedHistory() !== own) return;
    shared().__drawingCanvasHistory = null;
    announce('drawing-canvas-history-change', null);
  };
}

/**
 * Offers the match's history where nobody else offers theirs: while a drawing is open, undo must not take
 * back a tag. Gives the function that withdraws the offer.
 */
export function publishHistory({ state, operations }: MatchStore): () => void {
  const own: SharedHistory = {
    __owner: 'match',
    undo: operations.undo,
    redo: operations.redo,
    // Read at the press: holders of this object need not hear of each change.
    get canUndo() {
      return state.get().history.undo.length > 0;
    },
    get canRedo() {
      return state.get().history.redo.length > 0;
    },
  };
  const offer = () => {
    shared().__drawingCanvasHistory ??= own;
  };
  offer();
  const stop = onAnnounced('drawing-canvas-history-change', offer);
  return () => {
    stop();
    if (sharedHistory() === own) shared().__drawingCanvasHistory = null;
  };
}

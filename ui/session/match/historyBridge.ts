import { type SharedHistory, setSharedHistory, sharedHistory } from '../../core/page/sharedHistory';
import { onAnnounced } from '../../core/page/windowEvents';
import type { MatchStore } from './matchStore';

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
    if (!sharedHistory()) setSharedHistory(own);
  };
  offer();
  const stop = onAnnounced('drawing-canvas-history-change', offer);
  return () => {
    stop();
    if (sharedHistory() === own) setSharedHistory(null);
  };
}

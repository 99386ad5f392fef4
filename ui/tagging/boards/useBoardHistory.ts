/*
 * While editing is on, puts an undo and redo object for the boards into one window slot and
 * announces it. A change in what can be undone or redone puts a new object there.
 */
import { useEffect } from 'react';
import { announce } from '../../core/page/windowEvents';
import type { SharedHistory } from '../../session/match/historyBridge';
import type { Tagging } from '../useTagging';

const shared = () => window as { __drawingCanvasHistory?: SharedHistory | null };

/** In edit mode undo and redo of the window belong to the boards. */
export function useBoardHistory(isEditing: boolean, { boardEdits }: Pick<Tagging, 'boardEdits'>) {
  const { canUndoEdit, canRedoEdit, undoBoardEdit, redoBoardEdit } = boardEdits;
  useEffect(() => {
    if (!isEditing) return;
    const own: SharedHistory = {
      __owner: 'boards',
      undo: undoBoardEdit,
      redo: redoBoardEdit,
      canUndo: canUndoEdit,
      canRedo: canRedoEdit,
    };
    shared().__drawingCanvasHistory = own;
    announce('drawing-canvas-history-change', own);
    return () => {
      // Empties the slot only if this very object is still in it, so that another owner's history
      // survives the cleanup.
      if (shared().__drawingCanvasHistory !== own) return;
      shared().__drawingCanvasHistory = null;
      announce('drawing-canvas-history-change', null);
    };
  }, [isEditing, canUndoEdit, canRedoEdit, undoBoardEdit, redoBoardEdit]);
}

import { useEffect } from 'react';
import { claimHistory } from '../../core/page/sharedHistory';
import type { Tagging } from '../useTagging';

/** In edit mode undo and redo of the window belong to the boards. */
export function useBoardHistory(isEditing: boolean, { boardEdits }: Pick<Tagging, 'boardEdits'>) {
  const { canUndoEdit, canRedoEdit, undoBoardEdit, redoBoardEdit } = boardEdits;
  useEffect(() => {
    if (!isEditing) return;
    return claimHistory({
      __owner: 'boards',
      undo: undoBoardEdit,
      redo: redoBoardEdit,
      canUndo: canUndoEdit,
      canRedo: canRedoEdit,
    });
  }, [isEditing, canUndoEdit, canRedoEdit, undoBoardEdit, redoBoardEdit]);
}

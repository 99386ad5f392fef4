import { useEffect, useState } from 'react';
import { type SharedHistory, sharedHistory } from '../core/page/sharedHistory';
import { onAnnounced } from '../core/page/windowEvents';
import { dismissGoodNews } from '../core/texts/notice';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';

/**
 * The undo and redo of the header: of the drawing canvas that has announced its own, else of the match.
 */
export function useHistoryRouting() {
  const match = {
    ...useMatchOperations(),
    canUndo: useMatchPart('canUndo'),
    canRedo: useMatchPart('canRedo'),
  };
  const [announced, setAnnounced] = useState<SharedHistory | null>(sharedHistory);

  useEffect(
    () => onAnnounced('drawing-canvas-history-change', (history) => setAnnounced(history ?? sharedHistory())),
    [],
  );

  const { canUndo, canRedo } = announced ?? match;
  return {
    canUndo,
    canRedo,
    undo() {
      dismissGoodNews();
      (announced ?? match).undo();
    },
    redo() {
      dismissGoodNews();
      (announced ?? match).redo();
    },
  };
}

import { useState } from 'react';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { isLivePanel, type TagPanel } from '../model/tagPanel';

/** The board on show, out of those that the user and the platform let be seen. */
export function useActiveBoard(boards: TagPanel[]) {
  const { panelVisible } = useFeatureVisibility();
  const [chosenId, setActiveBoardId] = useState<string | null>(null);
  const visibleBoards = boards.filter((board) => panelVisible(board) && !isLivePanel(board));
  const board = visibleBoards.find(({ id }) => id === chosenId) ?? visibleBoards[0];
  return { board, visibleBoards, setActiveBoardId };
}

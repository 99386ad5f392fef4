import { useState } from 'react';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import type { TagPanel } from '../model/tagPanel';

const LIVE_BOARD_NAMES = ['Handball Live Tag', 'Handball Live'];

/** This board has a tagger of its own: plain presses would miss what its statistics need. */
const isLiveBoard = ({ id, name }: TagPanel) =>
  id === 'panel-handball-live' || LIVE_BOARD_NAMES.includes(name);

/** The board on show, out of those that the user and the platform let be seen. */
export function useActiveBoard(boards: TagPanel[]) {
  const { panelVisible } = useFeatureVisibility();
  const [chosenId, setActiveBoardId] = useState<string | null>(null);
  const visibleBoards = boards.filter((board) => panelVisible(board) && !isLiveBoard(board));
  const board = visibleBoards.find(({ id }) => id === chosenId) ?? visibleBoards[0];
  return { board, visibleBoards, setActiveBoardId };
}

import { useMemo, useState } from 'react';
import { readStored, writeStored } from '../core/page/storage';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { isLivePanel, type TagPanel } from '../model/tagPanel';

/**
 * The board on show, out of those that the user and the platform let be seen. Whoever comes back to the match, as from
 * its squads, finds the board that he left.
 */
export function useActiveBoard(boards: TagPanel[], matchId: string | undefined) {
  const { panelVisible } = useFeatureVisibility();
  const key = `zv_active_board_${matchId}`;
  const leftId = useMemo(() => readStored(key, 'session'), [key]);
  const [chosenId, setChosenId] = useState<string | null>(null);
  const setActiveBoardId = (id: string) => {
    setChosenId(id);
    writeStored(key, id, 'session');
  };
  const visibleBoards = boards.filter((board) => panelVisible(board));
  const board =
    visibleBoards.find(({ id }) => id === (chosenId ?? leftId)) ??
    // A handball match is tagged live, unless the analyst chooses otherwise.
    visibleBoards.find(isLivePanel) ??
    visibleBoards[0];
  return { board, visibleBoards, setActiveBoardId };
}

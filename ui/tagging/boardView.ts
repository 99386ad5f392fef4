import { isDetailedFlowPanel, isQuickFlowPanel, isRecordFirstPanel, type TagPanel } from '../model/tagPanel';

/** How a board is tagged. The first two ask themselves who did it. */
export type BoardView = 'recordFirst' | 'players' | 'free' | 'grid';

export function boardViewOf(board: TagPanel): BoardView {
  if (isRecordFirstPanel(board)) return 'recordFirst';
  if (isQuickFlowPanel(board) || isDetailedFlowPanel(board)) return 'players';
  return board.layout === 'free' ? 'free' : 'grid';
}

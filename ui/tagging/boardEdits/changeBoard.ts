import { markEdited } from '../../model/migration/upgrades';
import type { TagPanel } from '../../model/tagPanel';

export type BoardChange = (board: TagPanel) => TagPanel;

/** Boards that a change leaves as they are stay the same records: histories and joins tell edits by them. */
export function changeBoards(boards: TagPanel[], change: BoardChange): TagPanel[] {
  const next = boards.map((board) => {
    const changed = change(board);
    return changed === board ? board : markEdited(changed);
  });
  return next.every((board, index) => board === boards[index]) ? boards : next;
}

export const changeBoard = (boards: TagPanel[], boardId: string, change: BoardChange): TagPanel[] =>
  changeBoards(boards, (board) => (board.id === boardId ? change(board) : board));

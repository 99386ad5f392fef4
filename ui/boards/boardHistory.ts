import type { TagPanel } from '../model/tagPanel';

export const BOARD_HISTORY_DEPTH = 20;

/** Whole board lists: the newest undo step comes last, the next redo step first. */
export interface BoardHistory {
  undo: readonly TagPanel[][];
  redo: readonly TagPanel[][];
}

export const NO_BOARD_HISTORY: BoardHistory = { undo: [], redo: [] };

/** `previous` is what an edit is about to replace. */
export const rememberBoards = ({ undo }: BoardHistory, previous: TagPanel[]): BoardHistory => ({
  undo: [...undo.slice(-BOARD_HISTORY_DEPTH), previous],
  redo: [],
});

interface HistoryStep {
  boards: TagPanel[];
  history: BoardHistory;
}

export function stepBack({ undo, redo }: BoardHistory, current: TagPanel[]): HistoryStep | null {
  const boards = undo.at(-1);
  if (!boards) return null;
  return {
    boards,
    history: { undo: undo.slice(0, -1), redo: [current, ...redo].slice(0, BOARD_HISTORY_DEPTH) },
  };
}

export function stepForward({ undo, redo }: BoardHistory, current: TagPanel[]): HistoryStep | null {
  const [boards, ...rest] = redo;
  if (!boards) return null;
  return { boards, history: { undo: [...undo, current].slice(-BOARD_HISTORY_DEPTH), redo: rest } };
}

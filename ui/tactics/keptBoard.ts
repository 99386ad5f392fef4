import { ifPageIsGone, PAGE_ID } from '../core/page/openPages';
import { readJson } from '../core/page/storage';
import { removeStoredSafely, writeStoredSafely } from '../core/page/storedCopies';
import type { Editor } from './editor/editor';

/** Written by this version or an older one, which may have known less. */
type KeptBoard = Partial<Editor>;

interface Stored {
  pageId: string;
  board: KeptBoard;
}

const keyOf = (userId: string) => `coach_board_${userId}`;

/** The next opening shows it. */
let returning: KeptBoard | null = null;
export const boardToShow = () => returning;
export const showBoardNext = (board: KeptBoard | null) => {
  returning = board;
};

/** For a window that closes, or a page that ends, with the board open. */
export function keepBoard(userId: string, { undo, redo, ...board }: Editor) {
  // Drawings that this page's clock knows as new would be hidden on the next one.
  const withoutClock = (name: string, value: unknown) => (name === 'createdAt' ? undefined : value);
  const stored: Stored = { pageId: PAGE_ID, board };
  writeStoredSafely(keyOf(userId), JSON.stringify(stored, withoutClock));
}

export const forgetBoard = (userId: string) => removeStoredSafely(keyOf(userId));

/**
 * Whether the board was open when the user's last page or session ended. Then the next opening shows that one. Ask while
 * this page has none open.
 */
export async function findLostBoard(userId: string): Promise<boolean> {
  const stored = readJson(keyOf(userId)) as Stored | null;
  if (!stored) return false;
  function take({ board }: Stored) {
    // First: one that can't be shown must not come at every start.
    forgetBoard(userId);
    showBoardNext(board);
  }
  if (stored.pageId === PAGE_ID) take(stored);
  else await ifPageIsGone(stored.pageId, () => take(stored));
  return returning === stored.board;
}

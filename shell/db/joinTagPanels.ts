import type { Row } from '../../bridge/channels';
import { boardContent, layEditsOver } from '../../bridge/joinBoards';
import { type BackendAccess, supabaseRequest } from './backendRequest';
import type { LocalStore } from './sqlite';
import { getSetting, setSetting } from './storeSettings';

interface Board {
  id: string;
}

const sportOf = ({ sport }: Row) => String(sport || 'football');
const seenKey = (row: Row) => `seen_boards_${row.user_id}_${sportOf(row)}`;

function parsedBoards(text: unknown): Board[] | null {
  try {
    const boards = typeof text === 'string' ? JSON.parse(text) : text;
    return Array.isArray(boards) ? boards.filter((board) => typeof board?.id === 'string') : null;
  } catch {
    return null;
  }
}

/** What the backend has of the row: later edits are told by it, also after a restart. */
export function noteSeenBoards(store: LocalStore, row: Row) {
  const text = String(row.panels ?? '');
  if (getSetting(store, seenKey(row)) !== text) setSetting(store, seenKey(row), text);
}

const rowsOf = (store: LocalStore, userId: string, isDirty: boolean) =>
  store.all('SELECT * FROM user_tag_panels WHERE user_id = ? AND _dirty = ? AND _deleted = 0', [
    userId,
    Number(isDirty),
  ]);

export function noteCleanBoards(store: LocalStore, userId: string) {
  for (const row of rowsOf(store, userId, false)) noteSeenBoards(store, row);
}

/**
 * All boards of a sport are one row: sent as it is, it would undo what another computer has done to other boards
 * meanwhile. Answers how many rows took something in.
 */
export async function joinTagPanels(
  store: LocalStore,
  backend: BackendAccess,
  userId: string,
): Promise<number> {
  let joined = 0;
  for (const { id, ...found } of rowsOf(store, userId, true)) {
    const { data } = await supabaseRequest(
      backend,
      'GET',
      `/rest/v1/user_tag_panels?user_id=eq.${encodeURIComponent(userId)}&sport=eq.${sportOf(found)}&select=panels`,
    );
    const theirs = Array.isArray(data) ? parsedBoards(data[0]?.panels) : null;
    // Only now: the user may have gone on editing.
    const row = store.get('SELECT * FROM user_tag_panels WHERE id = ? AND _deleted = 0', [id]);
    const mine = parsedBoards(row?.panels);
    if (!theirs || !row || !mine) continue;
    const next = layEditsOver(theirs, parsedBoards(getSetting(store, seenKey(row))) ?? [], mine);
    noteSeenBoards(store, { ...row, panels: JSON.stringify(theirs) });
    if (boardContent(next) === boardContent(mine)) continue;
    store.run('UPDATE user_tag_panels SET panels = ?, updated_at = ? WHERE id = ?', [
      JSON.stringify(next),
      Math.max(Date.now(), Number(row.updated_at) + 1),
      id,
    ]);
    joined += 1;
  }
  return joined;
}

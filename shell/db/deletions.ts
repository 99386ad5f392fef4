import { MATCH_CONTENTS, type SyncedTable } from '../../bridge/syncedTables';
import type { BackendAccess } from './backendRequest';
import { cloudTime } from './cloudRows';
import { type CloudRow, pullChanges } from './pull';
import { sendRows } from './push';
import type { LocalStore } from './sqlite';
import { getSetting, setSetting } from './storeSettings';

/** The backend's notes of what the user's computers have deleted. */
const NOTES = 'deleted_rows';

/** Rows that are deleted here when another computer deletes them. A match or a playlist stays. */
export const FOLLOWING: SyncedTable[] = [
  'players',
  'match_events',
  'event_drawings',
  'player_tracks',
  'match_videos',
];

/** Deletes here what another computer has deleted, and calls `onDeleted` for each row that is gone. */
export async function pullDeletions(
  store: LocalStore,
  backend: BackendAccess,
  userId: string,
  onDeleted: (table: SyncedTable, id: string) => void,
): Promise<void> {
  try {
    await pullChanges(store, NOTES, backend, userId, (notes) => takeNotes(store, notes, userId, onDeleted));
  } catch (error) {
    // A backend from before there were notes, or one that keeps them to itself: all else goes on without them.
    const { status = 0 } = error as { status?: number };
    if (status < 400 || status >= 500) throw error;
  }
}

function takeNotes(
  store: LocalStore,
  notes: CloudRow[],
  userId: string,
  onDeleted: (table: SyncedTable, id: string) => void,
): number {
  for (const { table_name, row_id, updated_at } of notes) {
    const id = String(row_id);
    const deletedAt = cloudTime(updated_at);
    const table = FOLLOWING.find((name) => name === table_name);
    if (table && deleteUnchanged(store, table, id, userId, deletedAt)) onDeleted(table, id);
    if (table_name === 'matches') rememberMatch(store, userId, id, deletedAt);
  }
  return notes.length;
}

/**
 * A row with unsent changes stays, and is sent again; one from after the deletion was stored anew. The slot of a
 * live recording leads to a video that exists on one computer only, until that is saved.
 */
function deleteUnchanged(
  store: LocalStore,
  table: SyncedTable,
  id: string,
  userId: string,
  deletedAt: number,
): boolean {
  const isSaved = table === 'match_videos' ? " AND file_name IS NOT 'LIVE_CAMERA'" : '';
  const sql = `DELETE FROM ${table}
    WHERE id = ? AND user_id = ? AND _dirty = 0 AND coalesce(updated_at, 0) <= ?${isSaved}`;
  return store.run(sql, [id, userId, deletedAt]).changes > 0;
}

/** Matches that exist here but were deleted in the backend, with the time at which that happened. */
type DeletedMatches = Record<string, number>;

const matchesKey = (userId: string) => `deleted_matches_${userId}`;

const deletedMatches = (store: LocalStore, userId: string): DeletedMatches =>
  JSON.parse(getSetting(store, matchesKey(userId)) ?? '{}');

function rememberMatch(store: LocalStore, userId: string, id: string, deletedAt: number) {
  if (!store.get('SELECT id FROM matches WHERE id = ? AND user_id = ? AND _deleted = 0', [id, userId]))
    return;
  setSetting(
    store,
    matchesKey(userId),
    JSON.stringify({ ...deletedMatches(store, userId), [id]: deletedAt }),
  );
}

function forgetMatch(store: LocalStore, userId: string, id: string) {
  const { [id]: _, ...others } = deletedMatches(store, userId);
  setSetting(store, matchesKey(userId), JSON.stringify(others));
}

/**
 * A match that was deleted elsewhere stays here. Once somebody works in it again, all of it goes back to the
 * backend: tags without their match would lie there where nobody finds them.
 */
export async function sendMatchesInUse(
  store: LocalStore,
  backend: BackendAccess,
  userId: string,
): Promise<string[]> {
  const refused: string[] = [];
  for (const [id, deletedAt] of Object.entries(deletedMatches(store, userId))) {
    if (!isInUse(store, id, deletedAt)) continue;
    refused.push(...(await sendMatch(store, backend, id)));
    forgetMatch(store, userId, id);
  }
  return refused;
}

/** Rows that are newer than the deletion went to the backend without their match, or came from there. */
function isInUse(store: LocalStore, matchId: string, deletedAt: number): boolean {
  const isNew = '(_dirty = 1 OR updated_at > ?)';
  const contents = MATCH_CONTENTS.map((table) => `SELECT 1 FROM ${table} WHERE match_id = ? AND ${isNew}`);
  const sql = `SELECT 1 FROM matches WHERE id = ? AND ${isNew} UNION ALL ${contents.join(' UNION ALL ')} LIMIT 1`;
  const params = [matchId, deletedAt];
  return store.get(sql, [...params, ...contents.flatMap(() => params)]) !== undefined;
}

/** Rows with changes go out with the next push of their table. */
async function sendMatch(store: LocalStore, backend: BackendAccess, matchId: string): Promise<string[]> {
  const refused: string[] = [];
  async function send(table: SyncedTable, where: string) {
    const rows = store.all(`SELECT id FROM ${table} WHERE ${where}`, [matchId]);
    const ids = rows.map((row) => String(row.id));
    refused.push(...(await sendRows(store, table, backend, ids, 'ignore-duplicates')));
  }
  // Its project may be gone as well.
  await send('projects', 'id = (SELECT project_id FROM matches WHERE id = ?)');
  await send('matches', 'id = ?');
  for (const table of MATCH_CONTENTS) await send(table, 'match_id = ?');
  return refused;
}

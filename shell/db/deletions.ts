import { type DeletedVideo, deletedVideosKey, LIVE_CAMERA_FILE_NAME } from '../../bridge/deletedVideo';
import { MATCH_CONTENTS, type SyncedTable } from '../../bridge/syncedTables';
import type { BackendAccess } from './backendRequest';
import { cloudTime } from './cloudRows';
import { MOVED_PROJECTS, noteMovedProject } from './movedProjects';
import { type CloudRow, pullChanges } from './pull';
import { sendRows } from './push';
import type { LocalStore } from './sqlite';
import { getSetting, setSetting } from './storeSettings';

/** The backend's notes of what the user's computers have deleted. */
const NOTES = 'deleted_rows';

/** Rows that are deleted here when another computer deletes them. */
export const FOLLOWING: SyncedTable[] = ['team_players', ...MATCH_CONTENTS];

/** What was deleted elsewhere with all that belongs to it stays here, until somebody works in it again. */
interface Whole {
  table: SyncedTable;
  /** In the rows that belong to it. */
  key: string;
  contents: readonly SyncedTable[];
}

export const WHOLES: Whole[] = [
  { table: 'projects', key: 'project_id', contents: ['matches'] },
  { table: 'teams', key: 'team_id', contents: ['team_players'] },
  { table: 'matches', key: 'match_id', contents: MATCH_CONTENTS },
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
    if (table_name === MOVED_PROJECTS) noteMovedProject(store, userId, id);
    const deletedAt = cloudTime(updated_at);
    const table = FOLLOWING.find((name) => name === table_name);
    if (table === 'match_videos') rememberVideo(store, id);
    if (table && deleteUnchanged(store, table, id, userId, deletedAt)) onDeleted(table, id);
    const whole = WHOLES.find((each) => each.table === table_name);
    if (whole) rememberWhole(store, whole, userId, id, deletedAt);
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
  const isSaved = table === 'match_videos' ? ` AND file_name IS NOT '${LIVE_CAMERA_FILE_NAME}'` : '';
  const sql = `DELETE FROM ${table}
    WHERE id = ? AND user_id = ? AND _dirty = 0 AND coalesce(updated_at, 0) <= ?${isSaved}`;
  return store.run(sql, [id, userId, deletedAt]).changes > 0;
}

/** Its events stay. When its file is picked again, the page finds here to which slot they belong. */
function rememberVideo(store: LocalStore, videoId: string) {
  const video = store.get(
    'SELECT match_id, label, signature, file_name, file_size, created_at FROM match_videos WHERE id = ?',
    [videoId],
  );
  if (!video) return;
  const key = deletedVideosKey(String(video.match_id));
  const others: DeletedVideo[] = JSON.parse(getSetting(store, key) ?? '[]');
  const { label, signature, file_name: fileName, file_size: fileSize, created_at: createdAt } = video;
  const deleted = { id: videoId, label, signature, fileName, fileSize, createdAt };
  setSetting(store, key, JSON.stringify([...others.filter(({ id }) => id !== videoId), deleted]));
}

/** What exists here but was deleted in the backend, with the time at which that happened. */
type DeletedWholes = Record<string, number>;

const wholesKey = ({ table }: Whole, userId: string) => `deleted_${table}_${userId}`;

const deletedWholes = (store: LocalStore, whole: Whole, userId: string): DeletedWholes =>
  JSON.parse(getSetting(store, wholesKey(whole, userId)) ?? '{}');

function rememberWhole(store: LocalStore, whole: Whole, userId: string, id: string, deletedAt: number) {
  const sql = `SELECT id FROM ${whole.table} WHERE id = ? AND user_id = ? AND _deleted = 0`;
  if (!store.get(sql, [id, userId])) return;
  const wholes = { ...deletedWholes(store, whole, userId), [id]: deletedAt };
  setSetting(store, wholesKey(whole, userId), JSON.stringify(wholes));
}

function forgetWhole(store: LocalStore, whole: Whole, userId: string, id: string) {
  const { [id]: _, ...others } = deletedWholes(store, whole, userId);
  setSetting(store, wholesKey(whole, userId), JSON.stringify(others));
}

/**
 * Once somebody works again in a match, a team or a project that was deleted elsewhere, all of it goes back to the
 * backend: tags without their match, or a match without its project, would lie there where nobody finds them.
 */
export async function sendWholesInUse(
  store: LocalStore,
  backend: BackendAccess,
  userId: string,
): Promise<string[]> {
  const refused: string[] = [];
  for (const whole of WHOLES) {
    for (const [id, deletedAt] of Object.entries(deletedWholes(store, whole, userId))) {
      if (!isInUse(store, whole, userId, id, deletedAt)) continue;
      refused.push(...(await sendWhole(store, backend, whole, id)));
      forgetWhole(store, whole, userId, id);
    }
  }
  return refused;
}

/** Rows of the user that are newer than the deletion went to the backend without the rest, or came from there. */
function isInUse(
  store: LocalStore,
  { table, key, contents }: Whole,
  userId: string,
  id: string,
  deletedAt: number,
): boolean {
  const isNew = 'user_id = ? AND _deleted = 0 AND (_dirty = 1 OR updated_at > ?)';
  const inContents = contents.map((content) => `SELECT 1 FROM ${content} WHERE ${key} = ? AND ${isNew}`);
  const sql = `SELECT 1 FROM ${table} WHERE id = ? AND ${isNew} UNION ALL ${inContents.join(' UNION ALL ')} LIMIT 1`;
  const params = [id, userId, deletedAt];
  return store.get(sql, [...params, ...inContents.flatMap(() => params)]) !== undefined;
}

/** Rows with changes go out with the next push of their table. */
async function sendWhole(store: LocalStore, backend: BackendAccess, whole: Whole, id: string) {
  const refused: string[] = [];
  async function send(table: SyncedTable, where: string) {
    const rows = store.all(`SELECT id FROM ${table} WHERE ${where}`, [id]);
    const ids = rows.map((row) => String(row.id));
    refused.push(...(await sendRows(store, table, backend, ids, 'ignore-duplicates')));
  }
  // Its project may be gone as well.
  if (whole.table === 'matches') await send('projects', 'id = (SELECT project_id FROM matches WHERE id = ?)');
  await send(whole.table, 'id = ?');
  // A project left its matches in the backend. Those that are missing there were deleted for themselves.
  if (whole.table !== 'projects') {
    for (const table of whole.contents) await send(table, `${whole.key} = ?`);
  }
  return refused;
}

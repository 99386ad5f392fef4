import type { Row, SqlStatement } from '../../bridge/channels';
import { EDITED_COLUMNS, editedColumns } from '../../bridge/editedColumns';
import { type SyncedTable, UPSERT_CONFLICT_KEYS } from '../../bridge/syncedTables';
import { type BackendAccess, supabaseRequest } from './backendRequest';
import { cloudTime, toCloudTimestamp, toLocalValue } from './cloudRows';
import type { LocalStore } from './sqlite';
import { getSetting, setSetting } from './storeSettings';

/** The backend answers at most this many rows at a time. */
const PAGE_ROWS = 1000;
/** Rows with logos or long tracks weigh up to 5 MB each: a season of them is too much for one answer. */
const PAGE_LARGE_ROWS = 20;
const TABLES_OF_LARGE_ROWS = new Set(['teams', 'matches', 'player_tracks']);
/** Rows show only when their whole request is stored, with the time at which it wrote them. */
const LONGEST_WRITE_MS = 10_000;

export type CloudRow = Record<string, unknown>;

/** Brings in what changed in the backend since the last pull. Answers how many rows it wrote. */
export function pullTable(store: LocalStore, table: SyncedTable, backend: BackendAccess, userId: string) {
  pullLeftOutAgain(store, table, userId);
  return pullChanges(store, table, backend, userId, (rows) => writeRows(store, table, rows, userId));
}

const watermarkKeyOf = (table: string, userId: string) => `last_pull_${userId}_${table}`;

/** The last row that had to wait for what another user of this computer has not sent. */
const leftOutKeyOf = (table: string, userId: string) => `left_out_${userId}_${table}`;

/** Once nobody's work is in its way, the row comes in. To the backend it is no news: all are pulled again. */
function pullLeftOutAgain(store: LocalStore, table: SyncedTable, userId: string) {
  const id = getSetting(store, leftOutKeyOf(table, userId));
  const isUnsent = `SELECT 1 FROM ${table} WHERE id = ? AND _dirty = 1 AND user_id <> ?`;
  if (!id || store.get(isUnsent, [id, userId])) return;
  setSetting(store, leftOutKeyOf(table, userId), '');
  setSetting(store, watermarkKeyOf(table, userId), '0');
}

/** Hands over what is new in a table of the backend, page by page. Answers the sum of what `take` answers. */
export async function pullChanges(
  store: LocalStore,
  table: string,
  backend: BackendAccess,
  userId: string,
  take: (rows: CloudRow[]) => number,
): Promise<number> {
  const watermarkKey = watermarkKeyOf(table, userId);
  const watermark = Number(getSetting(store, watermarkKey)) || 0;
  // It served all users of the machine and hid the rows of the next one.
  if (!watermark) store.run('DELETE FROM app_settings WHERE key = ?', [`last_pull_${table}`]);

  let taken = 0;
  let newest = 0;
  let settled = Number.POSITIVE_INFINITY;
  for await (const { rows, servedAfter } of changedPages(backend, table, userId, watermark)) {
    taken += take(rows);
    newest = Math.max(newest, ...rows.map((row) => cloudTime(row.updated_at)));
    settled = Math.min(settled, servedAfter - LONGEST_WRITE_MS);
  }
  // Only now: a pull that breaks off starts over. Never this machine's time: a clock that runs ahead hides rows.
  // And not the last seconds: rows of another computer may still be on their way in behind those seen.
  const reached = Math.min(newest, settled);
  if (reached > watermark) setSetting(store, watermarkKey, String(reached));
  return taken;
}

/**
 * Pages go on behind the last row seen, not at an offset: a row that changes meanwhile moves to the end, and one
 * of the others would slip through. Rows stored together share their time, so a full page may end among equals.
 */
async function* changedPages(backend: BackendAccess, table: string, userId: string, watermark: number) {
  const pageRows = TABLES_OF_LARGE_ROWS.has(table) ? PAGE_LARGE_ROWS : PAGE_ROWS;
  let since = watermark ? String(toCloudTimestamp(watermark)) : '';
  let sameTimeAfterId = '';
  for (;;) {
    const range = sameTimeAfterId
      ? `&updated_at=eq.${encodeURIComponent(since)}&id=gt.${encodeURIComponent(sameTimeAfterId)}`
      : since && `&updated_at=gt.${encodeURIComponent(since)}`;
    const { data, servedAfter } = await supabaseRequest(
      backend,
      'GET',
      `/rest/v1/${table}?user_id=eq.${encodeURIComponent(userId)}${range}&order=updated_at,id&limit=${pageRows}`,
    );
    const rows: CloudRow[] = Array.isArray(data) ? data : [];
    if (rows.length > 0) yield { rows, servedAfter };
    const last = rows.at(-1);
    if (last && rows.length >= pageRows) {
      since = String(last.updated_at);
      sameTimeAfterId = String(last.id);
    } else if (sameTimeAfterId) {
      sameTimeAfterId = '';
    } else {
      return;
    }
  }
}

/** One transaction, without a pause in which the user could change a row. */
function writeRows(store: LocalStore, table: SyncedTable, rows: CloudRow[], userId: string): number {
  // A newer version of the application may have given the backend's table more columns than this one knows.
  const known = new Set(store.all(`PRAGMA table_info(${table})`).map(({ name }) => name));
  const columns = Object.keys(rows[0] ?? {}).filter((column) => known.has(column));
  const replaced = columns
    .filter((column) => column !== 'id')
    .map((column) => `${column}=excluded.${column}`);
  const upsert = `INSERT INTO ${table}(${columns.join(', ')}) VALUES(${columns.map(() => '?').join(', ')})
    ON CONFLICT(id) DO UPDATE SET ${[...replaced, '_dirty=0', `${EDITED_COLUMNS}=NULL`].join(', ')}`;

  const local = localRows(store, table, rows, userId);
  const statements: SqlStatement[] = [];
  let written = 0;
  let leftOut = '';
  for (const row of rows) {
    const twin = localTwin(store, table, row, userId);
    if (twin?._dirty && !twin._deleted) continue;
    if (twin) statements.push({ sql: `DELETE FROM ${table} WHERE id = ?`, params: [twin.id] });
    const mine = local.get(String(row.id));
    // It stays his whose work it is, and is nobody else's to send.
    if (mine && mine.user_id !== userId) {
      leftOut = String(row.id);
      continue;
    }
    if (mine?.[EDITED_COLUMNS] && !mine._deleted) {
      statements.push(beneathEdits(table, row, columns, mine));
      continue;
    }
    if (isLocalKept(table, mine, cloudTime(row.updated_at))) continue;
    statements.push({ sql: upsert, params: columns.map((column) => toLocalValue(column, row[column])) });
    written += 1;
  }
  if (statements.length > 0) store.execMany(statements);
  if (leftOut) setSetting(store, leftOutKeyOf(table, userId), leftOut);
  return written;
}

/** What another computer has changed in a row comes in, but for the columns that were edited here meanwhile. */
function beneathEdits(table: SyncedTable, row: CloudRow, columns: string[], mine: Row): SqlStatement {
  // The time is that of the edit, by which the push tells it from later ones.
  const kept = new Set(['id', 'updated_at', ...editedColumns(mine[EDITED_COLUMNS])]);
  const taken = columns.filter((column) => !kept.has(column));
  return {
    sql: `UPDATE ${table} SET ${taken.map((column) => `${column} = ?`).join(', ')} WHERE id = ?`,
    params: [...taken.map((column) => toLocalValue(column, row[column])), String(row.id)],
  };
}

/** Whether rows wait to be sent in which another computer may have changed something else. */
export const hasEdits = (store: LocalStore, table: SyncedTable, userId: string) =>
  store.get(
    `SELECT 1 FROM ${table} WHERE _dirty = 1 AND _deleted = 0 AND ${EDITED_COLUMNS} <> '' AND user_id = ?`,
    [userId],
  ) !== undefined;

/** The user's own, and what others who used this computer have not sent. */
function localRows(
  store: LocalStore,
  table: SyncedTable,
  rows: CloudRow[],
  userId: string,
): Map<string, Row> {
  const found = store.all(
    `SELECT id, user_id, _dirty, _deleted, ${EDITED_COLUMNS}, updated_at FROM ${table}
     WHERE (user_id = ? OR (_dirty = 1 AND user_id <> '')) AND id IN (${rows.map(() => '?').join(', ')})`,
    [userId, ...rows.map((row) => String(row.id))],
  );
  return new Map(found.map((row) => [String(row.id), row]));
}

function isLocalKept(table: SyncedTable, local: Row | undefined, pulledTime: number): boolean {
  if (!local) return false;
  const localTime = Number(local.updated_at ?? 0);
  return !!local._dirty || localTime === pulledTime || (table === 'match_events' && localTime > pulledTime);
}

/**
 * Some records exist once per user and event or sport. When two computers made one each, the backend keeps the
 * one pushed last, with its id: the local row of the other id has to give way, or the pull fails for ever.
 */
function localTwin(store: LocalStore, table: SyncedTable, row: CloudRow, userId: string): Row | undefined {
  const keys = UPSERT_CONFLICT_KEYS[table]?.split(',');
  if (!keys) return undefined;
  const values = keys.map((key) =>
    key === 'user_id' ? userId : key === 'sport' ? String(row.sport || 'football') : String(row[key]),
  );
  return store.get(
    `SELECT id, _dirty, _deleted FROM ${table} WHERE ${keys.map((key) => `${key} = ?`).join(' AND ')} AND id <> ?`,
    [...values, String(row.id)],
  );
}

import type { Row } from '../../bridge/channels';
import { EDITED_COLUMNS } from '../../bridge/editedColumns';
import { conflictTarget, MATCH_CONTENTS, type SyncedTable } from '../../bridge/syncedTables';
import { type BackendAccess, isRowRefusal, supabaseRequest } from './backendRequest';
import { toCloudRow } from './cloudRows';
import { noteSeenBoards } from './joinTagPanels';
import type { LocalStore } from './sqlite';

const ROWS_PER_REQUEST = 500;
/** Logos and drawings are large: a request ends with the rows that take it over this size. */
const CHARACTERS_PER_REQUEST = 2_000_000;
const ROWS_PER_READ = 10;
const DELETIONS_AT_ONCE = 8;

interface PushResult {
  pushed: number;
  /** One message for each row that the backend turned down; these stay dirty. */
  refused: string[];
}

/**
 * Sends what changed here since the last push; of the rows that are `held` only their deletion. Everything it sends may
 * safely arrive twice.
 */
export async function pushTable(
  store: LocalStore,
  table: SyncedTable,
  backend: BackendAccess,
  userId: string,
  held: Set<string>,
): Promise<PushResult> {
  const dirty = store
    .all(`SELECT id, user_id, updated_at, _deleted FROM ${table} WHERE _dirty = 1 AND user_id = ?`, [userId])
    .filter((row) => row._deleted || !held.has(String(row.id)));
  const changedIds = dirty.filter((row) => !row._deleted).map((row) => String(row.id));
  const refused = await sendRows(store, table, backend, changedIds, 'merge-duplicates');

  const deleted = dirty.filter((row) => row._deleted);
  for (let next = 0; next < deleted.length; next += DELETIONS_AT_ONCE) {
    const batch = deleted.slice(next, next + DELETIONS_AT_ONCE);
    const results = await Promise.allSettled(batch.map((row) => deleteRow(store, table, backend, row)));
    const failure = results.find((result) => result.status === 'rejected');
    if (failure) throw failure.reason;
  }
  return { pushed: dirty.length - refused.length, refused };
}

type Resolution = 'merge-duplicates' | 'ignore-duplicates';

/**
 * Changed rows replace those in the backend. Rows without a change can only fill gaps there: what the backend has
 * may be newer. Answers one message for each row that was turned down.
 */
export async function sendRows(
  store: LocalStore,
  table: SyncedTable,
  backend: BackendAccess,
  ids: string[],
  resolution: Resolution,
): Promise<string[]> {
  const refused: string[] = [];
  for (let next = 0; next < ids.length; ) {
    const wantsChanged = resolution === 'merge-duplicates';
    const batch = readBatch(store, table, ids.slice(next, next + ROWS_PER_REQUEST), wantsChanged);
    next += batch.tried;
    refused.push(...(await upsertRows(store, table, backend, batch.rows, resolution)));
  }
  return refused;
}

interface OutgoingRow {
  row: Row;
  json: string;
}

/** Read right before sending, a few at a time: by then a row may have changed again, or be gone. */
function readBatch(store: LocalStore, table: SyncedTable, ids: string[], wantsChanged: boolean) {
  const rows: OutgoingRow[] = [];
  let tried = 0;
  for (let characters = 0; tried < ids.length && characters < CHARACTERS_PER_REQUEST; ) {
    const some = ids.slice(tried, tried + ROWS_PER_READ);
    tried += some.length;
    const sql = `SELECT * FROM ${table} WHERE id IN (${some.map(() => '?').join(', ')})`;
    for (const row of store.all(sql, some)) {
      // Not in the statement, which would then look through all dirty rows instead of these.
      if (Boolean(row._dirty) !== wantsChanged || row._deleted) continue;
      const json = JSON.stringify(toCloudRow(table, row));
      characters += json.length;
      rows.push({ row, json });
    }
  }
  return { rows, tried };
}

/** A refusal does not say which row it means, so the rows are sent again in halves until it stands alone. */
async function upsertRows(
  store: LocalStore,
  table: SyncedTable,
  backend: BackendAccess,
  rows: OutgoingRow[],
  resolution: Resolution,
): Promise<string[]> {
  if (rows.length === 0) return [];
  try {
    const { servedAfter } = await supabaseRequest(
      backend,
      'POST',
      `/rest/v1/${table}?on_conflict=${encodeURIComponent(conflictTarget(table))}`,
      `[${rows.map(({ json }) => json).join(',')}]`,
      { Prefer: `resolution=${resolution},return=minimal` },
    );
    if (resolution === 'merge-duplicates') markPushed(store, table, rows, servedAfter);
    return [];
  } catch (error) {
    if (!isRowRefusal(error)) throw error;
    if (rows.length === 1) return [`row ${rows[0]?.row.id}: ${(error as Error).message}`];
    const middle = Math.ceil(rows.length / 2);
    return [
      ...(await upsertRows(store, table, backend, rows.slice(0, middle), resolution)),
      ...(await upsertRows(store, table, backend, rows.slice(middle), resolution)),
    ];
  }
}

/**
 * Only rows that still are what was sent count as pushed. Their time is held below the backend's, whose own
 * stamp the next pull brings: with a clock that runs ahead, later changes of other computers would look older.
 */
function markPushed(store: LocalStore, table: SyncedTable, rows: OutgoingRow[], servedAfter: number) {
  store.execMany(
    rows.map(({ row }) => ({
      sql: `UPDATE ${table} SET _dirty = 0, ${EDITED_COLUMNS} = NULL, updated_at = min(updated_at, ?)
        WHERE id = ? AND updated_at IS ? AND _deleted = 0`,
      params: [servedAfter, row.id, row.updated_at],
    })),
  );
  if (table === 'user_tag_panels') for (const { row } of rows) noteSeenBoards(store, row);
}

async function deleteRow(store: LocalStore, table: SyncedTable, backend: BackendAccess, row: Row) {
  const isMatch = table === 'matches';
  // First: if the answer is lost, its contents would go out without it.
  if (isMatch) deleteMatchContents(store, row);
  const { data: gone } = await deleteInBackend(backend, table, 'id', row, isMatch);
  if (isMatch && Array.isArray(gone) && gone.length === 0) {
    // Nothing there took its contents along: it never arrived, or another computer had deleted it.
    for (const content of MATCH_CONTENTS) await deleteInBackend(backend, content, 'match_id', row);
  }
  // A drawing may have come back to life meanwhile; it is then pushed again.
  store.run(`DELETE FROM ${table} WHERE id = ? AND updated_at IS ? AND _deleted = 1`, [
    row.id,
    row.updated_at,
  ]);
}

function deleteInBackend(
  backend: BackendAccess,
  table: SyncedTable,
  column: string,
  { id }: Row,
  wantsIds = false,
) {
  const path = `/rest/v1/${table}?${column}=eq.${encodeURIComponent(String(id))}`;
  if (!wantsIds) return supabaseRequest(backend, 'DELETE', path);
  return supabaseRequest(backend, 'DELETE', `${path}&select=id`, undefined, {
    Prefer: 'return=representation',
  });
}

/** As the backend does for its own rows: what was never sent would otherwise still go there, and stay for ever. */
function deleteMatchContents(store: LocalStore, match: Row) {
  store.execMany(
    MATCH_CONTENTS.map((table) => ({
      sql: `DELETE FROM ${table} WHERE match_id = ? AND user_id = ?`,
      params: [match.id, match.user_id],
    })),
  );
}

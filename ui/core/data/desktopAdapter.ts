import type { SqlStatement, SqlValue } from '../../../bridge/channels';
import { EDITED_COLUMNS, noteEdited } from '../../../bridge/editedColumns';
import { JSON_COLUMNS, SYNCED_TABLES, UPSERT_CONFLICT_KEYS } from '../../../bridge/syncedTables';
import { desktopBridge } from '../page/desktop';
import { readStored } from '../page/storage';
import { newLocalId } from '../uuid';
import { scheduleBackgroundSync, signedInUser, syncInShell } from './backgroundSync';
import { batches } from './batches';
import { columnList, type DataAdapter, type Filter, type TableName } from './dataAdapter';
import { OFFLINE_USER_ID_KEY } from './offlineUser';
import { sortOldestFirst } from './sortRows';
import { storableJson, storableText } from './storableText';

type Fields = Record<string, unknown>;

/** A longer answer would hold up the page while it is read. */
const ROWS_PER_ANSWER = 200;

/** Match data in the shell's local database; the cloud follows by background sync. */
export const desktopAdapter: DataAdapter = {
  mode: 'desktop',

  async select<Row>(table: TableName, filter: Filter = {}, columns?: readonly string[]) {
    const { _deleted, ...asked } = filter;
    const { sql, params } = condition({ ...asked, _deleted: 0 });
    const rows = await database().all(`SELECT ${columnList(columns)} FROM ${table} WHERE ${sql}`, params);
    // A pull stores rows in the order of their last change.
    return sortOldestFirst(rows ?? []).map((row) => withParsedJson(table, row) as Row);
  },

  async selectByIds<Row>(table: TableName, ids: string[]) {
    const rows: Row[] = [];
    for (const some of batches(ids, ROWS_PER_ANSWER)) {
      const sql = `SELECT * FROM ${table} WHERE _deleted = 0 AND ${isOneOf(some)}`;
      const found = await database().all(sql, some);
      rows.push(...found.map((row) => withParsedJson(table, row) as Row));
    }
    return rows;
  },

  async insert<Row extends object>(table: TableName, row: Partial<Row>) {
    const prepared = await preparedRow(table, row as Fields);
    await write(insertion(table, prepared));
    return withParsedJson(table, prepared) as Row;
  },

  async insertMany(table, rows) {
    await writeMany(rows.map(async (row) => insertion(table, await preparedRow(table, row as Fields))));
  },

  async upsert<Row extends object>(table: TableName, row: Partial<Row>) {
    const identified = await withKnownId(table, row as Fields);
    const prepared = await preparedRow(table, identified);
    await write(upsertion(table, prepared, identified));
    return withParsedJson(table, prepared) as Row;
  },

  async upsertMany(table, rows) {
    await writeMany(
      rows.map(async (row) => upsertion(table, await preparedRow(table, row as Fields), row as Fields)),
    );
  },

  async update(table, filter, patch) {
    const changes = stored({ ...patch, _dirty: 1, updated_at: Date.now() });
    const where = condition(filter);
    const assignments = Object.keys(changes).map((column) => `${column} = ?`);
    const params = Object.values(changes);
    // A shell from before there was this column sends the whole row.
    if ((await tableColumns(table)).has(EDITED_COLUMNS)) {
      const note = noteEdited(Object.keys(patch));
      assignments.push(note.sql);
      params.push(...note.params);
    }
    return write({
      sql: `UPDATE ${table} SET ${assignments.join(', ')} WHERE ${where.sql}`,
      params: [...params, ...where.params],
    });
  },

  async remove(table, filter) {
    await write(deletion(table, condition(filter)));
  },

  async removeByIds(table, ids) {
    if (ids.length === 0) return;
    await write(deletion(table, { sql: isOneOf(ids), params: ids }));
  },

  async syncNow(options) {
    const user = await signedInUser();
    if (!user) return null;
    await adoptOfflineRows(user.id);
    return syncInShell(user, options);
  },

  async flush() {
    try {
      await database().flush();
    } catch {
      // The shell saves again by itself.
    }
  },
};

function database() {
  const bridge = desktopBridge();
  if (!bridge) throw new Error('The local database exists only inside the shell');
  return bridge.db;
}

/** Answers whether anything has changed. */
async function write({ sql, params }: SqlStatement): Promise<boolean> {
  const { changes } = await database().run(sql, params);
  scheduleBackgroundSync();
  return changes > 0;
}

/** All in one request and one transaction. */
async function writeMany(statements: Promise<SqlStatement>[]) {
  if (statements.length === 0) return;
  await database().execMany(await Promise.all(statements));
  scheduleBackgroundSync();
}

function insertion(table: TableName, row: Record<string, SqlValue>): SqlStatement {
  const columns = Object.keys(row);
  return {
    sql: `INSERT INTO ${table}(${columns.join(', ')}) VALUES(${columns.map(() => '?').join(', ')})`,
    params: Object.values(row),
  };
}

/** Writing an existing record again keeps its creation time, unless the caller gave one. */
function upsertion(table: TableName, row: Record<string, SqlValue>, given: Fields): SqlStatement {
  const { sql, params } = insertion(table, row);
  const replaced = Object.keys(row)
    .filter((column) => column !== 'id' && (column !== 'created_at' || isPresent(given.created_at)))
    .map((column) => `${column}=excluded.${column}`);
  if (columnsByTable.get(table)?.has(EDITED_COLUMNS)) replaced.push(`${EDITED_COLUMNS}=NULL`);
  return { sql: `${sql} ON CONFLICT(id) DO UPDATE SET ${replaced.join(', ')}`, params };
}

/** The row stays, hidden, until the next sync has deleted it in the cloud. */
const deletion = (table: TableName, where: SqlStatement): SqlStatement => ({
  sql: `UPDATE ${table} SET _deleted = 1, _dirty = 1, updated_at = ? WHERE ${where.sql}`,
  params: [Date.now(), ...where.params],
});

function condition(filter: Filter): SqlStatement {
  const values = stored(filter);
  const sql = Object.keys(values).map((column) => `${column} = ?`);
  return { sql: sql.join(' AND '), params: Object.values(values) };
}

const isOneOf = (ids: string[]) => `id IN (${ids.map(() => '?').join(', ')})`;

const isPresent = (value: unknown) => value !== undefined && value !== null;

async function preparedRow(table: TableName, row: Fields): Promise<Record<string, SqlValue>> {
  const stamped = stampNewRow(row);
  const columns = await tableColumns(table);
  const known = Object.entries(stamped).filter(([column]) => columns.size === 0 || columns.has(column));
  return stored(Object.fromEntries(known));
}

function stampNewRow(row: Fields): Fields {
  const now = Date.now();
  return {
    ...row,
    id: row.id || newLocalId('id'),
    created_at: row.created_at ?? now,
    updated_at: row.updated_at ?? now,
    sport: row.sport || 'football',
    _dirty: 1,
    _deleted: row._deleted ?? 0,
  };
}

/** Asked for once per page: the schema changes only when the shell starts. */
const columnsByTable = new Map<TableName, Set<string>>();

async function tableColumns(table: TableName): Promise<Set<string>> {
  const cached = columnsByTable.get(table);
  if (cached) return cached;
  const info = await database().all(`PRAGMA table_info(${table})`);
  const columns = new Set(info.map((column) => String(column.name)));
  columnsByTable.set(table, columns);
  return columns;
}

function stored(fields: object): Record<string, SqlValue> {
  return Object.fromEntries(
    Object.entries(fields).map(([column, value]) => [column, storedValue(column, value)]),
  );
}

function storedValue(column: string, value: unknown): SqlValue {
  if (value === undefined || value === null) return null;
  if (typeof value === 'boolean') return value ? 1 : 0;
  if (typeof value === 'object') return storableJson(value);
  if (typeof value === 'string' && (column === 'created_at' || column === 'updated_at')) {
    // Rows from the cloud and from project files carry ISO text; the local database keeps milliseconds.
    const time = Date.parse(value);
    if (Number.isFinite(time)) return time;
  }
  return typeof value === 'string' ? storableText(value) : (value as number);
}

function withParsedJson(table: TableName, row: Fields): Fields {
  const column = JSON_COLUMNS[table];
  const text = column && row[column];
  if (typeof text !== 'string' || !/^[{[]/.test(text)) return row;
  try {
    return { ...row, [column as string]: JSON.parse(text) };
  } catch {
    return row;
  }
}

/** Some records exist once per user and event or sport: writing one again goes to the row that is there. */
async function withKnownId(table: TableName, row: Fields): Promise<Fields> {
  const keys = UPSERT_CONFLICT_KEYS[table]?.split(',');
  const isDrawing = table === 'event_drawings';
  if (!keys?.every((key) => isPresent(row[key])) || (row.id && !isDrawing)) return row;
  // A drawing's own tombstone counts too: drawing again on the event revives that row.
  const live = isDrawing ? '' : ' AND (_deleted = 0 OR _deleted IS NULL)';
  const id = await storedId(table, keys, row, live);
  return id ? { ...row, id } : row;
}

async function storedId(table: TableName, keys: string[], row: Fields, live: string) {
  try {
    const where = condition(Object.fromEntries(keys.map((key) => [key, row[key]])) as Filter);
    const found = await database().all(
      `SELECT id FROM ${table} WHERE ${where.sql}${live} LIMIT 1`,
      where.params,
    );
    return found[0]?.id;
  } catch {
    return undefined;
  }
}

/** What was written before anyone signed in goes to the user who syncs first. */
async function adoptOfflineRows(userId: string) {
  const offlineId = readStored(OFFLINE_USER_ID_KEY);
  if (!offlineId || offlineId === userId) return;
  const now = Date.now();
  for (const table of SYNCED_TABLES) {
    // OR IGNORE: where the user has a row of their own that can exist only once, such as the preferences,
    // theirs stays and the other rows of the table still change hands.
    const sql = `UPDATE OR IGNORE ${table} SET user_id = ?, _dirty = 1, updated_at = ?
      WHERE user_id = ? AND (_deleted = 0 OR _deleted IS NULL)`;
    try {
      await database().run(sql, [userId, now, offlineId]);
    } catch (error) {
      console.warn('offline ownership adopt failed', table, error);
    }
  }
}

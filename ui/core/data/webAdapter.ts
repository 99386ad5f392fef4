import { conflictTarget } from '../../../bridge/syncedTables';
import { backendClient } from './backendClient';
import { batches } from './batches';
import { columnList, type DataAdapter, type Filter, type TableName } from './dataAdapter';
import type { RowTime } from './records';
import { sortOldestFirst } from './sortRows';

/** The backend answers at most this many rows at a time. */
const PAGE_ROWS = 1000;
/** Ids travel in the address, which servers cut off at 8 to 16 KB. */
const IDS_PER_REQUEST = 100;
/** The client gathers the columns of all rows of a request in a time that grows with the square of their number. */
const ROWS_PER_WRITE = 500;

type Fields = Record<string, unknown>;
type StoredRow = Fields & { id: string; created_at: RowTime };

/** Match data straight in the backend's tables: what a plain web page works on. */
export const webAdapter: DataAdapter = {
  mode: 'web',

  async select<Row>(table: TableName, filter: Filter = {}, columns?: readonly string[]) {
    // The client would derive the rows' type from this text, known only at run time.
    const wanted = columnList(columns) as '*';
    const rows: StoredRow[] = [];
    for (;;) {
      let page = where(backendClient.from(table).select(wanted), filter).order('id').limit(PAGE_ROWS);
      const last = rows.at(-1);
      // Going on behind the last id, not at an offset: rows deleted meanwhile move the others up.
      if (last) page = page.gt('id', last.id);
      const found: StoredRow[] = (await page.throwOnError()).data ?? [];
      rows.push(...found);
      if (found.length < PAGE_ROWS) return sortOldestFirst(rows) as Row[];
    }
  },

  async selectByIds<Row>(table: TableName, ids: string[]) {
    const rows: unknown[] = [];
    for (const some of batches(ids, IDS_PER_REQUEST)) {
      rows.push(...((await backendClient.from(table).select('*').in('id', some).throwOnError()).data ?? []));
    }
    return rows as Row[];
  },

  async insert<Row extends object>(table: TableName, row: Partial<Row>) {
    const { data } = await backendClient
      .from(table)
      .insert(row as Fields)
      .select('*')
      .throwOnError();
    return answeredRow<Row>(data, row);
  },

  async insertMany(table, rows) {
    for (const some of batches(rows as Fields[], ROWS_PER_WRITE)) {
      await backendClient.from(table).insert(some).throwOnError();
    }
  },

  async upsert<Row extends object>(table: TableName, row: Partial<Row>) {
    if (table === 'user_tag_panels' && 'user_id' in row && row.user_id) {
      return (await upsertTagBoard(row as TagBoardFields)) as Row;
    }
    return upserted<Row>(table, row);
  },

  async upsertMany(table, rows) {
    const onConflict = conflictTarget(table);
    for (const some of batches(rows as Fields[], ROWS_PER_WRITE)) {
      await backendClient.from(table).upsert(some, { onConflict }).throwOnError();
    }
  },

  async update(table, filter, patch) {
    const { data } = await where(backendClient.from(table).update(patch), filter).select('id').throwOnError();
    return data.length > 0;
  },

  async remove(table, filter) {
    await where(backendClient.from(table).delete(), filter).throwOnError();
  },

  async removeByIds(table, ids) {
    for (const some of batches(ids, IDS_PER_REQUEST)) {
      await backendClient.from(table).delete().in('id', some).throwOnError();
    }
  },

  syncNow: async () => null,
  flush: async () => {},
};

/** Unlike the client's own `match`, an absent value stays a condition: it must never widen a deletion. */
function where<Query>(query: Query, filter: Filter): Query {
  let narrowed = query as { eq(column: string, value: unknown): typeof narrowed };
  for (const [column, value] of Object.entries(filter)) narrowed = narrowed.eq(column, value);
  return narrowed as Query;
}

/**
 * No row comes back of one that the backend has handed on: its project was moved to another account. Asked for a single
 * one, the backend would then undo the write.
 */
const answeredRow = <Row>(rows: unknown[], sent: object) => (rows[0] ?? sent) as Row;

async function upserted<Row>(table: TableName, row: object): Promise<Row> {
  const { data } = await backendClient
    .from(table)
    .upsert(row, { onConflict: conflictTarget(table) })
    .select('*')
    .throwOnError();
  return answeredRow(data, row);
}

interface TagBoardFields {
  user_id: string;
  sport?: unknown;
}

/** One row per user and sport, but boards from before there were sports may carry none. */
async function upsertTagBoard(row: TagBoardFields): Promise<unknown> {
  const sport = String(row.sport || 'football');
  const boards = () => backendClient.from('user_tag_panels');

  const { data: same } = await boards()
    .select('id')
    .eq('user_id', row.user_id)
    .eq('sport', sport)
    .maybeSingle();
  let id: string | undefined = same?.id;
  if (!id && sport === 'football') {
    const { data: any } = await boards().select('id,sport').eq('user_id', row.user_id).limit(5);
    id = any?.find((board) => !board.sport || board.sport === 'football')?.id;
  }

  if (id) {
    const { data } = await boards()
      .update({ ...row, sport, id })
      .eq('id', id)
      .select('*')
      .single()
      .throwOnError();
    return data;
  }

  const inserted = await boards()
    .insert({ ...row, sport })
    .select('*')
    .single();
  if (!inserted.error) return inserted.data;
  try {
    // Another device may have stored its first board in the meantime.
    return await upserted('user_tag_panels', { ...row, sport });
  } catch {
    throw inserted.error;
  }
}

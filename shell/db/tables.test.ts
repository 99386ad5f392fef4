/*
 * Compares the tables of a freshly created local store with those of a real backend, and both with
 * the table lists that the bridge and the sync code share. Both databases are opened once, before
 * the first test, and the tests only read them. The backend is asked through its catalogs, the
 * store through SQLite's table info, and both answers are brought into the same form, so that they
 * can be compared name by name. A column, trigger or list entry that is added on one side alone
 * fails here.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Database, openDatabase } from '../../backend/database';
import { JSON_COLUMNS, MATCH_CONTENTS, SYNCED_TABLES, type SyncedTable } from '../../bridge/syncedTables';
import { FOLLOWING, WHOLES } from './deletions';
import { type LocalStore, openLocalStore } from './sqlite';

/**
 * `type` is filled for the backend only; the local query leaves it out.
 */
interface Column {
  name: string;
  required: boolean;
  type?: string;
}

const folder = mkdtempSync(join(tmpdir(), 'tables-'));
let backend: Database;
let store: LocalStore;

beforeAll(async () => {
  backend = await openDatabase({ imageDir: 'node_modules/.cache/backend' });
  store = await openLocalStore(join(folder, 'new.db'));
}, 60_000);
afterAll(async () => {
  store.close();
  await backend.close();
  rmSync(folder, { recursive: true });
});

/**
 * Sorted by name, as the local list is, because the first test compares the two position by
 * position.
 */
async function backendColumns(table: SyncedTable): Promise<Column[]> {
  const { rows } = await backend.query<Column>(
    `select column_name as name, is_nullable = 'NO' as required, data_type as type
     from information_schema.columns where table_schema = 'public' and table_name = $1 order by name`,
    [table],
  );
  return rows;
}

/**
 * SQLite reports a primary key column as nullable unless it is declared NOT NULL, so being part of
 * the key counts as required too. `pk` is the position in the key, 0 for other columns.
 */
const localColumns = (table: SyncedTable): Column[] =>
  store
    .all(`SELECT name, "notnull" OR pk AS required FROM pragma_table_info(?) ORDER BY name`, [table])
    .map(({ name, required }) => ({ name: String(name), required: Boolean(required) }));

const namesOf = (columns: Column[]) => columns.map(({ name }) => name);

/**
 * Columns that the backend must not be expected to have. A further column for local use alone
 * fails the comparison until it is named here.
 */
const ONLY_HERE = ['_deleted', '_dirty', '_edited', 'local_path'];

test.each(SYNCED_TABLES)('%s has the same columns here and in the backend', async (table) => {
  const [cloud, local] = [await backendColumns(table), localColumns(table)];
  expect(namesOf(local).filter((name) => !ONLY_HERE.includes(name))).toEqual(namesOf(cloud));
  // A value that is missing there must be able to be missing here, or the row can't come in.
  const optional = cloud.filter(({ required }) => !required).map(({ name }) => name);
  // Only this direction is checked: a column that the backend requires may still be optional here.
  expect(local.filter(({ name, required }) => required && optional.includes(name))).toEqual([]);

  const json = cloud.filter(({ type }) => type === 'jsonb').map(({ name }) => name);
  // The entry may be a single name, a list or absent: 'a' becomes ['a'], ['a', 'b'] stays as it
  // is, and undefined becomes []. The names on the other side are sorted, so a list must be in
  // that order as well.
  expect(json).toEqual([JSON_COLUMNS[table] ?? []].flat());
  const hangsOnMatch = namesOf(cloud).includes('match_id');
  // Holds both ways: a table with a match_id must be in the list, and a listed table must have the
  // column.
  expect(hangsOnMatch).toBe((MATCH_CONTENTS as readonly string[]).includes(table));
});

test.each(SYNCED_TABLES)('rows of %s are stamped and guarded as all others', async (table) => {
  // Triggers and policies come back as one list of names. It may hold more than is asked for, such
  // as the triggers that Postgres itself creates for foreign keys, hence `arrayContaining` below.
  const { rows } = await backend.query<{ name: string }>(
    `select tgname as name from pg_trigger where tgrelid = to_regclass($1)
     union all select policyname from pg_policies where tablename = $1`,
    [table],
  );
  const isOfMatch = table === 'matches' || (MATCH_CONTENTS as readonly string[]).includes(table);
  expect(rows.map(({ name }) => name)).toEqual(
    expect.arrayContaining([
      ...['take_turns', 'stamp_row', 'owner', 'not_suspended'],
      ...(JSON_COLUMNS[table] ? ['unwrap_json'] : []),
      ...(isOfMatch ? ['hand_on'] : []),
    ]),
  );
});

test('a project that an operator moves takes along all that hangs on its matches', async () => {
  const { rows } = await backend.query<{ name: string }>('select unnest(private.match_tables()) as name');
  expect(rows.map(({ name }) => name).sort()).toEqual([...MATCH_CONTENTS].sort());
});

test('the backend takes notes for the tables whose deletions are told', async () => {
  // A regclass turns into a bare table name only while its schema is on the search path; otherwise
  // the schema stands before it and no name would match.
  const { rows } = await backend.query<{ name: string }>(
    "select distinct tgrelid::regclass::text as name from pg_trigger where tgname = 'note_deleted'",
  );
  // Compared as whole lists: a table named both in FOLLOWING and in WHOLES would appear twice here
  // but once in the query, and fail.
  expect(rows.map(({ name }) => name).sort()).toEqual(
    [...FOLLOWING, ...WHOLES.map(({ table }) => table)].sort(),
  );
});

/** The interface reads rows by these records; `half` is the one column that it has no use for. */
const RECORDS: [record: string, table: SyncedTable, unread?: string[]][] = [
  ['ProjectRow', 'projects'],
  ['TeamRow', 'teams'],
  ['TeamPlayerRow', 'team_players'],
  ['MatchRow', 'matches'],
  ['PlayerRow', 'players'],
  ['MatchVideoRow', 'match_videos'],
  ['MatchEventRow', 'match_events', ['half']],
];

// Interfaces are gone at run time, so the source text is read instead. The path counts from the
// working directory, which must be the root of the project.
test.each(RECORDS)('%s names the columns of %s', (record, table, unread = []) => {
  const text = readFileSync('ui/core/data/records.ts', 'utf8');
  // The body ends at the first closing brace at the start of a line. If the interface is renamed
  // or extends something else, the body is empty and the comparison fails for want of names.
  const [, body = ''] =
    new RegExp(`interface ${record} extends RowTimes \\{(.*?)\\n\\}`, 's').exec(text) ?? [];
  // Exactly two spaces of indentation, so the fields of a nested object type are not taken for
  // columns.
  const fields = [...body.matchAll(/^ {2}(\w+)\??:/gm)].map(([, name]) => name);
  // `local_path` is not excused, unlike in ONLY_HERE: a record whose table has it must name it.
  const unnamed = ['_deleted', '_dirty', '_edited', 'created_at', 'updated_at', ...unread];
  expect(fields.sort()).toEqual(namesOf(localColumns(table)).filter((name) => !unnamed.includes(name)));
});

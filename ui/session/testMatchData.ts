/*
 * Imitates the data adapter with maps in memory, one per table. Reads and writes run through the
 * same few helpers, which wait for and throw what the test has put into faults. Tests can also
 * reach into the tables directly, and read from requests which writes were tried, including failed
 * ones.
 */
import { conflictTarget } from '../../bridge/syncedTables';
import type { DataAdapter, Filter, TableName } from '../core/data/dataAdapter';
import type { RowTime } from '../core/data/records';
import { sortOldestFirst } from '../core/data/sortRows';

type Row = Record<string, unknown> & { id: string; created_at?: RowTime | null };
type Write = 'upsert' | 'update' | 'remove';

/** Stored match data in memory, as another device sees it, with the faults that a test asks for. */
export function createFakeMatchData(rows: Partial<Record<TableName, object[]>> = {}) {
  const tables = new Map<TableName, Map<string, Row>>();
  // Makes the table on first use and hands out the live map, so what a test changes in it counts
  // at once.
  const table = (name: TableName) => {
    if (!tables.has(name)) tables.set(name, new Map());
    return tables.get(name)!;
  };
  for (const [name, list] of Object.entries(rows)) {
    for (const row of list) table(name as TableName).set((row as Row).id, row as Row);
  }

  const faults = {
    /** Throws what a write meets. */
    onWrite: (_write: Write, _rows: Row[]): void => {},
    /** Throws what a reading meets. */
    onRead: () => {},
    /** What an answer waits for after the rows have been read. */
    afterRead: Promise.resolve() as Promise<unknown>,
    /** What a write waits for before it happens. */
    beforeWrite: Promise.resolve() as Promise<unknown>,
  };
  const requests: { write: Write; ids: string[] }[] = [];

  // The order matters: a write is recorded even if it never succeeds, then waits, then may throw,
  // and only after that changes the tables. A failed write so leaves no half of itself behind.
  async function write(kind: Write, changed: Row[], apply: () => void) {
    requests.push({ write: kind, ids: changed.map(({ id }) => id) });
    await faults.beforeWrite;
    faults.onWrite(kind, changed);
    apply();
  }

  // A row must equal the filter in each named column. Without a filter every row matches.
  const matching = (name: TableName, filter: Filter = {}) =>
    [...table(name).values()].filter((row) =>
      Object.entries(filter).every(([column, value]) => row[column] === value),
    );

  const upsertMany = (name: TableName, list: object[]) =>
    write('upsert', list as Row[], () => {
      for (const row of list as Row[]) {
        // Merged over the stored row, so columns that are not sent keep their values; the time is
        // set here whatever the caller sent.
        table(name).set(row.id, { ...table(name).get(row.id), ...row, updated_at: Date.now() });
      }
    });

  const remove = (name: TableName, removed: Row[]) =>
    write('remove', removed, () => {
      for (const { id } of removed) table(name).delete(id);
    });

  const upsert = async <Stored extends object>(name: TableName, row: Partial<Stored>) => {
    const keys = conflictTarget(name).split(',');
    // Looks for a row that agrees in all columns of the table's conflict target, as that one is to
    // be updated instead of doubled.
    const known = [...table(name).values()].find((other) =>
      keys.every((key) => other[key] === (row as Partial<Row>)[key]),
    );
    // An id in the row itself wins, then that of the matching row; otherwise a new one is made.
    const identified = { id: known?.id ?? crypto.randomUUID(), ...row };
    await upsertMany(name, [identified]);
    return table(name).get(identified.id) as unknown as Stored;
  };

  const adapter: DataAdapter = {
    mode: 'web',
    async select<Stored>(name: TableName, filter?: Filter) {
      // Read before the wait on purpose of afterRead: the answer doesn't contain what is written
      // while it is under way.
      const found = sortOldestFirst(matching(name, filter));
      await faults.afterRead;
      faults.onRead();
      return found as Stored[];
    },
    async selectByIds<Stored>(name: TableName, ids: string[]) {
      // Follows the order of the ids asked for and leaves out those without a row.
      const found = ids.flatMap((id) => table(name).get(id) ?? []);
      await faults.afterRead;
      faults.onRead();
      return found as Stored[];
    },
    insert: upsert,
    insertMany: upsertMany,
    upsert,
    upsertMany,
    async update(name, filter, patch) {
      let changed = 0;
      await write('update', matching(name, filter), () => {
        // Matched again, because rows may have changed while the write was waiting. The first
        // match only serves the record of requests.
        for (const row of matching(name, filter)) {
          table(name).set(row.id, { ...row, ...patch, updated_at: Date.now() });
          changed += 1;
        }
      });
      // False tells the caller that no row fitted the filter, which is not an error.
      return changed > 0;
    },
    remove: (name, filter) => remove(name, matching(name, filter)),
    // Records all ids that were asked for, even those that have no row.
    removeByIds: (name, ids) =>
      remove(
        name,
        ids.map((id) => ({ id })),
      ),
    syncNow: async () => null,
    flush: async () => {},
  };

  return { adapter, faults, requests, table };
}

export type FakeMatchData = ReturnType<typeof createFakeMatchData>;

/*
 * Gives the tests of a file one running backend with one account, and as many local stores as they
 * ask for, each with its own sync handler. Calling `startTestCloud` registers the hooks, so it
 * belongs outside the tests, and what it returns works only once `beforeAll` has run. A test
 * typically writes dirty rows on one computer, syncs it, and then looks at the cloud or syncs
 * another. Stores last for one test; the backend, the account and the folder last for the whole
 * file, so rows in the cloud stay until `emptyCloud` is called.
 */
import { copyFileSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeAll, vi } from 'vitest';
import { PASSWORD, startTestBackend, type TestBackend } from '../../backend/testBackend';
import type { Row } from '../../bridge/channels';
import { noteEdited } from '../../bridge/editedColumns';
import { SYNCED_TABLES } from '../../bridge/syncedTables';
import { type LocalStore, openLocalStore } from './sqlite';
import { syncHandlers } from './sync';

export type Computer = Awaited<ReturnType<ReturnType<typeof startTestCloud>['newComputer']>>;

/** One account in a real backend, for the tests of a file, and the computers of its user. */
export function startTestCloud() {
  let backend: TestBackend;
  let account: Awaited<ReturnType<TestBackend['signUp']>>;
  let folder: string;
  const stores: LocalStore[] = [];
  let computers = 0;

  beforeAll(async () => {
    folder = mkdtempSync(join(tmpdir(), 'sync-'));
    backend = await startTestBackend();
    account = await backend.signUp('analyst');
  }, 60_000);

  afterAll(async () => {
    // If the backend failed to start, there is none to close.
    await backend?.close();
    rmSync(folder, { recursive: true });
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    // `splice(0)` also empties the list, so no store is closed again after the next test.
    for (const store of stores.splice(0)) store.close();
  });

  async function newComputer(copyOf?: string) {
    // Never set back, so a later test doesn't open the file that an earlier one left in the shared
    // folder.
    computers += 1;
    const path = join(folder, `${computers}.db`);
    // Must come before the store is opened: the new computer then starts with the rows of the
    // copied file.
    if (copyOf) copyFileSync(copyOf, path);
    const store = await openLocalStore(path);
    stores.push(store);
    const { userId, accessToken } = account;
    // One object for the life of the computer. `signInAnew` changes the token in it, which the
    // next pass picks up; a pass under way works on its own copy.
    const config = { url: backend.url, anonKey: backend.anonKey, accessToken };
    // The handler remembers a running pass for itself, so two computers can sync at the same time
    // while a second pass on the same one is skipped.
    const { 'sync:now': syncNow } = syncHandlers(store);
    return {
      path,
      store,
      /** From now on it has a session of its own. */
      async signInAnew() {
        const { data } = await backend
          .client()
          .auth.signInWithPassword({ email: 'analyst@example.org', password: PASSWORD });
        config.accessToken = data.session!.access_token;
      },
      syncNow: async (options?: { restart?: boolean; openMatch?: string }) =>
        syncNow(config, userId, options),
      // A skipped pass throws, so that a test can't take it for a finished one. Failures of single
      // tables don't throw: they are in `errors` of the report.
      async sync() {
        const report = await syncNow(config, userId);
        if ('skipped' in report) throw new Error(report.reason);
        return report;
      },
      /** Writes as the page does: stamped and dirty. */
      save(table: string, row: Row, updatedAt = Date.now()) {
        const required = table === 'match_events' ? { event_type: 'pass', team: 'home' } : {};
        const match = hasMatch(store, table) ? { match_id: 'm' } : {};
        // `row` comes last and so overrides any default, for example with `_dirty: 0`. For an id
        // that exists, the defaults are written too: `_edited` goes back to null unless the row
        // names it.
        const full: Record<string, Row[string] | undefined> = {
          user_id: userId,
          updated_at: updatedAt,
          _dirty: 1,
          _edited: null,
          ...match,
          ...required,
          ...row,
        };
        // In the statement the array turns into a list with commas: { id, notes } in a table
        // without match_id gives user_id,updated_at,_dirty,_edited,id,notes and six question
        // marks.
        const columns = Object.keys(full);
        store.run(
          `INSERT INTO ${table}(${columns}) VALUES(${columns.map(() => '?')})
           ON CONFLICT(id) DO UPDATE SET ${columns.map((column) => `${column}=excluded.${column}`)}`,
          Object.values(full),
        );
      },
      /** As the page does it: only what is edited is written. */
      edit(table: string, id: string, column: string, value: Row[string]) {
        // The note brings its own placeholders, which stand between those of `updated_at` and
        // `id`; its parameters must keep that place.
        const note = noteEdited([column]);
        store.run(`UPDATE ${table} SET ${column} = ?, _dirty = 1, updated_at = ?, ${note.sql} WHERE id = ?`, [
          value,
          Date.now(),
          ...note.params,
          id,
        ]);
      },
      // Only marks the row, so `rows` still returns it until something takes it out of the table.
      remove: (table: string, id: string) =>
        store.run(`UPDATE ${table} SET _deleted = 1, _dirty = 1, updated_at = ? WHERE id = ?`, [
          Date.now(),
          id,
        ]),
      rows: (table: string, columns = 'id, notes') =>
        store.all(`SELECT ${columns} FROM ${table} ORDER BY id`),
    };
  }

  return {
    // A function, because the backend doesn't exist yet when this object is returned.
    backend: () => backend,
    newComputer,
    // Asks as the signed-in account. Without `throwOnError` a refused request would come back as a
    // result with an error in it, and the test would go on.
    cloudRows: async (table: string, columns = 'id, notes') =>
      (await account.client.from(table).select(columns).order('id').throwOnError()).data,
    inCloud: (table: string, rows: object | object[]) =>
      account.client.from(table).upsert(rows).throwOnError(),
    deletedInCloud: (table: string, id: string) =>
      account.client.from(table).delete().eq('id', id).throwOnError(),
    async emptyCloud() {
      for (const table of SYNCED_TABLES)
        await account.client.from(table).delete().neq('id', '').throwOnError();
      // Last, since the deletions above can leave notes in this very table, which the next pass
      // would read.
      await backend.database.exec('delete from deleted_rows');
    },
  };
}

const hasMatch = (store: LocalStore, table: string) =>
  store.all(`PRAGMA table_info(${table})`).some(({ name }) => name === 'match_id');

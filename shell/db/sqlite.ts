import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Database, SqlJsStatic, Statement } from 'sql.js';
import type { Handlers, Row, SqlStatement, SqlValue } from '../../bridge/channels';
import { createImageFile } from './imageFile';
import { upgradeSchema } from './upgrade';

let engine: Promise<SqlJsStatic> | undefined;

/**
 * Opens or creates the database file. The whole database lives in memory and is saved as one image, so every
 * statement runs at once and no two requests interleave. Fails when the file is not a database.
 */
export async function openLocalStore(path: string) {
  // Loaded on demand, so that the shell can start the browser before.
  engine ??= import('sql.js').then(({ default: initSqlJs }) => initSqlJs());
  const { Database } = await engine;
  mkdirSync(dirname(path), { recursive: true });
  const db = new Database(existsSync(path) ? readFileSync(path) : null);
  enforceForeignKeys(db);
  const schemaBefore = schemaVersion(db);
  upgradeSchema(db);

  const file = createImageFile(path, () => {
    const image = db.export();
    // Exporting closes and reopens the database, which forgets its settings.
    enforceForeignKeys(db);
    return image;
  });
  // The file holds today's schema before anything asks for it. Most starts find it so, and write nothing.
  if (schemaVersion(db) !== schemaBefore || allQuery(db, 'SELECT total_changes() AS rows', [])[0]?.rows) {
    file.scheduleSave();
    file.flushSave();
  }

  return {
    all: (sql: string, params: SqlValue[] = []): Row[] => allQuery(db, sql, params),
    get: (sql: string, params: SqlValue[] = []): Row | undefined => allQuery(db, sql, params)[0],
    run(sql: string, params: SqlValue[] = []) {
      runQuery(db, sql, params);
      file.scheduleSave();
      return { changes: db.getRowsModified(), lastInsertRowid: 0 as const };
    },
    /** All statements or none. */
    execMany(statements: SqlStatement[]) {
      execMany(db, statements);
      file.scheduleSave();
      return { ok: true as const, count: statements.length };
    },
    flushSaveAsync: file.flushSaveAsync,
    /** The same, but done when it returns. */
    flushSave: file.flushSave,
    close() {
      try {
        file.flushSave();
      } catch (error) {
        console.error('sqlite save failed', error);
      }
      file.cancel();
      db.close();
    },
  };
}

export type LocalStore = Awaited<ReturnType<typeof openLocalStore>>;

type DatabaseChannel = 'db:all' | 'db:get' | 'db:run' | 'db:execMany' | 'db:flush';

export const databaseHandlers = (store: LocalStore): Pick<Handlers, DatabaseChannel> => ({
  'db:all': store.all,
  'db:get': store.get,
  'db:run': store.run,
  'db:execMany': store.execMany,
  'db:flush': () =>
    store.flushSaveAsync().then(
      () => true,
      () => false,
    ),
});

/** Changes with every table, column or index that is added. */
const schemaVersion = (db: Database) => allQuery(db, 'PRAGMA schema_version', [])[0]?.schema_version;

function enforceForeignKeys(db: Database) {
  try {
    db.run('PRAGMA foreign_keys = ON');
  } catch {
    // A file that is no database fails here first; the schema names the reason.
  }
}

function bindParams(statement: Statement, params: SqlValue[] | undefined) {
  if (!params?.length) return;
  statement.bind(params.map((value) => (typeof value === 'boolean' ? Number(value) : (value ?? null))));
}

function allQuery(db: Database, sql: string, params: SqlValue[]): Row[] {
  const statement = db.prepare(sql);
  try {
    bindParams(statement, params);
    const rows: Row[] = [];
    let columns: string[] | undefined;
    while (statement.step()) {
      columns ??= statement.getColumnNames();
      const values = statement.get();
      rows.push(Object.fromEntries(columns.map((column, index) => [column, values[index] ?? null])));
    }
    return rows;
  } finally {
    statement.free();
  }
}

function runQuery(db: Database, sql: string, params: SqlValue[]) {
  try {
    execute(db, [{ sql, params }]);
  } catch (error) {
    if (params?.length) throw error;
    // Without parameters the text may also be a script, or empty.
    db.exec(sql);
  }
}

function execMany(db: Database, statements: SqlStatement[]) {
  db.run('BEGIN');
  try {
    execute(db, statements);
    db.run('COMMIT');
  } catch (error) {
    try {
      db.run('ROLLBACK');
    } catch {
      // The engine has rolled back by itself.
    }
    throw error;
  }
}

/** Many rows come as the same text with other values: it is prepared once for each run of equal texts. */
function execute(db: Database, statements: SqlStatement[]) {
  let prepared: Statement | undefined;
  let preparedSql: string | undefined;
  try {
    for (const { sql, params } of statements) {
      if (!prepared || sql !== preparedSql) {
        prepared?.free();
        prepared = db.prepare(sql);
        preparedSql = sql;
      }
      prepared.reset();
      bindParams(prepared, params);
      prepared.step();
    }
  } finally {
    prepared?.free();
  }
}

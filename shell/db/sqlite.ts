import { existsSync, mkdirSync, readFileSync, statfsSync, statSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Database, SqlJsStatic, Statement } from 'sql.js';
import type { Handlers, Row, SqlStatement, SqlValue } from '../../bridge/channels';
import { isDamaged, keepDamagedFile, rescueRows } from './damagedFile';
import { createImageFile } from './imageFile';
import { type Change, createJournal, playJournal } from './journal';
import { createStoreStatus } from './storeStatus';
import { upgradeSchema } from './upgrade';

let engine: Promise<SqlJsStatic> | undefined;

/**
 * Opens or creates the database file. The whole database lives in memory and is saved as one image, so every
 * statement runs at once and no two requests interleave; a journal keeps what the image on disk lacks. Fails when
 * the file is not a database.
 */
export async function openLocalStore(path: string) {
  // Loaded on demand, so that the shell can start the browser before.
  engine ??= import('sql.js').then(({ default: initSqlJs }) => initSqlJs());
  mkdirSync(dirname(path), { recursive: true });
  const { db, imageOnDisk, damagedFile } = openImage(await engine, path);
  const status = createStoreStatus(damagedFile);
  enforceForeignKeys(db);
  const schemaBefore = schemaVersion(db);
  const hasPlayed = playJournal(path, imageOnDisk, (change) => makeChange(db, change));
  upgradeSchema(db);
  // A file that this application has never saved is its predecessor's, whose synchronisation left rows out: all are
  // pulled once more.
  if (!imageOnDisk) db.run("DELETE FROM app_settings WHERE key LIKE 'last_pull_%'");

  const journal = createJournal(path, imageOnDisk, status.setSaveFailure);
  const file = createImageFile(path, {
    takeImage() {
      const id = journal.imageTaken();
      db.run(`PRAGMA user_version = ${id}`);
      const image = db.export();
      // Exporting closes and reopens the database, which forgets its settings.
      enforceForeignKeys(db);
      return { image, id };
    },
    onSaved(id) {
      journal.imageSaved(id);
      status.setSaveFailure(null);
    },
    onFailure: status.setSaveFailure,
  });
  function noteChange(change: Change) {
    journal.note(change);
    file.scheduleSave();
  }

  // The file holds today's schema before anything asks for it. Most starts find it so, and write nothing.
  const isUpgraded =
    schemaVersion(db) !== schemaBefore || allQuery(db, 'SELECT total_changes() AS rows', [])[0]?.rows;
  if (isUpgraded || hasPlayed || damagedFile || !imageOnDisk) {
    noteChange('upgrade');
    // A failure has been logged, the next attempt is planned, and the user is told why.
    await file.flushSaveAsync().catch(() => {});
  } else if (isDiskFull(path)) file.scheduleSave();

  return {
    all: (sql: string, params: SqlValue[] = []): Row[] => allQuery(db, sql, params),
    get: (sql: string, params: SqlValue[] = []): Row | undefined => allQuery(db, sql, params)[0],
    run(sql: string, params: SqlValue[] = []) {
      runQuery(db, sql, params);
      noteChange({ sql, params });
      return { changes: db.getRowsModified(), lastInsertRowid: 0 as const };
    },
    /** All statements or none. */
    execMany(statements: SqlStatement[]) {
      execMany(db, statements);
      noteChange(statements);
      return { ok: true as const, count: statements.length };
    },
    flushSaveAsync: file.flushSaveAsync,
    /** The same, but done when it returns. */
    flushSave: file.flushSave,
    status: status.get,
    onStatus: status.onChange,
    close() {
      try {
        file.flushSave();
      } catch (error) {
        console.error('sqlite save failed', error);
      }
      file.cancel();
      journal.close();
      db.close();
    },
  };
}

export type LocalStore = Awaited<ReturnType<typeof openLocalStore>>;

type DatabaseChannel = Extract<keyof Handlers, `db:${string}`>;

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
  'db:status': store.status,
});

/** A damaged file is kept under another name, and the database goes on with the rows that can be read. */
function openImage({ Database }: SqlJsStatic, path: string) {
  const bytes = existsSync(path) ? readFileSync(path) : null;
  const db = new Database(bytes);
  // Where "PRAGMA user_version" stands, readable in a damaged file too.
  const imageOnDisk = bytes && bytes.length > 64 ? bytes.readUInt32BE(60) : 0;
  if (!isDamaged(db)) return { db, imageOnDisk, damagedFile: null };
  const rescued = new Database();
  rescueRows(db, rescued);
  db.close();
  return { db: rescued, imageOnDisk, damagedFile: keepDamagedFile(path) };
}

/** The next save would fail. It is tried at once, so that the user learns it before there is anything to lose. */
function isDiskFull(path: string): boolean {
  const { bavail, bsize } = statfsSync(dirname(path));
  return bavail * bsize < statSync(path).size;
}

function makeChange(db: Database, change: Change) {
  if (change === 'upgrade') upgradeSchema(db);
  else if (Array.isArray(change)) execMany(db, change);
  else runQuery(db, change.sql, change.params);
}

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

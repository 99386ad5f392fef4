import type { Database } from 'sql.js';
import { EDITED_COLUMNS } from '../../bridge/editedColumns';
import { SYNCED_TABLES } from '../../bridge/syncedTables';
import { SCHEMA } from './schema';

/** Creates what is missing and brings the tables of older versions up to date. */
export function upgradeSchema(db: Database) {
  runSchemaSafe(db, SCHEMA);
  // First, since SQLite adds no column with the default that the schema gives it.
  tryAddColumn(db, 'players', 'updated_at', 'INTEGER');
  addDeclaredColumns(db);
  migrateUserTagPanelsSport(db);
  for (const table of SYNCED_TABLES) tryAddColumn(db, table, EDITED_COLUMNS, 'TEXT');
}

/** An index may name a column that an older file still lacks; any other failure is a broken file. */
const TOLERATED = /already exists|duplicate|no such column/i;

function runSchemaSafe(db: Database, schema: string) {
  const withoutComments = schema.replace(/--.*$/gm, '');
  for (const statement of withoutComments.split(';').map((piece) => piece.trim())) {
    if (!statement) continue;
    try {
      db.run(statement);
    } catch (error) {
      const { message } = error as Error;
      if (!TOLERATED.test(message)) throw error;
      console.warn('[sqlite] schema stmt skipped:', message, '←', statement.slice(0, 80));
    }
  }
}

const DECLARED_TABLE = /^CREATE TABLE IF NOT EXISTS (\w+) \((.*?)^\);/gms;
const DECLARED_COLUMN = /^ {2}([a-z_]+) (.+?),?$/gm;

/** A table of an older file lacks the columns that came later. */
function addDeclaredColumns(db: Database) {
  const [present] = db.exec(
    "SELECT tables.name || '.' || columns.name FROM sqlite_master AS tables, pragma_table_info(tables.name) AS columns",
  );
  const names = new Set(present?.values.flat());
  for (const [, table = '', body = ''] of SCHEMA.matchAll(DECLARED_TABLE)) {
    for (const [, column = '', typeSql = ''] of body.matchAll(DECLARED_COLUMN)) {
      if (!names.has(`${table}.${column}`)) tryAddColumn(db, table, column, typeSql);
    }
  }
}

function tableHasColumn(db: Database, table: string, column: string): boolean {
  try {
    const [info] = db.exec(`PRAGMA table_info(${table})`);
    const name = info?.columns.indexOf('name') ?? -1;
    return info?.values.some((row) => row[name] === column) ?? false;
  } catch {
    return false;
  }
}

function tryAddColumn(db: Database, table: string, column: string, typeSql: string) {
  if (tableHasColumn(db, table, column)) return;
  attempt(`add column ${table}.${column}`, () =>
    db.run(`ALTER TABLE ${table} ADD COLUMN ${column} ${typeSql}`),
  );
}

/** Boards used to be one row per user; since handball they are one row per user and sport. */
function migrateUserTagPanelsSport(db: Database) {
  tryAddColumn(db, 'user_tag_panels', 'sport', "TEXT NOT NULL DEFAULT 'football'");
  attempt('backfill user_tag_panels.sport', () =>
    db.run("UPDATE user_tag_panels SET sport = 'football' WHERE sport IS NULL OR trim(sport) = ''"),
  );
  attempt('drop idx_user_tag_panels_user_id', () =>
    db.run('DROP INDEX IF EXISTS idx_user_tag_panels_user_id'),
  );
  if (!tableHasColumn(db, 'user_tag_panels', 'sport')) return;
  attempt('dedupe user_tag_panels', () =>
    db.run(`DELETE FROM user_tag_panels WHERE EXISTS (
      SELECT 1 FROM user_tag_panels AS newer
      WHERE newer.user_id = user_tag_panels.user_id
        AND coalesce(newer.sport, 'football') = coalesce(user_tag_panels.sport, 'football')
        AND (coalesce(newer.updated_at, 0), newer.id) > (coalesce(user_tag_panels.updated_at, 0), user_tag_panels.id)
    )`),
  );
  attempt('create idx_user_tag_panels_user_sport', () =>
    db.run(`CREATE UNIQUE INDEX IF NOT EXISTS idx_user_tag_panels_user_sport
      ON user_tag_panels(user_id, sport)`),
  );
}

/** A step that fails leaves the application usable, so it only warns. */
function attempt(step: string, work: () => void) {
  try {
    work();
  } catch (error) {
    console.warn(`[sqlite] ${step} failed:`, (error as Error).message);
  }
}

import { copyFileSync, existsSync, linkSync, statSync } from 'node:fs';
import type { Database } from 'sql.js';

/** Fails for a file that is no database at all: it may be anything, and the user has to look at it. */
export function isDamaged(db: Database): boolean {
  try {
    return db.exec('PRAGMA quick_check(1)')[0]?.values[0]?.[0] !== 'ok';
  } catch (error) {
    if (/not a database/.test((error as Error).message)) throw error;
    return true;
  }
}

/** Keeps the file under a second name, which it has after the next save as its only one. Answers that name. */
export function keepDamagedFile(path: string): string {
  const day = statSync(path).mtime.toISOString().slice(0, 16).replace(':', '-');
  const kept = `${path}.damaged-${day}`;
  if (existsSync(kept)) return kept;
  try {
    // Costs no room, of which there may be none.
    linkSync(path, kept);
  } catch {
    copyFileSync(path, kept);
  }
  return kept;
}

/** Copies tables and rows, as far as they can be read, into an empty database. */
export function rescueRows(damaged: Database, rescued: Database) {
  const tables: string[] = [];
  try {
    // Otherwise a file that has lost its end is refused as a whole.
    damaged.run('PRAGMA writable_schema = ON');
    // Tables come before the indexes on them.
    const [schema] = damaged.exec(
      "SELECT type, name, sql FROM sqlite_master WHERE sql <> '' ORDER BY type DESC",
    );
    for (const [type, name, sql] of schema?.values ?? []) {
      rescued.run(String(sql));
      if (type === 'table') tables.push(String(name));
    }
  } catch (error) {
    console.error('The schema of the damaged database cannot be read', error);
  }
  rescued.run('BEGIN');
  for (const table of tables) copyRows(damaged, rescued, table);
  // The backend sends everything again, and with it the rows that are lost here.
  if (tables.includes('app_settings')) rescued.run("DELETE FROM app_settings WHERE key LIKE 'last_pull_%'");
  rescued.run('COMMIT');
}

/** The row numbers of SQLite begin at 1, and these tables never get near this one. */
const ROW_LIMIT = 2 ** 31 - 1;

/** Whatever stands on a damaged page fails to be read: the copy goes on behind it. */
function copyRows(damaged: Database, rescued: Database, table: string) {
  for (let next = 1; next < ROW_LIMIT; next = firstReadable(damaged, table, next)) {
    next = copyUntilDamage(damaged, rescued, table, next);
  }
}

/** Answers the row number behind the last one read. */
function copyUntilDamage(damaged: Database, rescued: Database, table: string, first: number): number {
  const rows = damaged.prepare(`SELECT rowid, * FROM ${table} WHERE rowid >= ${first} ORDER BY rowid`);
  let next = first;
  try {
    while (rows.step()) {
      const [rowid, ...values] = rows.get();
      // A page that was lost can read as rows from before: copied from there, it would never end.
      if (Number(rowid) < next) return next;
      // What damage has made of a row may break the rules of its table.
      rescued.run(`INSERT OR IGNORE INTO ${table} VALUES(${values.map(() => '?').join(', ')})`, values);
      next = Number(rowid) + 1;
    }
    return ROW_LIMIT;
  } catch {
    return next;
  } finally {
    rows.free();
  }
}

/** Looks ahead in steps that double, then halves the last one: one damaged page can hold a hundred rows. */
function firstReadable(damaged: Database, table: string, unreadable: number): number {
  let bad = unreadable;
  let step = 1;
  while (!isReadable(damaged, table, unreadable + step)) {
    bad = unreadable + step;
    step *= 2;
    if (unreadable + step >= ROW_LIMIT) return ROW_LIMIT;
  }
  let good = unreadable + step;
  while (good - bad > 1) {
    const middle = Math.floor((good + bad) / 2);
    if (isReadable(damaged, table, middle)) good = middle;
    else bad = middle;
  }
  return good;
}

function isReadable(damaged: Database, table: string, row: number): boolean {
  try {
    const [found] = damaged.exec(
      `SELECT rowid, * FROM ${table} WHERE rowid >= ${row} ORDER BY rowid LIMIT 1`,
    );
    return !found || Number(found.values[0]?.[0]) >= row;
  } catch {
    return false;
  }
}

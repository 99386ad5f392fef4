import { createHash } from 'node:crypto';
import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import path from 'node:path';
import { PGlite, type Transaction } from '@electric-sql/pglite';
import { pgcrypto } from '@electric-sql/pglite/contrib/pgcrypto';
import { whenReleased } from '../bridge/heldFiles';
import { durableFiles, syncFolder } from './durableFiles';

export type Database = PGlite;
export type { Transaction };

/** Who asks: decides the database role and the claims that the row rules read. */
export type Caller = { role: 'anon' } | { role: 'authenticated'; claims: { sub: string } };

const sqlFiles = {
  ...import.meta.glob<string>('./platform/*.sql', { query: '?raw', import: 'default', eager: true }),
  ...import.meta.glob<string>('../supabase/migrations/*.sql', {
    query: '?raw',
    import: 'default',
    eager: true,
  }),
};

/** Every SQL file in the order in which it applies: what a hosted project has, then the migrations. */
export const SCHEMA_FILES = Object.entries(sqlFiles)
  .map(([file, sql]) => ({ name: path.posix.basename(file, '.sql'), sql }))
  .sort((a, b) => (a.name < b.name ? -1 : 1));

interface DatabaseOptions {
  /** Where the database lies; without it in memory. */
  folder?: string;
  /** Keeps an image of a new database here, for the next new one: tests start in a fraction of the time. */
  imageDir?: string;
}

/** Opens the database, or makes it, and brings its schema up to date. */
export async function openDatabase({ folder, imageDir }: DatabaseOptions = {}): Promise<Database> {
  const isNew = !folder || !existsSync(readyMark(folder));
  if (folder && isNew) {
    // What lies there without the mark is half a database: its very first start was cut short, and no
    // account has ever been in it.
    rmSync(folder, { recursive: true, force: true });
    mkdirSync(path.dirname(folder), { recursive: true, mode: 0o700 });
  }
  const prepared = isNew && imageDir ? path.join(imageDir, `new-database-${schemaDigest()}`) : null;
  if (folder && prepared) cpSync(await preparedFolder(prepared), folder, { recursive: true });
  const image = prepared && !folder ? `${prepared}.tar` : null;
  const fromImage = image !== null && existsSync(image);
  const loadDataDir = fromImage
    ? new Blob([readFileSync(image)])
    : folder && isNew && !prepared
      ? await emptyDatabase()
      : undefined;
  const files = folder ? durableFiles(folder) : {};
  const database = await PGlite.create({ ...files, loadDataDir, extensions: { pgcrypto } });
  await applySchema(database);
  if (image && !fromImage) await saveImage(database, image);
  if (folder && isNew) {
    await syncFolder(folder);
    writeFileSync(readyMark(folder), '');
  }
  return database;
}

/** A new database that was closed in peace: a copy of its folder opens in half the time that an image takes. */
async function preparedFolder(folder: string): Promise<string> {
  if (existsSync(folder)) return folder;
  const draft = `${folder}.${process.pid}`;
  await (await openDatabase({ folder: draft })).close();
  rmSync(readyMark(draft));
  try {
    await whenReleased(() => renameSync(draft, folder));
  } catch (error) {
    // Another process was quicker.
    rmSync(draft, { recursive: true, force: true });
    if (!existsSync(folder)) throw error;
  }
  removeOutdated(folder);
  return folder;
}

/** Made in memory: with files of our own the engine would make one in the very folder that it then copies it to. */
async function emptyDatabase() {
  const database = await PGlite.create();
  const content = await database.dumpDataDir('none');
  await database.close();
  return content;
}

const readyMark = (folder: string) => `${folder}.ready`;

const schemaDigest = () =>
  createHash('sha256').update(JSON.stringify(SCHEMA_FILES)).digest('hex').slice(0, 16);

async function saveImage(database: Database, image: string) {
  const content = await database.dumpDataDir('none');
  const draft = `${image}.${process.pid}`;
  mkdirSync(path.dirname(image), { recursive: true });
  writeFileSync(draft, Buffer.from(await content.arrayBuffer()));
  await whenReleased(() => renameSync(draft, image));
  removeOutdated(image);
}

/** Images of earlier schemas. Drafts have a process's number at their end. */
function removeOutdated(image: string) {
  const current = path.basename(image, '.tar');
  for (const name of readdirSync(path.dirname(image))) {
    const isOutdated = /^new-database-\w+(\.tar)?$/.test(name) && !name.startsWith(current);
    if (!isOutdated) continue;
    try {
      rmSync(path.join(path.dirname(image), name), { recursive: true, force: true });
    } catch {
      // Another process removes it at the same time.
    }
  }
}

async function applySchema(database: Database) {
  await database.exec(`
    create schema if not exists supabase_migrations;
    create table if not exists supabase_migrations.schema_migrations (version text primary key)`);
  const applied = await database.query<{ version: string }>(
    'select version from supabase_migrations.schema_migrations',
  );
  const versions = new Set(applied.rows.map((row) => row.version));
  for (const { name, sql } of SCHEMA_FILES) {
    if (versions.has(name)) continue;
    await database.transaction(async (transaction) => {
      await transaction.exec(sql);
      await transaction.query('insert into supabase_migrations.schema_migrations values ($1)', [name]);
    });
  }
}

/** Runs `work` in one transaction with the caller's role, so that the row rules decide what it may do. */
export function asCaller<Result>(
  database: Database,
  caller: Caller,
  work: (transaction: Transaction) => Promise<Result>,
): Promise<Result> {
  return database.transaction(async (transaction) => {
    const claims = caller.role === 'authenticated' ? JSON.stringify(caller.claims) : '';
    await transaction.query(
      `select set_config('role', $1, true), set_config('request.jwt.claims', $2, true)`,
      [caller.role, claims],
    );
    return work(transaction);
  });
}

/*
 * Exercises the local store against real files in a temporary folder that is made anew for every
 * test. Stores opened through `openStore` are listed in `open`, and the cleanup closes them before
 * it removes the folder. Queries on a store see its memory, whereas `onDisk` loads the file into a
 * database of its own, so the saving tests can tell what was written from what still waits. Tests
 * about delays replace the timers and bring the real ones back before they wait for the disk.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import initSqlJs from 'sql.js';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { saveDelayMs } from './imageFile';
import { databaseHandlers, type LocalStore, openLocalStore } from './sqlite';

let folder: string;
let path: string;
/**
 * A test that closes a store itself must also take it off this list, or the cleanup closes it a
 * second time.
 */
const open: LocalStore[] = [];

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'store-'));
  // The `data` folder does not exist yet, so opening a store here also covers creating it.
  path = join(folder, 'data', 'brellik.db');
});

afterEach(() => {
  // First, so that a test that fails halfway does not leave its fake timers to the next one.
  vi.useRealTimers();
  // `splice(0)` empties the list while handing over its stores.
  for (const store of open.splice(0)) store.close();
  rmSync(folder, { recursive: true });
});

async function openStore() {
  const store = await openLocalStore(path);
  open.push(store);
  return store;
}

/** What another process would read: the file, not the memory. */
async function onDisk(sql: string) {
  const { Database } = await initSqlJs();
  const db = new Database(readFileSync(path));
  // sql.js gives no result at all for a query without rows, hence the fallback to an empty list.
  const values = db.exec(sql)[0]?.values ?? [];
  db.close();
  return values;
}

const setting = (key: string, value = 'v') => ({
  sql: 'INSERT INTO app_settings(key, value) VALUES(?, ?)',
  params: [key, value],
});

test('rows are there after a restart, and the schema runs again without a change', async () => {
  const store = await openStore();
  store.run(
    "INSERT INTO matches(id, user_id, project_id, home_team_name, away_team_name) VALUES('m', 'u', 'p', 'A', 'B')",
  );
  const tables = store.all('SELECT sql FROM sqlite_master ORDER BY name');
  store.close();
  open.pop();

  // Taken after the close, which has stored the row. An unchanged time then shows that opening an
  // up-to-date file does not write it again.
  const { mtimeMs } = statSync(path);
  const again = await openStore();
  expect(statSync(path).mtimeMs).toBe(mtimeMs);
  expect(again.get('SELECT sport, status, home_score, _dirty FROM matches')).toEqual({
    sport: 'football',
    status: 'setup',
    home_score: 0,
    _dirty: 0,
  });
  expect(again.all('SELECT sql FROM sqlite_master ORDER BY name')).toEqual(tables);
});

test('booleans and absent values are bound as 1, 0 and NULL', async () => {
  const store = await openStore();
  expect(store.get('SELECT ? AS yes, ? AS no, ? AS none', [true, false, undefined])).toEqual({
    yes: 1,
    no: 0,
    none: null,
  });
});

test('a text without parameters may be a script', async () => {
  const store = await openStore();
  store.run("INSERT INTO app_settings VALUES('a', '1')");
  expect(store.run("UPDATE app_settings SET value = '2'").changes).toBe(1);
  expect(store.run('')).toMatchObject({ lastInsertRowid: 0 });
  expect(() => store.run('INSERT INTO app_settings VALUES(?, ?)', ['a', 1])).toThrow(/UNIQUE/);
});

test('one broken statement undoes the whole list and names its reason', async () => {
  const store = await openStore();
  const broken = { sql: 'INSERT INTO nowhere VALUES(1)', params: [] };
  // 'a' stands before the broken statement, so it has already been inserted and must be rolled
  // back, not merely skipped.
  expect(() => store.execMany([setting('a'), broken, setting('b')])).toThrow(/no such table: nowhere/);
  expect(store.all('SELECT * FROM app_settings')).toEqual([]);
  expect(store.execMany([setting('a'), setting('b')])).toEqual({ ok: true, count: 2 });
});

test('a file that is no database is refused and left alone', async () => {
  writeFileSync(join(folder, 'notes.db'), 'my notes about the second half, which are no database');
  await expect(openLocalStore(join(folder, 'notes.db'))).rejects.toThrow(/not a database/);
  expect(readFileSync(join(folder, 'notes.db'), 'utf8')).toMatch(/^my notes/);
});

test('a file of an older version gains its columns, keeps the newest board of each sport, and is pulled anew', async () => {
  const { Database } = await initSqlJs();
  const old = new Database();
  // The boards have no sport yet. The added column makes all of them 'football', so 'a' and 'b' of
  // user 'u' collide and the one with time 20 stays. 'c' belongs to another user and survives
  // although its time is NULL.
  old.run(`CREATE TABLE matches (id TEXT PRIMARY KEY, user_id TEXT, project_id TEXT, home_team_name TEXT);
    INSERT INTO matches VALUES('m', 'u', 'p', 'A');
    CREATE TABLE app_settings (key TEXT PRIMARY KEY, value TEXT);
    INSERT INTO app_settings VALUES('last_pull_u_matches', '5'), ('other', '6');
    CREATE TABLE user_tag_panels (id TEXT PRIMARY KEY, user_id TEXT, panels TEXT, updated_at INTEGER);
    INSERT INTO user_tag_panels VALUES('a', 'u', 'newer', 20), ('b', 'u', 'older', 10), ('c', 'v', 'other', NULL)`);
  const file = join(folder, 'old.db');
  writeFileSync(file, old.export());
  old.close();

  const store = await openLocalStore(file);
  open.push(store);
  expect(store.all('SELECT id, sport, venue FROM matches')).toEqual([
    { id: 'm', sport: 'football', venue: null },
  ]);
  expect(store.all('SELECT panels FROM user_tag_panels ORDER BY id')).toEqual([
    { panels: 'newer' },
    { panels: 'other' },
  ]);
  // The new row gets the default sport and so meets board 'a': one board per user and sport is now
  // enforced.
  expect(() => store.run("INSERT INTO user_tag_panels(id, user_id, panels) VALUES('d', 'u', '[]')")).toThrow(
    /UNIQUE/,
  );
  // Once: later times are those of this application.
  const settings = (known: LocalStore) => known.all('SELECT key FROM app_settings ORDER BY key');
  expect(settings(store)).toEqual([{ key: 'other' }]);
  // A pull time set after the upgrade has to survive the next opening, which makes two settings
  // with 'other'.
  store.run("INSERT INTO app_settings VALUES('last_pull_u_matches', '7')");
  open.pop()?.close();
  open.push(await openLocalStore(file));
  expect(settings(open.at(-1)!)).toHaveLength(2);
});

describe('saving', () => {
  // Both sides of each step: up to 12 writes 1800 ms, from 13 to 40 writes 2800 ms, beyond that
  // 4200 ms.
  test.each([
    [1, 1800],
    [12, 1800],
    [13, 2800],
    [40, 2800],
    [41, 4200],
  ])('after %i writes the save waits %i ms', (writes, delay) => expect(saveDelayMs(writes)).toBe(delay));

  test('writes that keep coming are on disk after 30 s', async () => {
    const store = await openStore();
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
    // Writes come 1 s apart, sooner than the shortest delay of 1800 ms, so a save that every write
    // put off would never start.
    for (let second = 0; second < 29; second += 1) {
      store.execMany([setting(`k${second}`)]);
      vi.advanceTimersByTime(1000);
    }
    vi.useRealTimers();
    // 28 of the 29 rows: the image was taken before the last write. Writing the file takes real
    // time, so this asks repeatedly.
    await vi.waitFor(async () => expect(await onDisk('SELECT count(*) FROM app_settings')).toEqual([[28]]));
  });

  test('a save on demand during a running one leaves the newest image on disk', async () => {
    const store = await openStore();
    store.execMany([setting('first')]);
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
    // Longer than the 1800 ms delay, so the first save is under way when the second row comes.
    vi.advanceTimersByTime(2000);
    store.execMany([setting('second')]);
    expect(await databaseHandlers(store)['db:flush']()).toBe(true);
    vi.useRealTimers();
    // Gives the earlier save time to finish; if it could still replace the file, 'second' would be
    // missing below.
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(await onDisk('SELECT key FROM app_settings ORDER BY key')).toEqual([['first'], ['second']]);
    expect(readdirSync(join(folder, 'data'))).toEqual(['brellik.db']);
  });

  test('a save that fails is reported, and the next one brings the changes to disk', async () => {
    const store = await openStore();
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const away = join(folder, 'data');
    store.execMany([setting('a')]);
    // Without its folder the image cannot be written. The flush answers false instead of throwing,
    // and the row stays due for the next one, with no further write needed.
    rmSync(away, { recursive: true });
    expect(await databaseHandlers(store)['db:flush']()).toBe(false);
    mkdirSync(away);
    expect(await databaseHandlers(store)['db:flush']()).toBe(true);
    expect(await onDisk('SELECT key FROM app_settings')).toEqual([['a']]);
  });

  test('foreign keys stay enforced after a save, and an abandoned image is cleared away', async () => {
    const store = await openStore();
    store.run('CREATE TABLE child (parent TEXT REFERENCES app_settings(key))');
    // sql.js reopens its database when it exports an image, which drops the foreign key setting;
    // it has to be switched on again after a save.
    store.flushSave();
    expect(() => store.run('INSERT INTO child VALUES(?)', ['nobody'])).toThrow(/FOREIGN KEY/);
    store.close();
    open.pop();
    writeFileSync(`${path}.99-1.tmp`, 'half an image');
    await openStore();
    expect(readdirSync(join(folder, 'data'))).toEqual(['brellik.db']);
  });
});

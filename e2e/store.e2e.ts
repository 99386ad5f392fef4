/*
 * Checks that the desktop application keeps its data through restarts, a taken port, a faulty
 * statement and a killed process, and that it reports a failure to open or save them. Most tests
 * start it with startApp and use the database through window.zvDesktop in the page, then restart,
 * stop or kill it and look at what is left. The last two run the built shell directly with Node,
 * because there the start itself has to fail and only the exit code and the terminal output can be
 * checked.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import initSqlJs from 'sql.js';
import { expect, test } from 'vitest';
import { startApp } from './app';

const SHELL = join(import.meta.dirname, '..', 'dist-shell', 'main.js');

test('what was written is there after a restart, in the database and in the page', async () => {
  const app = await startApp();
  const written = await app.page.evaluate(async () => {
    localStorage.setItem('remembered', 'yes');
    const { db } = window.zvDesktop!;
    const insert = (key: string, value: string) =>
      db.run('INSERT INTO app_settings(key, value) VALUES(?, ?)', [key, value]);
    // A screen with unsaved work takes several steps to save it, and gets the time for them.
    addEventListener('beforeunload', async () => {
      // The inserts run one after the other, so the second is only sent once the first has been
      // answered. If closing did not wait for the handler, 'c' would be missing after the restart.
      await insert('b', 'first');
      await insert('c', 'last');
    });
    return insert('a', 'مباراة');
  });
  expect(written).toEqual({ changes: 1, lastInsertRowid: 0 });
  // Browsers let a page hold up its closing only after the user has interacted with it, and this
  // click is that interaction.
  await app.page.mouse.click(5, 5);
  await app.restart();
  const found = await app.page.evaluate(async () => ({
    storage: localStorage.getItem('remembered'),
    rows: await window.zvDesktop!.db.all(
      "SELECT value FROM app_settings WHERE key IN ('a', 'b', 'c') ORDER BY key",
    ),
  }));
  expect(found).toEqual({
    storage: 'yes',
    rows: [{ value: 'مباراة' }, { value: 'first' }, { value: 'last' }],
  });
});

test('what the page stores is in reach while another program holds its port, and after it', async () => {
  const app = await startApp();
  const store = (name: string) =>
    app.page.evaluate(async (name) => {
      const files = await navigator.storage.getDirectory();
      const film = await (await files.getFileHandle(name, { create: true })).createWritable();
      await film.write(name);
      await film.close();
      await window.zvDesktop!.db.flush();
    }, name);
  const stored = () =>
    app.page.evaluate(async () => {
      const files = await navigator.storage.getDirectory();
      const names: string[] = [];
      for await (const name of files.keys()) names.push(name);
      return names.filter((name) => name.startsWith('film')).sort();
    });
  await store('film of Monday');
  const address = new URL(app.page.url());
  const other = createServer((_request, response) => response.end('somebody else'));
  await app.restart(async () => {
    // Takes the very port that the application had before, so that it cannot simply have it again.
    other.listen(Number(address.port), '127.0.0.1');
    // Makes sure that the port is really taken before the callback ends; if listening fails, this
    // rejects and the test stops here.
    await once(other, 'listening');
  });
  expect(await stored()).toEqual(['film of Monday']);
  await store('film of Tuesday');
  await app.restart(() => void other.close());
  expect(await stored()).toEqual(['film of Monday', 'film of Tuesday']);
  // The browser keeps storage by origin, port included, so the application has to end up at its
  // first address for the files to stay in reach.
  expect(new URL(app.page.url()).origin).toBe(address.origin);
});

test('a list of statements with a broken one changes nothing and names the fault', async () => {
  const { page } = await startApp();
  const outcome = await page.evaluate(async () => {
    const { db } = window.zvDesktop!;
    const insert = (key: string) => ({
      sql: `INSERT INTO app_settings(key, value) VALUES('${key}', 1)`,
      params: [],
    });
    // The broken statement stands between two good ones: the first must be undone and the last
    // must not take effect. Had the list gone through, message would hold its result instead of
    // the error text, and the comparison would fail.
    const message = await db
      .execMany([insert('a'), { sql: 'INSERT INTO nowhere VALUES(1)', params: [] }, insert('b')])
      .catch((error) => error.message);
    return { message, left: await db.all("SELECT * FROM app_settings WHERE key IN ('a', 'b')") };
  });
  expect(outcome).toEqual({ message: 'no such table: nowhere', left: [] });
});

test('a process that dies in the middle of a save leaves a whole earlier image', async () => {
  const app = await startApp();
  // About 30 MB of random bytes make the save last long enough to be caught in the middle.
  await app.page.evaluate(() =>
    window.zvDesktop!.db.run("INSERT INTO app_settings(key, value) VALUES('bulk', randomblob(30000000))"),
  );
  // A file ending in .tmp is the sign that a save is under way. Looking every 2 ms leaves little
  // time for it to finish before the kill.
  while (!readdirSync(app.userData).some((name) => name.endsWith('.tmp'))) await wait(2);
  await app.kill();

  const { Database } = await initSqlJs();
  // The file is read into memory and checked there, so the check itself changes nothing on the
  // disk.
  const image = new Database(readFileSync(join(app.userData, 'brellik.db')));
  expect(image.exec('PRAGMA integrity_check')[0]?.values).toEqual([['ok']]);
  await app.start();
  // The image must not only be whole: the application has to start with it and be able to save
  // again.
  expect(await app.page.evaluate(() => window.zvDesktop!.db.flush())).toBe(true);
});

test('a last save that fails is reported before the application ends', async () => {
  const app = await startApp();
  const file = join(app.userData, 'brellik.db');
  rmSync(file);
  // A folder with something in it takes the place of the database file, so the save cannot put a
  // file there.
  mkdirSync(join(file, 'in the way'), { recursive: true });
  await app.page.evaluate(() => window.zvDesktop!.db.run("INSERT INTO app_settings VALUES('a', 1)"));
  process.kill(app.pid, 'SIGTERM');
  // The message appears while the application is shutting down, so it is polled for instead of
  // read once.
  await expect
    .poll(() => app.openedDialogs().join(), { timeout: 10_000 })
    .toContain('Your latest changes could not be saved.');
});

test('a data folder that cannot be used is reported', () => {
  // The path names a plain file, so no folder can exist there and nothing can be created below it.
  const userData = join(mkdtempSync(join(tmpdir(), 'zv-folder-')), 'a file');
  writeFileSync(userData, '');
  const env = { ZV_USER_DATA: userData, PATH: '' };
  // Node is called by its full path because PATH is empty. The call returns when the process has
  // ended, with its exit code and all of its error output.
  const { status, stderr } = spawnSync(process.execPath, [SHELL], { env, encoding: 'utf8' });
  expect(stderr).toContain('Brellik System: The data folder cannot be used.');
  expect(status).toBe(1);
});

test('a file that is no database is reported and left alone', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'zv-broken-'));
  const file = join(userData, 'brellik.db');
  writeFileSync(file, 'my shopping list, and more of it');
  // No dialog program on the PATH: the message has to reach the terminal.
  const { DISPLAY } = process.env;
  const env = { DISPLAY, ZV_USER_DATA: userData, ZV_BROWSER: process.execPath, PATH: '' };
  const shell = spawn(process.execPath, [SHELL], { env });
  let output = '';
  shell.stderr.on('data', (text) => {
    output += text;
  });
  // Code 1 with no signal means that the shell ended by itself and was not killed.
  expect(await once(shell, 'exit')).toEqual([1, null]);
  expect(output).toContain('Brellik System: Local database failed to start.\n\nfile is not a database');
  // The content must be the same as before: a file that cannot be opened may not be replaced by a
  // new database.
  expect(readFileSync(file, 'utf8')).toBe('my shopping list, and more of it');
});

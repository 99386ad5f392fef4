/*
 * Kills processes that use the store and then looks at what they leave on disk. The store is first
 * built into a plain module, which child processes of Node import from the folder they work in.
 * One child dies at a chosen point of a save, the others at random moments while they write and
 * save. The test learns what happened only from their output and their files.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import initSqlJs from 'sql.js';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openLocalStore } from './sqlite';

let folder: string;

beforeAll(async () => {
  // Inside the project, where the child finds its packages.
  folder = mkdtempSync(join(import.meta.dirname, '../../node_modules/.killed-save-'));
  await build({
    configFile: false,
    logLevel: 'error',
    build: {
      ssr: join(import.meta.dirname, 'sqlite.ts'),
      outDir: folder,
      rollupOptions: { output: { entryFileNames: 'sqlite.mjs' } },
    },
  });
}, 30_000);

afterAll(() => rmSync(folder, { recursive: true }));

/** Saves once, then again, and is killed when half of the second image is written. */
const KILLED_WHILE_SAVING = `
import fs from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { openLocalStore } from './sqlite.mjs';

const store = await openLocalStore('save.db');
store.run("INSERT INTO app_settings VALUES('first', zeroblob(100000))");
store.flushSave();

const { writeSync } = fs;
fs.writeSync = (file, bytes) => {
  writeSync(file, bytes.subarray(0, bytes.length / 2));
  process.kill(process.pid, 'SIGKILL');
};
syncBuiltinESMExports();
store.run("INSERT INTO app_settings VALUES('second', zeroblob(100000))");
store.flushSave();`;

test('a process killed in the middle of a save leaves the whole image of the save before', async () => {
  // The child's first save is whole, because writeSync is replaced only after it.
  // syncBuiltinESMExports carries the replacement into the imports that the store already has.
  const writer = spawnSync(process.execPath, ['--input-type=module', '-e', KILLED_WHILE_SAVING], {
    cwd: folder,
  });
  expect(writer.signal, String(writer.stderr)).toBe('SIGKILL');
  // This one remainder proves that the kill fell after the image was begun and before it was moved
  // over the file.
  expect(readdirSync(folder).filter((name) => name.endsWith('.tmp'))).toHaveLength(1);

  // Read without openLocalStore, which would clear the remainder away and play the journal, so
  // that 'second' could appear.
  const { Database } = await initSqlJs();
  const db = new Database(readFileSync(join(folder, 'save.db')));
  expect(db.exec('PRAGMA integrity_check')[0]?.values).toEqual([['ok']]);
  expect(db.exec('SELECT key FROM app_settings')[0]?.values).toEqual([['first']]);
  db.close();
});

/** Writes without a pause, alone and in lists, saves all the time, and tells which writes were answered. */
const BUSY_WRITER = `
import { writeSync } from 'node:fs';
import { openLocalStore } from './sqlite.mjs';

const store = await openLocalStore('busy.db');
const sql = 'INSERT INTO app_settings VALUES(?, ?)';
const save = () => store.flushSaveAsync().then(() => setTimeout(save, 5));
save();
for (let write = 0; ; write += 1) {
  const key = process.pid + '-' + write;
  if (write % 3) store.run(sql, [key, 'مباراة']);
  else store.execMany([{ sql, params: [key, 'a'] }, { sql, params: [key + '+', 'b'] }]);
  writeSync(1, key + (write % 3 ? '\\n' : '\\n' + key + '+\\n'));
  if (write % 20 === 0) await new Promise((next) => setTimeout(next));
}`;

test('whenever a process is killed, each write that it answered is there once', async () => {
  const answered: string[] = [];
  for (let round = 0; round < 15; round += 1) {
    // Each round goes on with the database of the round before, so a loss during a restart shows
    // as well.
    const writer = spawn(process.execPath, ['--input-type=module', '-e', BUSY_WRITER], { cwd: folder });
    let output = '';
    writer.stdout.on('data', (text) => {
      output += text;
    });
    // On a busy machine it takes long to write as much.
    while (output.split('\n').length < 20) await once(writer.stdout, 'data');
    // The random pause lets the kill fall at different points of writing, saving and moving.
    await wait(Math.random() * 150);
    writer.kill('SIGKILL');
    // Unlike 'exit', 'close' comes only when the output has ended too, so no answered key is
    // overlooked.
    await once(writer, 'close');
    // The piece after the last line break is empty or a key cut short, and does not count as
    // answered.
    answered.push(...output.split('\n').slice(0, -1));
  }
  const store = await openLocalStore(join(folder, 'busy.db'));
  const stored = new Set(store.all('SELECT key FROM app_settings').map(({ key }) => key));
  store.close();
  expect(answered.length).toBeGreaterThan(100);
  expect(answered.filter((key) => !stored.has(key))).toEqual([]);
  // At most the last write of each round came in without its answer.
  expect(stored.size - answered.length).toBeLessThanOrEqual(2 * 15);
}, 60_000);

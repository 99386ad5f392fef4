import { spawnSync } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import initSqlJs from 'sql.js';
import { build } from 'vite';
import { expect, test } from 'vitest';

/** Saves once, then again, and is killed when half of the second image is written. */
const WRITER = `
import fs from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { openLocalStore } from './sqlite.mjs';

const store = await openLocalStore('brellik.db');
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
  // Inside the project, where the child finds its packages.
  const folder = mkdtempSync(join(import.meta.dirname, '../../node_modules/.killed-save-'));
  try {
    await build({
      configFile: false,
      logLevel: 'error',
      build: {
        ssr: join(import.meta.dirname, 'sqlite.ts'),
        outDir: folder,
        rollupOptions: { output: { entryFileNames: 'sqlite.mjs' } },
      },
    });
    const writer = spawnSync(process.execPath, ['--input-type=module', '-e', WRITER], { cwd: folder });
    expect(writer.signal, String(writer.stderr)).toBe('SIGKILL');
    expect(readdirSync(folder).filter((name) => name.endsWith('.tmp'))).toHaveLength(1);

    const { Database } = await initSqlJs();
    const db = new Database(readFileSync(join(folder, 'brellik.db')));
    expect(db.exec('PRAGMA integrity_check')[0]?.values).toEqual([['ok']]);
    expect(db.exec('SELECT key FROM app_settings')[0]?.values).toEqual([['first']]);
    db.close();
  } finally {
    rmSync(folder, { recursive: true });
  }
}, 30_000);

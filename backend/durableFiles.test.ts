import { copyFileSync, cpSync, mkdirSync, mkdtempSync, readlinkSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { openDatabase } from './database';

const root = mkdtempSync(path.join(tmpdir(), 'zv-power-'));
const folder = path.join(root, 'database');
/** Each file as it was when it last reached the disk for certain. */
const disk = path.join(root, 'disk');
let isRecording = false;

vi.mock('node:fs', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs')>();
  return {
    ...fs,
    fsyncSync(file: number) {
      fs.fsyncSync(file);
      if (isRecording) record(readlinkSync(`/proc/self/fd/${file}`));
    },
  };
});

function record(file: string) {
  const copy = path.join(disk, path.relative(folder, file));
  mkdirSync(path.dirname(copy), { recursive: true });
  copyFileSync(file, copy);
}

afterAll(() => rmSync(root, { recursive: true }));

test.runIf(process.platform === 'linux')(
  'what was answered outlives a power cut, also one soon after the log was cleared away',
  async () => {
    const database = await openDatabase({ folder, imageDir: 'node_modules/.cache/backend' });
    cpSync(folder, disk, { recursive: true });
    cpSync(`${folder}.ready`, `${disk}.ready`);
    isRecording = true;
    await database.exec('create table presses (id int)');
    await database.exec('insert into presses select generate_series(1, 5000)');
    await database.exec('checkpoint');
    await database.exec('insert into presses values (5001)');
    isRecording = false;
    await database.close();

    const restarted = await openDatabase({ folder: disk });
    const { rows } = await restarted.query('select count(*)::int as count from presses');
    expect(rows).toEqual([{ count: 5001 }]);
    await restarted.close();
  },
  120_000,
);

test('the first start on a computer makes a database, without an image of an earlier one', async () => {
  const own = path.join(root, 'first', 'database');
  const first = await openDatabase({ folder: own });
  await first.exec('create table presses (id int)');
  await first.close();
  const second = await openDatabase({ folder: own });
  expect((await second.query('select * from presses')).rows).toEqual([]);
  await second.close();
}, 120_000);

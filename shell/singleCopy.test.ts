import { spawn } from 'node:child_process';
import { existsSync, mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { claimFolder } from './singleCopy';

const newFolder = () => mkdtempSync(join(tmpdir(), 'zv-single-'));

test('the first copy has the folder; others knock and go until it ends', async () => {
  const folder = newFolder();
  const onKnock = vi.fn(() => true);
  const release = await claimFolder(folder, onKnock);
  expect(await claimFolder(folder, onKnock)).toBe(null);
  await vi.waitFor(() => expect(onKnock).toHaveBeenCalled());
  release!();
  expect(await claimFolder(folder, onKnock)).not.toBe(null);
});

test('a start right after the window has closed waits until the first copy has saved', async () => {
  const folder = newFolder();
  const release = await claimFolder(folder, () => false);
  let isSaved = false;
  setTimeout(() => {
    isSaved = true;
    release!();
  }, 200);
  expect(await claimFolder(folder, () => true)).not.toBe(null);
  expect(isSaved).toBe(true);
});

test('of many that find a dead copy, one takes over', async () => {
  const folder = newFolder();
  const socket = join(folder, 'running.sock');
  const dead = spawn(process.execPath, [
    '-e',
    `require('net').createServer().listen(${JSON.stringify(socket)})`,
  ]);
  await vi.waitFor(() => expect(existsSync(socket)).toBe(true), 10_000);
  dead.kill('SIGKILL');
  await new Promise((done) => dead.on('exit', done));
  const claims = await Promise.all(Array.from({ length: 5 }, () => claimFolder(folder, () => true)));
  expect(claims.filter((claim) => claim !== null)).toHaveLength(1);
});

/*
 * Checks that a socket file left behind by a killed process is taken over by exactly one of
 * several lockers that race for the same folder.
 */
import { spawn } from 'node:child_process';
import { existsSync, mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test, vi } from 'vitest';
import { lockFolder, socketAddress } from './folderLock';

test('of several backends that find the folder of a dead one, one gets it', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'zv-lock-'));
  const socket = socketAddress(folder);
  const program = `require('net').createServer().listen(${JSON.stringify(socket)})`;
  const dead = spawn(process.execPath, ['-e', program]);
  await vi.waitFor(() => expect(existsSync(socket)).toBe(true), 10_000);
  // SIGKILL gives the process no chance to remove its socket file, so the path remains though
  // nobody answers there.
  dead.kill('SIGKILL');
  await new Promise((done) => dead.on('exit', done));

  const locks = await Promise.allSettled(Array.from({ length: 5 }, () => lockFolder(folder, 1000)));
  expect(locks.filter(({ status }) => status === 'fulfilled')).toHaveLength(1);
});

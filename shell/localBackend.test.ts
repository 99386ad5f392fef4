/*
 * Checks what the local backend's door and its restarts do when the process fails to start, cannot
 * be made, or falls silent. The first test lets `fork` run for real; the other two put an event
 * emitter in place of the child and move the clock by hand.
 */
import { type ChildProcess, fork } from 'node:child_process';
import { EventEmitter } from 'node:events';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { openLocalBackend } from './localBackend';

// With `spy` the real `fork` still runs until a test sets a return value.
vi.mock('node:child_process', { spy: true });

const open = (folder: string) =>
  openLocalBackend({ folder, port: 0, anonKey: 'key', desktopKey: 'key', uiDir: '' });

test('a backend that cannot start fails the requests that wait for it, and the later ones', async () => {
  // An ordinary file stands where the backend is given its folder.
  const folder = join(mkdtempSync(join(tmpdir(), 'zv-backend-')), 'a file');
  writeFileSync(folder, '');
  const backend = await open(folder);
  const early = fetch(backend.url);
  backend.start();
  await expect(early).rejects.toThrow('fetch failed');
  await expect(fetch(backend.url)).rejects.toThrow('fetch failed');
  await backend.close();
});

test('a backend for which the system has no room is tried again, and does not hold up the end', async () => {
  // Without a `pid`, the error handler emits `exit` itself, and `close` does not wait for an end.
  const child = Object.assign(new EventEmitter(), { pid: undefined, exitCode: null, signalCode: null });
  const starts = vi
    .mocked(fork)
    .mockClear()
    .mockReturnValue(child as unknown as ChildProcess);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const backend = await open('');
  // Only after `open`, but before `start`, so that the timers of the child are the false ones.
  vi.useFakeTimers();
  backend.start();
  child.emit('error', new Error('spawn EAGAIN'));
  vi.advanceTimersByTime(1000);
  expect(starts).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
  await backend.close();
});

test('a backend that hangs is ended, and another one started', async () => {
  const child = Object.assign(new EventEmitter(), { kill: vi.fn(), exitCode: null, signalCode: null });
  const starts = vi
    .mocked(fork)
    .mockClear()
    .mockReturnValue(child as unknown as ChildProcess);
  const backend = await open('');
  vi.useFakeTimers();
  backend.start();
  // The sign of life at 50 s starts the limit of 60 s again: nothing happens at 100 s, and the
  // kill comes at 110 s.
  vi.advanceTimersByTime(50_000);
  child.emit('message', 'alive');
  vi.advanceTimersByTime(50_000);
  expect(child.kill).not.toHaveBeenCalled();
  vi.advanceTimersByTime(10_000);
  expect(child.kill).toHaveBeenCalledWith('SIGKILL');

  // The replaced `kill` ends nothing, so the exit is reported by hand.
  child.emit('exit');
  vi.advanceTimersByTime(1000);
  expect(starts).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

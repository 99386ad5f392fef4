/*
 * Builds the backend once, runs it as a child process and checks what is still there after it was
 * killed. `run` forks the built file, `start` waits for its report and `end` for its exit. The
 * tests share one data folder, so each start goes on with what the one before left there.
 */
import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { createClient } from '@supabase/supabase-js';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import WebSocket from 'ws';
import type { Backend } from './startBackend';
import { PASSWORD } from './testBackend';

// Inside node_modules, so that the built file finds its packages.
const outDir = 'node_modules/.cache/backend-test-build';
const dataDir = mkdtempSync(path.join(tmpdir(), 'zv-backend-'));
/**
 * Children that have not ended yet. A test that fails halfway leaves its child here for `afterAll`
 * to kill.
 */
const running = new Set<ChildProcess>();

beforeAll(async () => {
  await build({ configFile: 'vite.backend.config.ts', logLevel: 'error', build: { outDir } });
}, 60_000);
afterAll(() => {
  // Killed before the folder goes, since a living backend would still be writing into it.
  for (const child of running) child.kill('SIGKILL');
  rmSync(dataDir, { recursive: true, force: true });
});

function run() {
  const env = {
    ...process.env,
    ZV_BACKEND_DIR: dataDir,
    ZV_BACKEND_IMAGES: path.resolve('node_modules/.cache/backend'),
  };
  // `silent` keeps the child's output out of the test's own. `fork` also opens the channel on
  // which the report arrives.
  const child = fork(path.resolve(outDir, 'main.js'), { env, silent: true });
  running.add(child);
  return child;
}

async function start() {
  const child = run();
  // A slow start gives signs of life first.
  const backend = await new Promise<Backend>((ready) =>
    child.on('message', (message: 'alive' | Backend) => message !== 'alive' && ready(message)),
  );
  return { child, backend };
}

async function end(child: ChildProcess, how: () => void) {
  // Listens before `how` runs, so that a quick exit is not missed.
  const ended = once(child, 'exit');
  how();
  await ended;
  running.delete(child);
}

const clientOf = ({ url, anonKey }: Backend) =>
  createClient(url, anonKey, {
    auth: { persistSession: false },
    realtime: { transport: WebSocket as never },
  });

test('a very first start that is cut short is no obstacle to the next', async () => {
  const cut = run();
  // This file belongs to PostgreSQL's data folder. Once it exists, the first start has begun to
  // write, so the kill falls into work under way and not before it.
  while (!existsSync(path.join(dataDir, 'database/PG_VERSION'))) await wait(20);
  await end(cut, () => cut.kill('SIGKILL'));
  const { child } = await start();
  await end(child, () => child.disconnect());
}, 120_000);

test('what was answered outlives a kill; address, key and sessions stay the same', async () => {
  const first = await start();
  const client = clientOf(first.backend);
  const { data } = await client.auth.signUp({ email: 'ann@example.org', password: PASSWORD });
  expect((await client.from('projects').insert({ name: 'Season' })).error).toBeNull();
  // SIGKILL leaves no time to close the database, so the insert answered above must already be
  // stored.
  await end(first.child, () => first.child.kill('SIGKILL'));

  const second = await start();
  expect(second.backend).toMatchObject({ url: first.backend.url, anonKey: first.backend.anonKey });
  // These tokens were given out by the first process; the second must still accept them.
  const { error } = await client.auth.setSession(data.session!);
  expect(error).toBeNull();
  expect((await client.from('projects').select('name')).data).toEqual([{ name: 'Season' }]);

  // Its secrets are for this user's eyes, and mails go where it says.
  expect(statSync(path.join(dataDir, 'installation.json')).mode & 0o077).toBe(0);
  await client.auth.resetPasswordForEmail('ann@example.org');
  // The mail is expected as a file by the time the request is answered.
  const [mail] = readdirSync(second.backend.outboxDir!);
  expect(readFileSync(path.join(second.backend.outboxDir!, mail!), 'utf8')).toContain(second.backend.url);

  // The application went away without a word.
  await end(second.child, () => second.child.disconnect());
}, 120_000);

/*
 * Measures how long the shell itself works during a sync, with the time of its requests taken out.
 * A backend runs as a child process in a temporary folder, an account is signed up there, and one
 * local store is filled with events. These are pushed from that store, then pulled into a second,
 * empty one, so the passes must run in this order. While a pass runs, the global fetch is replaced
 * by a wrapper that adds up the time in which requests are open.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { SyncConfig } from '../bridge/channels';
import { type LocalStore, openLocalStore } from '../shell/db/sqlite';
import { syncHandlers } from '../shell/db/sync';
import { atMost } from './parts/limit';

const EVENTS = 20_000;
/** The shell's own time, whatever the backend and the line take. */
const LIMIT_MS = { out: 2500, in: 800 };

/** A first sync of 20,000 events to the local backend and from there to a new computer. */
export async function measureSync(): Promise<string[]> {
  const folder = mkdtempSync(join(tmpdir(), 'bench-sync-'));
  // The path is resolved from the working directory, so the built backend must lie below it. The
  // "ipc" entry opens the channel for the first messages and for the disconnect at the end.
  const backend = fork(resolve('dist-backend/main.js'), {
    env: { ...process.env, ZV_BACKEND_DIR: join(folder, 'backend') },
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  try {
    let message: unknown = 'alive';
    // Starting from "alive" makes the loop wait at least once; the first message that is anything
    // else carries the address and key.
    while (message === 'alive') [message] = await once(backend, 'message');
    const { url, anonKey } = message as { url: string; anonKey: string };
    const { config, userId } = await signUp(url, anonKey);
    const here = await openLocalStore(join(folder, 'here.db'));
    const there = await openLocalStore(join(folder, 'there.db'));
    addEvents(here, userId);
    // Each await ends before the next pass starts. The third pass has no limit and is only
    // reported.
    const figures = [
      await measurePass(`push ${EVENTS} events`, here, config, userId, LIMIT_MS.out),
      await measurePass(`pull ${EVENTS} events`, there, config, userId, LIMIT_MS.in),
      await measurePass('the next pass, which asks for the last seconds again', there, config, userId),
    ];
    here.close();
    there.close();
    return figures;
  } finally {
    // Closing the channel has to end the backend, or the wait for its exit would not return. The
    // folder goes last, when the process no longer writes into it.
    backend.disconnect();
    await once(backend, 'exit');
    rmSync(folder, { recursive: true });
  }
}

async function signUp(url: string, anonKey: string) {
  const response = await fetch(`${url}/auth/v1/signup`, {
    method: 'POST',
    headers: { apikey: anonKey, 'Content-Type': 'application/json' },
    body: JSON.stringify({ email: 'bench@example.org', password: 'Kick-0ff!' }),
  });
  const { access_token, user } = (await response.json()) as { access_token: string; user: { id: string } };
  const config: SyncConfig = { url, anonKey, accessToken: access_token };
  return { config, userId: user.id };
}

function addEvents(store: LocalStore, userId: string) {
  const sql = `INSERT INTO match_events
    (id, user_id, match_id, event_type, team, timestamp_seconds, start_x, start_y, panel_name, sub_tags, _dirty)
    VALUES(?, ?, 'match', 'pass', 'home', ?, 40, 60, 'Individual', ?, 1)`;
  const subTags = JSON.stringify([{ category: 'Outcome', value: 'Success' }]);
  // Timestamps run in quarter seconds, from 0 to 4999.75.
  const events = Array.from({ length: EVENTS }, (_, index) => ({
    sql,
    params: [crypto.randomUUID(), userId, index / 4, subTags],
  }));
  store.execMany(events);
}

/** What passes while a request is on its way no client could save. */
async function measurePass(
  name: string,
  store: LocalStore,
  config: SyncConfig,
  userId: string,
  limitMs?: number,
) {
  const realFetch = globalThis.fetch;
  // Counts open requests, so that overlapping ones are not added twice: one from 0 to 100 ms and
  // one from 50 to 150 ms make 150 ms, not 200.
  let underWay = 0;
  let waitingSince = 0;
  let requestMs = 0;
  globalThis.fetch = async (...request) => {
    if (underWay === 0) waitingSince = performance.now();
    underWay += 1;
    try {
      const response = await realFetch(...request);
      // Reads the whole body here, so that its transfer counts as request time and not as the
      // shell's own.
      const body = await response.arrayBuffer();
      // The body is used up by now, so the caller gets a new response around the bytes. A 204 must
      // have null: the constructor throws for any body, even an empty one.
      return new Response(response.status === 204 ? null : body, response);
    } finally {
      underWay -= 1;
      if (underWay === 0) requestMs += performance.now() - waitingSince;
    }
  };
  const startedAt = performance.now();
  const report = await syncHandlers(store)['sync:now'](config, userId);
  const ownMs = performance.now() - startedAt - requestMs;
  globalThis.fetch = realFetch;
  // A skipped or partly failed pass ends the benchmark, since its time would say nothing about a
  // full one.
  if ('skipped' in report || report.errors.length > 0) throw new Error(`${name}: ${JSON.stringify(report)}`);
  const limit = limitMs ? ` (${atMost(ownMs, limitMs)})` : '';
  return `${name}: the shell's own time ${ownMs.toFixed(0)} ms${limit}, besides ${requestMs.toFixed(0)} ms of requests`;
}

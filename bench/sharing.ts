import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import WebSocket from 'ws';

const EVENTS = 500;
const PUSHES = 7;
const MOST_TIMES_SLOWER = 1.5;

/** What a push of 500 events costs while two people follow the match, against one that nobody sees. */
export async function measureSharing(): Promise<string[]> {
  const folder = mkdtempSync(join(tmpdir(), 'bench-sharing-'));
  const backend = fork(resolve('dist-backend/main.js'), {
    env: { ...process.env, ZV_BACKEND_DIR: join(folder, 'backend') },
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  const clients: SupabaseClient[] = [];
  try {
    let message: unknown = 'alive';
    while (message === 'alive') [message] = await once(backend, 'message');
    const { url, anonKey } = message as { url: string; anonKey: string };
    const signUp = async (name: string) => {
      const client = createClient(url, anonKey, {
        auth: { persistSession: false, autoRefreshToken: false },
        realtime: { transport: WebSocket as never },
      });
      clients.push(client);
      await client.auth.signUp({ email: `${name}@example.org`, password: 'Kick-0ff!' });
      return client;
    };
    const analyst = await signUp('analyst');
    const match = { project_id: 'p', home_team_name: 'A', away_team_name: 'B' };
    await analyst.from('matches').insert([
      { id: 'followed', ...match },
      { id: 'alone', ...match },
    ]);
    const arrivals = { count: 0 };
    for (const name of ['coach', 'colleague']) {
      const share = { p_match_id: 'followed', p_project_id: null, p_email: `${name}@example.org` };
      await analyst.rpc('share_create', { ...share, p_role: 'coach' }).throwOnError();
      await follow(await signUp(name), () => {
        arrivals.count += 1;
      });
    }

    const times = { alone: [] as number[], followed: [] as number[] };
    for (let round = 0; round < PUSHES; round += 1) {
      for (const matchId of ['alone', 'followed'] as const) times[matchId].push(await push(analyst, matchId));
    }
    const deadline = performance.now() + 10_000;
    while (arrivals.count < 2 * PUSHES * EVENTS && performance.now() < deadline) {
      await new Promise((done) => setTimeout(done, 50));
    }
    const [alone, followed] = [median(times.alone), median(times.followed)];
    const isSlow = followed > alone * MOST_TIMES_SLOWER;
    return [
      `push ${EVENTS} events: ${alone.toFixed(0)} ms; with two people following: ${followed.toFixed(0)} ms${isSlow ? `  TOO SLOW, limit ${MOST_TIMES_SLOWER} ×` : ''}`,
      `changes that reached them: ${arrivals.count} of ${2 * PUSHES * EVENTS}`,
    ];
  } finally {
    for (const client of clients) await client.removeAllChannels();
    backend.disconnect();
    await once(backend, 'exit');
    rmSync(folder, { recursive: true });
  }
}

const follow = (client: SupabaseClient, onEvent: () => void) =>
  new Promise<void>((done) => {
    const filter = 'match_id=eq.followed';
    client
      .channel('follow')
      .on('postgres_changes', { event: 'INSERT', schema: 'public', table: 'match_events', filter }, onEvent)
      .subscribe((status) => status === 'SUBSCRIBED' && done());
  });

async function push(client: SupabaseClient, matchId: string): Promise<number> {
  const events = Array.from({ length: EVENTS }, (_, index) => ({
    id: crypto.randomUUID(),
    match_id: matchId,
    event_type: 'pass',
    team: 'home',
    timestamp_seconds: index,
  }));
  // What the last push set off must not count for this one.
  await new Promise((done) => setTimeout(done, 1000));
  const began = performance.now();
  await client.from('match_events').upsert(events).throwOnError();
  return performance.now() - began;
}

const median = (times: number[]) => times.sort((a, b) => a - b)[Math.floor(times.length / 2)]!;

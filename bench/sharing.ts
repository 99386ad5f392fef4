/*
 * Measures what sharing a match costs, in two ways. `measureSharing` starts a backend of its own
 * and pushes events by turns into a match that two people follow and into one that nobody does.
 * `measurePressToCoach` uses the real window and a browser signed in as the coach, and compares
 * the way of a press to the coach's list with that of a plain insert. Both sign people up through
 * `signUp` and listen through `follow`, which is bound to the match id `followed`.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import { chromium } from 'playwright-core';
import WebSocket from 'ws';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { chooseVideo, createMatch } from '../e2e/quickMatch';
import { findBrowser } from '../shell/host/browser';
import { atMost } from './parts/limit';
import { median } from './parts/median';

const EVENTS = 500;
const PUSHES = 7;
const MOST_TIMES_SLOWER = 1.5;
const PRESSES = 12;
const PRESS_EVERY_MS = 2000;
/**
 * Added to the median of the plain insert: if that takes 40 ms, a press may take 2040 ms.
 */
const MOST_MS_LONGER = 2000;

/** What a push of 500 events costs while two people follow the match, against one that nobody sees. */
export async function measureSharing(): Promise<string[]> {
  const folder = mkdtempSync(join(tmpdir(), 'bench-sharing-'));
  // The `ipc` channel carries the backend's messages here, and closing it at the end is the sign
  // for it to stop.
  const backend = fork(resolve('dist-backend/main.js'), {
    env: { ...process.env, ZV_BACKEND_DIR: join(folder, 'backend') },
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  const clients: SupabaseClient[] = [];
  try {
    let message: unknown = 'alive';
    // Messages that say `alive` are passed over; the first other one brings the address and the
    // key.
    while (message === 'alive') [message] = await once(backend, 'message');
    const { url, anonKey } = message as { url: string; anonKey: string };
    const newPerson = async (name: string) => {
      const client = await signUp(url, anonKey, name);
      clients.push(client);
      return client;
    };
    const analyst = await newPerson('analyst');
    // Both matches have the same content, so the times differ by the sharing and the followers.
    const match = { project_id: 'p', home_team_name: 'A', away_team_name: 'B' };
    await analyst.from('matches').insert([
      { id: 'followed', ...match },
      { id: 'alone', ...match },
    ]);
    const arrivals = { count: 0 };
    for (const name of ['coach', 'colleague']) {
      const share = { p_match_id: 'followed', p_project_id: null, p_email: `${name}@example.org` };
      await analyst.rpc('share_create', { ...share, p_role: 'coach' }).throwOnError();
      // The person signs up with the very e-mail address that the share names, and `follow` is
      // awaited so that no push begins before the subscription stands.
      await follow(await newPerson(name), () => {
        arrivals.count += 1;
      });
    }

    const times = { alone: [] as number[], followed: [] as number[] };
    for (let round = 0; round < PUSHES; round += 1) {
      // One push into each match per round, so that a gradual change of the backend's speed
      // touches both medians.
      for (const matchId of ['alone', 'followed'] as const) times[matchId].push(await push(analyst, matchId));
    }
    // The last changes may still be on their way. Two followers, 7 pushes and 500 events make
    // 7000; after ten seconds the count is reported as it stands.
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
    // Connections are closed first, then the backend ends, and its folder is removed once the
    // process is gone.
    for (const client of clients) await client.removeAllChannels();
    backend.disconnect();
    await once(backend, 'exit');
    rmSync(folder, { recursive: true });
  }
}

/**
 * Resolves when the subscription is confirmed; any other status leaves the promise open. `onEvent`
 * runs once for each inserted row of the match `followed`.
 */
const follow = (client: SupabaseClient, onEvent: () => void) =>
  new Promise<void>((done) => {
    const filter = 'match_id=eq.followed';
    client
      .channel('follow')
      .on('postgres_changes', { event: 'INSERT', schema: 'public', table: 'match_events', filter }, onEvent)
      .subscribe((status) => status === 'SUBSCRIBED' && done());
  });

async function push(client: SupabaseClient, matchId: string): Promise<number> {
  // Fresh ids make each upsert a plain insert, which is the kind of change that `follow` listens
  // for.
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

/** How long a press in the window takes to the coach's list, against a plain insert to one who subscribed. */
export async function measurePressToCoach(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
  try {
    const analyst = await createMatch(app);
    await chooseVideo(analyst);
    const { backendUrl: url = '', backendKey: key = '' } = await analyst.evaluate(() => window.zvSettings!);
    const coach = await signUp(url, key, 'coach');
    const page = await browser.newPage();
    // Local storage belongs to an origin, so the page has to be there before the session can be
    // stored. The visit to the shared link then finds the coach signed in.
    await page.goto(url);
    await page.evaluate(
      (session) => localStorage.setItem('sb-127-auth-token', JSON.stringify(session)),
      (await coach.auth.getSession()).data.session,
    );
    await analyst.getByRole('button', { name: 'Live share' }).click();
    await analyst.getByLabel('Coach / analyst email').fill('coach@example.org');
    await analyst.keyboard.press('Enter');
    await page.goto((await analyst.getByText('?view=').textContent())!);
    await analyst.keyboard.press('Escape');
    // The list must be empty at the start, because the loop below finds each new entry by its
    // position.
    await page.getByText('No events yet').waitFor();

    const plain = await plainInserts(await signUp(url, key, 'colleague'));
    const pressed: number[] = [];
    for (let count = 1; count <= PRESSES; count += 1) {
      await analyst.waitForTimeout(PRESS_EVERY_MS);
      // Each round presses twice and expects one more entry. The clock starts before the second
      // press: in round 1 the entry at index 0 is awaited, in round 12 the one at index 11.
      await analyst.getByRole('button', { name: 'Build Up' }).first().click();
      await analyst.waitForTimeout(300);
      const began = performance.now();
      await analyst.getByRole('button', { name: 'Build Up' }).first().click();
      await page
        .locator('main li')
        .nth(count - 1)
        .waitFor();
      pressed.push(performance.now() - began);
    }
    const [least, way] = [median(plain), median(pressed)];
    return [
      `a plain insert reaches a subscriber after ${least.toFixed(0)} ms; a press in the window the coach's list after ${way.toFixed(0)} ms (${atMost(way, Math.round(least + MOST_MS_LONGER))}), the slowest after ${Math.max(...pressed).toFixed(0)} ms`,
    ];
  } finally {
    await browser.close();
    await app.close();
    endDisplay?.();
  }
}

async function plainInserts(client: SupabaseClient): Promise<number[]> {
  let arrive = () => {};
  // The subscription is made once and calls whatever `arrive` holds at that moment, so each round
  // can put in its own.
  await follow(client, () => arrive());
  const times: number[] = [];
  for (let round = 0; round < PRESSES; round += 1) {
    const began = performance.now();
    // A promise runs its function at once, so `arrive` is set before the insert and even a very
    // quick arrival is noticed.
    const arrival = new Promise<void>((done) => {
      arrive = done;
    });
    const event = { match_id: 'followed', event_type: 'pass', team: 'home' };
    await client.from('match_events').insert(event).throwOnError();
    await arrival;
    times.push(performance.now() - began);
  }
  await client.removeAllChannels();
  return times;
}

async function signUp(url: string, key: string, name: string): Promise<SupabaseClient> {
  // Several people live in one process, so each session stays in its own client's memory, and no
  // refresh timer is left running.
  const client = createClient(url, key, {
    auth: { persistSession: false, autoRefreshToken: false },
    realtime: { transport: WebSocket as never },
  });
  await client.auth.signUp({ email: `${name}@example.org`, password: 'Kick-0ff!' });
  return client;
}

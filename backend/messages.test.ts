/*
 * Checks that a broadcast reaches the other devices of the same account on the same topic. Each
 * `device` is a client of its own that signs in, subscribes and notes in `heard` what arrives.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { afterAll, expect, test, vi } from 'vitest';
import { PASSWORD, startTestBackend, type TestBackend } from './testBackend';

let backend: TestBackend;
const clients: SupabaseClient[] = [];
afterAll(async () => {
  // Channels are left before the backend closes, while there is still somebody to take the
  // goodbye.
  for (const client of clients) await client.removeAllChannels();
  await backend?.close();
});

async function device(account: string, topic = 'open-match') {
  const client = backend.client();
  clients.push(client);
  await client.auth.signInWithPassword({ email: `${account}@example.org`, password: PASSWORD });
  const heard: unknown[] = [];
  const channel = client.channel(topic);
  await new Promise((joined) =>
    channel
      .on('broadcast', { event: '*' }, ({ event, payload }) => heard.push([event, payload]))
      .subscribe(joined),
  );
  const say = (word: string) => channel.send({ type: 'broadcast', event: 'said', payload: { word } });
  return { heard, say };
}

test('what one device says on a topic reaches the others of its account, and nobody else', async () => {
  backend = await startTestBackend();
  for (const name of ['analyst', 'stranger']) await backend.signUp(name);
  const [one, two, elsewhere, stranger] = [
    await device('analyst'),
    await device('analyst'),
    await device('analyst', 'other-match'),
    await device('stranger'),
  ];
  // The stranger speaks first: if his words got through, they would stand in `two.heard` beside
  // the one entry expected there.
  await stranger.say('let me in');
  await one.say('sent — «أُرسل»');
  await vi.waitFor(() => expect(two.heard).toEqual([['said', { word: 'sent — «أُرسل»' }]]));
  await two.say('thanks');
  await vi.waitFor(() => expect(one.heard).toEqual([['said', { word: 'thanks' }]]));
  // Silence cannot be waited for, so it is checked after both real messages have arrived.
  expect([...elsewhere.heard, ...stranger.heard]).toEqual([]);
}, 60_000);

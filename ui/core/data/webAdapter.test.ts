/*
 * Runs the web adapter against a started backend, with the real client between them. One user is
 * signed up before the tests, and they all share that account and its database. Only tag boards
 * are cleared before each test. Other rows stay, so a count without a filter depends on what ran
 * earlier.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Backend, startBackend } from '../../../backend/startBackend';
import type { DataAdapter } from './dataAdapter';

// Thousands of rows through a real database take their time on a busy machine.
vi.setConfig({ testTimeout: 60_000 });

let backend: Backend;
let adapter: DataAdapter;
/**
 * Only the type is taken here: an ordinary import would load the client before `window` has its
 * settings.
 */
let client: typeof import('./backendClient').backendClient;
let userId: string;

/** The adapter as a page has it: its settings are there before its modules load. */
beforeAll(async () => {
  backend = await startBackend({ imageDir: 'node_modules/.cache/backend' });
  vi.stubGlobal('window', { zvSettings: { backendUrl: backend.url, backendKey: backend.anonKey } });
  client = (await import('./backendClient')).backendClient;
  adapter = (await import('./getDataAdapter')).getDataAdapter();
  const { data } = await client.auth.signUp({ email: 'analyst@example.org', password: 'Kick-0ff!' });
  userId = data.user?.id ?? '';
}, 60_000);

afterAll(async () => {
  vi.unstubAllGlobals();
  await client.auth.stopAutoRefresh();
  await backend.close();
});

beforeEach(async () => {
  await client.from('user_tag_panels').delete().neq('id', '').throwOnError();
});

/**
 * The ids hold a space, a comma and quotes, which must survive the list of ids in a request's
 * address.
 */
const events = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    id: `event ${index}, "${index % 7}"`,
    match_id: 'm',
    event_type: 'pass',
    team: 'home',
  }));

test('a match of any size is read and deleted whole', async () => {
  // Written 500 at a time and read in pages of 1000, 1000 and 100; the short page ends the
  // reading.
  await adapter.insertMany('match_events', events(2100));
  const read = await adapter.select<{ id: string }>('match_events', { match_id: 'm' });
  // Distinct ids are counted, so a row read twice cannot stand in for one that was missed.
  expect(new Set(read.map((row) => row.id)).size).toBe(2100);
  await adapter.removeByIds(
    'match_events',
    read.slice(0, 1500).map((row) => row.id),
  );
  expect(await adapter.select('match_events', { match_id: 'm' })).toHaveLength(600);

  // A forgotten value must match nothing, never everything.
  await adapter.remove('match_events', { match_id: undefined as never });
  expect(await adapter.select('match_events')).toHaveLength(600);
});

test('records come back as the backend keeps them, and its refusals are thrown', async () => {
  const project = await adapter.insert<{ id: string; name: string }>('projects', { name: 'Cup' });
  expect(project).toMatchObject({ name: 'Cup', user_id: userId, created_at: expect.stringContaining('T') });
  await adapter.update('projects', { id: project.id }, { name: 'League' });
  expect(await adapter.select('projects', { id: project.id })).toMatchObject([{ name: 'League' }]);
  // `id` and `created_at` come along unasked: paging goes on behind the one, and the final order
  // needs the other.
  const [listed] = await adapter.select<{ name: string }>('projects', { id: project.id }, ['name']);
  expect(listed).toEqual({ id: project.id, name: 'League', created_at: expect.any(String) });
  // 23505 is Postgres's code for a duplicate key.
  await expect(adapter.insert('projects', { id: project.id, name: 'Again' })).rejects.toMatchObject({
    code: '23505',
  });
  // Called apart from the adapter, so neither may rely on `this`.
  for (const nothing of [adapter.insertMany, adapter.upsertMany]) await nothing('projects', []);
  await adapter.removeByIds('projects', []);
});

test('rows come oldest first, whatever their ids', async () => {
  // Stored one after another, so each has its own time. The pages arrive by id, as a, m, z, and
  // are then sorted by `created_at`.
  for (const id of ['z', 'm', 'a']) await adapter.insert('match_videos', { id, match_id: 'm', label: id });
  const videos = await adapter.select<{ id: string }>('match_videos', { match_id: 'm' });
  expect(videos.map((video) => video.id)).toEqual(['z', 'm', 'a']);
});

test('boards: an older one without a sport is the football board, handball has its own', async () => {
  const board = { user_id: userId, panels: [1] };
  await client
    .from('user_tag_panels')
    .insert({ ...board, id: 'legacy', sport: '' })
    .throwOnError();
  // No board is found under `football`, so the second look takes the one without a sport. The
  // update carries that board's id, and `mine` is dropped.
  await adapter.upsert('user_tag_panels', { ...board, id: 'mine', panels: [2] });
  await adapter.upsert('user_tag_panels', { ...board, sport: 'handball', panels: [3] });
  // Finds the handball board by its sport and updates it, so there is still one.
  await adapter.upsert('user_tag_panels', { ...board, sport: 'handball', panels: [4] });
  const boards = await adapter.select<{ sport: string }>('user_tag_panels', { user_id: userId });
  expect(boards.sort((a, b) => a.sport.localeCompare(b.sport))).toMatchObject([
    { id: 'legacy', sport: 'football', panels: [2] },
    { sport: 'handball', panels: [4] },
  ]);
  // Neither the insert nor the second attempt can store it: the insert's reason counts.
  await expect(
    adapter.upsert('user_tag_panels', { user_id: crypto.randomUUID(), panels: [] }),
  ).rejects.toMatchObject({ code: '42501' });
});

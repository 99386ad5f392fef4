/*
 * Drives the REST endpoint over HTTP against a backend started for the run: filters, paging,
 * upserts, loosely typed rows, deletion of a match and the codes of refusals. One account and
 * three players are set up first and shared by the tests. Where the exact address or headers
 * matter, `fetch` sends the request; elsewhere a signed-up client builds it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestBackend, type TestBackend } from './testBackend';

let backend: TestBackend;
let account: Awaited<ReturnType<TestBackend['signUp']>>;
/**
 * A function, since `account` is only set once `beforeAll` has run, while the tables of
 * `test.each` are built before that.
 */
const table = (name: string) => account.client.from(name);

beforeAll(async () => {
  backend = await startTestBackend();
  account = await backend.signUp('ann');
  // One id holds a comma, one name a comma and quotes, another name parentheses, and one number is
  // null; the filters below depend on these.
  const players = [
    { id: 'p1', match_id: 'm1', team: 'home', name: 'Ann, "the wall"', number: 1 },
    { id: 'p2', match_id: 'm1', team: 'away', name: 'Bea (C)', number: 20 },
    { id: 'p,3', match_id: 'm2', team: 'home', name: 'Cleo', number: null },
  ];
  expect((await table('players').insert(players)).error).toBeNull();
}, 60_000);
// `backend` stays undefined when the start failed; then there is nothing to close.
afterAll(() => backend?.close());

test.each([
  ['eq', 'name=eq.Ann, "the wall"', ['p1']],
  ['neq', 'team=neq.home', ['p2']],
  ['numbers compare as numbers', 'number=gt.3', ['p2']],
  ['lte and gte together', 'number=gte.1&number=lte.1', ['p1']],
  ['in, with commas and quotes', 'id=in.("p,3",p1)', ['p,3', 'p1']],
  ['in of nothing', 'id=in.()', []],
  ['is null', 'number=is.null', ['p,3']],
  ['not', 'number=not.is.null', ['p1', 'p2']],
  ['like', 'name=like.B*', ['p2']],
  ['ilike', 'name=ilike.*CLEO%', ['p,3']],
  ['or', 'or=(number.eq.20,and(match_id.eq.m2,number.is.null))', ['p,3', 'p2']],
  ['or with a quoted value', 'or=(name.eq."Ann, \\"the wall\\"",name.in.("Bea (C)",x))', ['p1', 'p2']],
  ['a value is never part of the statement', `name=eq.x' or '1'='1`, []],
])('filters: %s', async (_name, filter, ids) => {
  // Each part is cut at its first `=` only, so a value with further `=` signs stays whole. The
  // group in the pattern keeps the value in the result, and the limit of 2 drops the empty string
  // after it. Pairs rather than an object let `number` occur twice.
  const query = new URLSearchParams(filter.split('&').map((part) => part.split(/=(.*)/s, 2)));
  const answer = await fetch(`${backend.url}/rest/v1/players?select=id&order=id&${query}`, {
    headers: { apikey: backend.anonKey, Authorization: `Bearer ${account.accessToken}` },
  });
  // The address asks for `order=id`, so the expected ids stand in that order, `p,3` before `p1`,
  // whatever the order in the filter.
  expect(await answer.json()).toEqual(ids.map((id) => ({ id })));
});

test('order and paging; a page holds at most 1,000 rows', async () => {
  // The padded ids sort as text just as their numbers do. The seconds alternate between 0 and 1,
  // which leaves plenty of ties for the second sort key.
  const events = Array.from({ length: 1200 }, (_, index) => ({
    id: `e${String(index).padStart(4, '0')}`,
    match_id: 'paged',
    event_type: 'pass',
    team: 'home',
    timestamp_seconds: index % 2,
  }));
  expect((await table('match_events').insert(events)).error).toBeNull();
  const all = await table('match_events')
    .select('id', { count: 'exact' })
    .eq('match_id', 'paged')
    .order('id');
  // The page is cut at 1,000 though no limit was asked for, while the count covers all 1,200
  // matching rows.
  expect([all.data?.length, all.count]).toEqual([1000, 1200]);
  const rest = await table('match_events').select('id').eq('match_id', 'paged').order('id').range(1000, 1999);
  expect(rest.data?.length).toBe(200);
  const sorted = await table('match_events')
    .select('id')
    .eq('match_id', 'paged')
    .order('timestamp_seconds', { ascending: false })
    .order('id')
    .limit(2);
  // Odd indexes have 1 second and come first when descending; among them the id decides.
  expect(sorted.data).toEqual([{ id: 'e0001' }, { id: 'e0003' }]);
});

test('an upsert updates what is there by the key that it names', async () => {
  const save = (row: object) =>
    table('user_tag_panels').upsert(row, { onConflict: 'user_id,sport' }).select().single();
  const keys = { user_id: account.userId, sport: 'handball' };
  const first = await save({ ...keys, panels: [{ id: 'a' }] });
  const second = await save({ ...keys, panels: [{ id: 'b' }] });
  // No id is sent, so the same id in both answers shows that the second call changed the first row
  // instead of adding one.
  expect(second.data).toMatchObject({ id: first.data.id, panels: [{ id: 'b' }] });
  expect(second.data.updated_at > first.data.updated_at).toBe(true);
});

test('rows as a desktop pushes them', async () => {
  const headers = {
    apikey: backend.anonKey,
    Authorization: `Bearer ${account.accessToken}`,
    'Content-Type': 'application/json',
    Prefer: 'resolution=merge-duplicates,return=minimal',
  };
  // `sub_tags` is JSON packed in a string, `created_at` is an explicit null and `updated_at` is
  // long past; the expectations below show what becomes of each.
  const row = {
    id: 'not a uuid',
    match_id: 'm1',
    event_type: 'pass',
    team: 'home',
    sub_tags: '[{"category":"Outcome","value":"Success"}]',
    created_at: null,
    updated_at: '2001-01-01T00:00:00.000Z',
  };
  const push = (rows: object[]) =>
    fetch(`${backend.url}/rest/v1/match_events?on_conflict=id`, {
      method: 'POST',
      headers,
      body: JSON.stringify(rows),
    });
  const answer = await push([row]);
  expect([answer.status, await answer.text()]).toEqual([201, '']);
  const { data } = await table('match_events').select().eq('id', row.id).single();
  expect(data.sub_tags).toEqual([{ category: 'Outcome', value: 'Success' }]);
  // Stamped by the server, in milliseconds.
  expect(Date.now() - Date.parse(data.updated_at)).toBeLessThan(60_000);
  // Allows for no fraction at all, since a time on a full second may be written without one.
  expect(data.updated_at).toMatch(/\.\d{1,3}\+00:00$|:\d\d\+00:00$/);
  expect(data.created_at).not.toBeNull();

  // The id is there already, so this push runs as a merge and still answers 201. Text that is no
  // JSON is kept as a string.
  expect((await push([{ ...row, sub_tags: 'no JSON' }])).status).toBe(201);
  const unreadable = await table('match_events').select('sub_tags').eq('id', row.id).single();
  expect(unreadable.data?.sub_tags).toBe('no JSON');

  const preferences = await table('user_preferences')
    .insert({ auto_save: 1, show_notifications: 0 })
    .select()
    .single();
  expect(preferences.data).toMatchObject({ auto_save: true, show_notifications: false });
});

test('a deleted match takes its own contents along, not those that others gave its id', async () => {
  const stranger = await backend.signUp('stranger');
  const event = { match_id: 'gone', event_type: 'pass', team: 'home' };
  // Both accounts store an event under the match id `gone`, but only the first one creates a match
  // with that id.
  await stranger.client.from('match_events').insert(event);
  await table('matches').insert({ id: 'gone', project_id: 'p', home_team_name: 'A', away_team_name: 'B' });
  await table('match_events').insert(event);
  await table('matches').delete().eq('id', 'gone');
  expect((await table('match_events').select().eq('match_id', 'gone')).data).toEqual([]);
  expect((await stranger.client.from('match_events').select('match_id')).data).toEqual([
    { match_id: 'gone' },
  ]);
});

// Each request is wrapped in a function, so that it is built only when its test runs and `account`
// exists.
test.each([
  ['an unknown table', () => table('nowhere').select(), 404, 'PGRST205', /schema cache/],
  [
    'an unknown function',
    () => account.client.rpc('nothing', { a: 1 }),
    404,
    'PGRST202',
    /Could not find the function/,
  ],
  ['an unknown column in a filter', () => table('players').select().eq('nix', 1), 400, '42703', /nix/],
  ['an unknown column in a row', () => table('players').insert({ nix: 1 }), 400, 'PGRST204', /nix/],
  ['a missing value', () => table('players').insert({ match_id: 'm' }), 400, '23502', /null value/],
  [
    'a second row with the same id',
    () => table('players').insert({ id: 'p1', match_id: 'm', team: 'home', name: 'x' }),
    409,
    '23505',
    /duplicate key/,
  ],
  [
    'one row wanted, none there',
    () => table('players').select().eq('id', 'nix').single(),
    406,
    'PGRST116',
    /single JSON object/,
  ],
  ['a change of a whole table', () => table('players').delete(), 400, '21000', /WHERE/],
  [
    'a value of the wrong type',
    () => table('players').select().eq('number', 'x'),
    400,
    '22P02',
    /invalid input/,
  ],
])('refuses %s', async (_name, send, status, code, message) => {
  const answer = await send();
  expect([answer.status, answer.error?.code]).toEqual([status, code]);
  expect(answer.error?.message).toMatch(message);
});

test('nothing changes when the one wanted row turns out to be two', async () => {
  // Match `m1` has two players, so the update has already run on both when the reply finds two
  // rows where one was wanted. The refusal has to undo it, which the next query checks.
  const { error } = await table('players').update({ name: 'x' }).eq('match_id', 'm1').select().single();
  expect(error?.code).toBe('PGRST116');
  expect((await table('players').select().eq('name', 'x')).data).toEqual([]);
});

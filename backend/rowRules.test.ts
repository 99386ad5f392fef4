/*
 * Checks against a running backend who may read and write which rows. Each table of `OWNED_TABLES`
 * goes through the same life: the owner inserts a row, another account and a signed-out client
 * fail to touch it, and the owner deletes it. The tests after that look at the rights of
 * functions, at what goes along with a deleted match and at the notes kept of deletions. They run
 * in order on one backend and count on the owner's tables being empty again.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { MATCH_CONTENTS, type SyncedTable } from '../bridge/syncedTables';
import { startTestBackend, type TestBackend } from './testBackend';

let backend: TestBackend;
let owner: Awaited<ReturnType<TestBackend['signUp']>>;
let stranger: typeof owner;

beforeAll(async () => {
  backend = await startTestBackend();
  await backend.signUp('administrator'); // the first account has other rights
  owner = await backend.signUp('owner');
  stranger = await backend.signUp('stranger');
}, 60_000);
afterAll(() => backend?.close());

type Fields = Record<string, unknown>;

/** One valid row of each table, and a column to change. */
const OWNED_TABLES: Record<SyncedTable | 'profiles', [row: Fields, change: Fields]> = {
  projects: [{ name: 'Season' }, { name: 'x' }],
  teams: [{ name: 'Home' }, { name: 'x' }],
  team_players: [{ team_id: 't', name: 'Ann' }, { name: 'x' }],
  matches: [{ project_id: 'p', home_team_name: 'A', away_team_name: 'B' }, { venue: 'x' }],
  players: [{ match_id: 'm', team: 'home', name: 'Ann' }, { name: 'x' }],
  match_events: [{ match_id: 'm', event_type: 'pass', team: 'home' }, { notes: 'x' }],
  event_drawings: [{ match_id: 'm', event_id: 'e' }, { elements: [1] }],
  player_tracks: [{ match_id: 'm', label: 'Ann' }, { label: 'x' }],
  user_playlists: [{ match_id: 'm', name: 'Goals' }, { name: 'x' }],
  user_preferences: [{ theme: 'light' }, { theme: 'x' }],
  user_tag_panels: [{ panels: [{ id: 'b' }] }, { panels: [] }],
  match_videos: [{ match_id: 'm' }, { label: 'x' }],
  profiles: [{ display_name: 'Ann' }, { display_name: 'x' }],
};

describe.each(Object.entries(OWNED_TABLES))('%s', (table, [row, change]) => {
  // Set by the first test and read by those after it, which therefore cannot run alone.
  let stored: Fields;
  // Reads without a filter, so nothing but the rules for rows limits what comes back.
  const rowsSeenBy = async (client: SupabaseClient) => (await client.from(table).select()).data;

  test('its owner writes and reads it', async () => {
    const { data, error } = await owner.client.from(table).insert(row).select().single();
    expect(error).toBeNull();
    expect(data).toMatchObject({ ...row, user_id: owner.userId });
    stored = data;
    expect(await rowsSeenBy(owner.client)).toEqual([stored]);
  });

  test('another account neither sees, changes, takes over nor deletes it', async () => {
    const { client, userId } = stranger;
    expect(await rowsSeenBy(client)).toEqual([]);
    // Even with the right id the stranger's call finds no row, so it answers an empty list and no
    // error.
    expect((await client.from(table).update(change).eq('id', stored.id).select()).data).toEqual([]);
    expect((await client.from(table).delete().eq('id', stored.id).select()).data).toEqual([]);
    // The id is taken by the owner's row, so the upsert meets a conflict. It must be refused with
    // an error, even though the sent row names the stranger's own account.
    const overwrite = await client.from(table).upsert({ ...row, id: stored.id, user_id: userId });
    expect(overwrite.error?.code).toBe('42501');
    expect(await rowsSeenBy(owner.client)).toEqual([stored]);
  });

  test('nobody writes rows in the name of another account', async () => {
    const planted = await stranger.client.from(table).insert({ ...row, user_id: owner.userId });
    expect(planted.error?.code).toBe('42501');
    // The other direction: an owner cannot hand a row over to somebody else either.
    const given = await owner.client.from(table).update({ user_id: stranger.userId }).eq('id', stored.id);
    expect(given.error?.code).toBe('42501');
  });

  test('signed out there is nothing to see or write', async () => {
    const client = backend.client();
    // `databaseRefusal` turns the 403 for missing rights into 401 when the caller's role is
    // `anon`.
    expect((await client.from(table).select()).status).toBe(401);
    expect((await client.from(table).insert(row)).status).toBe(401);
  });

  test('its owner changes and deletes it', async () => {
    const changed = await owner.client.from(table).update(change).eq('id', stored.id).select().single();
    expect(changed.data).toMatchObject(change);
    // Leaves the table empty, which the count of one row per table in a later test needs.
    await owner.client.from(table).delete().eq('id', stored.id);
    expect(await rowsSeenBy(owner.client)).toEqual([]);
  });
});

test('visitors can call next to nothing, and no function looks where its caller tells it to', async () => {
  // Asks the database's own list of functions. `condition` goes into the text as it is, so it has
  // to be a constant written in this test.
  const functionsWhere = async (condition: string) => {
    const { rows } = await backend.database.query<{ name: string }>(
      `select proname as name from pg_proc
        where pronamespace in ('public'::regnamespace, 'private'::regnamespace) and ${condition} order by 1`,
    );
    return rows.map(({ name }) => name);
  };
  // The full list in alphabetical order: one more function open to `anon` fails the test until it
  // is named here.
  expect(await functionsWhere("has_function_privilege('anon', oid, 'execute')")).toEqual([
    'default_settings',
    'email_is_disposable',
  ]);
  // For a function without settings `proconfig` is null and the comparison gives null; `is not
  // true` lists such functions too, where a plain `not` would skip them.
  expect(await functionsWhere(`('search_path=""' = any (proconfig)) is not true`)).toEqual([]);
});

test('a match takes along all that hangs on it', async () => {
  const { client } = owner;
  await client.from('matches').insert({ ...OWNED_TABLES.matches[0], id: 'm' });
  // The sample rows carry `match_id: 'm'`, the id just given to the match.
  for (const table of MATCH_CONTENTS) await client.from(table).insert(OWNED_TABLES[table][0]);
  const left = async () => {
    const counts = MATCH_CONTENTS.map(async (table) => (await client.from(table).select('id')).data?.length);
    return Promise.all(counts);
  };
  expect(await left()).toEqual(MATCH_CONTENTS.map(() => 1));
  await client.from('matches').delete().eq('id', 'm');
  expect(await left()).toEqual(MATCH_CONTENTS.map(() => 0));
});

test("notes of deletions are their owner's to read, nobody's to write, and go with the account", async () => {
  const { client, userId } = await backend.signUp('leaving');
  await client
    .from('matches')
    .insert({ id: 'gone', project_id: 'p', home_team_name: 'A', away_team_name: 'B' });
  await client.from('match_events').insert({ match_id: 'gone', event_type: 'pass', team: 'home' });
  await client.from('matches').delete().eq('id', 'gone');
  const note = { table_name: 'matches', row_id: 'gone', user_id: userId };
  // Exactly one note, for the match: the event that went with it must leave none of its own.
  expect((await client.from('deleted_rows').select()).data).toEqual([expect.objectContaining(note)]);
  expect((await stranger.client.from('deleted_rows').select()).data).toEqual([]);
  // The note names the account's own id, so the refusal below is not about writing for somebody
  // else.
  const planted = { ...note, row_id: 'other', updated_at: new Date().toISOString() };
  expect((await client.from('deleted_rows').insert(planted)).error?.code).toBe('42501');

  // Gives the account a match that still exists when the account is deleted, so that a note
  // written during that deletion would show up below.
  await client
    .from('matches')
    .insert({ id: 'last', project_id: 'p', home_team_name: 'A', away_team_name: 'B' });
  // As a function would do it that lets users delete their own account.
  await backend.database.transaction(async (transaction) => {
    // `true` limits the setting to this transaction, so it has to be made in the same one as the
    // deletion, and before it.
    await transaction.query("select set_config('request.jwt.claims', $1, true)", [
      JSON.stringify({ sub: userId }),
    ]);
    await transaction.query('delete from auth.users where id = $1', [userId]);
  });
  // The select list is empty because only the number of rows matters.
  const { rows } = await backend.database.query('select from deleted_rows where user_id = $1', [userId]);
  expect(rows).toEqual([]);
});

// @vitest-environment happy-dom
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createBridge, type Handlers } from '../../../bridge/channels';
import { editedColumns } from '../../../bridge/editedColumns';
import { databaseHandlers, type LocalStore, openLocalStore } from '../../../shell/db/sqlite';
import { backendClient } from './backendClient';
import { desktopAdapter } from './desktopAdapter';
import { getDataAdapter } from './getDataAdapter';
import { OFFLINE_USER_ID_KEY } from './offlineUser';

let store: LocalStore;
let folder: string;
/**
 * Stands in for the shell's sync pass. Nothing in this file clears its recorded calls, so a check
 * that it was not called covers the earlier tests too.
 */
const syncNow = vi.fn();

/** The real local database behind the real bridge contract; only the way between the processes is missing. */
beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'adapter-'));
  // Each test gets an empty database file. The adapter's column cache outlives it, which works
  // because each store is opened with the same schema.
  store = await openLocalStore(join(folder, 'test.db'));
  // The mock comes after the spread so that it wins over a handler of the same name.
  const handlers = { ...databaseHandlers(store), 'sync:now': syncNow } as unknown as Handlers;
  window.zvDesktop = createBridge(
    async (channel, ...args) => (handlers[channel] as (...args: unknown[]) => never)(...args),
    () => () => {},
  );
});

afterEach(() => {
  // The database is closed first, because some systems refuse to delete a file that is still open.
  store.close();
  rmSync(folder, { recursive: true });
  delete window.zvDesktop;
  localStorage.clear();
  vi.useRealTimers();
});

const drawing = { event_id: 'e', user_id: 'u', match_id: 'm' };

test('a new record gets its id, its times and its marks, and loses what the table has no place for', async () => {
  expect(getDataAdapter()).toBe(desktopAdapter);
  const before = Date.now();
  // `isNew` is no column of the table, so `preparedRow` drops it. The `sport` that `stampNewRow`
  // adds goes the same way here, which the exact comparison below proves.
  const project = await desktopAdapter.insert('projects', { name: 'Cup', user_id: 'u', isNew: true });
  expect(project).toEqual({
    id: expect.stringMatching(/^[0-9a-f-]{36}$/),
    user_id: 'u',
    name: 'Cup',
    created_at: expect.any(Number),
    updated_at: expect.any(Number),
    _dirty: 1,
    _deleted: 0,
  });
  const [stored] = await desktopAdapter.select<typeof project & { created_at: number }>('projects', {
    user_id: 'u',
  });
  expect(stored).toMatchObject(project);
  expect(stored?.created_at).toBeGreaterThanOrEqual(before);
  // Only `name` is asked for, yet `columnList` puts `id` and `created_at` in front. The filter may
  // use a column that is not selected.
  const listed = await desktopAdapter.select<{ name: string }>('projects', { user_id: 'u' }, ['name']);
  expect(listed).toEqual([{ id: expect.any(String), name: 'Cup', created_at: stored?.created_at }]);
});

test('lists come back as lists, and texts that are none as texts', async () => {
  const event = { match_id: 'm', user_id: 'u', event_type: 'pass', team: 'home' };
  // Three paths through `withParsedJson`: the list is stored as JSON text and parsed again, `none`
  // fails the test for an opening bracket, and `[broken` passes it but makes `JSON.parse` throw,
  // so the row comes back unchanged.
  await desktopAdapter.insertMany<object>('match_events', [
    { ...event, id: 'a', sub_tags: [{ category: 'Outcome', value: 'هدف' }] },
    { ...event, id: 'b', sub_tags: 'none' },
    { ...event, id: 'c', sub_tags: '[broken' },
  ]);
  const rows = await desktopAdapter.select<{ sub_tags: unknown }>('match_events', { match_id: 'm' });
  expect(rows.map((row) => row.sub_tags)).toEqual([
    [{ category: 'Outcome', value: 'هدف' }],
    'none',
    '[broken',
  ]);
});

test('characters that the backend refuses are left out, and all others kept', async () => {
  const event = { id: 'a', match_id: 'm', user_id: 'u', team: 'home', event_type: 'pass' };
  // An emoji takes two UTF-16 units, so cutting off the last unit leaves half of the second one, a
  // lone surrogate. Together with the NUL that makes two characters to drop.
  const cut = 'نص\0 😀😀'.slice(0, -1);
  // The category is a backslash followed by `u0000`, six ordinary characters and no NUL. It has to
  // survive although its JSON text resembles an escaped NUL.
  await desktopAdapter.upsert<object>('match_events', {
    ...event,
    notes: cut,
    sub_tags: [{ category: '\\u0000', value: cut }],
  });
  expect(await desktopAdapter.select('match_events')).toMatchObject([
    { notes: 'نص 😀', sub_tags: [{ category: '\\u0000', value: 'نص 😀' }] },
  ]);
});

test('a deleted record is hidden from every read and waits for the sync', async () => {
  const players = ['a', 'b', 'c'].map((id) => ({ id, match_id: 'm', user_id: 'u', team: 'home', name: id }));
  await desktopAdapter.insertMany('players', players);
  // Clears the marks as if the rows had been sent, so that `_dirty = 1` at the end can only come
  // from the deletions.
  store.run('UPDATE players SET _dirty = 0');
  await desktopAdapter.remove('players', { id: 'a' });
  await desktopAdapter.removeByIds('players', ['b']);
  // `select` discards the caller's `_deleted` and puts 0 in its place, so even asking for deleted
  // rows brings only `c`.
  const left = await desktopAdapter.select<{ id: string }>('players', { match_id: 'm', _deleted: 1 });
  expect(left.map((row) => row.id)).toEqual(['c']);
  expect(store.all('SELECT id FROM players WHERE _deleted = 1 AND _dirty = 1')).toHaveLength(2);
});

test('saving a record again keeps the time of its creation, unless the caller gives one', async () => {
  const match = { id: 'm', user_id: 'u', project_id: 'p', home_team_name: 'A', away_team_name: 'B' };
  const created = () => store.get('SELECT created_at FROM matches')?.created_at;
  // ISO text is stored as milliseconds. `Date.UTC` counts months from zero, so 4 is May.
  await desktopAdapter.insert('matches', { ...match, created_at: '2024-05-01T10:00:00.000Z' });
  expect(created()).toBe(Date.UTC(2024, 4, 1, 10));
  // `stampNewRow` fills in the current time here as well, but `upsertion` looks at the row as the
  // caller gave it and leaves `created_at` out of the columns to replace.
  await desktopAdapter.upsert('matches', { ...match, venue: 'Home' });
  await desktopAdapter.upsertMany('matches', [{ ...match, venue: 'Away' }]);
  expect(created()).toBe(Date.UTC(2024, 4, 1, 10));
  await desktopAdapter.upsert('matches', { ...match, created_at: 5 });
  expect(created()).toBe(5);
});

test('a record that exists once per user and key is found without its id', async () => {
  const board = { user_id: 'u', sport: 'handball' };
  const { id } = await desktopAdapter.upsert<{ id?: string }>('user_tag_panels', {
    ...board,
    panels: [1],
  } as object);
  // Without an id, `withKnownId` finds the row by its conflict keys, so this replaces the first
  // board instead of adding a second.
  await desktopAdapter.upsert('user_tag_panels', { ...board, panels: [2] });
  expect(await desktopAdapter.select('user_tag_panels')).toMatchObject([{ id, panels: [2] }]);

  await desktopAdapter.upsert('event_drawings', { ...drawing, id: 'first', elements: [] });
  await desktopAdapter.remove('event_drawings', { event_id: 'e', user_id: 'u' });
  // For drawings the lookup runs even when an id is given, and it counts deleted rows. The new
  // content therefore lands in `first`, whose `_deleted` goes back to 0, and the id `second` is
  // never stored.
  await desktopAdapter.upsert('event_drawings', { ...drawing, id: 'second', elements: [1] });
  expect(await desktopAdapter.select('event_drawings')).toMatchObject([{ id: 'first', elements: [1] }]);
});

test('a failed write is thrown, stores nothing and starts no sync', async () => {
  // Must come before the writes: only timers set on the fake clock are counted at the end.
  vi.useFakeTimers();
  const valid = { id: 'a', match_id: 'm', user_id: 'u', team: 'home', name: 'A' };
  // The first row is valid, but both share one transaction, so the missing name in the second
  // undoes it too.
  await expect(
    desktopAdapter.insertMany<object>('players', [valid, { ...valid, id: 'b', name: null }]),
  ).rejects.toThrow(/NOT NULL/);
  expect(await desktopAdapter.select('players')).toEqual([]);
  // Unlike an insert, `update` does not filter out unknown columns, so the database itself rejects
  // `shirt`.
  await expect(desktopAdapter.update('players', { id: 'a' }, { shirt: 3 })).rejects.toThrow(/no such column/);
  expect(vi.getTimerCount()).toBe(0);
});

test('a sync takes over what was written before anyone signed in', async () => {
  const session = { access_token: 'token', user: { id: 'signed-in-user' } };
  const getSession = vi.spyOn(backendClient.auth, 'getSession');
  getSession.mockResolvedValue({ data: { session: null }, error: null });
  // Without a session `syncNow` returns before it adopts rows or reaches the shell.
  expect(await desktopAdapter.syncNow()).toBeNull();
  expect(syncNow).not.toHaveBeenCalled();

  localStorage.setItem(OFFLINE_USER_ID_KEY, 'offline-user');
  // The theme repeats the owner's id, which shows later whose row has survived.
  const preferences = (user_id: string) => ({ user_id, theme: user_id });
  await desktopAdapter.insert('user_preferences', preferences('signed-in-user'));
  await desktopAdapter.insert('user_preferences', preferences('offline-user'));
  // The first two drawings share an event, so the offline one cannot change hands. The third
  // belongs to another event and can: `OR IGNORE` skips just the row in conflict, not the whole
  // statement.
  await desktopAdapter.insert('event_drawings', { ...drawing, user_id: 'signed-in-user' });
  await desktopAdapter.insert('event_drawings', { ...drawing, user_id: 'offline-user' });
  await desktopAdapter.insert('event_drawings', { ...drawing, user_id: 'offline-user', event_id: 'other' });

  getSession.mockResolvedValue({ data: { session }, error: null } as never);
  syncNow.mockResolvedValue({ pushed: 1, pulled: 0, errors: [] });
  expect(await desktopAdapter.syncNow()).toEqual({ pushed: 1, pulled: 0, errors: [] });
  // The empty object matches any options, as `syncInShell` adds `openMatch` and `isAwaited` to
  // them.
  expect(syncNow.mock.lastCall).toMatchObject([{ accessToken: 'token' }, 'signed-in-user', {}]);
  const own = { user_id: 'signed-in-user' };
  expect(await desktopAdapter.select('user_preferences', own)).toMatchObject([{ theme: 'signed-in-user' }]);
  expect(await desktopAdapter.select('event_drawings', own)).toMatchObject([
    { event_id: 'e' },
    { event_id: 'other' },
  ]);
});

test('edits of a sent row name their columns, and a row that is new or written whole names none', async () => {
  const event = { id: 'a', match_id: 'm', user_id: 'u', team: 'home', event_type: 'pass' };
  const edited = () => store.get('SELECT _edited FROM match_events')?._edited;
  await desktopAdapter.upsert<object>('match_events', event);
  // The row has not been sent yet and will leave whole, so no column is noted.
  await desktopAdapter.update('match_events', { id: 'a' }, { notes: 'new' });
  expect(edited()).toBeNull();
  // Makes the row count as sent; from here on edits are noted by column.
  store.run('UPDATE match_events SET _dirty = 0');
  await desktopAdapter.update('match_events', { id: 'a' }, { notes: 'late' });
  // The second edit adds its columns to the one already noted instead of replacing it.
  await desktopAdapter.update('match_events', { id: 'a' }, { team: 'away', half: 2 });
  expect(editedColumns(edited())).toEqual(['notes', 'team', 'half']);
  // An upsert writes the whole row, so `upsertion` sets the note back to NULL.
  await desktopAdapter.upsert<object>('match_events', event);
  expect(edited()).toBeNull();
});

/*
 * Checks which versions of an account's boards the database keeps, and how an administrator lists
 * and restores them. Accounts save through their own clients; the history is read and restored
 * through functions that the administrator calls. All tests share one backend, so they keep apart
 * by using an account or a sport of their own. The last test covers the log of changes to the
 * defaults.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestBackend, type TestBackend } from './testBackend';

type Account = Awaited<ReturnType<TestBackend['signUp']>>;
let backend: TestBackend;
let admin: Account;

beforeAll(async () => {
  backend = await startTestBackend();
  admin = await backend.signUp('admin');
}, 60_000);
afterAll(() => backend?.close());

/** Boards with one letter for an id and one for what is on them. */
const boards = (text: string) =>
  text.split(' ').map((word) => ({ id: word[0], name: word[0], buttons: [word[1]] }));

/**
 * `a1 b1` saves two boards, `a` with button 1 and `b` with button 1. There is one row per account
 * and sport, so a second save replaces the first.
 */
const save = ({ client, userId }: Account, text: string, sport = 'football') =>
  client
    .from('user_tag_panels')
    .upsert({ user_id: userId, sport, panels: boards(text) }, { onConflict: 'user_id,sport' })
    .throwOnError();

/**
 * Filters by sport only: `single` fails unless the client sees exactly one such row, its own.
 */
const stored = async ({ client }: Account, sport = 'football') =>
  (
    await client
      .from('user_tag_panels')
      .select('panels, updated_at')
      .eq('sport', sport)
      .single()
      .throwOnError()
  ).data;

interface Version {
  id: string;
  saved_at: string;
  boards: number;
  board_names: string;
}
/**
 * Newest first, which the tests rely on when they take the first element. The administrator asks,
 * whoever owns the boards.
 */
const history = async ({ userId }: Account, p_sport = 'football'): Promise<Version[]> =>
  (await admin.client.rpc('list_tag_panels_history', { p_user_id: userId, p_sport }).throwOnError()).data;

const restore = ({ id }: Version) =>
  admin.client.rpc('restore_tag_panels_version', { p_history_id: id }).throwOnError();

/**
 * Makes the kept versions older instead of waiting. It goes past the clients, straight to the
 * database, and touches the versions of all accounts.
 */
const letTimePass = (minutes: number) =>
  backend.database.exec(
    `update private.tag_panels_history set kept_at = kept_at - interval '${minutes} minutes'`,
  );

test('boards are kept every ten minutes, and before a change of several', async () => {
  const ann = await backend.signUp('ann');
  await save(ann, 'a1 b1');
  // The first save replaces nothing, so there is nothing to keep.
  expect(await history(ann)).toEqual([]);
  // The number is the length of the history after the save. `a2` changes one board while no
  // version exists yet, so `a1 b1` is kept. `a3` comes within ten minutes and changes one board:
  // nothing new. `a4 b2` changes both boards at once, which keeps a version despite the time. `b3`
  // is a single change again.
  const steps: [text: string, versions: number][] = [
    ['a2 b1', 1],
    ['a3 b1', 1], // edited on
    ['a4 b2', 2], // several at once
    ['a4 b3', 2],
  ];
  for (const [text, versions] of steps) {
    await save(ann, text);
    expect({ text, versions: (await history(ann)).length }).toEqual({ text, versions });
  }
  // With the last version over ten minutes old, a change of one board is enough for a third.
  await letTimePass(11);
  await save(ann, 'a4 b4');
  expect(await history(ann)).toHaveLength(3);
  expect(await history(ann, 'handball')).toEqual([]);

  // Neighbouring values of `edit % 9` differ, also from 8 to 0, so each save changes both boards
  // and is due a version. Three and 32 would make 35, but only the newest 30 stay.
  for (let edit = 0; edit < 32; edit++) await save(ann, `a${edit % 9} b${edit % 9}`);
  expect(await history(ann)).toHaveLength(30);
});

test('a push over own boards is taken back, and the boards of today stay in the history', async () => {
  const ben = await backend.signUp('ben');
  await save(ben, 'x1 y1 z1');
  const own = await stored(ben);
  const extra = { tagPanels: boards('p1 q1') };
  // The push hands out the boards in the defaults, so they have to be set first.
  await admin.client.from('app_defaults').update({ extra }).eq('singleton', true).throwOnError();
  await admin.client.rpc('push_football_panels').throwOnError();
  expect((await stored(ben))?.panels).toEqual(extra.tagPanels);

  const [kept] = await history(ben);
  // `saved_at` is when the boards were saved, not when the push replaced them.
  expect(kept).toMatchObject({ boards: 3, board_names: 'x, y, z', saved_at: own?.updated_at });
  await restore(kept!);
  const restored = await stored(ben);
  expect(restored?.panels).toEqual(own?.panels);
  // On his computer the newest change wins.
  expect(Date.parse(restored?.updated_at)).toBeGreaterThan(Date.parse(own?.updated_at));
  // Restoring keeps the boards it replaces, so the pushed ones now come first and could be brought
  // back too.
  expect((await history(ben)).map((version) => version.board_names)).toEqual(['p, q', 'x, y, z']);

  // Capitals and surrounding spaces in the address must not matter. A sport without boards still
  // gets an entry, with zeros and no date.
  const status = await admin.client.rpc('admin_tag_panels_status', { p_email: ' BEN@example.org ' });
  expect(status.data).toMatchObject([
    { user_id: ben.userId, sport: 'football', boards: 3, board_names: 'x, y, z', history_versions: 2 },
    { sport: 'handball', boards: 0, board_names: '', updated_at: null, history_versions: 0 },
  ]);
  expect((await admin.client.rpc('admin_tag_panels_status', { p_email: 'nobody@example.org' })).data).toEqual(
    [],
  );
});

test('an administrator takes back what he did to his own boards', async () => {
  await save(admin, 'a1', 'handball');
  await save(admin, 'a2', 'handball');
  // Taken before the next save, so `first` is the version with `a1`.
  const [first] = await history(admin, 'handball');
  await save(admin, 'a3', 'handball');
  await restore(first!);
  expect((await stored(admin, 'handball'))?.panels).toEqual(boards('a1'));
  // `a3` differed in one board and came within ten minutes, yet it is here: a restore keeps what
  // it replaces regardless of the rules for saves.
  const [latest] = await history(admin, 'handball');
  await restore(latest!);
  expect((await stored(admin, 'handball'))?.panels).toEqual(boards('a3'));
});

test('a change of the platform’s defaults leaves an entry, also past the console', async () => {
  // Leaves only what can be compared, without ids or times.
  const entries = async () =>
    (await admin.client.rpc('admin_list_audit', { p_limit: 500 }).throwOnError()).data.map(
      ({ action, detail }: { action: string; detail: object }) => ({ action, detail }),
    );
  const before = await entries();
  // A plain update of the table, without a function of the console, must leave an entry as well.
  const { data } = await admin.client
    .from('app_defaults')
    .update({ theme: 'light', updated_by: null })
    .eq('singleton', true)
    .select('theme');
  expect(data).toEqual([{ theme: 'light' }]);
  // Only `theme` is listed, although the update also sends `updated_by`.
  const entry = { action: 'set_app_defaults', detail: { changed: { theme: 'light' } } };
  expect(await entries()).toEqual([entry, ...before]);
});

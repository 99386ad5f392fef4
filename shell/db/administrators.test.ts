/*
 * Plays an administrator's actions against the computers of one user: rows are saved in a
 * computer's local store, synced to a test cloud, changed there by an administrator's call, and
 * synced again. Afterwards the tests compare what the computers hold with what the accounts see in
 * the cloud. All tests share one cloud and one administrator; the cloud is emptied before each, so
 * each begins with new computers. The order matters at the end, where the last test deletes the
 * user's account.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import type { TestBackend } from '../../backend/testBackend';
import { syncHandlers } from './sync';
import { type Computer, startTestCloud } from './testCloud';

vi.setConfig({ testTimeout: 60_000 });

// What administrators do to an account reaches the computers of its user, and takes nothing from them.
const cloud = startTestCloud();
const { newComputer, cloudRows } = cloud;
let admin: Awaited<ReturnType<TestBackend['signUp']>>;
beforeAll(async () => {
  admin = await cloud.backend().signUp('operator');
  await cloud.backend().database.exec(`insert into user_roles values ('${admin.userId}', 'admin')`);
});
beforeEach(async () => {
  await cloud.emptyCloud();
  await cloud.backend().database.exec('delete from projects; delete from matches');
});

const TEAMS = { home_team_name: 'A', away_team_name: 'B' };
/**
 * Without throwOnError a refused call would only return an error, and the test would go on as if
 * the change had been made.
 */
const asAdmin = (name: string, args: object) => admin.client.rpc(name, args).throwOnError();

/**
 * Syncs strictly in the order given and stops at the first pass with an error. A computer can
 * appear twice: in (one, two, one) the last pass fetches what two has just sent.
 */
async function syncAll(...computers: Computer[]) {
  for (const computer of computers) expect((await computer.sync()).errors).toEqual([]);
}

const idsOf = (rows: unknown) => (rows as { id: string }[]).map(({ id }) => id).join(' ');
const held = (computer: Computer) =>
  ['projects', 'matches', 'match_events'].map((table) => idsOf(computer.rows(table, 'id')));
/**
 * Has the shape of held, so that the two can be compared. It shows the user's own account only: a
 * project moved to the heir is gone from here, while seenBy still finds it for the heir.
 */
const inCloud = async () =>
  Promise.all(
    ['projects', 'matches', 'match_events'].map(async (table) => idsOf(await cloudRows(table, 'id'))),
  );

/**
 * Leaves both computers and the cloud with project p, match m and the events a and b. The order
 * counts: one sends before two syncs, so a single pass each is enough.
 */
async function twoComputers(): Promise<[Computer, Computer]> {
  const [one, two] = [await newComputer(), await newComputer()];
  one.save('projects', { id: 'p', name: 'Season' });
  one.save('matches', { id: 'm', project_id: 'p', ...TEAMS });
  for (const id of ['a', 'b']) one.save('match_events', { id });
  await syncAll(one, two);
  return [one, two];
}

test('a project that is imported while two computers tag arrives on both', async () => {
  const [one, two] = await twoComputers();
  const p_target_user = String(one.rows('projects', 'user_id')[0]?.user_id);
  const p_payload = {
    format: 'zorvane-admin-project',
    project: { id: 'restored', name: 'Restored' },
    matches: [{ id: 'old', project_id: 'restored', ...TEAMS }],
    match_events: Array.from({ length: 3000 }, (_, index) => ({
      ...{ id: `old${index}`, match_id: 'old', event_type: 'pass', team: 'home' },
    })),
  };
  let isImporting = true;
  const importing = asAdmin('admin_import_project', { p_target_user, p_payload }).then(() => {
    isImporting = false;
  });
  // Each round saves one event on each computer and syncs both at once, until the import's
  // callback ends the loop. The await inside lets that callback run.
  for (let tag = 0; isImporting; tag++) {
    one.save('match_events', { id: `one${tag}` });
    two.save('match_events', { id: `two${tag}` });
    await Promise.all([one.sync(), two.sync()]);
  }
  await importing;
  await syncAll(one, two, one);
  const everything = await inCloud();
  expect(everything[0]).toBe('p restored');
  expect(held(one)).toEqual(held(two));
  // Equal lists on both computers would not reveal a row that both lack, so the cloud's own count
  // is compared as well. The cast turns PostgreSQL's bigint into a plain number.
  const countInCloud = 'select count(*)::int as count from match_events';
  expect(one.rows('match_events', 'count(*) AS count')).toEqual(
    (await cloud.backend().database.query(countInCloud)).rows,
  );
});

describe('a project that is moved to another account while its owner works in it', () => {
  let heir: typeof admin;
  let stranger: typeof admin;
  beforeAll(async () => {
    heir = await cloud.backend().signUp('heir');
    stranger = await cloud.backend().signUp('stranger');
  });
  const move = (p_target_user: unknown) =>
    asAdmin('admin_move_project', { p_project_id: 'p', p_target_user });
  const seenBy = async ({ client }: typeof admin, table: string, columns: string) =>
    (await client.from(table).select(columns).order('id').throwOnError()).data;
  const tag = (id: string) => ({ id, match_id: 'm', event_type: 'pass', team: 'home' });
  const listed = (computer: Computer) => computer.store.all("SELECT name FROM projects WHERE user_id <> ''");

  test('his work goes to the new owner until he leaves the match, and later none', async () => {
    const [one, two] = await twoComputers();
    const owner = one.rows('projects', 'user_id')[0]?.user_id;
    one.save('event_drawings', { id: 'd', event_id: 'a', elements: '[1]' });
    await syncAll(one, two);
    await move(heir.userId);

    one.edit('match_events', 'a', 'notes', 'corrected');
    one.edit('matches', 'm', 'venue', 'Arena');
    one.edit('event_drawings', 'd', 'elements', '[1, 2]');
    one.save('match_events', { id: 'c' });
    one.save('matches', { id: 'n', project_id: 'p', ...TEAMS });
    one.save('match_events', { id: 'in n', match_id: 'n' });
    // Its match is not part of the project, so this event stays in his own account: the heir's
    // list below lacks it, and inCloud still finds it after he has left.
    one.save('match_events', { id: 'elsewhere', match_id: 'another' });
    // The open match keeps the project on the computer, in the second pass as in the first:
    // leftProjects stays empty until a sync names no open match.
    for (let pass = 0; pass < 2; pass += 1)
      expect(await one.syncNow({ openMatch: 'm' })).toMatchObject({ errors: [], leftProjects: [] });
    expect(await seenBy(heir, 'match_events', 'id, notes')).toEqual([
      { id: 'a', notes: 'corrected' },
      { id: 'b', notes: null },
      { id: 'c', notes: null },
      { id: 'in n', notes: null },
    ]);
    expect(await seenBy(heir, 'matches', 'id, venue')).toEqual([
      { id: 'm', venue: 'Arena' },
      { id: 'n', venue: null },
    ]);
    expect(await seenBy(heir, 'event_drawings', 'elements')).toEqual([{ elements: [1, 2] }]);

    // He leaves the match. What the page had still under way arrives behind that.
    expect(await one.syncNow()).toMatchObject({ errors: [], leftProjects: ['Season'] });
    // Saved after he left, this event still reaches the heir, whose list further down ends with
    // it.
    one.save('match_events', { id: 'last' });
    await syncAll(one, one, one);
    expect(listed(one)).toEqual([]);
    expect(await inCloud()).toEqual(['', '', 'elsewhere']);

    // From now on this computer is a stranger there, too. His other one still has to learn of the move.
    await expect(cloud.inCloud('match_events', tag('too late'))).rejects.toThrow('moved to another account');
    // The cloud accepts a stranger's event for match m, but the heir does not get to see it.
    // Writing over the existing event a is refused with 42501, PostgreSQL's code for insufficient
    // privilege.
    await stranger.client.from('match_events').insert(tag('foreign')).throwOnError();
    expect((await stranger.client.from('match_events').upsert(tag('a'))).error?.code).toBe('42501');
    expect(idsOf(await seenBy(heir, 'match_events', 'id'))).toBe('a b c in n last');

    await move(owner);
    await syncAll(one, one);
    // Two has not synced since before the move, so it never dropped the project. One had dropped
    // it, and gets it back.
    expect([listed(one), listed(two)]).toEqual(Array(2).fill([{ name: 'Season' }]));
    expect(await inCloud()).toEqual(['p', 'm n', 'a b c elsewhere in n last']);
  });

  // The edit is made before the move and not sent by its owner. Then the same local store syncs
  // with the heir's token and id, as when the heir signs in on that computer. "pushed: 0" demands
  // that nothing of the owner's goes out under the heir's name.
  async function withUnsentEdit(edit = (one: Computer) => one.edit('match_events', 'a', 'notes', 'unsent')) {
    const [one] = await twoComputers();
    const owner = one.rows('projects', 'user_id')[0]?.user_id;
    edit(one);
    await move(heir.userId);
    const { url, anonKey } = cloud.backend();
    const { 'sync:now': syncNow } = syncHandlers(one.store);
    const syncAsHeir = async () =>
      expect(await syncNow({ url, anonKey, accessToken: heir.accessToken }, heir.userId)).toMatchObject({
        errors: [],
        pushed: 0,
      });
    await syncAsHeir();
    return { one, owner, syncAsHeir };
  }

  test('what he has not sent stays his when the new owner signs in on his computer', async () => {
    const { one, owner, syncAsHeir } = await withUnsentEdit();
    await syncAsHeir();
    expect(one.rows('match_events', 'id, user_id, notes, _dirty')).toEqual([
      { id: 'a', user_id: owner, notes: 'unsent', _dirty: 1 },
      { id: 'b', user_id: heir.userId, notes: null, _dirty: 0 },
    ]);
    expect(await seenBy(heir, 'match_events', 'notes')).toEqual([{ notes: null }, { notes: null }]);

    await move(owner);
    await syncAll(one);
    expect(await cloudRows('match_events')).toEqual([
      { id: 'a', notes: 'unsent' },
      { id: 'b', notes: null },
    ]);
  });

  test.each([
    ['renamed', (one: Computer) => one.edit('projects', 'p', 'name', 'unsent')],
    ['deleted', (one: Computer) => void one.remove('projects', 'p')],
  ])('a project that he had %s reaches the new owner there once he has given it up', async (_, edit) => {
    const { one, syncAsHeir } = await withUnsentEdit(edit);
    // By then the pull of that day is long over.
    one.store.run("UPDATE app_settings SET value = ? WHERE key LIKE 'last_pull_%'", [String(Date.now())]);
    // This pass runs as the owner, who gives the project up; the next runs as the heir. That one
    // must bring the project although the last_pull_ marks already stand at the present, and with
    // the name from the cloud instead of the unsent change.
    await one.sync();
    await syncAsHeir();
    expect(one.rows('projects', 'user_id, name')).toEqual([{ user_id: heir.userId, name: 'Season' }]);
  });

  test('nor does it bring back the match that the new owner deletes', async () => {
    const { syncAsHeir } = await withUnsentEdit();
    await heir.client.from('matches').delete().eq('id', 'm').throwOnError();
    await syncAsHeir();
    expect(await seenBy(heir, 'matches', 'id')).toEqual([]);
  });

  // Ages the moves and the sessions by the same span, so that which of them came first stays as it
  // was.
  const passDays = (days: number) =>
    cloud.backend().database.exec(`
      update private.moved_rows set moved_at = moved_at - interval '${days} days';
      update auth.sessions set created_at = created_at - interval '${days} days'`);

  test.each([
    ['a later sign-in', (computer: Computer) => computer.signInAnew()],
    ['a sign-in from before, after 14 days,', () => passDays(2)],
  ])(
    '%s changes nothing there; its work stays on the computer, and holds up no other',
    async (_, comeLate) => {
      const [one, two] = await twoComputers();
      const owner = one.rows('projects', 'user_id')[0]?.user_id;
      await move(heir.userId);
      // Still within the 14 days, so match n, made after the move, reaches the heir with the next
      // sync.
      await passDays(13);
      one.save('matches', { id: 'n', project_id: 'p', ...TEAMS });
      await one.syncNow({ openMatch: 'm' });

      // passDays(2) ignores the computer and runs once for each, so that case reaches 13 + 2 + 2 =
      // 17 days. A new sign-in leaves the move 13 days old, but its session is younger than the
      // move.
      for (const computer of [one, two]) await comeLate(computer);
      one.edit('match_events', 'a', 'notes', 'overwritten');
      one.edit('matches', 'm', 'venue', 'overwritten');
      one.save('matches', { id: 'o', project_id: 'p', ...TEAMS });
      for (const match_id of ['m', 'n', 'o']) one.save('match_events', { id: `in ${match_id}`, match_id });
      one.save('match_events', { id: 'elsewhere', match_id: 'another' });
      // One refusal for the project: none of its rows is tried.
      for (let pass = 0; pass < 2; pass += 1)
        expect(await one.sync()).toMatchObject({
          errors: [{ table: 'projects', isRefusal: true }],
          leftProjects: [],
        });
      // The late edits to a and m do not show, and match o is absent. Match n is there because it
      // went out while the computer's work was still accepted.
      expect(await seenBy(heir, 'match_events', 'id, notes')).toEqual([
        { id: 'a', notes: null },
        { id: 'b', notes: null },
      ]);
      expect(await seenBy(heir, 'matches', 'id, venue')).toEqual([
        { id: 'm', venue: null },
        { id: 'n', venue: null },
      ]);
      expect(await inCloud()).toEqual(['', '', 'elsewhere']);
      expect(listed(one)).toEqual([{ name: 'Season' }]);

      // Where he deletes the project, nothing waits any more.
      two.save('match_events', { id: 'unwanted' });
      two.remove('projects', 'p');
      await two.sync();
      await syncAll(two);

      await move(owner);
      await syncAll(one);
      expect(await inCloud()).toEqual(['p', 'm n o', 'a b elsewhere in m in n in o']);
    },
  );
});

test('a project that an administrator deleted comes back whole once its user works in it', async () => {
  const [one, two] = await twoComputers();
  two.save('match_events', { id: 'unsent' });
  await asAdmin('admin_delete_project', { p_project_id: 'p' });
  await syncAll(one);
  expect(await inCloud()).toEqual(['', '', '']);
  // One's pass left the cloud empty; it takes two, with its unsent event, to bring the project
  // back. The second pass of two picks up whatever one sends in between.
  await syncAll(two, one, two);
  expect(await inCloud()).toEqual(['p', 'm', 'a b unsent']);
  expect([held(one), held(two)]).toEqual(Array(2).fill(['p', 'm', 'a b unsent']));
});

test('boards that an administrator replaced and restored are those on the computer', async () => {
  const computer = await newComputer();
  const boards = (...names: string[]) => names.map((name) => ({ id: name, name }));
  const shown = () => JSON.parse(String(computer.rows('user_tag_panels', 'panels')[0]?.panels));
  computer.save('user_tag_panels', { id: 'boards', panels: JSON.stringify(boards('own', 'other')) });
  await computer.sync();
  const extra = { tagPanels: boards('default') };
  await admin.client.from('app_defaults').update({ extra }).eq('singleton', true).throwOnError();
  await asAdmin('push_football_panels', {});
  await computer.sync();
  expect(shown()).toEqual(boards('default'));

  const p_user_id = computer.rows('user_tag_panels', 'user_id')[0]?.user_id;
  const { data } = await asAdmin('list_tag_panels_history', { p_user_id, p_sport: 'football' });
  // The first entry of the history is the version that the push replaced, with the boards own and
  // other.
  await asAdmin('restore_tag_panels_version', { p_history_id: data[0].id });
  await syncAll(computer);
  expect(shown()).toEqual(boards('own', 'other'));
});

// The last test: it deletes the account of all of them.
test('a deleted account takes nothing from the computer, nor does a database error tell of it', async () => {
  const [one] = await twoComputers();
  await cloud.backend().database.exec(`delete from auth.users where email = 'analyst@example.org'`);
  one.save('match_events', { id: 'c' });
  const { errors } = await one.sync();
  // The sync may report errors or none. They only must not carry PostgreSQL's wording for a broken
  // reference.
  expect(errors.map(({ message }) => message).join()).not.toContain('foreign key');
  expect(held(one)).toEqual(['p', 'm', 'a b c']);
});

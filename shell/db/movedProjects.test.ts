/*
 * Follows one project through a move to another account and back, while the computer of its former
 * owner goes on changing it. Changes are made on that computer, a sync carries them to the
 * backend, and the accounts' own clients then show who sees which rows. The steps build on each
 * other: the same project, match and tags are used to the end, so a step put elsewhere changes the
 * counts expected later.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { PASSWORD } from '../../backend/testBackend';
import { startTestCloud } from './testCloud';

vi.setConfig({ testTimeout: 60_000 });

const cloud = startTestCloud();

type Account = Awaited<ReturnType<ReturnType<typeof cloud.backend>['signUp']>>;
let heir: Account;
let stranger: Account;
beforeAll(async () => {
  heir = await cloud.backend().signUp('heir');
  stranger = await cloud.backend().signUp('stranger');
}, 60_000);

/** The first account is an operator, too. Without a target it takes the project back. */
async function move(target?: string) {
  const operator = cloud.backend().client();
  const credentials = { email: 'analyst@example.org', password: PASSWORD };
  const { user } = (await operator.auth.signInWithPassword(credentials)).data;
  const project = { p_project_id: 'p', p_target_user: target ?? user?.id };
  await operator.rpc('admin_move_project', project).throwOnError();
}

/**
 * Asks through the account's own client, so the answer holds what the backend lets this account
 * see. A refused query throws instead of passing for an empty result.
 */
const seenBy = async ({ client }: Account, table: string, columns: string) =>
  (await client.from(table).select(columns).order('id').throwOnError()).data;

const tag = (id: string) => ({ id, match_id: 'm', event_type: 'pass', team: 'home' });

test('what its owner tags while his project is moved goes to the new owner, until he leaves the match', async () => {
  const one = await cloud.newComputer();
  one.save('projects', { id: 'p', name: 'Season' });
  one.save('matches', { id: 'm', project_id: 'p', home_team_name: 'A', away_team_name: 'B' });
  one.save('match_events', { id: 'a' });
  one.save('event_drawings', { id: 'd', event_id: 'a', elements: '[1]' });
  await one.sync();
  await move(heir.userId);

  // The computer has not synced since the move, so these three edits and the new tag are made
  // without knowing of the new owner.
  one.edit('match_events', 'a', 'notes', 'corrected');
  one.edit('matches', 'm', 'venue', 'Arena');
  one.edit('event_drawings', 'd', 'elements', '[1, 2]');
  one.save('match_events', { id: 'b' });
  // The open match keeps the project on this computer although it belongs to the heir by now, so
  // nothing is reported as left.
  expect(await one.syncNow({ openMatch: 'm' })).toMatchObject({ errors: [], leftProjects: [] });
  one.save('match_events', { id: 'c' });
  // A match made after the move has to reach the heir as well, together with its tag, although it
  // is not the open one.
  one.save('matches', { id: 'n', project_id: 'p', home_team_name: 'A', away_team_name: 'C' });
  one.save('match_events', { id: 'in n', match_id: 'n' });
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

  // A browser writes without a store of its own, and wants to see what it wrote.
  await cloud.inCloud('match_events', { ...tag('b'), notes: 'from a browser' });
  expect(await seenBy(heir, 'match_events', 'id, notes')).toContainEqual({
    id: 'b',
    notes: 'from a browser',
  });

  // He leaves the match: his copy goes, and what he still had under way arrives.
  expect(await one.syncNow()).toMatchObject({ errors: [], leftProjects: ['Season'] });
  // Saved only after his copy was given up, so this tag has to arrive although the project was
  // already reported as left.
  one.save('match_events', { id: 'last' });
  for (let pass = 0; pass < 3; pass += 1) expect((await one.sync()).errors).toEqual([]);
  expect(await seenBy(heir, 'match_events', 'id')).toContainEqual({ id: 'last' });
  for (const table of ['projects', 'matches', 'match_events']) {
    // Empty here and in the cloud query below, while the heir still sees the project: the rows
    // were handed over, not deleted.
    expect(one.store.all(`SELECT id FROM ${table} WHERE user_id <> ''`)).toEqual([]);
    expect(await cloud.cloudRows(table, 'id')).toEqual([]);
  }
  expect(await seenBy(heir, 'projects', 'name')).toEqual([{ name: 'Season' }]);

  // From now on he is a stranger there, too.
  await cloud.inCloud('match_events', tag('late'));
  await stranger.client.from('match_events').insert(tag('foreign')).throwOnError();
  // PostgreSQL answers 42501 when a privilege is missing: knowing the id of a row is not enough to
  // overwrite it.
  expect((await stranger.client.from('match_events').upsert(tag('a'))).error?.code).toBe('42501');
  // These are a, b, c, 'in n' and 'last': neither 'late' nor 'foreign' has come to the heir.
  expect(await seenBy(heir, 'match_events', 'id')).toHaveLength(5);

  await move();
  await one.sync();
  expect((await one.sync()).leftProjects).toEqual([]);
  expect(one.store.all("SELECT name FROM projects WHERE user_id <> ''")).toEqual([{ name: 'Season' }]);
  // The heir's five tags come back with the project, and 'late' is the sixth.
  expect(one.rows('match_events', 'id')).toHaveLength(6);
});

/*
 * Checks who may change settings of the whole platform, and what a suspended account still
 * reaches. `beforeAll` makes four accounts on one backend, and the tests share them along with its
 * database. So order matters: the test of the default boards expects that none are set yet, and
 * counts all four accounts.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { PASSWORD, startTestBackend, type TestBackend } from './testBackend';

type Account = Awaited<ReturnType<TestBackend['signUp']>>;
let backend: TestBackend;
let accounts: Record<'admin' | 'support' | 'user' | 'suspendedAdmin', Account>;

beforeAll(async () => {
  backend = await startTestBackend();
  accounts = {
    admin: await backend.signUp('admin'),
    support: await backend.signUp('support'),
    user: await backend.signUp('user'),
    suspendedAdmin: await backend.signUp('suspended'),
  };
  const { support, suspendedAdmin } = accounts;
  // Both accounts get the role `admin`, so the refusals below must come from the level `support`
  // and from the suspension, not from a missing role.
  await backend.database.exec(`
    insert into user_roles values ('${support.userId}', 'admin'), ('${suspendedAdmin.userId}', 'admin');
    insert into staff_levels values ('${support.userId}', 'support');
    insert into account_status values ('${suspendedAdmin.userId}', true, 'unpaid');`);
}, 60_000);
afterAll(() => backend?.close());

const pushBoards = async ({ accessToken }: Account) => {
  const headers = { Authorization: `Bearer ${accessToken}`, 'Content-Type': 'application/json' };
  const answer = await fetch(`${backend.url}/api/push-football-panels`, { method: 'POST', headers });
  // Puts the status beside the fields of the body, so that one `toMatchObject` checks both.
  return { status: answer.status, ...(await answer.json()) };
};

test.each(['support', 'user', 'suspendedAdmin'] as const)('%s changes no platform setting', async (name) => {
  const { client } = accounts[name];
  const config = await client.rpc('admin_set_app_config', {
    p_key: 'maintenance',
    p_value: { enabled: true },
  });
  expect(config.error?.message).toMatch(/full admin/);
  expect((await client.from('app_config').insert({ key: 'features', value: {} })).error?.code).toBe('42501');
  // Unlike the insert above, a refused update is no error here: it finds no row it may change and
  // returns an empty list.
  expect(
    (await client.from('app_defaults').update({ theme: 'x' }).eq('singleton', true).select()).data,
  ).toEqual([]);
  expect((await client.rpc('apply_app_defaults_to_all_users')).error?.message).toMatch(/full admin/);
  expect(await pushBoards(accounts[name])).toMatchObject({ status: 403, error: expect.any(String) });
  expect(
    (await client.from('user_roles').insert({ user_id: accounts[name].userId, role: 'x' })).error,
  ).not.toBeNull();
});

test('a full admin sets the configuration; everyone reads it before signing in', async () => {
  const { client } = accounts.admin;
  const set = (p_key: string, p_value: unknown) => client.rpc('admin_set_app_config', { p_key, p_value });
  await set('maintenance', { enabled: true });
  await set('maintenance', { enabled: true, titleEn: 'Back soon' });
  expect((await set('maintenance', { enabled: false })).error).toBeNull();
  const entries = (await client.rpc('admin_list_audit', { p_limit: 3 })).data;
  // Newest first. The second call left `enabled` at true and only added `titleEn`, so its entry
  // has no `enabled`: the audit notes what changed, not the whole value.
  expect(entries.map(({ detail }: { detail: { enabled?: boolean } }) => detail.enabled)).toEqual([
    false,
    undefined,
    true,
  ]);
  // This client has not signed in. The third value replaced the second as a whole, so `titleEn` is
  // gone.
  expect((await backend.client().from('app_config').select('key,value')).data).toEqual([
    { key: 'maintenance', value: { enabled: false } },
  ]);
  expect((await set('anything', 1)).error?.message).toContain('unknown config key');
});

test('default boards go to accounts without any; only the push replaces what users have', async () => {
  const { admin, user } = accounts;
  const boards = [{ name: 'Phases' }, { name: 'Individual' }];
  const own = [{ name: 'My own' }];
  // No default boards are set yet, so even a full admin gets a 400.
  expect(await pushBoards(admin)).toMatchObject({ status: 400, error: expect.any(String) });

  await user.client.from('user_tag_panels').insert({ sport: 'football', panels: own });
  // One list goes in as an array, the other as JSON text; both must arrive as the same boards.
  const extra = { tagPanels: boards, tagPanelsHandball: JSON.stringify(boards) };
  await admin.client.from('app_defaults').update({ extra }).eq('singleton', true);
  const panelsOf = async ({ client }: Account) =>
    (await client.from('user_tag_panels').select('sport,panels').order('sport')).data;

  // One for each account. `user` counts too, since he lacks handball boards, though his football
  // boards stay as they are. The second run finds nothing left to fill and returns 0.
  expect((await admin.client.rpc('apply_app_defaults_to_all_users')).data).toBe(4);
  expect((await admin.client.rpc('apply_app_defaults_to_all_users')).data).toBe(0);
  expect(await panelsOf(user)).toEqual([
    { sport: 'football', panels: own },
    { sport: 'handball', panels: boards },
  ]);

  const pushed = await pushBoards(admin);
  expect(pushed).toMatchObject({ status: 200, upserted: 4, order: ['Phases', 'Individual'] });
  // Sorted by sport, football comes before handball, so the first row is the one that held his own
  // boards.
  expect((await panelsOf(user))?.[0]).toEqual({ sport: 'football', panels: boards });
});

test('a suspended account signs in and learns the reason, and reaches nothing else', async () => {
  const { client, userId } = accounts.suspendedAdmin;
  const signIn = await client.auth.signInWithPassword({ email: 'suspended@example.org', password: PASSWORD });
  expect(signIn.error).toBeNull();
  expect((await client.from('account_status').select()).data).toEqual([
    { user_id: userId, suspended: true, suspend_reason: 'unpaid' },
  ]);
  // Written by the backend itself, past the rules for accounts. Without this row the empty list
  // below would prove nothing.
  await backend.database.query(`insert into projects (user_id, name) values ($1, 'Old')`, [userId]);
  expect((await client.from('projects').select()).data).toEqual([]);
  expect((await client.from('projects').insert({ name: 'New' })).error?.code).toBe('42501');
});

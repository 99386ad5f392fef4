/*
 * Calls the administrators' database functions as visitors, users and staff, and checks who is
 * refused, what changes and what the log keeps. One backend and one set of named accounts serve
 * all tests. Two case tables feed a refusal test, which compares the contents of the tables before
 * and after, and a success test, which looks for the new log entry. Rows stay from test to test,
 * so the order of accounts and cases matters; the customer is signed up again whenever a case has
 * ended his session.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { PASSWORD, startTestBackend, type TestBackend } from './testBackend';

type Account = Awaited<ReturnType<TestBackend['signUp']>>;
/**
 * 'admin' has to stay first: the first sign-up in a fresh backend becomes administrator without
 * further steps.
 */
const NAMES = ['admin', 'owner', 'colleague', 'sales', 'support', 'suspended', 'user', 'customer'] as const;
type Name = (typeof NAMES)[number];

let backend: TestBackend;
let accounts: Record<Name, Account>;
const idOf = (name: Name) => accounts[name].userId;

beforeAll(async () => {
  backend = await startTestBackend({ ownerEmail: ' Owner@Example.org' });
  const made: [Name, Account][] = [];
  // One after another, because parallel sign-ups would leave open who comes first.
  for (const name of NAMES) made.push([name, await backend.signUp(name)]);
  accounts = Object.fromEntries(made) as typeof accounts;
  // 'user' and 'customer' stay without a role. An administrator without a row in staff_levels has
  // full rights, so 'colleague' is a full admin while 'sales' and 'support' are limited.
  // 'suspended' has the role too, yet must be refused. The history row is the first of its table,
  // which the restore case addresses as '1'.
  await backend.database.exec(`
    insert into user_roles select id, 'admin' from auth.users
      where email ~ '^(owner|colleague|sales|support|suspended)@';
    insert into staff_levels values ('${idOf('sales')}', 'sales'), ('${idOf('support')}', 'support');
    insert into account_status values ('${idOf('suspended')}', true, 'unpaid');
    insert into private.tag_panels_history (user_id, sport, panels, saved_at)
      values ('${idOf('customer')}', 'football', '[{"id": "old"}]', now());`);
}, 60_000);
afterAll(() => backend?.close());

/**
 * Keeps ids apart, since projects of earlier cases can still exist.
 */
let projects = 0;
/** A project of the customer's with one match and two events, one of them a stranger's. */
async function newProject(): Promise<string> {
  const id = `project-${projects++}`;
  const { client } = accounts.customer;
  const game = { id: `${id}-match`, project_id: id, home_team_name: 'A', away_team_name: 'B' };
  const tag = { match_id: game.id, event_type: 'pass', team: 'home' };
  // The client returns errors as values; throwOnError turns them into failures here, so no case
  // runs on a project that is half there. The order follows the references: the match names the
  // project, the event names the match.
  await client.from('projects').insert({ id, name: 'Season' }).throwOnError();
  await client.from('matches').insert(game).throwOnError();
  await client.from('match_events').insert(tag).throwOnError();
  await accounts.user.client.from('match_events').insert(tag).throwOnError();
  return id;
}

/**
 * 'visitor' is a new client without a session. Other names are looked up at the time of the call,
 * so a customer who was signed up again is used with his new session.
 */
const call = (name: Name | 'visitor', fn: string, args: object) =>
  (name === 'visitor' ? backend.client() : accounts[name].client).rpc(fn, args);

/**
 * A table that a function can write belongs in this list, or the refusal tests would miss a change
 * in it.
 */
const TABLES = [
  ...['auth.users', 'auth.sessions', 'auth.identities', 'user_roles', 'staff_levels', 'account_status'],
  ...['projects', 'matches', 'match_events', 'deleted_rows', 'user_tag_panels', 'app_config', 'app_defaults'],
  ...['private.admin_audit', 'private.tag_panels_history', 'private.settings'],
];

/** All that a function could change. */
async function state() {
  // One subquery per table gives a single row with a column for each. Sorting by the text of the
  // rows makes two snapshots comparable however the rows are stored; an empty table gives null.
  const sql = TABLES.map(
    (table) => `(select json_agg(t order by t::text) from ${table} t) as "${table}"`,
  ).join();
  return (await backend.database.query(`select ${sql}`)).rows[0];
}

async function newestEntries(since: string) {
  const sql = 'select * from private.admin_audit where id > $1 order by id';
  return (await backend.database.query<Record<string, unknown>>(sql, [since])).rows;
}
/**
 * Read as text, so the id goes back into newestEntries without passing through a JavaScript
 * number. An empty log gives '0'.
 */
const newestId = async () =>
  (
    await backend.database.query<{ id: string }>(
      'select coalesce(max(id), 0)::text as id from private.admin_audit',
    )
  ).rows[0]!.id;

/**
 * args is a function because the tables are built before beforeAll has made the accounts, and
 * because some cases need a new project per call. entry is the action expected in the log; without
 * it the call must leave none.
 */
type Case = [fn: string, args: () => object | Promise<object>, entry?: string];
/**
 * Looks the id up at each call, since it changes when the customer is signed up again.
 */
const customer = () => ({ p_user_id: idOf('customer') });

/**
 * Open to support, sales and full admins alike. The last two leave an entry although they change
 * no account or project: one writes the log itself, the other takes a project's data out.
 */
const EVERY_LEVEL: Case[] = [
  ['admin_my_staff_level', () => ({})],
  ['admin_owner_email', () => ({})],
  ['admin_platform_stats', () => ({})],
  ['admin_list_accounts', () => ({ p_search: null, p_limit: 500, p_offset: 0 })],
  ['admin_user_workspace', customer],
  ['admin_account_extras', customer],
  ['admin_list_shares', customer],
  ['admin_list_audit', () => ({ p_limit: 100, p_offset: 0 })],
  [
    'admin_log_action',
    () => ({ p_action: 'send_reset_link', p_target_user: null, p_target_email: 'a@b.c', p_detail: {} }),
    'send_reset_link',
  ],
  ['admin_export_project', async () => ({ p_project_id: await newProject() }), 'export_project'],
];

const backup = () => ({
  format: 'zorvane-admin-project',
  project: { id: crypto.randomUUID(), name: 'Restored' },
});

/** Boards that accounts without any are given. */
async function defaultBoards() {
  // Runs as the args of a case, just before its call, so that there are boards to hand out;
  // handing out none would leave no entry to find.
  await backend.database.exec(`update app_defaults set extra = '{"tagPanels": [{"id": "a", "name": "A"}]}'`);
  return {};
}

// In this order: what one does to the customer, the next one may undo.
const FULL_ADMINS: Case[] = [
  ['admin_list_staff', () => ({})],
  ['admin_tag_panels_status', () => ({ p_email: 'customer@example.org' })],
  ['list_tag_panels_history', () => ({ ...customer(), p_sport: 'football' })],
  ['restore_tag_panels_version', () => ({ p_history_id: '1' }), 'restore_tag_panels'],
  [
    'admin_set_suspended',
    () => ({ ...customer(), p_suspended: true, p_reason: 'unpaid' }),
    'suspend_account',
  ],
  ['admin_set_suspended', () => ({ ...customer(), p_suspended: false, p_reason: null }), 'unsuspend_account'],
  ['admin_set_password', () => ({ ...customer(), p_password: 'new-password' }), 'set_password'],
  ['admin_confirm_email', customer, 'confirm_email'],
  [
    'admin_import_project',
    () => ({ p_target_user: idOf('customer'), p_payload: backup() }),
    'import_project',
  ],
  [
    'admin_move_project',
    async () => ({ p_project_id: await newProject(), p_target_user: idOf('user') }),
    'move_project',
  ],
  ['admin_delete_project', async () => ({ p_project_id: await newProject() }), 'delete_project'],
  ['admin_set_user_role', () => ({ ...customer(), p_make_admin: true }), 'grant_admin'],
  ['admin_set_staff_level', () => ({ ...customer(), p_level: 'sales' }), 'set_staff_level'],
  ['admin_set_user_role', () => ({ ...customer(), p_make_admin: false }), 'revoke_admin'],
  ['admin_set_app_config', () => ({ p_key: 'features', p_value: {} }), 'set_app_config'],
  ['apply_app_defaults_to_all_users', defaultBoards, 'apply_app_defaults'],
  ['push_football_panels', defaultBoards, 'push_football_panels'],
  [
    'admin_create_user',
    () => ({
      p_email: 'new@example.org',
      p_password: '12345678',
      p_display_name: null,
      p_confirm_email: true,
    }),
    'create_user',
  ],
  ['admin_delete_user', customer, 'delete_user'],
];

describe('who may call what', () => {
  // Asks Postgres's catalogue for functions that have the name or call one of the guards, so a new
  // one without a case makes the sets differ. Sets drop repeated names such as
  // admin_set_suspended, which has two cases.
  test('each function of administrators is in these tables', async () => {
    const { rows } = await backend.database.query<{ name: string }>(
      `select proname as name from pg_proc where pronamespace = 'public'::regnamespace
        and (proname like 'admin%' or prosrc ~ 'private.require_(staff|full_admin)')`,
    );
    const tested = [...EVERY_LEVEL, ...FULL_ADMINS].map(([fn]) => fn);
    expect(new Set(rows.map(({ name }) => name))).toEqual(new Set(tested));
  });

  // The customer is renewed for each case, since a password, a suspension and a deletion end his session.
  beforeEach(async () => {
    // getUser asks the backend, so an ended session shows here although the client still holds its
    // tokens.
    const { data } = await accounts.customer.client.auth.getUser();
    if (data.user) return;
    // The address must be free before the customer can sign up again. After a deletion this
    // removes nothing.
    await backend.database.query('delete from auth.users where id = $1', [idOf('customer')]);
    accounts.customer = await backend.signUp('customer');
  });

  // Objects instead of tuples let the titles use $fn; each case carries the callers it is tried
  // with.
  const calledBy = (callers: (Name | 'visitor')[], cases: Case[]) =>
    cases.map(([fn, args, entry]) => ({ fn, args, entry, callers }));

  test.each([
    ...calledBy(['visitor', 'user', 'suspended'], EVERY_LEVEL),
    ...calledBy(['visitor', 'user', 'suspended', 'support', 'sales'], FULL_ADMINS),
  ])('$fn refuses who has no right to it, and nothing changes', async ({ fn, args, callers }) => {
    // Built before the snapshot, because args may itself create a project; the callers then share
    // the same arguments.
    const sent = await args();
    const before = await state();
    for (const caller of callers) {
      const { error, data } = await call(caller, fn, sent);
      // The caller is part of the compared object, so a failure names who got through. The
      // accepted messages are Postgres's own for a missing grant and those of the two staff
      // checks.
      expect({ caller, message: error?.message }).toEqual({
        caller,
        message: expect.stringMatching(/permission denied|Only platform staff|full admin/),
      });
      expect(data).toBeNull();
    }
    expect(await state()).toEqual(before);
  });

  test.each([...calledBy(['support', 'sales', 'admin'], EVERY_LEVEL), ...calledBy(['admin'], FULL_ADMINS)])(
    '$fn answers who has the right, and a change leaves one entry',
    async ({ fn, args, entry, callers }) => {
      for (const caller of callers) {
        // Built anew for each caller, and before newestId is read, so entries found afterwards
        // come from the call alone.
        const sent = await args();
        const before = await newestId();
        expect((await call(caller, fn, sent)).error).toBeNull();
        const entries = await newestEntries(before);
        // toMatchObject also compares the length of arrays: exactly one entry for a change, none
        // for a function that only reads.
        expect(entries).toMatchObject(entry ? [{ action: entry, actor_email: `${caller}@example.org` }] : []);
        // These are the passwords that the cases for admin_set_password and admin_create_user
        // send; neither may reach the log.
        expect(JSON.stringify(entries)).not.toMatch(/new-password|12345678/);
      }
    },
  );
});

test('staff learns which account the deployment names as the owner', async () => {
  expect((await call('support', 'admin_owner_email', {})).data).toBe('Owner@Example.org');
});

describe('protected accounts', () => {
  const suspend = { p_suspended: true, p_reason: null };
  // The caller is 'admin' in each row, so the rows for 'admin' try his own account. 'owner' is the
  // account named at the start of the backend. Those with 'admin role first' show that staff,
  // limited or full, must lose the role before a suspension or deletion.
  test.each<[whose: Name, fn: string, args: object, words: RegExp]>([
    ['admin', 'admin_set_user_role', { p_make_admin: false }, /your own admin role/],
    ['admin', 'admin_set_staff_level', { p_level: 'support' }, /your own staff level/],
    ['admin', 'admin_set_suspended', suspend, /your own account/],
    ['admin', 'admin_delete_user', {}, /your own account/],
    ['owner', 'admin_set_user_role', { p_make_admin: false }, /primary admin/],
    ['owner', 'admin_set_staff_level', { p_level: 'sales' }, /primary admin/],
    ['owner', 'admin_set_suspended', suspend, /protected/],
    ['owner', 'admin_delete_user', {}, /protected/],
    ['owner', 'admin_set_password', { p_password: 'mine now' }, /protected/],
    ['colleague', 'admin_set_suspended', suspend, /admin role first/],
    ['colleague', 'admin_delete_user', {}, /admin role first/],
    ['support', 'admin_delete_user', {}, /admin role first/],
    ['user', 'admin_set_staff_level', { p_level: 'full' }, /not on the staff/],
    ['suspended', 'admin_set_staff_level', { p_level: 'chief' }, /Unknown/],
  ])('a full admin on the account "%s": %s is refused', async (whose, fn, args, words) => {
    const before = await state();
    const { error } = await call('admin', fn, { p_user_id: idOf(whose), ...args });
    expect(error?.message).toMatch(words);
    expect(await state()).toEqual(before);
  });

  test('support that gets its role back is support again', async () => {
    const role = (p_make_admin: boolean) =>
      call('admin', 'admin_set_user_role', { p_user_id: idOf('support'), p_make_admin });
    await role(false);
    // 42501 is Postgres's code for a missing privilege.
    expect((await call('support', 'admin_my_staff_level', {})).error?.code).toBe('42501');
    await role(true);
    // The level has to outlast the loss of the role: an administrator without one has full rights,
    // so support would come back with more than it had.
    expect((await call('support', 'admin_my_staff_level', {})).data).toBe('support');
  });

  test('the owner changes his own password and stays signed in where he did it', async () => {
    const elsewhere = backend.client();
    // The password from the sign-up still works because the attempt to set another one above was
    // refused.
    await elsewhere.auth.signInWithPassword({ email: 'owner@example.org', password: PASSWORD });
    const p_password = 'another-password';
    expect(
      (await call('owner', 'admin_set_password', { p_user_id: idOf('owner'), p_password })).error,
    ).toBeNull();
    // The first client made the change and keeps its session; the second, signed in to the same
    // account, loses its own.
    expect((await accounts.owner.client.auth.getUser()).error).toBeNull();
    expect((await elsewhere.auth.getUser()).error).not.toBeNull();
  });
});

test('boards that were given to nobody leave no entry: each administrator’s application asks at its start', async () => {
  await defaultBoards();
  const apply = () => call('admin', 'apply_app_defaults_to_all_users', {});
  // The first call hands the boards to the accounts that lack them, so the second finds nobody: it
  // returns 0 and writes no entry.
  await apply();
  const before = await newestId();
  expect((await apply()).data).toBe(0);
  expect(await newestEntries(before)).toEqual([]);
});

test('the log takes from the page only what the backend does not record itself', async () => {
  const log = (p_action: string, p_detail = {}) => call('admin', 'admin_log_action', { p_action, p_detail });
  // The first two are actions that the functions log themselves. The other spelling and the empty
  // name get the same answer, so it takes more than avoiding the exact names to be accepted.
  for (const action of ['delete_user', 'grant_admin', 'DELETE USER', ''])
    expect((await log(action)).error?.message).toMatch(/records this action itself/);
  // The action is one that the log accepts, as its case above shows, so the 3000 letters are the
  // reason for the refusal.
  expect((await log('send_reset_link', { text: 'x'.repeat(3000) })).error?.message).toMatch(/too long/);
});

test('a new account signs in at once; an address that exists stays as it is', async () => {
  // 'plainwords' would fail checkedPassword; the administrators' function asks for less. Eight
  // digits pass in the case table, seven characters are refused below.
  const create = (p_email: string, more = {}) =>
    call('admin', 'admin_create_user', { p_email, p_password: 'plainwords', ...more });
  const { data } = await create(' Coach@Example.org ', { p_display_name: ' <b>Coach</b> ' });
  expect(data).toEqual({ user_id: expect.any(String), email: 'coach@example.org', email_confirmed: true });
  // Signing in proves that the hash written by the database function is one that the accounts can
  // compare.
  const { data: session } = await backend
    .client()
    .auth.signInWithPassword({ email: 'coach@example.org', password: 'plainwords' });
  expect(session.user).toMatchObject({ id: data.user_id, user_metadata: { display_name: '<b>Coach</b>' } });
  // A hosted project's account service fails on null in these.
  const tokens = await backend.database.query(
    `select confirmation_token || recovery_token || email_change_token_new || email_change as all, provider_id
    from auth.users u join auth.identities i on i.user_id = u.id where u.id = $1`,
    [data.user_id],
  );
  // || gives null as soon as one part is null, so one comparison covers all four columns. The
  // single row also shows that the account has exactly one identity.
  expect(tokens.rows).toEqual([{ all: '', provider_id: data.user_id }]);

  // Left unconfirmed, so the refusals below cover a waiting address as well as a confirmed one.
  await create('waiting@example.org', { p_confirm_email: false });
  const before = await state();
  for (const [email, more, code] of [
    ['COACH@example.org', {}, '23505'],
    ['waiting@example.org', {}, '23505'],
    ['no address', {}, 'P0001'],
    ['short@example.org', { p_password: '1234567' }, 'P0001'],
    ['long@example.org', { p_display_name: 'x'.repeat(300) }, 'P0001'],
  ] as const)
    expect((await create(email, more)).error?.code).toBe(code);
  expect(await state()).toEqual(before);
});

test('an account that waits for its activation is not taken over by whoever signs up with its address', async () => {
  const account = { email: 'awaited@example.org', password: 'Mine-now-2026' };
  // A waiting account from an ordinary sign-up would be overwritten and opened by the next one,
  // since this backend wants no confirmation. The identity that the administrators' function
  // writes is what marks this account as kept.
  await call('admin', 'admin_create_user', {
    p_email: account.email,
    p_password: PASSWORD,
    p_confirm_email: false,
  });
  const before = await state();
  const { data, error } = await backend.client().auth.signUp(account);
  expect(data.session).toBeNull();
  expect(error?.code).toBe('user_already_exists');
  // The snapshot includes auth.users, so it also proves that the password hash stayed the same.
  expect(await state()).toEqual(before);
});

test('a suspended user is signed out, signs in again and reads the reason', async () => {
  const { client, userId } = await backend.signUp('late-payer');
  const set = (p_suspended: boolean, p_reason: string | null) =>
    call('admin', 'admin_set_suspended', { p_user_id: userId, p_suspended, p_reason });
  await set(true, 'Unpaid\nsince May');
  // Suspending ends the session at once, although the access token itself has not run out.
  expect((await client.auth.getUser()).error).not.toBeNull();
  // Signing in stays possible, because the user needs a session to read his own status and the
  // reason.
  const { error } = await client.auth.signInWithPassword({
    email: 'late-payer@example.org',
    password: PASSWORD,
  });
  expect(error).toBeNull();
  // The query has no filter, yet one row comes back although 'suspended' has a row too: a user
  // sees his own status only.
  const status = async () => (await client.from('account_status').select('suspended, suspend_reason')).data;
  expect(await status()).toEqual([{ suspended: true, suspend_reason: 'Unpaid\nsince May' }]);
  expect((await call('support', 'admin_account_extras', { p_user_id: userId })).data).toEqual({
    suspended: true,
    suspend_reason: 'Unpaid\nsince May',
    email_confirmed: true,
  });
  // A reason sent while lifting the suspension is dropped, and the earlier one is cleared.
  await set(false, 'forgotten');
  expect(await status()).toEqual([{ suspended: false, suspend_reason: null }]);
});

test('accounts are searched by letters, and only their own rows count', async () => {
  // The name holds % and _, the wildcards of LIKE, so the searches below can tell letters from
  // patterns.
  const { userId, client } = await backend.signUp('100%_real');
  await client.from('profiles').insert({ display_name: 'Ünal Öz' });
  const project = { id: 'counted', name: 'Cup' };
  const game = { id: 'counted-match', project_id: 'counted', home_team_name: 'A', away_team_name: 'B' };
  const tag = { match_id: game.id, event_type: 'pass', team: 'home' };
  await client.from('projects').insert(project);
  await client.from('matches').insert(game);
  await client.from('match_events').insert([tag, tag]);
  // A stranger adds an event and a match to the project. Counting them would give 2 matches and 3
  // events instead of the 1 and 2 expected below.
  await accounts.user.client.from('match_events').insert(tag);
  await accounts.user.client.from('matches').insert({ ...game, id: 'planted' });

  const found = async (p_search: string | null, p_limit = 500, p_offset = 0) =>
    (await call('support', 'admin_list_accounts', { p_search, p_limit, p_offset })).data;
  const counts = { project_count: 1, match_count: 1, event_count: 2 };
  const row = { user_id: userId, display_name: 'Ünal Öz', is_admin: false, suspended: false, ...counts };
  expect(await found('0%_R')).toMatchObject([row]);
  expect(await found('ünal')).toMatchObject([row]);
  // As a pattern '0%r' would match '100%_real', with % standing for '%_'. Taken as letters it
  // occurs nowhere.
  expect(await found('0%r')).toEqual([]);
  const all = await found(null);
  // The first three and the rest from offset 3 must add up to the whole list, which needs the same
  // order in each call, without gaps or repeats.
  expect([...(await found(null, 3)), ...(await found(null, 500, 3))]).toEqual(all);

  const { data } = await call('support', 'admin_user_workspace', { p_user_id: userId });
  expect(data).toMatchObject({
    email: '100%_real@example.org',
    projects: [{ id: 'counted', match_count: 1, event_count: 2 }],
    matches: [{ id: game.id, event_count: 2, player_count: 0 }],
  });
});

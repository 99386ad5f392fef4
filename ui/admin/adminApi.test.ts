/*
 * Runs the calls of the admin API against a real test backend, with an administrator, an analyst
 * and a coach signed up once for the whole suite. Settings have to be in place before the API's
 * modules load, so these are imported inside the setup. The tests share one database and run in
 * order: the second one relies on matches that the first has left with the coach. Helpers store a
 * full project and check that its rows still refer to each other after a restore, a copy or a
 * move.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from '../../backend/testBackend';
import type { JsonRecord } from '../core/isRecord';
import type { AdminProjectBackup } from './projectBackup';

type Account = Awaited<ReturnType<TestBackend['signUp']>>;
let backend: TestBackend;
/**
 * Just the type is imported at the top. A normal import would load the module before the stubbed
 * settings exist.
 */
let api: typeof import('./adminApi');
let adminClient: Account['client'];
let analyst: Account;
let coach: Account;

/** The calls as the console makes them: its settings are there before its modules load. */
beforeAll(async () => {
  backend = await startTestBackend();
  // Has to come before both imports below.
  vi.stubGlobal('window', { zvSettings: { backendUrl: backend.url, backendKey: backend.anonKey } });
  api = await import('./adminApi');
  // The same module instance that `adminApi` imports, so the session that the next line opens is
  // the one its calls go out with.
  adminClient = (await import('../core/data/backendClient')).backendClient;
  await adminClient.auth.signUp({ email: 'admin@example.org', password: 'Kick-0ff!' });
  // These two have clients of their own, so the tests can read and write as the users themselves
  // beside the administrator's session.
  analyst = await backend.signUp('analyst');
  coach = await backend.signUp('coach');
}, 60_000);
afterAll(async () => {
  vi.unstubAllGlobals();
  // The client refreshes its session on a timer, which would go on after the backend has closed.
  await adminClient.auth.stopAutoRefresh();
  await backend.close();
});

/**
 * A well-formed UUID, unlike the ids of player and video below.
 */
const GAME = '6f1d3a52-0000-4000-8000-000000000001';
/**
 * `expectWhole` takes the rows apart by position, so a change of this order has to be made there
 * too.
 */
const TABLES = [
  'players',
  'match_events',
  'event_drawings',
  'player_tracks',
  'match_videos',
  'user_playlists',
];

/** One of everything that a project can hold; player and video have ids that are no UUIDs. */
async function storeSeason(id: string) {
  // Spread into each row that belongs to the match.
  const ofGame = { match_id: GAME };
  // Parents come first, since the loop below inserts in this order. Player and video share the id
  // "9" on purpose: a restore that looked ids up without regard to their table could mix them up.
  const rows: [table: string, row: JsonRecord][] = [
    ['projects', { id, name: 'Season', description: 'Cup "2026"' }],
    ['matches', { id: GAME, project_id: id, home_team_name: 'A', away_team_name: 'B', home_score: 2 }],
    ['players', { ...ofGame, id: '9', team: 'home', name: 'Omar' }],
    ['match_videos', { ...ofGame, id: '9', label: '1st half' }],
    [
      'match_events',
      {
        ...ofGame,
        id: 'e1',
        event_type: 'pass',
        team: 'home',
        player_id: '9',
        video_id: '9',
        sub_tags: [{ category: '__receiver', value: '9' }],
      },
    ],
    ['event_drawings', { ...ofGame, event_id: 'e1', elements: [{ id: 'arrow' }] }],
    ['player_tracks', { ...ofGame, label: 'Omar', frames: [{ t: 1 }] }],
    ['user_playlists', { ...ofGame, name: 'Goals', clips: [{ id: 'c', eventId: 'e1' }] }],
  ];
  // One insert after the other, and a refused one throws at once instead of leaving a gap that a
  // later check would report.
  for (const [table, row] of rows) await analyst.client.from(table).insert(row).throwOnError();
}

/**
 * Reads as the given account, so the result is limited to what that account may see. Oldest rows
 * come first.
 */
const read = async ({ client }: Account, table: string, filter: object = {}) =>
  ((await client.from(table).select().match(filter).order('created_at').throwOnError()).data ??
    []) as JsonRecord[];

/** The contents of a project, which must name each other. */
async function expectWhole(account: Account, projectId: string) {
  const [game] = await read(account, 'matches', { project_id: projectId });
  // `game!` fails the test if the project has no match.
  const rows = await Promise.all(TABLES.map((table) => read(account, table, { match_id: game!.id })));
  // One row per table rules out both lost and doubled rows.
  expect(rows.map((list) => list.length)).toEqual([1, 1, 1, 1, 1, 1]);
  // The empty place skips `player_tracks`, whose row is checked by the count alone.
  const [player, event, drawing, , video, playlist] = rows.map((list) => list[0]!);
  // The receiver inside `sub_tags` is an id within JSON, which no foreign key guards; it has to
  // have become the player's new id, not the video's.
  expect(event).toMatchObject({
    player_id: player!.id,
    video_id: video!.id,
    sub_tags: [{ category: '__receiver', value: player!.id }],
  });
  expect(drawing!.event_id).toBe(event!.id);
  expect(playlist!.clips).toMatchObject([{ eventId: event!.id }]);
}

test('a project is exported, deleted, restored twice, copied and moved', async () => {
  await storeSeason('season');
  const backup = await api.exportProjectBackup('season');
  // The backup keeps the original ids and the owner, which makes the restores below a real test of
  // new ids.
  expect(backup.matches).toMatchObject([{ id: GAME, home_score: 2, user_id: analyst.userId }]);

  await api.deleteProjectAsAdmin('season');
  // Rows that hang on the match have to vanish along with the project.
  for (const table of ['projects', 'matches', ...TABLES]) expect(await read(analyst, table)).toEqual([]);
  // His other computers learn of it, as if he had deleted it himself.
  const notes = (await analyst.client.from('deleted_rows').select('table_name, row_id')).data;
  expect(notes).toEqual(
    expect.arrayContaining([
      { table_name: 'projects', row_id: 'season' },
      { table_name: 'matches', row_id: GAME },
    ]),
  );
  // Together with the check above this means exactly these two: the player, event and other rows
  // inside the match get no note of their own.
  expect(notes).toHaveLength(2);

  // The same backup goes twice into the same account. Without new ids the second restore would
  // collide with the first.
  const first = await api.importProjectBackup(analyst.userId, backup);
  const second = await api.importProjectBackup(analyst.userId, backup);
  // Works out as 1 for `matches` and for each of the six tables; the project itself isn't counted.
  const counts = { matches: 1, ...Object.fromEntries(TABLES.map((table) => [table, 1])) };
  expect(first).toEqual({ project_id: expect.any(String), counts });
  expect(second.project_id).not.toBe(first.project_id);
  for (const { project_id } of [first, second]) await expectWhole(analyst, project_id);

  const copied = await api.importProjectBackup(coach.userId, backup);
  await expectWhole(coach, copied.project_id);

  // Somebody else's row that names the match stays where it is.
  const [game] = await read(analyst, 'matches', { project_id: first.project_id });
  // Inserted through the administrator's client, so it names the analyst's match but isn't the
  // analyst's row.
  const planted = { match_id: game!.id, event_type: 'shot', team: 'away', notes: 'planted' };
  await adminClient.from('match_events').insert(planted).throwOnError();
  const share = { p_email: 'scout@example.org', p_role: 'analyst' };
  // One share of the match and one of its project, both in the project about to be moved, and one
  // of the project that stays.
  for (const target of [
    { p_match_id: game!.id, p_project_id: null },
    { p_match_id: null, p_project_id: first.project_id },
    { p_match_id: null, p_project_id: second.project_id },
  ])
    await analyst.client.rpc('share_create', { ...target, ...share }).throwOnError();
  const shown = { viewer_email: 'scout@example.org', role: 'analyst', joined: false, project_name: 'Season' };
  // A share of a whole project has no match to name, so its label is null.
  const ofProject = { ...shown, match_label: null };
  expect(await api.listAccountShares(analyst.userId)).toMatchObject([
    { ...shown, match_label: 'A vs B' },
    ofProject,
    ofProject,
  ]);

  // Two of the three shares belonged to this project and have to go; the one of the second project
  // remains.
  await api.moveProjectToAccount(first.project_id, coach.userId);
  // The new owner has not shown it to anybody; the other project is shared as before.
  expect(await api.listAccountShares(analyst.userId)).toMatchObject([ofProject]);
  expect(await api.listAccountShares(coach.userId)).toEqual([]);
  await expectWhole(coach, first.project_id);
  await expectWhole(analyst, second.project_id);
  expect(await read(analyst, 'projects')).toMatchObject([{ id: second.project_id }]);
  // The planted row is still readable by its own account after the match has changed hands.
  expect((await adminClient.from('match_events').select()).data).toMatchObject([{ notes: 'planted' }]);
  // The target owns the project since the move above, so a repeated move is refused instead of
  // passing as done.
  await expect(api.moveProjectToAccount(first.project_id, coach.userId)).rejects.toThrow(/already/);
  await expect(api.deleteProjectAsAdmin('season')).rejects.toThrow(/no longer/);
});

test('a backup from strangers is stored as a whole, as far as it fits, or not at all', async () => {
  const { userId } = coach;
  // The coach holds two matches by now, one from the copy and one from the move; this is the
  // older.
  const [elsewhere] = await read(coach, 'matches');
  // Carries a foreign `user_id`, an unknown field `colour`, no lists for most tables, and a second
  // event that names a match outside the backup. The cast is needed because the type wouldn't
  // allow this.
  const stranger = {
    format: 'zorvane-admin-project',
    project: { id: 'p', name: 'Old', user_id: analyst.userId, colour: 'red' },
    matches: [
      { id: 'm', project_id: 'p', home_team_name: 'A', away_team_name: 'B', user_id: analyst.userId },
    ],
    match_events: [
      { match_id: 'm', event_type: 'pass', team: 'home' },
      { match_id: elsewhere!.id, event_type: 'pass', team: 'home' },
    ],
  } as unknown as AdminProjectBackup;
  const before = await read(coach, 'match_events');
  const { project_id, counts } = await api.importProjectBackup(userId, stranger);
  // Two events go in and one is counted, since the other's match isn't part of the backup. A table
  // that the backup lacks counts as 0.
  expect(counts).toMatchObject({ matches: 1, match_events: 1, players: 0 });
  // What an old backup lacks has its default.
  expect(await read(coach, 'matches', { project_id })).toMatchObject([
    { user_id: userId, sport: 'football' },
  ]);
  // The stray event must not have slipped into the coach's other match, whose id it named.
  expect(await read(coach, 'match_events', { match_id: elsewhere!.id })).toEqual(
    before.filter((event) => event.match_id === elsewhere!.id),
  );

  const projects = await read(coach, 'projects');
  // A single event without a team has to undo the project and the match as well; the comparison of
  // projects at the end shows that nothing stayed.
  const broken = { ...stranger, match_events: [{ match_id: 'm', event_type: 'pass', team: null }] };
  await expect(api.importProjectBackup(userId, broken)).rejects.toThrow('values that cannot be stored');
  // An object where a list belongs is refused with the same message as a bad value.
  const listless = { ...stranger, matches: { 0: 'x' } as never };
  await expect(api.importProjectBackup(userId, listless)).rejects.toThrow('values that cannot be stored');
  expect(await read(coach, 'projects')).toEqual(projects);
});

test('the calls read what the backend answers', async () => {
  // Leaves out `confirmEmail`, which counts as true, and gives an address that has to be trimmed
  // and put in lower case.
  const account = await api.createAccount({ email: ' New@Example.org ', password: 'plainwords' });
  expect(account).toMatchObject({ email: 'new@example.org', email_confirmed: true });
  expect(await api.listAdminAccounts('  NEW@ ')).toMatchObject([
    { user_id: account.user_id, event_count: 0 },
  ]);
  // A blank search is sent as null and finds everybody, so the number has to equal the platform's
  // count of users.
  expect(await api.listAdminAccounts(' ')).toHaveLength((await api.fetchPlatformStats()).users);
  expect(await api.fetchUserWorkspace(account.user_id)).toMatchObject({ projects: [], matches: [] });
  expect(await api.fetchAccountExtras(account.user_id)).toMatchObject({ suspended: false });
  expect(await api.listAccountShares(account.user_id)).toEqual([]);
  expect(await api.listStaff()).toMatchObject([{ email: 'admin@example.org', level: 'full' }]);
  // The limit of 1 asks for the newest entry. It is still the creation, so the reads above have
  // left no entries.
  expect((await api.listAdminAudit(1))[0]).toMatchObject({
    action: 'create_user',
    actor_email: 'admin@example.org',
    target_email: 'new@example.org',
  });
  await api.deleteAccount(account.user_id);
  // The two calls differ after a deletion: this one is wrapped in `optional` and answers null,
  // while the workspace below rejects.
  expect(await api.fetchAccountExtras(account.user_id)).toBeNull();
  await expect(api.fetchUserWorkspace(account.user_id)).rejects.toThrow('no longer exists');
  // The entry outlives the account.
  expect((await api.listAdminAudit(1))[0]).toMatchObject({ target_email: 'new@example.org' });
});

test('bad input is refused before the backend is asked, and an old server is told', async () => {
  // Watches the requests without replacing them.
  const requests = vi.spyOn(globalThis, 'fetch');
  // Each breaks the pattern in one way: no dot after the @, a second @, a space, nothing before
  // the @. The password has exactly eight characters, so the email is what gets refused.
  for (const email of ['ann@home', 'a@b@c.org', 'a b@c.org', '@c.org'])
    await expect(api.createAccount({ email, password: '12345678' })).rejects.toThrow('Invalid email');
  // Seven characters, one below the limit.
  await expect(api.setAccountPassword(coach.userId, '1234567')).rejects.toThrow('at least 8 characters');
  expect(requests).not.toHaveBeenCalled();
  requests.mockRestore();
  // A name that the backend doesn't have stands for an old server. The plain call throws the hint,
  // while the raw one below hands over the error with its code.
  await expect(api.callAdminRpc('admin_nothing', {})).rejects.toThrow(
    'The server is older than this console',
  );
  expect((await api.rawAdminRpc('admin_nothing', {})).error?.code).toBe('PGRST202');
});

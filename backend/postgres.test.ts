/*
 * Runs the migrations on a real PostgreSQL server and checks what depends on one: roles that do
 * not own the tables, and transactions that overlap. `query` runs SQL as `postgres`; the prefix
 * from `asAccount` makes the rest of it run as an account. `atOnce` makes two pieces of SQL meet.
 * The tests share one database, so those that need certain roles or levels set them first.
 */
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { asAccount, canTestPostgres, startTestPostgres, type TestPostgres } from './testPostgres';

const ACCOUNTS = ['ann', 'ben', 'cleo'].map((name, index) => ({
  name,
  id: `6f1d3a52-0000-4000-8000-00000000000${index + 1}`,
}));
const [ann, ben, cleo] = ACCOUNTS.map(({ id }) => id) as [string, string, string];

describe.skipIf(!canTestPostgres)('on a real PostgreSQL', () => {
  let postgres: TestPostgres;
  beforeAll(() => {
    postgres = startTestPostgres();
    postgres.migrate();
    const rows = ACCOUNTS.map(({ id, name }) => `('${id}', '${name}@example.org')`);
    // An array in a template is joined with commas, which is the form `values` needs for several
    // rows.
    postgres.query('postgres', `insert into auth.users (id, email) values ${rows}`);
  }, 60_000);
  afterAll(() => postgres?.stop());

  const query = (sql: string) => postgres.query('postgres', sql);

  test('the migrations are plain SQL for a hosted project', () => {
    // The tags go in as a JSON string that itself holds JSON text, and must come out as the array.
    query(
      `${asAccount(ann)} insert into matches (id, project_id, home_team_name, away_team_name) values ('m', 'p', 'A', 'B');
    insert into match_events (match_id, event_type, team, sub_tags) values ('m', 'pass', 'home', '"[{\\"value\\": 1}]"');`,
    );
    expect(query(`${asAccount(ann)} select sub_tags from match_events`)).toBe('[{"value": 1}]');
    query(`${asAccount(ann)} delete from matches`);
    expect(query('select count(*) from match_events')).toBe('0');
    // The role lacks the privilege on the table, so it gets an error and not an empty list.
    expect(() => query('set role anon; select * from matches')).toThrow(/permission denied/);
  });

  test('accounts are made and deleted by functions whose role does not own the account tables', () => {
    query(`insert into user_roles values ('${ann}', 'admin')`);
    const answer = query(`${asAccount(ann)} select admin_create_user('new@example.org', 'plainwords')`);
    const { user_id } = JSON.parse(answer);
    query(`${asAccount(ann)} select admin_set_password('${user_id}', 'other words');
      select admin_set_suspended('${user_id}', true); select admin_delete_user('${user_id}')`);
    expect(query(`select count(*) from auth.users where id = '${user_id}'`)).toBe('0');
    // The three fixed accounts were written straight into `auth.users`, so an identity found here
    // could only be left over from the deleted account.
    expect(query('select count(*) from auth.identities')).toBe('0');
  });

  /** Runs `first` in a transaction that stays open a while, and `second` in the middle of it. */
  async function atOnce(first: string, second: string) {
    // The sleep keeps the transaction open and with it the locks that `first` took. Its empty
    // result goes to /dev/null, so that only the output of `first` comes back.
    const open = postgres.queryBeside('postgres', `${first}; select pg_sleep(1) \\g /dev/null\n`);
    const isAsleep = "select count(*) from pg_stat_activity where wait_event = 'PgSleep'";
    let hasEnded = false;
    const end = () => (hasEnded = true);
    // Also called on failure: if `first` fails, no sleep ever shows up, and the loop below would
    // wait for ever.
    open.then(end, end);
    // `query` blocks the process. Without the pause between two rounds, `hasEnded` could never be
    // set.
    while (!hasEnded && query(isAsleep) === '0') await new Promise(setImmediate);
    return Promise.allSettled([open, postgres.queryBeside('postgres', second)]);
  }

  test.each([
    ['role', (whom: string) => `select admin_set_user_role('${whom}', false)`],
    ['level', (whom: string) => `select admin_set_staff_level('${whom}', 'support')`],
  ])('of two admins who take each other’s %s at once, one keeps it', async (_, take) => {
    query(`delete from staff_levels; delete from user_roles;
      insert into user_roles values ('${ann}', 'admin'), ('${ben}', 'admin')`);
    // Ann's transaction is still open when Ben's begins. If his right were checked before hers is
    // committed, both would succeed and no full admin would be left.
    const [first, second] = await atOnce(asAccount(ann) + take(ben), asAccount(ben) + take(ann));
    expect(first.status).toBe('fulfilled');
    expect(second).toMatchObject({ reason: { message: expect.stringContaining('Only a full admin') } });
    expect(query(`${asAccount(ann)} select admin_my_staff_level()`)).toBe('full');
  });

  test('of two people whom an owner adds at once, the third one is refused', async () => {
    query(`${asAccount(ann)} insert into matches (id, project_id, home_team_name, away_team_name)
      values ('shared', 'p', 'A', 'B')`);
    const shareWith = (name: string) =>
      `${asAccount(ann)} select share_create(null, 'shared', '${name}@example.org', 'coach')`;
    query(shareWith('first'));
    // One share is stored and the second is not yet committed. A third that did not wait would
    // count one instead of two and get in.
    const [second, third] = await atOnce(shareWith('second'), shareWith('third'));
    expect(second.status).toBe('fulfilled');
    expect(third).toMatchObject({ reason: { message: expect.stringContaining('share_limit') } });
    query(`${asAccount(ann)} delete from matches`);
    expect(query('select count(*) from match_shares')).toBe('0');
  });

  // A computer asks for what is newer than the newest row it has seen. Stored behind a tag that was made while it ran,
  // an import would never reach it.
  test('what a user tags during an import into his account waits for the import', async () => {
    query(
      `insert into user_roles values ('${ann}', 'admin') on conflict do nothing; delete from staff_levels`,
    );
    const backup = {
      format: 'zorvane-admin-project',
      project: { id: 'imported', name: 'Season' },
      matches: [{ id: 'game', project_id: 'imported', home_team_name: 'A', away_team_name: 'B' }],
    };
    const tag = `insert into match_events (match_id, event_type, team) values ('other', 'pass', 'home')`;
    // The `select` stands behind the insert in Cleo's SQL. It finds `game` only if the insert
    // waited until the import was committed; otherwise it would return nothing.
    const [, tagged] = await atOnce(
      `${asAccount(ann)} select admin_import_project('${cleo}', '${JSON.stringify(backup)}')`,
      `${asAccount(cleo)} ${tag}; select id from matches`,
    );
    expect(tagged).toEqual({ status: 'fulfilled', value: 'game' });
  });

  test('a moved project takes only the work that was under way', () => {
    // Each call makes a session of its own, because the rules for a moved project look at the
    // session and not just at the account.
    const signIn = () =>
      asAccount(ben, query(`insert into auth.sessions (user_id) values ('${ben}') returning id`));
    // Sets the dates back instead of waiting. The sessions move along, or those from before the
    // move would look younger than it.
    const passDays = (days: number) =>
      query(`update private.moved_rows set moved_at = moved_at - interval '${days} days';
        update auth.sessions set created_at = created_at - interval '${days} days'`);
    const match = (id: string) =>
      `insert into matches (id, project_id, home_team_name, away_team_name) values ('${id}', 'moved', 'A', 'B');`;
    const tag = (id: string, matchId: string, notes: string) =>
      `insert into match_events (id, match_id, event_type, team, notes) values ('${id}', '${matchId}', 'goal', 'home', '${notes}')
        on conflict (id) do update set notes = excluded.notes;`;
    const isClosed = "select is_project_closed('moved')";
    function expectRefused(session: string) {
      // Three ways to write: change an event that exists, add one to a match that exists, add a
      // match.
      for (const sql of [tag('a', 'first', 'late'), tag('c', 'second', 'late'), match('third')])
        expect(() => query(session + sql)).toThrow('moved to another account');
      expect(query(session + isClosed)).toBe('t');
    }

    // Both sessions are older than the move. `leaving` will give the project up of its own accord,
    // `working` goes on.
    const [working, leaving] = [signIn(), signIn()];
    query(
      `${working} insert into projects (id, name) values ('moved', 'Season'); ${match('first')} ${tag('a', 'first', 'before')}`,
    );
    query(`insert into user_roles values ('${ann}', 'admin') on conflict do nothing;
      ${asAccount(ann)} select admin_move_project('moved', '${cleo}')`);
    query(`${leaving} select leave_moved_project('moved')`);
    // Signed in after the move, so this session had no work under way.
    const later = signIn();
    passDays(13);
    expect(query(working + match('second') + tag('b', 'second', 'under way') + isClosed)).toBe('f');
    expectRefused(leaving);
    expectRefused(later);
    // Now 15 days have passed since the move. At 13 the same session could still write.
    passDays(2);
    expectRefused(working);
    // Nor does the move of another project open this one again.
    query(`${working} insert into projects (id, name) values ('next', 'Cup');
      ${asAccount(ann)} select admin_move_project('next', '${cleo}')`);
    // The new row names Ben's own project, but its id is that of a match that moved to Cleo. The
    // conflict turns the insert into an update of her row, which must fail.
    const overwrite = `insert into matches (id, project_id, home_team_name, away_team_name) values ('first', 'next', 'X', 'Y')
      on conflict (id) do update set home_team_name = 'X'`;
    expect(() => query(working + overwrite)).toThrow('row-level security');
    // Cleo has what was written before the move and during the 13 days, and none of the `late`
    // notes.
    expect(
      query(`${asAccount(cleo)} select matches.id, notes from matches left join match_events on match_id = matches.id
        where project_id = 'moved' order by 1`),
    ).toBe('first|before\nsecond|under way');
  });
});

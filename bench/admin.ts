/*
 * Times the query behind the admin console's account list on a database filled with generated
 * users, matches and events, and reports it as a multiple of a plain count of three tables. Both
 * times come from the same data on the same machine, so its speed largely drops out of the ratio.
 * The rows must be in place and analysed before either is measured.
 */
import { asCaller, openDatabase } from '../backend/database';
import { atMost } from './parts/limit';
import { median } from './parts/median';

const ACCOUNTS = 500;
const EVENTS = 100_000;
/** The accounts list against a plain count of the tables that it counts by account. */
const LARGEST_RATIO = 3;

/** The first list that the admin console asks for, on a platform with many accounts. */
export async function measureAccountsList(): Promise<string[]> {
  const database = await openDatabase();
  // The remainder plus one runs from 1 to 500, so events spread evenly: event 500 goes to number
  // 1, and each number gets 200 events.
  await database.exec(`
    insert into auth.users (email) select 'user' || n || '@example.org' from generate_series(1, ${ACCOUNTS}) n;
    insert into user_roles select id, 'admin' from auth.users where email = 'user1@example.org';
    create temp table numbered as select id, row_number() over () as n from auth.users;
    insert into matches (user_id, project_id, home_team_name, away_team_name)
      select id, 'p', 'A', 'B' from numbered, generate_series(1, 10);
    insert into match_events (user_id, match_id, event_type, team, sub_tags)
      select id, 'm', 'pass', 'home', '[{"category": "Outcome", "value": "Success"}]'
      from generate_series(1, ${EVENTS}) event join numbered on n = event % ${ACCOUNTS} + 1`);
  // PostgreSQL refuses VACUUM inside a transaction block, so it is sent apart from the inserts.
  await database.exec('vacuum analyze');
  const { rows } = await database.query<{ id: string }>(
    "select user_id as id from user_roles where role = 'admin'",
  );
  const admin = { role: 'authenticated', claims: { sub: rows[0]!.id } } as const;

  const count = await medianMs(() =>
    database.query(
      'select (select count(*) from match_events), (select count(*) from matches), (select count(*) from projects)',
    ),
  );
  const list = await medianMs(() =>
    asCaller(database, admin, (transaction) => transaction.query('select admin_list_accounts()')),
  );
  await database.close();
  return [
    `list ${ACCOUNTS} accounts with ${EVENTS} events: ${(list / count).toFixed(1)} times a plain count of the rows, which takes ${count.toFixed(0)} ms (${atMost(list / count, LARGEST_RATIO)})`,
  ];
}

/**
 * The runs follow one another, and the middle one of nine counts, so a slow first run does not
 * shift the result.
 */
async function medianMs(work: () => Promise<unknown>): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < 9; run++) {
    const start = performance.now();
    await work();
    times.push(performance.now() - start);
  }
  return median(times);
}

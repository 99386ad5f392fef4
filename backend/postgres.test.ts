import { execFileSync } from 'node:child_process';
import { chownSync, existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { SCHEMA_FILES } from './database';

/** The programs of an installed PostgreSQL: on the PATH, or where Debian keeps them. */
const DEBIAN_VERSIONS = '/usr/lib/postgresql';
const folders = [
  ...(process.env.PATH ?? '').split(path.delimiter),
  ...(existsSync(DEBIAN_VERSIONS) ? readdirSync(DEBIAN_VERSIONS) : []).map((version) =>
    path.join(DEBIAN_VERSIONS, version, 'bin'),
  ),
];
const programs = folders.find((folder) =>
  ['initdb', 'pg_ctl', 'psql'].every((name) => existsSync(path.join(folder, name))),
);

// PostgreSQL refuses to run as root: "nobody" does it then.
const NOBODY = 65534;
const user = process.getuid?.() === 0 ? { uid: NOBODY, gid: NOBODY } : {};

const folder = mkdtempSync(path.join(tmpdir(), 'zv-postgres-'));
const run = (program: string, args: string[], input?: string) =>
  execFileSync(path.join(programs!, program), args, {
    ...user,
    cwd: folder,
    input,
    encoding: 'utf8',
    stdio: 'pipe',
  });
const query = (role: string, sql: string) =>
  run(
    'psql',
    ['-h', folder, '-U', role, '-d', 'postgres', '-X', '-q', '-t', '-A', '-v', 'ON_ERROR_STOP=1', '-1'],
    sql,
  ).trim();

beforeAll(() => {
  if (!programs) return;
  if (user.uid) chownSync(folder, user.uid, user.gid);
  run('initdb', ['-D', 'data', '-U', 'postgres', '-A', 'trust', '-E', 'UTF8', '--no-sync']);
  // Its output would keep the pipe, and this call, open for as long as the server runs.
  const options = `-k ${folder} -c listen_addresses='' -c fsync=off`;
  run('pg_ctl', ['start', '-w', '-D', 'data', '-l', 'server.log', '-o', options]);
}, 60_000);
afterAll(() => {
  if (programs) run('pg_ctl', ['stop', '-D', 'data', '-m', 'immediate']);
  rmSync(folder, { recursive: true, force: true });
});

// CI installs PostgreSQL; elsewhere the test needs it to be there.
test.skipIf(!programs && !process.env.CI)(
  'the migrations are plain SQL for a hosted project',
  () => {
    const isPlatform = (name: string) => !/^\d{14}_/.test(name);
    for (const { name, sql } of SCHEMA_FILES) if (isPlatform(name)) query('postgres', sql);

    // Like the role that applies migrations there: no superuser, not the owner of the account tables.
    query(
      'postgres',
      `create role operator login bypassrls;
    grant create on database postgres to operator;
    grant all on schema public to operator with grant option;
    grant usage on schema auth to operator;
    grant all on all tables in schema auth to operator;
    alter default privileges for role operator in schema public grant all on tables to anon, authenticated;
    alter default privileges for role operator in schema public grant all on functions to anon, authenticated;`,
    );
    for (const { name, sql } of SCHEMA_FILES) if (!isPlatform(name)) query('operator', sql);

    const account = '6f1d3a52-0000-4000-8000-000000000001';
    query('postgres', `insert into auth.users (id, email) values ('${account}', 'ann@example.org')`);
    const asAccount = `set role authenticated; select set_config('request.jwt.claims', '{"sub": "${account}"}', false) \\g /dev/null\n`;
    query(
      'postgres',
      `${asAccount} insert into matches (id, project_id, home_team_name, away_team_name) values ('m', 'p', 'A', 'B');
    insert into match_events (match_id, event_type, team, sub_tags) values ('m', 'pass', 'home', '"[{\\"value\\": 1}]"');`,
    );
    expect(query('postgres', `${asAccount} select sub_tags from match_events`)).toBe('[{"value": 1}]');
    query('postgres', `${asAccount} delete from matches`);
    expect(query('postgres', 'select count(*) from match_events')).toBe('0');
    expect(() => query('postgres', 'set role anon; select * from matches')).toThrow(/permission denied/);
  },
  60_000,
);

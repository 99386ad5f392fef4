import { execFileSync, spawn } from 'node:child_process';
import { chownSync, existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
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

/** CI installs PostgreSQL; elsewhere its tests need it to be there. */
export const canTestPostgres = Boolean(programs || process.env.CI);

// PostgreSQL refuses to run as root: "nobody" does it then.
const NOBODY = 65534;
const user = process.getuid?.() === 0 ? { uid: NOBODY, gid: NOBODY } : {};

export type TestPostgres = ReturnType<typeof startTestPostgres>;

/** A real server, where several connections can be open at once. */
export function startTestPostgres() {
  const folder = mkdtempSync(path.join(tmpdir(), 'zv-postgres-'));
  const inFolder = { ...user, cwd: folder };
  const run = (program: string, args: string[], input?: string) =>
    execFileSync(path.join(programs!, program), args, {
      ...inFolder,
      input,
      encoding: 'utf8',
      stdio: 'pipe',
    });
  const asRole = (role: string) => [
    ...['-h', folder, '-U', role, '-d', 'postgres'],
    ...['-X', '-q', '-t', '-A', '-v', 'ON_ERROR_STOP=1', '-1'],
  ];

  if (user.uid) chownSync(folder, user.uid, user.gid);
  run('initdb', ['-D', 'data', '-U', 'postgres', '-A', 'trust', '-E', 'UTF8', '--no-sync']);
  // Its output would keep the pipe, and this call, open for as long as the server runs.
  const options = `-k ${folder} -c listen_addresses='' -c fsync=off`;
  run('pg_ctl', ['start', '-w', '-D', 'data', '-l', 'server.log', '-o', options]);

  /** Runs one transaction. */
  const query = (role: string, sql: string) => run('psql', asRole(role), sql).trim();

  /** The same beside others. Rejects with what the database said. */
  const queryBeside = (role: string, sql: string) =>
    new Promise<string>((resolve, reject) => {
      const client = spawn(path.join(programs!, 'psql'), asRole(role), inFolder);
      let answer = '';
      let refusal = '';
      client.stdout.on('data', (text) => (answer += text));
      client.stderr.on('data', (text) => (refusal += text));
      client.on('close', (code) => (code === 0 ? resolve(answer.trim()) : reject(new Error(refusal))));
      client.stdin.end(sql);
    });

  /** Brings the schema up as a hosted project does. */
  function migrate() {
    const isPlatform = (name: string) => !/^\d{14}_/.test(name);
    for (const { name, sql } of SCHEMA_FILES) if (isPlatform(name)) query('postgres', sql);
    // Like the role that applies migrations there: no superuser, not the owner of the account tables.
    query(
      'postgres',
      `create role operator login bypassrls;
      grant create on database postgres to operator;
      grant all on schema public to operator with grant option;
      grant usage on schema auth, extensions to operator;
      grant all on all tables in schema auth to operator;
      grant usage on schema storage to operator;
      grant all on storage.buckets to operator;
      alter table storage.objects owner to operator;
      alter publication supabase_realtime owner to operator;
      alter default privileges for role operator in schema public grant all on tables to anon, authenticated;
      alter default privileges for role operator in schema public grant all on functions to anon, authenticated;`,
    );
    for (const { name, sql } of SCHEMA_FILES) if (!isPlatform(name)) query('operator', sql);
  }

  function stop() {
    run('pg_ctl', ['stop', '-D', 'data', '-m', 'immediate']);
    rmSync(folder, { recursive: true, force: true });
  }

  return { query, queryBeside, migrate, stop };
}

/** SQL that goes before what a signed-in account asks. */
export const asAccount = (userId: string, sessionId = '') =>
  `set role authenticated; select set_config('request.jwt.claims', '{"sub": "${userId}", "session_id": "${sessionId}"}', false) \\g /dev/null\n`;

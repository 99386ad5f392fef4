/*
 * Answers the web origin's questions from the database and accounts of the same process. Sign-up
 * and recovery go to `accounts` with no place to return to. `activeCaller` and
 * `pushFootballBoards` turn the request into a caller through `callerOf`, and go to the database
 * only if its role is `authenticated`.
 */
import type { Accounts } from './accounts';
import { asCaller, type Caller, type Database } from './database';
import type { Request } from './http';
import type { Project } from './webOriginApi';

interface LocalProject {
  database: Database;
  accounts: Accounts;
  /** Null when the request's token has run out. */
  callerOf: (request: Request) => Caller | null;
}

/** The backend of this very process, as the web origin asks it. */
export const localProject = ({ database, accounts, callerOf }: LocalProject): Project => ({
  signIn: accounts.signIn,
  // The null stands after the spread, so a `returnTo` inside `sent` cannot win.
  signUp: (sent) => accounts.signUp({ ...sent, returnTo: null }),
  recover: (email) => accounts.recover(email, null),

  async isDisposable(email) {
    const { rows } = await database.query<{ disposable: boolean }>(
      'select public.email_is_disposable($1) as disposable',
      [email],
    );
    return rows[0]!.disposable;
  },

  async activeCaller(request) {
    const caller = callerOf(request);
    if (caller?.role !== 'authenticated') return { role: 'anon' };
    // The left join keeps an account without a status row: its `suspended` is null, which `is not
    // true` lets pass. A deleted or suspended account gives no row and counts as anon, even while
    // its token lasts.
    const { rows } = await database.query(
      `select from auth.users left join public.account_status on user_id = id
      where id = $1 and suspended is not true`,
      [caller.claims.sub],
    );
    return rows.length > 0 ? caller : { role: 'anon' };
  },

  /** The database function decides whether the caller may. */
  async pushFootballBoards(request) {
    const caller = callerOf(request);
    if (caller?.role !== 'authenticated') return { status: 401, body: { error: 'Not signed in' } };
    try {
      const { rows } = await asCaller(database, caller, (transaction) =>
        transaction.query<{ pushed: object }>('select public.push_football_panels() as pushed'),
      );
      return { status: 200, body: rows[0]!.pushed };
    } catch (error) {
      // 42501 is PostgreSQL's code for a missing privilege, P0001 that of a plain `raise
      // exception`.
      const { code, message } = error as { code?: string; message: string };
      if (code === '42501') return { status: 403, body: { error: message } };
      if (code === 'P0001') return { status: 400, body: { error: message } };
      throw error;
    }
  },
});

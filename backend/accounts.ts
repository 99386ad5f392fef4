/*
 * Keeps accounts and mailed links in the database and hands out sessions for them. Addresses and
 * new passwords pass the account rules first, then the work of a call runs in one transaction.
 * Sign-up, sign-in and an opened link can end in sessions.start, while userOf and changeUser
 * accept claims only as long as their session has a row. Two attempt limits, which are not given
 * the database, slow down password guessing and mailing.
 */
import type { Claims } from './accessTokens';
import { authError, checkedEmail, checkedPassword } from './accountRules';
import { createAttemptLimit } from './attemptLimit';
import type { Database, Transaction } from './database';
import type { Mail } from './outbox';
import {
  createSessions,
  digest,
  endSessions,
  findUser,
  newSecret,
  type Session,
  toUser,
  type User,
  type UserRow,
} from './sessions';

interface AccountOptions {
  signingSecret: string;
  /** False: a new address counts as confirmed and signs in at once. */
  confirmEmails: boolean;
  /**
   * Called inside the transaction, before it commits, and its result is not awaited.
   */
  sendMail: (mail: Mail) => void;
  /** The address of a confirmation or recovery link with this token. */
  mailLink: (type: MailType, token: string, returnTo: string | null) => string;
}

/**
 * Also the key into TOKEN_TYPES and MAIL_TEXTS, so a further kind needs an entry in both.
 */
export type MailType = 'signup' | 'recovery';

const MINUTE_MS = 60_000;
/**
 * Goes into the SQL text of verify as it stands, not as a parameter, so it must stay a constant
 * that Postgres reads as an interval.
 */
const MAIL_TOKEN_LIFETIME = '1 hour';
const TOKEN_TYPES = { signup: 'confirmation_token', recovery: 'recovery_token' };

const MAIL_TEXTS = {
  signup: { subject: 'Confirm your e-mail address', lead: 'Open this link to confirm your e-mail address:' },
  recovery: { subject: 'Reset your password', lead: 'Open this link to choose a new password:' },
};

/** Accounts and their sessions, as the hosted service keeps them. */
export function createAccounts(database: Database, options: AccountOptions) {
  const failedSignIns = createAttemptLimit(10, 5 * MINUTE_MS);
  const sessions = createSessions(database, options.signingSecret);
  const mails = createAttemptLimit(5, 10 * MINUTE_MS);

  // With confirmation off, an account made by an administrator and a confirmed address are
  // refused, and a waiting one is overwritten and opened. With confirmation on, a confirmed
  // address gets an invented user, and a waiting one keeps its password and gets a new link. An
  // unknown address is inserted either way.
  async function signUp(sent: {
    email: unknown;
    password: unknown;
    data?: unknown;
    returnTo: string | null;
  }) {
    const email = checkedEmail(sent.email);
    const password = checkedPassword(sent.password);
    // Missing data is stored as {}, because changeUser merges into it with ||, which gives null in
    // Postgres as soon as one side is null.
    const data = JSON.stringify(sent.data ?? {});
    return database.transaction(async (transaction) => {
      const existing = await findUser(transaction, 'email', email);
      // One that an administrator made for somebody may hold his projects: knowing the address does not open it.
      const isKept = existing && !options.confirmEmails && (await isMadeByAdmin(transaction, existing));
      if (isKept) throw authError(422, 'user_already_exists', 'User already registered');
      if (existing?.email_confirmed_at) {
        if (!options.confirmEmails) throw authError(422, 'user_already_exists', 'User already registered');
        // The same answer as for a new address: it does not tell who has an account.
        const now = new Date().toISOString();
        // These values and the random id replace the stored ones, so the answer gives away neither
        // the real id nor the account's dates. Nothing is written and no mail goes out on this
        // path.
        const unknown = { email_confirmed_at: null, last_sign_in_at: null, created_at: now, updated_at: now };
        const id = crypto.randomUUID();
        return { user: toUser({ ...existing, ...unknown, id, raw_user_meta_data: sent.data ?? {} }) };
      }
      // $4 is true when confirmation is off. It then sets the confirmation date and lets the
      // conflict branch overwrite a waiting row. When it is false, a conflict updates nothing and
      // returning gives no row, so the code below falls back to existing.
      const { rows } = await transaction.query<UserRow>(
        `insert into auth.users (email, encrypted_password, raw_user_meta_data, email_confirmed_at)
        values ($1, extensions.crypt($2, extensions.gen_salt('bf', 10)), $3, case when $4::boolean then now() end)
        on conflict (email) do update set encrypted_password = excluded.encrypted_password,
          raw_user_meta_data = excluded.raw_user_meta_data, email_confirmed_at = excluded.email_confirmed_at
          where $4::boolean
        returning *`,
        [email, password, data, !options.confirmEmails],
      );
      // An address that waits for its confirmation keeps its password: whoever asks again may be somebody else.
      const user = rows[0] ?? existing!;
      // Whoever sets up a fresh backend runs it.
      await transaction.query(
        `insert into public.user_roles select $1, 'admin' where (select count(*) from auth.users) = 1
        on conflict do nothing`,
        [user.id],
      );
      if (!options.confirmEmails) return sessions.start(transaction, user);
      // Beyond the limit this throws before mailToken replaces the stored token, so a link that
      // was mailed earlier keeps working.
      countMail(email);
      await mailToken(transaction, user, 'signup', sent.returnTo);
      return { user: toUser(user) };
    });
  }

  async function signIn(sent: { email: unknown; password: unknown }): Promise<Session> {
    const email = checkedEmail(sent.email);
    const password = typeof sent.password === 'string' ? sent.password : '';
    // Stands before the transaction, so a blocked address costs no hashing; the right password is
    // refused as well.
    if (failedSignIns.isReached(email)) {
      throw authError(429, 'over_request_rate_limit', 'Request rate limit reached');
    }
    return database.transaction(async (transaction) => {
      // Without an account a password is hashed all the same: the time of the answer tells nothing.
      const { rows } = await transaction.query<{ matches: boolean | null }>(
        `select u.encrypted_password = extensions.crypt($2, coalesce(u.encrypted_password, extensions.gen_salt('bf', 10)))
          as matches from (select 1) one left join auth.users u on u.email = $1`,
        [email, password],
      );
      // The left join yields a row even for an unknown address, with matches null. Null and false
      // take the same way, so the answer does not tell which of the two was wrong.
      if (!rows[0]?.matches) {
        // Unknown addresses are counted too; otherwise reaching the limit would reveal that an
        // account exists.
        failedSignIns.add(email);
        throw authError(400, 'invalid_credentials', 'Invalid login credentials');
      }
      failedSignIns.clear(email);
      const user = (await findUser(transaction, 'email', email))!;
      // Comes after the password check, so only somebody who knows the password learns that the
      // address is waiting.
      if (!user.email_confirmed_at) throw authError(400, 'email_not_confirmed', 'Email not confirmed');
      return sessions.start(transaction, user);
    });
  }

  /** The signed-in user; a session that has ended is refused although its token still runs. */
  async function userOf(claims: Claims): Promise<User> {
    const { rows } = await database.query<UserRow>(
      'select u.* from auth.users u join auth.sessions s on s.user_id = u.id where s.id = $1 and u.id = $2',
      [claims.session_id, claims.sub],
    );
    if (!rows[0]) throw sessionEnded();
    return toUser(rows[0]);
  }

  async function changeUser(claims: Claims, change: { password?: unknown; data?: unknown }): Promise<User> {
    // Undefined means no change and becomes null for the SQL. A null that was sent goes through
    // the check and is refused as a weak password.
    const password = change.password === undefined ? null : checkedPassword(change.password);
    return database.transaction(async (transaction) => {
      // The session is checked in the statement that makes the change. || merges the top level
      // only: {a: 1, b: 2} with {b: 3} gives {a: 1, b: 3}, and a nested object is replaced whole.
      const { rows } = await transaction.query<UserRow>(
        `update auth.users u set updated_at = now(),
          encrypted_password = case when $3::text is null then encrypted_password
            else extensions.crypt($3, extensions.gen_salt('bf', 10)) end,
          raw_user_meta_data = raw_user_meta_data || $4::jsonb
        where id = $1 and exists (select from auth.sessions where id = $2 and user_id = u.id) returning *`,
        [claims.sub, claims.session_id, password, JSON.stringify(change.data ?? {})],
      );
      if (!rows[0]) throw sessionEnded();
      // A new password signs out the other devices and keeps the session that asked for it.
      if (password !== null) await endSessions(transaction, claims, 'others');
      return toUser(rows[0]);
    });
  }

  const signOut = (claims: Claims, scope: string) =>
    database.transaction((transaction) => endSessions(transaction, claims, scope));

  /** Mails a link; says nothing about whether the account exists. */
  async function recover(sentEmail: unknown, returnTo: string | null) {
    const email = checkedEmail(sentEmail);
    await database.transaction(async (transaction) => {
      // Counted before the lookup, so unknown addresses reach the limit too and the refusal tells
      // nothing about accounts.
      countMail(email);
      const user = await findUser(transaction, 'email', email);
      if (user) await mailToken(transaction, user, 'recovery', returnTo);
    });
  }

  /** Trades the token of a mailed link for a session; null when it is unknown, used or too old. */
  async function verify(type: MailType, token: string): Promise<Session | null> {
    return database.transaction(async (transaction) => {
      // Deleting and reading in one statement means that two visits cannot both use a token. The
      // age is checked outside the delete, so a token that is too old is removed as well but
      // returns no user. Comparing the type keeps a recovery token from passing as a confirmation.
      const { rows } = await transaction.query<{ user_id: string }>(
        `with used as (delete from auth.one_time_tokens where token_hash = $1 and token_type = $2 returning *)
        select user_id from used where created_at > now() - interval '${MAIL_TOKEN_LIFETIME}'`,
        [digest(token), TOKEN_TYPES[type]],
      );
      if (!rows[0]) return null;
      // Opening a recovery link proves the address just as a confirmation link does, so it
      // confirms the account too; coalesce keeps an earlier date.
      await transaction.query(
        'update auth.users set email_confirmed_at = coalesce(email_confirmed_at, now()) where id = $1',
        [rows[0].user_id],
      );
      // Read after the update, so the user in the session already shows the confirmation.
      return sessions.start(transaction, (await findUser(transaction, 'id', rows[0].user_id))!);
    });
  }

  // Sign-up and recovery share this count: three confirmations and two recoveries for one address
  // use up its five mails.
  function countMail(email: string) {
    if (mails.isReached(email)) {
      throw authError(429, 'over_email_send_rate_limit', 'Email rate limit exceeded');
    }
    mails.add(email);
  }

  // The database gets the digest and the mail gets the token itself; verify digests what comes
  // back and compares. A user has one row per type, so a new link makes the earlier one useless
  // and starts its hour again.
  async function mailToken(transaction: Transaction, user: UserRow, type: MailType, returnTo: string | null) {
    const token = newSecret();
    await transaction.query(
      `insert into auth.one_time_tokens (token_hash, user_id, token_type) values ($1, $2, $3)
      on conflict (user_id, token_type) do update set token_hash = excluded.token_hash, created_at = now()`,
      [digest(token), user.id, TOKEN_TYPES[type]],
    );
    const { subject, lead } = MAIL_TEXTS[type];
    // Stands last, so a token that could not be stored is not mailed.
    options.sendMail({
      to: user.email,
      subject,
      text: `${lead}\n\n${options.mailLink(type, token, returnTo)}`,
    });
  }

  return { signUp, signIn, refresh: sessions.refresh, userOf, changeUser, signOut, recover, verify };
}

export type Accounts = ReturnType<typeof createAccounts>;

/** Only those have an identity here. */
const isMadeByAdmin = async (transaction: Transaction, { id }: UserRow) =>
  (await transaction.query('select from auth.identities where user_id = $1', [id])).rows.length > 0;

const sessionEnded = () =>
  authError(403, 'session_not_found', 'Session from session_id claim in JWT does not exist');

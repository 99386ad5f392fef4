import { createHash, randomBytes } from 'node:crypto';
import { ACCESS_TOKEN_SECONDS, type Claims, signAccessToken } from './accessTokens';
import { authError } from './accountRules';
import type { Database, Transaction } from './database';

export interface UserRow {
  id: string;
  email: string;
  email_confirmed_at: string | null;
  raw_app_meta_data: object;
  raw_user_meta_data: object;
  [column: string]: unknown;
}

/** The user as the client knows it. */
export interface User {
  id: string;
  email: string;
  [field: string]: unknown;
}

export interface Session {
  access_token: string;
  refresh_token: string;
  token_type: 'bearer';
  expires_in: number;
  expires_at: number;
  user: User;
}

// Two tabs may use the same refresh token at once; later than this it is taken for a stolen one.
const REFRESH_REUSE_GRACE = '10 seconds';

export const digest = (secret: string) => createHash('sha256').update(secret).digest('hex');
export const newSecret = () => randomBytes(24).toString('base64url');

/** An access token for an hour, and a refresh token that is replaced at each use. */
export function createSessions(database: Database, signingSecret: string) {
  async function start(transaction: Transaction, user: UserRow): Promise<Session> {
    const { rows } = await transaction.query<{ id: string }>(
      `with signed_in as (update auth.users set last_sign_in_at = now() where id = $1)
      insert into auth.sessions (user_id) values ($1) returning id`,
      [user.id],
    );
    return issueTokens(transaction, user, rows[0]!.id);
  }

  async function issueTokens(transaction: Transaction, user: UserRow, sessionId: string): Promise<Session> {
    const refreshToken = newSecret();
    await transaction.query('insert into auth.refresh_tokens (token, session_id) values ($1, $2)', [
      digest(refreshToken),
      sessionId,
    ]);
    const issuedAt = Math.floor(Date.now() / 1000);
    const claims: Claims = {
      sub: user.id,
      aud: 'authenticated',
      role: 'authenticated',
      email: user.email,
      session_id: sessionId,
      iat: issuedAt,
      exp: issuedAt + ACCESS_TOKEN_SECONDS,
      app_metadata: user.raw_app_meta_data,
      user_metadata: user.raw_user_meta_data,
    };
    return {
      access_token: signAccessToken(claims, signingSecret),
      token_type: 'bearer',
      expires_in: ACCESS_TOKEN_SECONDS,
      expires_at: claims.exp,
      refresh_token: refreshToken,
      user: toUser(user),
    };
  }

  async function refresh(token: unknown): Promise<Session> {
    const outcome = await database.transaction(async (transaction) => {
      const { rows } = await transaction.query<{ session_id: string; user_id: string; usable: boolean }>(
        // The answer to the last refresh may have been lost on its way: the token before the newest
        // one stays good until the newest has been used.
        `select t.session_id, s.user_id, not t.revoked or t.updated_at > now() - interval '${REFRESH_REUSE_GRACE}'
          or (select count(*) <= 1 from auth.refresh_tokens later
            where later.session_id = t.session_id and later.id > t.id) as usable
        from auth.refresh_tokens t join auth.sessions s on s.id = t.session_id where t.token = $1`,
        [digest(String(token))],
      );
      const found = rows[0];
      if (!found)
        throw authError(400, 'refresh_token_not_found', 'Invalid Refresh Token: Refresh Token Not Found');
      if (!found.usable) {
        await transaction.query('delete from auth.sessions where id = $1', [found.session_id]);
        return null;
      }
      await transaction.query(
        'update auth.refresh_tokens set revoked = true, updated_at = now() where token = $1 and not revoked',
        [digest(String(token))],
      );
      const user = (await findUser(transaction, 'id', found.user_id))!;
      return issueTokens(transaction, user, found.session_id);
    });
    // Thrown out here: the end of the session must not be rolled back with the refusal.
    if (!outcome) throw authError(400, 'refresh_token_already_used', 'Invalid Refresh Token: Already Used');
    return outcome;
  }

  return { start, refresh };
}

/** `global` ends every session of the user, `local` this one, `others` all but this one. */
export async function endSessions(transaction: Transaction, claims: Claims, scope: string) {
  await transaction.query(
    `delete from auth.sessions where user_id = $1 and case $3 when 'local' then id = $2 when 'others' then id <> $2
      else true end`,
    [claims.sub, claims.session_id, scope],
  );
}

export async function findUser(transaction: Transaction, by: 'id' | 'email', value: string) {
  const { rows } = await transaction.query<UserRow>(`select * from auth.users where ${by} = $1`, [value]);
  return rows[0];
}

export function toUser(row: UserRow): User {
  const {
    encrypted_password,
    raw_app_meta_data,
    raw_user_meta_data,
    instance_id,
    confirmation_token,
    recovery_token,
    email_change_token_new,
    email_change,
    ...columns
  } = row;
  return {
    ...columns,
    confirmed_at: row.email_confirmed_at,
    app_metadata: raw_app_meta_data,
    user_metadata: raw_user_meta_data,
  };
}

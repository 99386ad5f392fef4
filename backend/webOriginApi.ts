import { sameText } from './accessTokens';
import type { Accounts } from './accounts';
import { asCaller, type Caller, type Database } from './database';
import type { Reply, Request } from './http';

interface DesktopSignIn {
  database: Database;
  accounts: Accounts;
  /** The key by which the desktop application is known; without one nobody is let in. */
  desktopKey: string;
}

// What the sign-in screen knows by another name than the account service.
const DESKTOP_CODES: Record<string, string> = {
  validation_failed: 'invalid_email',
  over_request_rate_limit: 'rate_limit',
  over_email_send_rate_limit: 'rate_limit',
};

/** Answers `/api/desktop-auth`: sign-in, sign-up and password reset for the desktop application. */
export async function answerDesktopSignIn(
  { database, accounts, desktopKey }: DesktopSignIn,
  request: Request,
): Promise<Reply> {
  const key = request.headers['x-brellik-desktop-key'];
  if (!desktopKey || typeof key !== 'string' || !sameText(key, desktopKey)) {
    return refused(403, 'desktop_only', 'This path is for the desktop app only');
  }
  const { mode = 'login', email, password, displayName } = sentFields(request.body);
  if (!email) return refused(400, 'invalid_email', 'Invalid email address');
  if (mode !== 'forgot' && !password) return refused(400, 'password_required', 'Password required');
  try {
    if (mode === 'forgot') {
      await accounts.recover(email, null);
      return { status: 200, body: { ok: true } };
    }
    if (mode !== 'signup') return signedIn(await accounts.signIn({ email, password }));
    if (await isDisposable(database, email)) {
      return refused(400, 'disposable_email', 'Disposable email addresses are not allowed');
    }
    const data = displayName ? { display_name: displayName } : {};
    const outcome = await accounts.signUp({ email, password, data, returnTo: null });
    return 'access_token' in outcome
      ? signedIn(outcome)
      : refused(403, 'email_not_confirmed', 'Email not confirmed: open the link that was sent to it');
  } catch (error) {
    const { reply } = error as { reply?: Reply };
    if (!reply) throw error;
    const { code, message } = reply.body as { code: string; message: string };
    return refused(reply.status, DESKTOP_CODES[code] ?? code, message);
  }
}

const refused = (status: number, error: string, message: string): Reply => ({
  status,
  body: { ok: false, error, message },
});

const signedIn = ({
  access_token,
  refresh_token,
}: {
  access_token: string;
  refresh_token: string;
}): Reply => ({
  status: 200,
  body: { ok: true, access_token, refresh_token },
});

function sentFields(body: string): Record<string, string | undefined> {
  try {
    const fields = Object.entries(JSON.parse(body)).filter(([, value]) => typeof value === 'string');
    return Object.fromEntries(fields) as Record<string, string>;
  } catch {
    return {};
  }
}

async function isDisposable(database: Database, email: string): Promise<boolean> {
  const { rows } = await database.query<{ disposable: boolean }>(
    'select public.email_is_disposable($1) as disposable',
    [email],
  );
  return rows[0]!.disposable;
}

/** Answers `/api/push-football-panels`; the database function decides whether the caller may. */
export async function answerBoardsPush(database: Database, caller: Caller): Promise<Reply> {
  if (caller.role === 'anon') return { status: 401, body: { error: 'Not signed in' } };
  try {
    const { rows } = await asCaller(database, caller, (transaction) =>
      transaction.query<{ pushed: object }>('select public.push_football_panels() as pushed'),
    );
    return { status: 200, body: rows[0]!.pushed };
  } catch (error) {
    const { code, message } = error as { code?: string; message: string };
    if (code === '42501') return { status: 403, body: { error: message } };
    if (code === 'P0001') return { status: 400, body: { error: message } };
    throw error;
  }
}

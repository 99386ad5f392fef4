/*
 * Turns requests under `/auth/v1` into calls of `Accounts`, and their results or refusals into
 * replies. `answerAuth` wraps `answer`: it adds the version header and makes a reply of any thrown
 * error that carries one. `answer` goes through the routes in three stages: the mailed link, which
 * needs no body, then what works without a session, then what needs valid claims. No state is kept
 * here between requests.
 */
import type { Claims } from './accessTokens';
import { authError } from './accountRules';
import type { Accounts, MailType } from './accounts';
import type { Reply, Request } from './http';

// Without it the client takes the answer for one of an older service and drops the error's code.
const VERSION = { 'X-Supabase-Api-Version': '2024-01-01' };

/**
 * The fields stay `unknown` because nothing here checks them; they go to `Accounts` as they were
 * sent.
 */
interface SentAccount {
  email?: unknown;
  password?: unknown;
  data?: unknown;
  refresh_token?: unknown;
}

interface AuthApi {
  accounts: Accounts;
  claimsOf: (request: Request) => Claims | null;
  /** Where a mailed link may lead: the wanted address if it is allowed, else the application's own. */
  returnAddress: (wanted: string | null) => string;
}

/** Answers `/auth/v1/...`. */
export async function answerAuth(api: AuthApi, request: Request): Promise<Reply> {
  try {
    const reply = await answer(api, request);
    // Headers of the reply itself win over the version header.
    return { ...reply, headers: { ...VERSION, ...reply.headers } };
  } catch (error) {
    // An error with a `reply` is a refusal meant for the client, such as those thrown by `answer`.
    // Anything else goes on to the caller.
    const { reply } = error as { reply?: Reply };
    if (!reply) throw error;
    return { ...reply, headers: VERSION };
  }
}

async function answer({ accounts, claimsOf, returnAddress }: AuthApi, request: Request): Promise<Reply> {
  const { query } = request;
  const returnTo = query.get('redirect_to');
  // `POST` with the path `/auth/v1/token` becomes `POST /token`.
  const route = `${request.method} ${request.path.replace('/auth/v1', '')}`;
  if (route === 'GET /verify') {
    return redirectFromMail(accounts, query.get('type'), query.get('token'), returnAddress(returnTo));
  }

  // Runs before the claims are checked, so a broken body gets 400 even without a token. An empty
  // body counts as `{}`, which lets `GET /user` and a bare `POST /logout` through.
  const sent = sentAccount(request.body);
  switch (route) {
    case 'POST /signup':
      return ok(
        signUpAnswer(
          await accounts.signUp({ email: sent.email, password: sent.password, data: sent.data, returnTo }),
        ),
      );
    case 'POST /token':
      // Any other `grant_type`, or none, is taken as signing in with a password.
      return ok(
        await (query.get('grant_type') === 'refresh_token'
          ? accounts.refresh(sent.refresh_token)
          : accounts.signIn({ email: sent.email, password: sent.password })),
      );
    case 'POST /recover':
      // The result is dropped: unless this throws, the answer is the same empty object for every
      // address.
      await accounts.recover(sent.email, returnTo);
      return ok({});
  }

  const claims = claimsOf(request);
  // From here on an unknown route without valid claims gets 401; only callers with claims see the
  // 404.
  if (!claims) throw authError(401, 'no_authorization', 'This endpoint requires a valid Bearer token');
  switch (route) {
    case 'GET /user':
      return ok(await accounts.userOf(claims));
    case 'PUT /user':
      return ok(await accounts.changeUser(claims, sent));
    case 'POST /logout':
      await accounts.signOut(claims, query.get('scope') ?? 'global');
      return { status: 204 };
    default:
      throw authError(404, 'not_found', 'No such endpoint');
  }
}

const ok = (body: unknown): Reply => ({ status: 200, body });

/** The client wants the bare user while there is no session yet. */
const signUpAnswer = (outcome: Awaited<ReturnType<Accounts['signUp']>>) =>
  'access_token' in outcome ? outcome : outcome.user;

function sentAccount(body: string): SentAccount {
  try {
    // `null`, numbers and strings are valid JSON but no account; they fall through to the same 400
    // as a syntax error.
    const sent = JSON.parse(body || '{}');
    if (sent && typeof sent === 'object') return sent;
  } catch {
    // refused below
  }
  throw authError(400, 'bad_json', 'Could not parse request body as JSON');
}

/** The page that opens reads the session, or the reason why there is none, from the fragment. */
async function redirectFromMail(
  accounts: Accounts,
  type: string | null,
  token: string | null,
  address: string,
) {
  // `verify` is asked only for these two types and a non-empty token. Everything else ends like an
  // expired link, as a redirect with an error and not as an error status.
  const session =
    token && (type === 'signup' || type === 'recovery')
      ? await accounts.verify(type as MailType, token)
      : null;
  // There is a session only if `type` was one of the two, so it can't be null in the first branch.
  const fragment: Record<string, string> = session
    ? {
        access_token: session.access_token,
        refresh_token: session.refresh_token,
        expires_in: String(session.expires_in),
        expires_at: String(session.expires_at),
        token_type: session.token_type,
        type: type!,
      }
    : {
        error: 'access_denied',
        error_code: 'otp_expired',
        error_description: 'Email link is invalid or has expired',
      };
  // A browser doesn't send the fragment to the server, so the tokens are left out of the request
  // for the page.
  return { status: 303, headers: { Location: `${address}#${new URLSearchParams(fragment)}` } };
}

import { type Reply, type Request, refusal } from './http';
import type { Project, Tokens } from './webOriginApi';

export interface HostedProject {
  url: string;
  /** The publishable key. */
  key: string;
  /**
   * Lets sign-ins of the desktop application pass without the human check, and has each counted for its own address
   * instead of this server's. Nothing else is asked with it: it goes past all row rules.
   */
  secretKey?: string;
}

interface Question {
  body?: object;
  /** The session of the caller; without one the key asks. */
  token?: string;
  key?: string;
  headers?: Record<string, string>;
  limitMs?: number;
}

/** The desktop application waits for half a minute. */
const ANSWER_LIMIT_MS = 25_000;
/** The boards go to every account. */
const PUSH_LIMIT_MS = 120_000;

/** A hosted project as the web origin asks it: over the same addresses as every client. */
export function hostedProject({ url, key: publishableKey, secretKey }: HostedProject): Project {
  /** Answers the JSON of a success; throws a refusal for everything else. */
  async function ask<Answer>(path: string, question: Question = {}): Promise<Answer> {
    const { body, key = publishableKey, token = key, headers, limitMs = ANSWER_LIMIT_MS } = question;
    const response = await fetch(url + path, {
      method: body ? 'POST' : 'GET',
      headers: {
        apikey: key,
        Authorization: `Bearer ${token}`,
        'Content-Type': 'application/json',
        // Without it the account service tells its errors in an older form.
        'X-Supabase-Api-Version': '2024-01-01',
        ...headers,
      },
      body: body && JSON.stringify(body),
      // Keys must not follow to another address.
      redirect: 'error',
      signal: AbortSignal.timeout(limitMs),
    }).catch((error) => {
      throw unanswered(path, reasonOf(error));
    });
    const answer = await response.json().catch(() => undefined);
    if (response.ok && answer !== undefined) return answer;
    throw response.ok ? unanswered(path, 'no JSON') : refused(path, response.status, answer);
  }

  /** The account service counts attempts by address, and all of them come from this server. */
  function askAccounts<Answer>(path: string, body: object, { headers }: Request): Promise<Answer> {
    // The proxy before this server adds the address that it sees at the end; what stands before it anybody can write.
    const address = String(headers['x-forwarded-for'] ?? '')
      .split(',')
      .at(-1)!
      .trim();
    const forwarded = secretKey && address ? { 'Sb-Forwarded-For': address } : undefined;
    return ask(`/auth/v1/${path}`, { body, key: secretKey, headers: forwarded });
  }

  return {
    signIn: (sent, request) => askAccounts<Tokens>('token?grant_type=password', sent, request),
    signUp: (sent, request) => askAccounts<Tokens | { user: unknown }>('signup', sent, request),
    recover: (email, request) => askAccounts('recover', { email }, request),
    isDisposable: (email) => ask('/rest/v1/rpc/email_is_disposable', { body: { p_email: email } }),

    async activeCaller(request) {
      const token = tokenOf(request);
      if (!token) return { role: 'anon' };
      try {
        const [user, status] = await Promise.all([
          ask<{ id: string }>('/auth/v1/user', { token }),
          // Everybody sees only his own.
          ask<{ suspended: boolean }[]>('/rest/v1/account_status?select=suspended', { token }),
        ]);
        if (status.some(({ suspended }) => suspended)) return { role: 'anon' };
        return { role: 'authenticated', claims: { sub: user.id } };
      } catch (error) {
        const { reply } = error as { reply?: Reply };
        if (reply?.status === 401 || reply?.status === 403) return { role: 'anon' };
        throw error;
      }
    },

    async pushFootballBoards(request) {
      const token = tokenOf(request);
      if (!token) return { status: 401, body: { error: 'Not signed in' } };
      const question = { body: {}, token, limitMs: PUSH_LIMIT_MS };
      return { status: 200, body: await ask('/rest/v1/rpc/push_football_panels', question) };
    },
  };
}

const tokenOf = ({ headers }: Request) => /^Bearer (.+)$/i.exec(headers.authorization ?? '')?.[1];

/** What an operator has to mend in the project, or in what this server knows of it. */
export async function problemsOf({ url, key, secretKey }: HostedProject): Promise<string[]> {
  const keys = { ZV_BACKEND_KEY: key, ...(secretKey && { ZV_BACKEND_SECRET_KEY: secretKey }) };
  const problems = await Promise.all(
    Object.entries(keys).map(async ([name, apikey]) => {
      try {
        const { status } = await fetch(`${url}/rest/v1/app_config?select=key&limit=1`, {
          headers: { apikey, Authorization: `Bearer ${apikey}` },
          redirect: 'error',
          signal: AbortSignal.timeout(ANSWER_LIMIT_MS),
        });
        if (status === 401) return `${url} refuses ${name}`;
        if (status === 404) return `${url} lacks the schema of supabase/migrations`;
        return status < 400 ? [] : `${url} answers HTTP ${status}`;
      } catch (error) {
        return `${url} gives no answer: ${reasonOf(error)}`;
      }
    }),
  );
  return [...new Set(problems.flat())];
}

/** "fetch failed" alone helps nobody. */
function reasonOf(error: unknown): string {
  const { cause, message } = error as Error & { cause?: { code?: string; message?: string } };
  return cause?.code ?? cause?.message ?? message;
}

/** Some callers read `message`, others `error`. */
const failure = (status: number, code: string, message: string) =>
  refusal({ status, body: { code, message, error: message } });

const tell = (path: string, reason: string) =>
  console.warn(`[web origin] the project at ${path.split('?')[0]}: ${reason}`);

function unanswered(path: string, reason: string) {
  tell(path, reason);
  return failure(502, 'network', 'Network: the backend gave no answer');
}

/** What the caller did wrong is passed on. What the operator has to mend goes to the log, too. */
function refused(path: string, status: number, answer: unknown) {
  const { code, error_code, message, msg } = Object(answer) as Record<string, unknown>;
  const reason = String(message ?? msg ?? `HTTP ${status}`);
  const name = String(error_code ?? code ?? '');
  const isKeyRefused = status === 401 && /api key/i.test(reason);
  const isCheckMissing = /captcha/i.test(name + reason);
  if (isKeyRefused || isCheckMissing) {
    tell(path, isKeyRefused ? reason : `${reason}. The human check is on: ZV_BACKEND_SECRET_KEY is needed`);
    return failure(500, 'supabase_not_configured', 'The server is not configured');
  }
  if (status >= 500 || status === 404) tell(path, reason);
  return failure(status, name, reason);
}

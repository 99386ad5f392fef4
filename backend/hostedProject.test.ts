/*
 * Sends requests through a running web origin and checks what becomes of the answers of the
 * project behind it. For sign-ins and `problemsOf` that project is a small HTTP server that notes
 * requests in `asked` and replies with whatever `reply` holds, so a test sets `reply` before it
 * sends anything. The last test puts the test backend in its place and checks how tokens, roles
 * and suspension decide the status.
 */
import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { problemsOf } from './hostedProject';
import { startWebOrigin } from './startWebOrigin';
import { startTestBackend, type TestBackend } from './testBackend';
import { modelReplies, startTestLanguageModel } from './testLanguageModel';

const KEYS = { key: 'publishable', secretKey: 'secret-of-the-operator' };
const DESKTOP_KEY = 'shared-with-desktops';
const account = { email: 'a@example.org', password: 'Own-words-1' };

/** Stands in for a hosted project that answers as it is told. */
let reply: { status: number; body: string };
let asked: { url?: string; headers: IncomingHttpHeaders }[] = [];
const project = createServer(({ url, headers }, response) => {
  asked.push({ url, headers });
  response.writeHead(reply.status).end(reply.body);
});
let projectUrl: string;

// Port 0 lets the system pick a free port, so `projectUrl` is known only now. The tables of
// `test.each` are built earlier and can't hold it; the test bodies read it.
beforeAll(async () => {
  await new Promise<void>((done) => project.listen(0, '127.0.0.1', done));
  projectUrl = `http://127.0.0.1:${(project.address() as AddressInfo).port}`;
});
afterAll(() => void project.close());
// `reply` stays from the test before; `asked` is emptied so that `asked[0]` is the first request
// of the running test.
beforeEach(() => {
  asked = [];
});

async function signIn(url: string, headers = {}) {
  const origin = await startWebOrigin({
    port: 0,
    project: { url, ...KEYS },
    desktopKey: DESKTOP_KEY,
    uiDir: '',
  });
  try {
    const answer = await fetch(`${origin.url}/api/desktop-auth`, {
      method: 'POST',
      headers: { 'X-Brellik-Desktop-Key': DESKTOP_KEY, ...headers },
      body: JSON.stringify(account),
    });
    return { status: answer.status, ...(await answer.json()) };
  } finally {
    await origin.close();
  }
}

const says = (status: number, body: object | string) => ({ status, body: JSON.stringify(body) });

// Rows hold the project's answer, the expected status and error, and whether a log line is due. In
// the second, `error_code` wins over the numeric `code`. A 401 that names the API key and a 400
// that names captcha both become 500, since the operator has to mend them; a 200 that isn't JSON
// becomes 502.
test.each([
  [
    'a wrong password',
    says(400, { code: 'invalid_credentials', message: 'Invalid login credentials' }),
    [400, 'invalid_credentials'],
    false,
  ],
  [
    'too many at once, in the older form',
    says(429, { code: 429, error_code: 'over_request_rate_limit', msg: 'Request rate limit reached' }),
    [429, 'rate_limit'],
    false,
  ],
  ['a wrong key', says(401, { message: 'Invalid API key' }), [500, 'supabase_not_configured'], true],
  [
    'a human check without the secret key',
    says(400, { code: 'captcha_failed', message: 'captcha protection: request disallowed' }),
    [500, 'supabase_not_configured'],
    true,
  ],
  ['a page of some proxy', { status: 200, body: '<html>' }, [502, 'network'], true],
  ['nobody there', null, [502, 'network'], true],
])(
  '%s: the desktop hears what it can tell, and the log has no secret',
  async (_name, said, expected, logged) => {
    const log = vi.spyOn(console, 'warn').mockImplementation(() => {});
    if (said) reply = said;
    // For null, fetch fails at this address, and `ask` turns the failure into the 502.
    const answer = await signIn(said ? projectUrl : 'http://127.0.0.1:9');
    expect(answer).toMatchObject({ ok: false, status: expected[0], error: expected[1] });
    expect(log.mock.calls.length > 0).toBe(logged);
    const told = JSON.stringify([answer, log.mock.calls]);
    for (const secret of [KEYS.secretKey, DESKTOP_KEY, account.password]) expect(told).not.toContain(secret);
  },
);

test('attempts are counted for the address that the proxy saw, not for one that the caller invents', async () => {
  reply = says(200, { access_token: 'a', refresh_token: 'r' });
  expect(await signIn(projectUrl, { 'X-Forwarded-For': '1.1.1.1, 203.0.113.7' })).toMatchObject({ ok: true });
  // The last entry of the list is forwarded, and only because a secret key is set; that key also
  // replaces the publishable one in `apikey`.
  expect(asked[0]?.headers).toMatchObject({ apikey: KEYS.secretKey, 'sb-forwarded-for': '203.0.113.7' });
});

// Both keys are tried. A 401 gives one problem for each, as the variable's name is part of the
// text; a 404 gives the same text twice, which the set in `problemsOf` merges into one.
test.each([
  [says(401, { message: 'Invalid API key' }), [/ZV_BACKEND_KEY$/, /ZV_BACKEND_SECRET_KEY$/]],
  [says(404, { code: 'PGRST205', message: 'Could not find the table' }), [/supabase\/migrations/]],
  [says(200, []), []],
])('a start tells what the project lacks', async (said, expected) => {
  reply = said;
  const problems = await problemsOf({ url: projectUrl, ...KEYS });
  expect(problems).toEqual(expected.map((words) => expect.stringMatching(words)));
});

test('analyses and boards are for the accounts of the project', async () => {
  const provider = await startTestLanguageModel(() => modelReplies.fenced({ executiveSummary: 'Press' }));
  const backend: TestBackend = await startTestBackend();
  const origin = await startWebOrigin({
    port: 0,
    project: { url: backend.url, key: backend.anonKey },
    desktopKey: DESKTOP_KEY,
    uiDir: '',
    languageModel: { key: 'k', name: 'm', url: provider.url },
  });
  try {
    const admin = await backend.signUp('admin');
    const user = await backend.signUp('user');
    const post = async (path: string, token?: string) => {
      const answer = await fetch(`${origin.url}/api/${path}`, {
        method: 'POST',
        // From the window of a desktop application.
        headers: { Origin: 'http://127.0.0.1:23456', ...(token && { Authorization: `Bearer ${token}` }) },
        body: JSON.stringify({ facts: {}, systemPrompt: '' }),
      });
      // The header is set before the request is handled, so refusals carry it too.
      expect(answer.headers.get('access-control-allow-origin')).toBe('http://127.0.0.1:23456');
      return answer.status;
    };
    // There are none yet.
    expect(await post('push-football-panels', admin.accessToken)).toBe(400);
    expect(await post('push-football-panels', user.accessToken)).toBe(403);
    expect(await post('push-football-panels')).toBe(401);
    expect(await post('ai-analysis', user.accessToken)).toBe(200);
    expect(await post('ai-analysis', 'forged')).toBe(401);
    // The token stays the same, but `activeCaller` reads the suspension anew with each request, so
    // what got 200 above now counts as `anon`.
    await backend.database.query('insert into account_status values ($1, true)', [user.userId]);
    expect(await post('ai-analysis', user.accessToken)).toBe(401);
  } finally {
    await origin.close();
    await backend.close();
    await provider.close();
  }
}, 60_000);

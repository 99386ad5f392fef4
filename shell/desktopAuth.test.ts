/*
 * Runs the sign-in handler against a stubbed `fetch` and checks what is sent, how answers turn
 * into failures, and when nothing is sent at all. The stub is global, so it is taken back after
 * each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { DesktopAuthRequest } from '../bridge/channels';
import { desktopAuthHandlers } from './desktopAuth';

afterEach(() => vi.unstubAllGlobals());

/**
 * The slash at the end is deliberate: the handler keeps only the origin, so the address below has
 * no double slash.
 */
const settings = { webOrigin: 'https://app.example.org/', gateKey: 'gate-key' };

/**
 * The cast lets a test leave fields out. Each call gets a new Response, since a body can be read
 * only once.
 */
function signIn(payload: Partial<DesktopAuthRequest>, answer: unknown = { ok: true }, status = 200) {
  const asked = vi.fn(async (_: string, __: RequestInit) => new Response(JSON.stringify(answer), { status }));
  vi.stubGlobal('fetch', asked);
  const result = desktopAuthHandlers(settings)['auth:desktop'](payload as DesktopAuthRequest);
  return { asked, result: Promise.resolve(result) };
}

// The address is trimmed and put in lower case, the password kept with its spaces. Fields that
// were not given are missing from the JSON.
test.each([
  {
    payload: { email: ' Coach@Example.ORG ', password: ' secret ' },
    body: { mode: 'login', email: 'coach@example.org', password: ' secret ' },
  },
  { payload: { mode: 'forgot', email: 'a@b.c' }, body: { mode: 'forgot', email: 'a@b.c' } },
])('sends $body', async ({ payload, body }) => {
  const { asked, result } = signIn(payload, { ok: true, access_token: 't' });
  expect(await result).toEqual({ ok: true, access_token: 't' });
  const [address, request] = asked.mock.lastCall ?? [];
  expect(address).toBe('https://app.example.org/api/desktop-auth');
  expect(request?.headers).toMatchObject({ 'X-Brellik-Desktop-Key': 'gate-key', 'X-Client': 'zvp-desktop' });
  expect(JSON.parse(String(request?.body))).toEqual(body);
});

// A token with status 200 is still a failure without `ok: true`.
test.each([
  {
    answer: { ok: false, error: 'invalid_credentials', message: 'Wrong password' },
    status: 401,
    failure: { code: 'invalid_credentials', message: 'Wrong password', status: 401 },
  },
  {
    answer: { access_token: 't' },
    status: 200,
    failure: { code: 'auth_failed', message: 'auth_failed', status: 200 },
  },
  { answer: null, status: 502, failure: { code: 'auth_failed', status: 502 } },
])('the answer $answer with $status fails as $failure.code', async ({ answer, status, failure }) => {
  await expect(signIn({ email: 'a@b.c' }, answer, status).result).rejects.toMatchObject(failure);
});

test('an empty address is refused without a request', async () => {
  const { asked, result } = signIn({ email: '  ' });
  await expect(result).rejects.toMatchObject({ code: 'invalid_email' });
  expect(asked).not.toHaveBeenCalled();
});

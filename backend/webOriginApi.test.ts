/*
 * Tests the web origin over real connections in two forms: served by the backend itself, and
 * started on its own with that same backend as its hosted project. One temporary folder with a
 * tiny built UI, one backend and one web origin serve all tests, so accounts, mails and files left
 * by one test are there for the next. Desktop sign-in and the page are checked on both forms, the
 * other tests use one of them or call the file function directly.
 */
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { gunzipSync } from 'node:zlib';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { startWebOrigin } from './startWebOrigin';
import { PASSWORD, startTestBackend, type TestBackend } from './testBackend';
import { answerUiFile } from './uiFiles';

const folder = mkdtempSync(path.join(tmpdir(), 'zv-ui-'));
const uiDir = path.join(folder, 'dist');
let backend: TestBackend;
/** The same backend as a hosted project, with its web application elsewhere. */
let webOrigin: Awaited<ReturnType<typeof startWebOrigin>>;

beforeAll(async () => {
  mkdirSync(path.join(uiDir, 'assets'), { recursive: true });
  // Lies beside the served folder, where an address that climbs one level up would find it.
  writeFileSync(path.join(folder, 'secret.txt'), 'secret');
  writeFileSync(path.join(uiDir, 'index.html'), '<html><head></head></html>');
  writeFileSync(path.join(uiDir, 'app-manifest.json'), '{"app":"zorvane-pro"}');
  writeFileSync(path.join(uiDir, 'assets/a b.js'), 'code');
  backend = await startTestBackend({
    uiDir,
    ownerEmail: 'owner@example.org',
    support: { supportEmail: 'help@example.org' },
  });
  await backend.signUp('taken');
  webOrigin = await startWebOrigin({
    port: 0,
    project: { url: backend.url, key: backend.anonKey },
    desktopKey: backend.desktopKey,
    uiDir,
    pageSettings: { supportEmail: 'help@example.org' },
  });
}, 60_000);
afterAll(async () => {
  // Either may be unset if the setup failed halfway; the folder has to go even then.
  await webOrigin?.close();
  await backend?.close();
  rmSync(folder, { recursive: true, force: true });
});

/**
 * The addresses are functions because this table is built while tests are collected, before
 * `beforeAll` has started the servers.
 */
const origins = [
  { name: 'beside its backend', url: () => backend.url },
  { name: 'of a hosted project', url: () => webOrigin.url },
];

describe.each(origins)('the web origin $name', ({ name, url }) => {
  // The status and the fields of the JSON answer come back as one object, so one match can check
  // both. The default key is read at each call, when the backend runs.
  async function desktopSignIn(body: object, key = backend.desktopKey) {
    const headers = { 'Content-Type': 'application/json', 'X-Brellik-Desktop-Key': key };
    const answer = await fetch(`${url()}/api/desktop-auth`, {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    });
    return { status: answer.status, ...(await answer.json()) };
  }

  test('desktop sign-up and sign-in give tokens that the client takes', async () => {
    // Both forms share one backend, so each needs an address of its own: the lengths of their
    // names make it desk18 and desk19.
    const account = { email: `desk${name.length}@example.org`, password: PASSWORD };
    const signedUp = await desktopSignIn({ mode: 'signup', ...account, displayName: 'Desk' });
    expect(signedUp).toMatchObject({ status: 200, ok: true });
    const signedIn = await desktopSignIn(account);
    const client = backend.client();
    // Takes the answer as it is, so the tokens must lie at its top level under the names that the
    // client reads. The sign-in before it sent no mode, which has to mean a login.
    const { data } = await client.auth.setSession(signedIn);
    expect(data.user).toMatchObject({ email: account.email, user_metadata: { display_name: 'Desk' } });
    expect(await desktopSignIn({ mode: 'forgot', email: account.email })).toEqual({ status: 200, ok: true });
    expect(backend.mails.at(-1)?.to).toBe(account.email);
  });

  // The first two cases need the account made in `beforeAll`. The capitals in the throw-away
  // domain show that case does not matter. No case creates an account, so the same addresses serve
  // for both forms.
  test.each([
    ['a wrong password', { email: 'taken@example.org', password: 'x' }, 'invalid_credentials'],
    [
      'a taken address',
      { mode: 'signup', email: 'taken@example.org', password: PASSWORD },
      'user_already_exists',
    ],
    ['a weak password', { mode: 'signup', email: 'new@example.org', password: 'weak' }, 'weak_password'],
    [
      'a throw-away address',
      { mode: 'signup', email: 'x@MAILINATOR.com', password: PASSWORD },
      'disposable_email',
    ],
    ['no address', { mode: 'login', email: 'x', password: PASSWORD }, 'invalid_email'],
    ['no password', { mode: 'login', email: 'x@example.org' }, 'password_required'],
  ])('desktop sign-in refuses %s', async (_name, body, error) => {
    const answer = await desktopSignIn(body);
    expect(answer).toMatchObject({ ok: false, error, message: expect.any(String) });
    expect(answer.status).toBeGreaterThanOrEqual(400);
  });

  test('desktop sign-in is for the application that holds the key', async () => {
    // Address and password are right here, so only the key can be the reason for the refusal.
    const answer = await desktopSignIn({ email: 'taken@example.org', password: PASSWORD }, 'guessed');
    expect(answer).toMatchObject({ status: 403, error: 'desktop_only' });
  });
});

// Encoded slashes keep `fetch` from resolving the dots before it sends the address. The backslash
// case decodes to `/..\app-manifest.json`, turns into `/../app-manifest.json` and normalizes to
// `/app-manifest.json`, which lies inside the folder. A missing file with an extension is a 404,
// not the page, and index.html asked for by name comes without settings.
test.each([
  ['/app-manifest.json?t=1', 200, '{"app":"zorvane-pro"}'],
  ['/assets/a%20b.js', 200, 'code'],
  ['/index.html', 200, '<html><head></head></html>'],
  ['/assets/missing.js', 404, undefined],
  ['/..%2fsecret.txt', 404, undefined],
  ['/%2e%2e%2fsecret.txt', 404, undefined],
  // Windows takes it for a slash: it must not lead out of the folder there.
  ['/..%5Capp-manifest.json', 200, '{"app":"zorvane-pro"}'],
  ['/api/nothing', 404, undefined],
])('file %s', async (address, status, content) => {
  const answer = await fetch(backend.url + address);
  expect(answer.status).toBe(status);
  if (content) expect(await answer.text()).toBe(content);
});

test.each(['/terms?view=1', '//', '//example.org/x'])(
  '%s is the page, which knows its backend and whom to ask for help',
  async (address) => {
    for (const { url } of origins) {
      // Joined as text: resolved as a relative URL, `//example.org/x` would lead to another host.
      const answer = await fetch(url() + address);
      expect(answer.headers.get('content-type')).toContain('text/html');
      const page = await answer.text();
      expect(page).toContain(`"backendUrl":"${backend.url}"`);
      expect(page).toContain('"supportEmail":"help@example.org"');
      // The backend was given the owner's address in `beforeAll`, but anybody can read the page.
      expect(page).not.toContain('owner@');
    }
  },
);

test('a browser fetches each code file once, packed, and the page only when it has changed', async () => {
  // `fetch` asks for gzip by itself and unpacks the body, yet leaves the header to be checked.
  const script = await fetch(`${backend.url}/assets/a%20b.js`);
  expect(Object.fromEntries(script.headers)).toMatchObject({
    'cache-control': 'public, max-age=31536000, immutable',
    'content-encoding': 'gzip',
  });
  const page = await fetch(backend.url);
  expect(page.headers.get('cache-control')).toBe('no-cache');
  // The page may be kept but must be asked for again each time; with an unchanged mark the answer
  // is an empty 304.
  const again = await fetch(backend.url, { headers: { 'If-None-Match': page.headers.get('etag')! } });
  expect([again.status, await again.text()]).toEqual([304, '']);
});

test('requests share one packed copy of a file, also when they come together, until it changes', async () => {
  const asked = { path: '/large.wasm', headers: { 'accept-encoding': 'gzip' } };
  const ask = async () => (await answerUiFile(uiDir, asked, {})).body as Buffer;
  for (const content of ['first', 'the second']) {
    writeFileSync(path.join(uiDir, 'large.wasm'), content);
    // A set compares buffers by identity, so 40 requests at once and one later leave a single
    // entry only if all got the very same buffer. The two contents differ in length, so the change
    // is noticed even if both writes get the same time.
    const copies = new Set([...(await Promise.all(Array.from({ length: 40 }, ask))), await ask()]);
    expect([...copies].map((copy) => String(gunzipSync(copy)))).toEqual([content]);
  }
});

// The columns are method, announced length, bytes really sent, status and connection. In the first
// row 1,048,577 of 2,000,000 bytes arrive, and the refusal must not wait for the rest. Bytes left
// unread on an open connection would be taken for the start of the next request, so it has to
// close; with nothing left over it can stay.
test.each([
  ['POST', 2_000_000, 1024 * 1024 + 1, 413, 'close'],
  ['OPTIONS', 10, 0, 204, 'close'],
  ['OPTIONS', 0, 0, 204, 'keep-alive'],
  ['POST', 10, 10, 404, 'keep-alive'],
])(
  'a connection ends where a body is left unread: %s of %i bytes',
  async (method, length, sent, status, connection) => {
    // A raw socket, because the test has to announce more bytes than it sends.
    const socket = connect(Number(new URL(webOrigin.url).port), '127.0.0.1');
    socket.write(
      `${method} / HTTP/1.1\r\nHost: a.example\r\nContent-Length: ${length}\r\n\r\n${'x'.repeat(sent)}`,
    );
    const answer = String(await once(socket, 'data'));
    expect(answer).toContain(`HTTP/1.1 ${status}`);
    expect(answer).toContain(`Connection: ${connection}`);
    // The header alone is only a promise: this waits until the server really ends the connection,
    // and runs into the time limit if it does not.
    if (connection === 'close') await once(socket, 'close');
    socket.destroy();
  },
);

test('pages of other sites get nowhere', async () => {
  const preflight = async (origin: string) => {
    const headers = { Origin: origin, 'Access-Control-Request-Method': 'POST' };
    const answer = await fetch(`${backend.url}/rest/v1/projects`, { method: 'OPTIONS', headers });
    return answer.headers.get('access-control-allow-origin');
  };
  // Another port of this machine is allowed and echoed back. A foreign origin gets no header, so a
  // browser does not let its page go on.
  expect(await preflight('http://127.0.0.1:4444')).toBe('http://127.0.0.1:4444');
  expect(await preflight('https://elsewhere.example')).toBeNull();
  // Sent without a key, hence 401.
  expect((await fetch(`${backend.url}/rest/v1/app_config`)).status).toBe(401);

  // A name of theirs that points at this machine. fetch would not send a foreign Host.
  const status = await new Promise((resolve, reject) => {
    // The key is valid this time, so the 403 can only come from the foreign host name.
    const headers = { Host: 'elsewhere.example', apikey: backend.anonKey };
    request(`${backend.url}/rest/v1/app_config`, { headers }, (answer) => resolve(answer.resume().statusCode))
      .on('error', reject)
      .end();
  });
  expect(status).toBe(403);
});

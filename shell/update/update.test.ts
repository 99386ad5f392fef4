/*
 * Runs the update handlers from end to end, with a local HTTP server as the source of releases and
 * real folders in a temporary directory. `setUp` gives each test its own server, folders and
 * handlers, so no state passes between tests. A test offers a release, checks or applies it, and
 * then looks at the requests made, the folders left and the interface that would run. What is on
 * screen is tracked apart from what is active, since the two differ until a reload.
 */
import { createHash, generateKeyPairSync, sign } from 'node:crypto';
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import type { UpdateProgress } from '../../bridge/channels';
import { NEEDED_SHELL_API } from '../../scripts/appManifest.mjs';
import { currentInfo, resolveActiveDist, SHELL_API } from './activeUi';
import { updateHandlers } from './updateHandlers';

type Files = Record<string, string>;

/**
 * The texts are 4, 6 and 4 bytes long; the byte counts expected below are sums of such lengths.
 */
const PAGE = { 'index.html': 'page', 'assets/app.js': 'script', 'logo.png': 'logo' };
const sha256 = (text: string) => createHash('sha256').update(text).digest('hex');

/**
 * The build is also the day of `builtAt`, so a higher digit means a newer release. It must be a
 * single digit from 1 to 9 to give a valid date. `more` comes last and can override any field.
 * Sizes are string lengths, which equal bytes only while the contents are ASCII.
 */
const manifestOf = (build: string, files: Files, more = {}) => ({
  app: 'zorvane-pro',
  version: `1.0.${build}`,
  build,
  builtAt: `2026-12-0${build}T00:00:00Z`,
  shellApi: 3,
  files: Object.fromEntries(
    Object.entries(files).map(([name, text]) => [name, { size: text.length, sha256: sha256(text) }]),
  ),
  ...more,
});

/**
 * Each write waits for the one before it to be flushed, so the test's own memory does not fill. It
 * stops once the client has dropped the connection.
 */
function sendWithoutEnd(response: ServerResponse) {
  const send = () => response.destroyed || response.write(Buffer.alloc(1_000_000), send);
  send();
}

/** An installed interface of build 2, and a server that offers what `offer` says. */
async function setUp({ updateKey }: { updateKey?: string } = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'zv-update-'));
  const folders = { installed: join(folder, 'dist'), bundles: join(folder, 'ui-bundles') };
  for (const [name, text] of Object.entries({
    ...PAGE,
    'app-manifest.json': JSON.stringify(manifestOf('2', PAGE)),
  })) {
    mkdirSync(dirname(join(folders.installed, name)), { recursive: true });
    writeFileSync(join(folders.installed, name), text);
  }

  let served: Files = {};
  const asked: string[] = [];
  const server = createServer((request, response) => {
    // Decoded and without its leading slash or query, the path matches the keys of `served`, also
    // for names with spaces or Arabic letters.
    const path = decodeURIComponent(request.url!.slice(1).split('?')[0]!);
    asked.push(path);
    const text = served[path];
    // The text of an offered file also steers the answer: one that begins with "http" becomes a
    // redirect to that address.
    if (text?.startsWith('http')) response.writeHead(302, { Location: text }).end();
    else if (text === 'error without end') sendWithoutEnd(response.writeHead(500));
    else response.writeHead(text === undefined ? 404 : 200).end(text);
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  // Registered inside the set-up, so it runs after a failed test too. Connections are closed by
  // force because an answer without end would keep its own open.
  onTestFinished(() => {
    server.close();
    server.closeAllConnections();
    rmSync(folder, { recursive: true, force: true });
  });

  // Plays the part of the UI server's folder: it changes through `serve` alone, so applying an
  // update by itself leaves it as it is.
  let running = folders.installed;
  const uiServer = {
    folder: () => running,
    serve: (dir: string) => {
      running = dir;
    },
  };
  const progress: UpdateProgress[] = [];
  const handlers = updateHandlers({
    folders,
    server: { origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, updateKey },
    shellVersion: '0.1.0',
    uiServer,
    mainWindow: () => ({ reload: async () => {} }),
    onProgress: (step) => progress.push(step),
  });
  return {
    folders,
    asked,
    progress,
    offer(files: Files, manifest: object | string, signature?: string) {
      // A string is sent exactly as given. Signed releases need this, as the signature covers the
      // bytes and not the parsed content.
      const text = typeof manifest === 'string' ? manifest : JSON.stringify(manifest);
      // Replaces the whole earlier offer, including its signature; files of a former release then
      // answer 404.
      served = { ...files, 'app-manifest.json': text };
      if (signature !== undefined) served['app-manifest.json.sig'] = signature;
      return text;
    },
    check: async () => handlers['app:checkUpdate'](),
    apply: async () => handlers['app:applyUpdate'](),
    reload: async () => handlers['app:reloadUi'](),
    info: () => currentInfo(running, folders, '0.1.0'),
    active: () => resolveActiveDist(folders),
    bundles: () => (existsSync(folders.bundles) ? readdirSync(folders.bundles).sort() : []),
  };
}

test('only what changed is fetched, and the new interface runs after a reload', async () => {
  const { offer, check, apply, asked, progress, active, folders, info, reload } = await setUp();
  // "new script" and "more" are 10 + 4 = 14 bytes to fetch; the unchanged page and logo add 4 + 4,
  // which makes the total of 22.
  const files = { ...PAGE, 'assets/app.js': 'new script', 'assets/شعار 1.js': 'more' };
  offer(files, manifestOf('3', files));
  expect(await check()).toMatchObject({
    available: true,
    shellOk: true,
    currentVersion: '1.0.2',
    remoteVersion: '1.0.3',
    changedFiles: 2,
    downloadBytes: 14,
  });
  // Drops the request made by the check, so that the list below holds those of the update alone.
  asked.length = 0;
  // The second call joins the first.
  const [result, same] = await Promise.all([apply(), apply()]);
  expect(result).toEqual({
    ok: true,
    version: '1.0.3',
    build: '3',
    downloaded: 2,
    reused: 2,
    totalBytes: 22,
  });
  expect(same).toBe(result);
  // Each path appears once although `apply` was called twice, and the two reused files do not
  // appear at all.
  expect(asked.sort()).toEqual(['app-manifest.json', 'assets/app.js', 'assets/شعار 1.js']);
  expect(progress.at(-1)).toMatchObject({ doneBytes: 22, totalBytes: 22, downloaded: 2, reused: 2 });
  expect(readFileSync(join(active(), 'assets/app.js'), 'utf8')).toBe('new script');

  expect(info()).toMatchObject({ uiVersion: '1.0.2', uiSource: 'installed' });
  expect(await reload()).toBe(true);
  expect(info()).toMatchObject({ uiVersion: '1.0.3', uiBuild: '3', uiSource: 'downloaded' });
  expect(await check()).toMatchObject({ available: false, changedFiles: 0 });

  // A newer installation wins over the older download.
  writeFileSync(join(folders.installed, 'app-manifest.json'), JSON.stringify(manifestOf('4', PAGE)));
  // The installed manifest is now dated the 4th and the download the 3rd, so `isOlder` rules the
  // download out although its files are whole.
  expect(active()).toBe(folders.installed);
});

test('the replaced interface stays for one more update, and the one on screen as long as it is there', async () => {
  const { offer, apply, reload, bundles } = await setUp();
  const update = async (build: string) => {
    offer(PAGE, manifestOf(build, PAGE));
    expect(await apply()).toMatchObject({ ok: true });
  };
  await update('3');
  await reload();
  await update('4');
  // ui-3 was both the source of this update and the one on screen.
  expect(bundles()).toEqual(['active.json', 'ui-3', 'ui-4']);
  await update('5');
  // The page was not reloaded after build 4: ui-3 is kept as the one on screen, ui-4 as the source
  // and ui-5 as the new one.
  expect(bundles()).toEqual(['active.json', 'ui-3', 'ui-4', 'ui-5']);
  await reload();
  await update('6');
  // After the reload ui-5 is both source and on screen, so nothing protects ui-3 and ui-4 any
  // longer.
  expect(bundles()).toEqual(['active.json', 'ui-5', 'ui-6']);
});

const { 'index.html': _, ...pageless } = PAGE;
// Some paths look harmless until they are normalized: "a/../../x" becomes "../x", and
// "assets/../app-manifest.json" becomes the name of the manifest itself.
test.each([
  { name: 'a page in place of a manifest', manifest: '<html>', error: 'Invalid update manifest' },
  {
    name: 'another application',
    manifest: manifestOf('3', PAGE, { app: 'x' }),
    error: 'Invalid update manifest',
  },
  {
    name: 'a build that is a path',
    manifest: manifestOf('3', PAGE, { build: '../3' }),
    error: 'Invalid update manifest',
  },
  { name: 'no page among the files', manifest: manifestOf('3', pageless), error: 'Invalid update manifest' },
  { name: 'a newer shell', manifest: manifestOf('3', PAGE, { shellApi: 4 }), error: 'SHELL_TOO_OLD' },
  ...['../x', 'a/../../x', '..\\x', '/x', 'C:x', 'a\0b', 'assets/../app-manifest.json'].map((path) => ({
    name: `the path ${JSON.stringify(path)}`,
    manifest: manifestOf('3', { ...PAGE, [path]: 'x' }),
    error: `Unsafe path in manifest: ${path}`,
  })),
])('refused before a file is fetched: $name', async ({ manifest, error }) => {
  const { offer, apply, asked, bundles } = await setUp();
  offer(PAGE, manifest);
  expect(await apply()).toMatchObject({ ok: false, error });
  expect(asked).toEqual(['app-manifest.json']);
  // Not even a staging folder is left, since the refusal comes before the first folder is made.
  expect(bundles()).toEqual([]);
});

test('a build older than the installed one is no update', async () => {
  const { offer, check } = await setUp();
  offer(PAGE, manifestOf('1', PAGE));
  // The build differs from the installed one, so it is the earlier date that makes it unavailable.
  expect(await check()).toMatchObject({ available: false, remoteBuild: '1' });
});

test('wrong bytes end the update, and the next try succeeds', async () => {
  const { offer, apply, active, folders, bundles } = await setUp();
  const files = { ...PAGE, 'assets/app.js': 'new script' };
  // "bad script" is as long as "new script", so the size agrees and only the checksum can tell
  // them apart.
  offer({ ...files, 'assets/app.js': 'bad script' }, manifestOf('3', files));
  const begin = performance.now();
  expect(await apply()).toMatchObject({ ok: false, error: 'assets/app.js: checksum mismatch' });
  // The local server answers at once; a failure this late shows that the download was not given up
  // at the first mismatch.
  expect(performance.now() - begin).toBeGreaterThan(3500);
  expect(bundles()).toEqual([]);
  expect(active()).toBe(folders.installed);
  offer(files, manifestOf('3', files));
  expect(await apply()).toMatchObject({ ok: true });
});

test('an answer without end is refused before it fills the memory', async () => {
  const { offer, check, apply } = await setUp();
  // Trailing spaces leave the JSON valid, so the size is the one reason to refuse it.
  offer(PAGE, `${JSON.stringify(manifestOf('3', PAGE))}${' '.repeat(5_000_000)}`);
  await expect(check()).rejects.toThrow('too large');
  // The manifest lists 3 bytes for the logo, while the server sends 23.
  offer({ ...PAGE, 'logo.png': 'a picture of many bytes' }, manifestOf('3', { ...PAGE, 'logo.png': 'new' }));
  expect(await apply()).toMatchObject({ ok: false, error: expect.stringContaining('too large') });
  // The manifest request itself gets the endless 500 here; the check has to fail on the status
  // without waiting for the body to end.
  offer({}, 'error without end');
  await expect(check()).rejects.toThrow('Update server responded 500');
});

test('a redirect to another kind of address, and an unencrypted server, are not followed', async () => {
  const { offer, check } = await setUp();
  offer({}, 'http://example.com/app-manifest.json');
  await expect(check()).rejects.toThrow('Only https addresses are allowed');
  // This address does use https, so the refusal has to come from the rule for redirects.
  offer({}, 'https://127.0.0.1:1/app-manifest.json');
  await expect(check()).rejects.toThrow('Redirect refused');
});

test('a downloaded interface runs only while it is whole', async () => {
  const { offer, apply, active, folders } = await setUp();
  offer(PAGE, manifestOf('3', PAGE));
  await apply();
  const script = join(active(), 'assets/app.js');
  // The first leaves 3 of the 6 listed bytes, and the second makes `statSync` throw. Other content
  // of the same length would pass, as only sizes are compared at this point.
  for (const spoil of [() => writeFileSync(script, 'scr'), () => rmSync(script)]) {
    // Restoring the file makes the bundle eligible again without a new update: completeness is
    // judged afresh at each call.
    writeFileSync(script, PAGE['assets/app.js']);
    expect(active()).not.toBe(folders.installed);
    spoil();
    expect(active()).toBe(folders.installed);
  }
});

test('with a key set, only a release signed with it is taken', async () => {
  const own = generateKeyPairSync('ed25519');
  const foreign = generateKeyPairSync('ed25519');
  // The bare base64 of the DER form, which is what a PEM file holds between its first and last
  // line.
  const updateKey = own.publicKey.export({ format: 'der', type: 'spki' }).toString('base64');
  const { offer, check, apply, asked } = await setUp({ updateKey });
  // Indented on purpose: parsing and serializing the manifest again would give other bytes, and
  // the signature would no longer match.
  const text = JSON.stringify(manifestOf('3', PAGE), null, 1);
  const signature = (key = own) => sign(null, Buffer.from(text), key.privateKey).toString('base64');

  offer(PAGE, text, signature());
  expect(await check()).toMatchObject({ available: true });
  // In turn: a text changed after signing, a signature by another key, an empty one, and no
  // signature file at all.
  for (const [manifest, sent] of [
    [text.replace('1.0.3', '1.0.4'), signature()],
    [text, signature(foreign)],
    [text, ''],
    [text, undefined],
  ] as const) {
    offer(PAGE, manifest, sent);
    asked.length = 0;
    await expect(check()).rejects.toThrow('Invalid update manifest');
    expect(await apply()).toMatchObject({ ok: false, error: 'Invalid update manifest' });
    // Compared as sets, because check and update both ask for these two. No file of the interface
    // may be among them.
    expect(new Set(asked)).toEqual(new Set(['app-manifest.json', 'app-manifest.json.sig']));
  }
});

test('the interface needs no newer shell than the one it ships with', () => {
  // Were the needed level higher, `resolveActiveDist` would turn down a download of this very
  // interface.
  expect(NEEDED_SHELL_API).toBeLessThanOrEqual(SHELL_API);
});

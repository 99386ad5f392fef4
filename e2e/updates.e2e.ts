/*
 * Offers the running application a newer interface from a small HTTP server inside the test
 * process, and checks what the page shows afterwards. The server must listen before the
 * application starts, because its port goes into the environment that startApp receives. Page
 * title, uiInfo and the folder ui-bundles then tell which interface is in use. The cases cover an
 * update that is interrupted and repeated, a download that stays blank, and no update at all.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { startApp } from './app';
import { DIST, nextRelease } from './nextRelease';
import { signIn } from './signIn';

/** Offers the next release on a server of its own. The first request for `stuck` hangs. */
async function startUpdateServer(changes: Parameters<typeof nextRelease>[0], stuck?: string) {
  const changed = nextRelease(changes);
  const server = createServer((request, response) => {
    const name = decodeURIComponent(request.url!.slice(1).split('?')[0]!);
    if (name === stuck) {
      // Cleared at the first match, so that only this one request stays without an answer. The
      // same file is served at the next attempt, which lets the update succeed after the restart.
      stuck = undefined;
      return;
    }
    response.end(changed.get(name) ?? readFileSync(join(DIST, name)));
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  onTestFinished(() => {
    // Closing alone only stops new connections; the request that hangs would keep its own open.
    server.close();
    server.closeAllConnections();
  });
  return { ZV_UPDATE_ORIGIN: `http://127.0.0.1:${(server.address() as AddressInfo).port}` };
}

const mainScript = () =>
  /assets\/[\w.-]+\.js/.exec(readFileSync(join(DIST, 'index.html'), 'utf8'))?.[0] ?? 'no script';

const uiInfo = (page: Page) =>
  page.evaluate(async () => {
    const { uiVersion, uiSource } = await window.zvDesktop!.app.info();
    return `${uiVersion} ${uiSource}`;
  });

const applyUpdate = (page: Page) => page.evaluate(() => window.zvDesktop!.app.applyUpdate());

test('an update fetches what changed, and goes on with the same user and data', async () => {
  const changes = {
    'index.html': (page: string) => page.replace('<title>', '<title>Next '),
    // A newline at the end gives the script other content but the same behaviour. With the page
    // itself that makes the two changedFiles below.
    [mainScript()]: (script: string) => `${script}\n`,
  };
  const env = await startUpdateServer(changes, mainScript());
  const app = await startApp({ env });
  const { page } = app;
  await signIn(page);
  await page.evaluate(() => localStorage.setItem('mine', 'kept'));
  const address = new URL(page.url()).origin;

  expect(await page.evaluate(() => window.zvDesktop!.app.checkUpdate())).toMatchObject({
    available: true,
    shellOk: true,
    changedFiles: 2,
  });

  // Ended in the middle of it, the application starts with the interface that it had.
  applyUpdate(page).catch(() => {});
  // The page is already in the partial folder while the script still hangs, so the kill surely
  // falls into an unfinished download.
  await expect
    .poll(() => existsSync(join(app.userData, 'ui-bundles', 'ui-next.partial', 'index.html')))
    .toBe(true);
  await app.kill();
  await app.start();
  expect(await app.page.title()).toBe('Brellik System');
  await app.page.locator('#root > *').first().waitFor();

  // Waited for before the click, or a quick reload could be over unnoticed.
  const loaded = app.page.waitForEvent('load');
  await app.page.getByRole('button', { name: 'Update', exact: true }).click();
  await loaded;
  expect(await app.page.title()).toBe('Next Brellik System');
  // localStorage belongs to an origin: at another address the user and the data would be out of
  // reach.
  expect(new URL(app.page.url()).origin).toBe(address);
  expect(readdirSync(join(app.userData, 'ui-bundles')).sort()).toEqual(['active.json', 'ui-next']);
  expect(await uiInfo(app.page)).toBe('9.0.0 downloaded');
  expect(await app.page.evaluate(() => [localStorage.mine, 'sb-127-auth-token' in localStorage])).toEqual([
    'kept',
    true,
  ]);

  await app.restart();
  expect(await app.page.title()).toBe('Next Brellik System');
});

test('a downloaded interface that stays blank gives way to the installed one', async () => {
  const app = await startApp({
    env: await startUpdateServer({
      'index.html': (page) => page.replace(mainScript(), 'assets/gone.js'),
    }),
  });
  expect(await applyUpdate(app.page)).toMatchObject({ ok: true, downloaded: 1 });
  await app.restart();
  // Right after the start the download is still tried; the installed interface follows once the
  // root has stayed empty.
  expect(await uiInfo(app.page)).toBe('9.0.0 downloaded');
  await app.page.locator('#root > *').first().waitFor({ timeout: 20_000 });
  expect(await uiInfo(app.page)).toMatch(/installed$/);
  expect(existsSync(join(app.userData, 'ui-bundles', 'active.json'))).toBe(false);
});

test('with its own backend the application is up to date', async () => {
  const { page } = await startApp();
  expect(await page.evaluate(() => window.zvDesktop!.app.checkUpdate())).toMatchObject({ available: false });
});

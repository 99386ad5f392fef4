/*
 * Checks the real window around the page: its size and place, full screen, permissions, links,
 * browser keys, a second start and a crash. Most tests use one application, which share puts into
 * app, and they run in order on the same window. A test that changes the window therefore puts it
 * back to 1500 by 900, which the full screen test counts on. The crash test starts an application
 * of its own, because Playwright cannot go on with a crashed page.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { type App, startApp } from './app';
import { share } from './fixtures';
import { launchApp } from './launchApp';
import { signIn } from './signIn';

let app: App;
share(launchApp, (started) => {
  app = started;
});

/**
 * The outer size includes the frame, so it can be compared with the bounds that windowBounds sets.
 */
const windowSize = (page: Page) => page.evaluate(() => [outerWidth, outerHeight]);

interface Bounds {
  left: number;
  top: number;
  width: number;
  height: number;
  windowState: 'normal' | 'maximized';
}

/**
 * Finds the window of the page through the DevTools protocol, changes only the bounds that are
 * given, and reads all of them back. The answer can come before the window has settled, so callers
 * poll when they expect a change to take effect.
 */
async function windowBounds(page: Page, bounds?: Partial<Bounds>) {
  const devtools = await page.context().newCDPSession(page);
  const { windowId } = await devtools.send('Browser.getWindowForTarget');
  if (bounds) await devtools.send('Browser.setWindowBounds', { windowId, bounds });
  return (await devtools.send('Browser.getWindowBounds', { windowId })).bounds;
}

test('the window has its size and title, and does not stay too small', async () => {
  const { page } = app;
  expect(await page.title()).toBe('Brellik System');
  expect(await windowSize(page)).toEqual([1500, 900]);
  await windowBounds(page, { width: 700, height: 800 });
  // The width of 700 is raised to 1024, while the height of 800 is large enough to stay.
  await expect.poll(() => windowBounds(page)).toMatchObject({ width: 1024, height: 800 });
  await windowBounds(page, { width: 1500, height: 900 });
});

test('the window opens where it was, also when it was maximised', async () => {
  const place = { left: 40, top: 60, width: 1200, height: 700 };
  await windowBounds(app.page, place);
  // The restart has to wait until the window really has its new size, since that is what should be
  // found again.
  await expect.poll(() => windowSize(app.page)).toEqual([1200, 700]);
  await app.restart();
  expect(await windowBounds(app.page)).toEqual({ ...place, windowState: 'normal' });
  await windowBounds(app.page, { windowState: 'maximized' });
  await app.restart();
  expect(await windowBounds(app.page)).toMatchObject({ width: 1920, windowState: 'maximized' });
  // Two calls, in this order: the protocol takes a size only for a window in its normal state.
  await windowBounds(app.page, { windowState: 'normal' });
  await windowBounds(app.page, { width: 1500, height: 900 });
});

test('full screen by the shell and by the page itself', async () => {
  const { page } = app;
  const ask = (action: 'isFullScreen' | 'toggleFullScreen') =>
    page.evaluate((action) => window.zvDesktop!.window[action](), action);
  // The toggle answers with the new state, so the first call gives true and the second false.
  expect(await ask('toggleFullScreen')).toBe(true);
  await expect.poll(() => windowSize(page)).toEqual([1920, 1080]);
  expect(await ask('toggleFullScreen')).toBe(false);
  await expect.poll(() => windowSize(page)).toEqual([1500, 900]);

  // While Playwright watches, the page fills only its own window.
  await page.evaluate(() => addEventListener('keydown', () => document.documentElement.requestFullscreen()));
  // Browsers grant full screen only upon an action of the user, so the request is made from a key
  // press and not straight from evaluate.
  await page.keyboard.press('x');
  await expect.poll(() => page.evaluate(() => document.fullscreenElement?.tagName)).toBe('HTML');
  await page.evaluate(() => document.exitFullscreen());
});

test('the page may use camera, microphone and clipboard, and nothing else', async () => {
  const states = await app.page.evaluate(async () => {
    const names = [
      'camera',
      'microphone',
      'clipboard-write',
      'geolocation',
      'notifications',
      'clipboard-read',
    ];
    // A name that the browser does not know would reject here and fail the test, rather than count
    // as denied.
    const state = async (name: string) =>
      (await navigator.permissions.query({ name: name as PermissionName })).state;
    return Object.fromEntries(await Promise.all(names.map(async (name) => [name, await state(name)])));
  });
  expect(states).toEqual({
    camera: 'granted',
    microphone: 'granted',
    'clipboard-write': 'granted',
    geolocation: 'denied',
    notifications: 'denied',
    'clipboard-read': 'denied',
  });
  const refused = await app.page.evaluate(() => {
    const devices = navigator as unknown as Record<'usb' | 'hid', { getDevices: () => Promise<unknown> }>;
    // The first refusal ends the wait, and only its name is returned. If both lists were given,
    // the result would be an array and not match the expected name.
    return Promise.all([devices.usb.getDevices(), devices.hid.getDevices()]).catch((error) => error.name);
  });
  expect(refused).toBe('SecurityError');
});

test('what the page stores stays when the disk gets full', async () => {
  expect(await app.page.evaluate(() => navigator.storage.persisted())).toBe(true);
});

test('links leave for the browser of the system when they are safe; the window stays on the application', async () => {
  const { page } = app;
  const address = page.url();
  await page.evaluate(() => {
    const links = [
      'https://example.com/a',
      'mailto:help@example.com',
      'http://example.com/b',
      'file:///etc/passwd',
    ];
    for (const href of links)
      Object.assign(document.body.appendChild(document.createElement('a')), { href }).click();
    window.open('https://example.com/c');
    // A form without fields, sent by GET, adds a bare question mark to its address: this is why
    // the list below has "d?".
    const form = document.createElement('form');
    form.action = 'https://example.com/d';
    document.body.append(form);
    form.submit();
  });
  // Sorted, because the links may be opened in another order than they were clicked. The
  // comparison is exact, so the http and file links must be absent.
  await expect
    .poll(() => app.openedLinks().sort())
    .toEqual([
      'https://example.com/a',
      'https://example.com/c',
      'https://example.com/d?',
      'mailto:help@example.com',
    ]);
  expect(page.url()).toBe(address);
  expect(page.context().pages()).toEqual([page]);
});

test('keys of the browser open no window and do not reload the page', async () => {
  const { page } = app;
  // The mark lives in the window object of this document, so a reload would lose it.
  await page.evaluate(() => Object.assign(window, { mark: 1 }));
  // xdotool prints one window number per line, and the last one is used. Its keys reach the window
  // as those of a keyboard do, whereas Playwright would hand them to the page, past the shortcuts
  // of the browser.
  const focused = execFileSync('xdotool', ['search', '--name', 'Brellik System'])
    .toString()
    .trim()
    .split('\n')
    .at(-1)!;
  for (const keys of ['ctrl+n', 'ctrl+t', 'F5', 'ctrl+r']) {
    execFileSync('xdotool', ['windowfocus', focused, 'key', keys]);
  }
  // A window would be open by now.
  await page.waitForTimeout(500);
  expect(page.context().pages()).toEqual([page]);
  expect(await page.evaluate(() => 'mark' in window)).toBe(true);
});

test('a second start on the same data ends at once and leaves the window to the first', async () => {
  const shell = join(import.meta.dirname, '..', 'dist-shell', 'main.js');
  const env = { ...process.env, ZV_USER_DATA: app.userData };
  // Blocks until the second process ends. One that stayed open would be stopped after 20 seconds
  // and have null as its status, not 0.
  const second = spawnSync(process.execPath, [shell], { env, encoding: 'utf8', timeout: 20_000 });
  expect(second).toMatchObject({ status: 0, stdout: expect.stringContaining('already running') });
  expect(await app.page.evaluate(() => window.zvDesktop!.window.isFullScreen())).toBe(false);
});

test('a page that crashes comes back by itself, with its bridge and the match that was open', async () => {
  const { page, userData } = await startApp();
  await signIn(page);
  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  // Takes the page as an argument, because the same button is looked for in the page before the
  // crash and in the one after it.
  const phase = (screen: Page) => screen.getByRole('button', { name: 'Build Up' }).first();
  await phase(page).waitFor();
  const devtools = await page.context().newCDPSession(page);
  const crashed = page.waitForEvent('crash');
  // Not awaited: the page that should answer is the one that dies, so the command may fail or stay
  // unanswered.
  devtools.send('Page.crash').catch(() => {});
  await crashed;
  // Playwright gives up a crashed page for good: only a new connection sees it alive.
  const [port] = readFileSync(join(userData, 'browser', 'DevToolsActivePort'), 'utf8').split('\n');
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
  onTestFinished(() => browser.close());
  const again = browser.contexts()[0]!.pages()[0]!;
  // Until the bridge is back the optional chain gives undefined, and the poll goes on. Only a
  // flush that answers true shows that the database behind it works again.
  await expect.poll(() => again.evaluate(() => window.zvDesktop?.db.flush())).toBe(true);
  await phase(again).waitFor();
});

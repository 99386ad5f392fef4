/*
 * Plays a hosted setup from end to end: a test language model, a test backend and the web origin
 * run as local servers, while an analyst works in the desktop application and a coach in a
 * phone-sized browser page. One settings object goes both to the desktop folder and to the web
 * origin, so the two agree on addresses and on the secret. Model and backend have to run before
 * their URLs can be passed on, and the port must be known before the folder is made, because the
 * origin's address is among the settings.
 */
import { spawn } from 'node:child_process';
import { cpSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { startTestBackend } from '../backend/testBackend';
import { modelReplies, startTestLanguageModel } from '../backend/testLanguageModel';
import { makeDesktopFolder } from '../scripts/desktopFolder.mjs';
import { startApp } from './app';
import { openBrowserPage } from './browser';
import { ownFolder } from './fixtures';
import { DIST, nextRelease } from './nextRelease';
import { chooseVideo, openNewMatch, tagPhase } from './quickMatch';

const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true };
const PASSWORD = 'Match-day-2026';

/**
 * Port 0 lets the system pick an unused number. The server is closed before the number is
 * returned, so that the web origin can listen on it.
 */
async function freePort() {
  const server = createServer();
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const { port } = server.address() as AddressInfo;
  await new Promise((done) => server.close(done));
  return port;
}

/** Starts the program that an operator runs beside his hosted project. */
async function startWebOrigin(env: Record<string, string>) {
  const program = spawn(process.execPath, [join(DIST, '..', 'dist-backend', 'webOrigin.js')], {
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  onTestFinished(() => void program.kill());
  // The first output on stdout, whatever it says, counts as the sign that the program is ready.
  // That is why stdout is piped while stderr goes straight to the test's own output.
  await new Promise((ready) => program.stdout.once('data', ready));
}

async function enterAccount(page: Page, email: string) {
  await page.getByLabel('Email').fill(email);
  // Filling whatever password fields are there lets one helper serve signing up and signing in,
  // even if one form asks twice. `all()` does not wait for elements, but filling the email before
  // it does.
  for (const field of await page.locator('input[type=password]').all()) await field.fill(PASSWORD);
  await page.keyboard.press('Enter');
}

test('a folder from the operator is all that an analyst needs to work with a hosted backend', async () => {
  const folder = ownFolder();
  const model = await startTestLanguageModel(() =>
    modelReplies.fenced({ executiveSummary: 'They lose the ball in the middle' }),
  );
  onTestFinished(() => model.close());
  const project = await startTestBackend();
  onTestFinished(() => project.close());
  const port = await freePort();
  const settings = {
    ZV_BACKEND_URL: project.url,
    ZV_BACKEND_KEY: project.anonKey,
    ZV_WEB_ORIGIN: `http://127.0.0.1:${port}`,
    DESKTOP_AUTH_SECRET: 'known to the web origin and the desktops',
  };
  const program = join(folder, 'program');
  makeDesktopFolder(program, settings);
  // The web origin has a newer interface by now.
  const uiDir = join(folder, 'next');
  cpSync(join(program, 'dist'), uiDir, { recursive: true });
  // The new title is what the last expectation looks for. The desktop folder keeps its own copy of
  // the interface, so the two differ.
  const release = nextRelease({ 'index.html': (page) => page.replace('<title>', '<title>Next ') });
  for (const [name, bytes] of release) writeFileSync(join(uiDir, name), bytes);
  await startWebOrigin({
    ...settings,
    ZV_WEB_PORT: String(port),
    ZV_UI_DIR: uiDir,
    GEMINI_API_KEY: 'key of the operator',
    ZV_AI_URL: model.url,
  });

  const { page: analyst } = await startApp({ program });
  await analyst.getByRole('button', { name: 'Sign up' }).first().click();
  await enterAccount(analyst, 'analyst@example.org');
  await analyst.getByRole('button', { name: 'Sign out' }).click();
  await enterAccount(analyst, 'analyst@example.org');
  await openNewMatch(analyst);
  await chooseVideo(analyst);

  await analyst.getByRole('button', { name: 'Live share' }).click();
  const dialog = analyst.getByRole('dialog', { name: 'Live share with your staff' });
  await dialog.getByLabel('Coach / analyst email').fill('coach@example.org');
  await dialog.getByRole('button', { name: 'Share', exact: true }).click();
  const link = (await dialog.getByText('?view=').textContent())!;
  expect(link).toContain(settings.ZV_WEB_ORIGIN);
  await analyst.keyboard.press('Escape');
  const coach = await openBrowserPage(PHONE);
  await coach.goto(link);
  await coach.getByRole('button', { name: 'Sign up' }).first().click();
  await enterAccount(coach, 'coach@example.org');
  await coach.getByRole('button', { name: 'Live events' }).waitFor();

  await tagPhase(analyst, 'Goal');
  await coach.locator('main li').filter({ hasText: 'Goal' }).waitFor();

  await analyst.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await analyst.getByRole('tab', { name: 'AI Analysis' }).click();
  await analyst.getByRole('button', { name: 'Run agent' }).click();
  await analyst.getByText('They lose the ball in the middle').waitFor();

  // The wait begins before the press, since a load event that fires earlier would be missed.
  const loaded = analyst.waitForEvent('load');
  await analyst.getByRole('button', { name: 'Update', exact: true }).click();
  await loaded;
  expect(await analyst.title()).toBe('Next Brellik System');
});

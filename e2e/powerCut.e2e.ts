/*
 * Ends the app abruptly in several situations, starts it again on the same data and checks what
 * has survived. Each test signs in first, since the matches and playlists belong to an account.
 * Counts are read straight from the store through the bridge, and only after `openMatch` has let
 * recovery finish, so that a late row is not mistaken for a lost or an extra one. The last test
 * blocks the database file instead of cutting the power.
 */
import { mkdirSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { cutPower } from './cutPower';
import { signIn } from './signIn';
import { steady } from './steady';

/**
 * More rounds can be asked for by the environment; each one cuts at another random moment.
 */
const ROUNDS = Number(process.env.ZV_ROUNDS ?? 3);
const PHASES = ['Build Up', 'Progression', 'High Press', 'Def Trans', 'Low Block'];

async function startMatch() {
  const app = await startApp();
  const { page } = app;
  await signIn(page);
  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  await page
    .locator('input[type=file]')
    .first()
    .setInputFiles(join(import.meta.dirname, 'match.webm'));
  // The match counts as ready once the video has told its length, here more than 500 seconds.
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
  return app;
}

const pressPhase = (page: Page, phase = PHASES[0]!) =>
  page.locator('aside').getByRole('button', { name: phase }).first().click();

/**
 * Comes back only when the store is at rest: the phase button is there, no running note is left,
 * and the number of phases holds still. A count taken earlier could still grow.
 */
async function openMatch(page: Page) {
  await page
    .getByRole('button', { name: /Home.*Away/ })
    .first()
    .click();
  await page.getByRole('button', { name: PHASES[0] }).first().waitFor();
  // The phase that was running at the cut can come seconds after the match has opened.
  await expect.poll(() => runningNotes(page)).toBe(0);
  // What the page itself had noted as unsaved is stored now.
  await steady(() => storedPhases(page), 1000);
}

/** The page drops its note of what was running once that is stored. */
const runningNotes = (page: Page) =>
  page.evaluate(async () => {
    const answer = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((done) => request.addEventListener('success', () => done(request.result)));
    const database = await answer(indexedDB.open('zv-running-notes'));
    const count = await answer(database.transaction('notes').objectStore('notes').count());
    database.close();
    return count;
  });

/**
 * Rows that are marked as deleted do not count, so the number stands for the phases the user would
 * still see.
 */
const storedPhases = async (page: Page) =>
  (
    await page.evaluate(() =>
      window.zvDesktop!.db.all(
        "SELECT id FROM match_events WHERE event_type LIKE 'phase-%' AND _deleted = 0",
      ),
    )
  ).length;

test('shell, browser and backend end at once while phases are tagged: what is older than a second is there', async () => {
  const app = await startMatch();
  // The browser takes up to a minute to write down who is signed in, unless it ends in peace.
  await app.restart();
  await openMatch(app.page);
  for (let round = 0; round < ROUNDS; round += 1) {
    const before = await storedPhases(app.page);
    const pressedAt: number[] = [];
    // Tagging goes on for 1.5 to 5.5 seconds, so the cut falls at different points of whatever is
    // being written.
    const end = Date.now() + 1500 + Math.random() * 4000;
    for (let press = 0; Date.now() < end; press += 1) {
      await pressPhase(app.page, PHASES[press % PHASES.length]);
      pressedAt.push(Date.now());
    }
    const cutAt = Date.now();
    await cutPower(app);
    await app.start();
    await openMatch(app.page);
    const stored = (await storedPhases(app.page)) - before;
    // Each press ends the phase before it.
    const settled = pressedAt.slice(1).filter((time) => time < cutAt - 1000).length;
    // With presses at 0, 400, 800 and 1900 ms and a cut at 2000, the first press ends nothing, and
    // those at 400 and 800 are older than a second. So at least 2 phases must be there.
    expect(stored).toBeGreaterThanOrEqual(settled);
    // No press may give more than one phase. In the same example at most 4 are allowed, the one
    // still running at the cut included.
    expect(stored).toBeLessThanOrEqual(pressedAt.length);
  }
}, 1_200_000);

test('who has just signed in still is after a power cut', async () => {
  const app = await startApp();
  const home = () => app.page.getByRole('heading', { name: 'Quick match' }).waitFor({ timeout: 20_000 });
  await app.page.getByRole('button', { name: 'Sign up', exact: true }).click();
  await app.page.locator('input[name=email]').fill('ana@example.org');
  await app.page.locator('input[type=password]').first().fill('Match-day-2026');
  await app.page.keyboard.press('Enter');
  await home();
  // Half a second later the power goes.
  await app.page.waitForTimeout(500);
  await cutPower(app);
  await app.start();
  await home();
});

test('a playlist that the account does not have yet is there after a power cut', async () => {
  const app = await startMatch();
  // The browser takes up to a minute to write down who is signed in, unless it ends in peace.
  await app.restart();
  const { page } = app;
  // The account can never take the playlist, so after the cut it can only come from this computer.
  await page.route(/user_playlists/, (route) => route.abort());
  await openMatch(page);
  // `app.page` is read at each call, as the page from before the cut is of no use after the new
  // start.
  const openPlaylists = () => app.page.getByRole('button', { name: 'Analysis', exact: true }).click();
  await openPlaylists();
  await page.getByRole('button', { name: 'New playlist' }).click();
  await page.getByLabel('Playlist name').fill('Team talk');
  await page.keyboard.press('Enter');
  // As above.
  await page.waitForTimeout(500);
  await cutPower(app);
  await app.start();
  await openMatch(app.page);
  await openPlaylists();
  await app.page.getByText('Team talk').first().waitFor();
});

test('while nothing can be saved the screen says so, and tagging goes on until it can', async () => {
  const app = await startMatch();
  const { page } = app;
  const saved = page.getByText('Saved', { exact: true });
  const notice = page.getByRole('alert').getByText('Nothing can be saved.');
  await pressPhase(page);
  await pressPhase(page);
  await saved.waitFor();

  const file = join(app.userData, 'brellik.db');
  rmSync(file);
  // A folder with something in it takes the place of the database, so no file can be opened or
  // created under that name until the test clears it.
  mkdirSync(join(file, 'in the way'), { recursive: true });
  await pressPhase(page, 'Progression');
  await pressPhase(page, 'Progression');
  await notice.waitFor();
  expect(await saved.isVisible()).toBe(false);

  // This press falls in the time without a store; the app has to go on taking input while the
  // notice stands.
  await pressPhase(page, 'Low Block');
  rmSync(file, { recursive: true });
  await notice.waitFor({ state: 'detached' });
  await saved.waitFor();
  // A regular file is there again, made by the app itself, since the test has only removed the
  // folder.
  expect(statSync(file).isFile()).toBe(true);
});

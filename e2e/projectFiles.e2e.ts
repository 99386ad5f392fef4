/*
 * Follows one season through each way it can travel: exported by one account, imported by another,
 * synchronised to a second computer, and exported again as a single match. `matchAsTold` gives a
 * match without its ids, so each copy can be compared with what was told at the start.
 * Synchronisation has to come before each look at another computer, and the playlist has to be in
 * the store before a comparison.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp, startSecondApp } from './app';
import { reload } from './browser';
import { ownFolder } from './fixtures';
import { openNewMatch } from './quickMatch';
import { matchAsTold, SEASON_EVENTS, season } from './richMatch';
import { signIn } from './signIn';

/** The page's own synchronisation may be under way: this one comes after it. */
const sync = (page: Page, userId: string) =>
  page.evaluate(async (user) => {
    const { backendUrl = '', backendKey = '' } = window.zvSettings!;
    const accessToken = JSON.parse(localStorage.getItem('sb-127-auth-token')!).access_token;
    const backend = { url: backendUrl, anonKey: backendKey, accessToken };
    // A call can be skipped, and then its report says nothing about this data. It is repeated
    // every 100 ms until one has really run.
    for (;;) {
      const report = await window.zvDesktop!.sync.now(backend, user);
      if (!('skipped' in report && report.skipped)) return report;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }, userId);

/** The open match sends its imported playlist to the account, from where it comes into the store. */
const syncWithPlaylist = (page: Page, userId: string) =>
  expect
    .poll(async () => {
      // Each try synchronises afresh, because the playlist may reach the account only after the
      // try before.
      expect(await sync(page, userId)).toMatchObject({ errors: [] });
      return (await matchAsTold(page, userId, 'الأهلي')).user_playlists.length;
    })
    .toBe(1);

test('a match says the same in a project file, on a second computer and in a file of its own', async () => {
  const folder = ownFolder();
  const app = await startApp();
  const { page } = app;
  const press = (name: string, on = page) => on.getByRole('button', { name, exact: true }).first().click();
  const told = (userId: string, on = page) =>
    Promise.all(['الأهلي', 'A'].map((homeTeam) => matchAsTold(on, userId, homeTeam)));

  const ana = await signIn(page, 'ana@example.com');
  await page.evaluate((rows) => window.zvDesktop!.db.execMany(rows), season(ana.userId));
  // The rows were written behind the back of the page, which has to load again to show them.
  await reload(page);
  expect(await sync(page, ana.userId)).toMatchObject({ errors: [] });
  await press('Projects');
  const path = join(folder, 'season.json');
  // The first export is answered with no place, as by a user who cancels. The second must still
  // work, and the count of dialogs shows that the first question was really asked.
  app.answerDialog(null);
  await press('File');
  await page.getByRole('menuitem', { name: 'Export Project File' }).click();
  await expect.poll(() => app.openedDialogs().length).toBe(1);
  app.answerDialog(path);
  await press('File');
  await page.getByRole('menuitem', { name: 'Export Project File' }).click();
  await page.getByText('Project exported').waitFor();
  expect(JSON.parse(readFileSync(path, 'utf8')).matches).toHaveLength(2);
  const before = await told(ana.userId);
  // One known figure ties down the starting point; without it, copies that are all equally empty
  // would pass as equal.
  expect(before[0].figures.minutes).toContainEqual(['player Home 14 of home', 70]);

  // On the same computer, where the ids of the file are taken.
  const ben = await signIn(page, 'ben@example.com');
  // His account may have got boards of the platform by now, or not yet.
  const question = page.getByRole('alertdialog', { name: /^Replace your tag boards/ });
  await page.addLocatorHandler(question, () => press('Replace'));
  await press('Projects');
  await page.locator('input[type=file]').setInputFiles(path);
  // Both videos belong to the football match, as the handball match has none. The events are those
  // of both matches.
  await page.getByText(`2 matches · ${SEASON_EVENTS} events · re-link 2 video(s) by name + size`).waitFor();
  await page.getByRole('button', { name: 'Season (مستورد)' }).first().click();
  // The match has to be open for its playlist to be sent, which the next step waits for.
  await page.getByRole('button', { name: /الأهلي/ }).first().click();
  await syncWithPlaylist(page, ben.userId);
  expect(await told(ben.userId)).toEqual(before);
  // Ana's rows are read again because Ben's import ran on the same store with the same file ids,
  // and must not have taken over or altered hers.
  expect(await told(ana.userId)).toEqual(before);

  const second = await startSecondApp(app);
  await signIn(second.page, 'ben@example.com');
  expect(await sync(second.page, ben.userId)).toMatchObject({ errors: [] });
  expect(await told(ben.userId, second.page)).toEqual(before);

  const matchPath = join(folder, 'match.json');
  app.answerDialog(matchPath);
  await press('Settings');
  await press('Export');
  await page.getByRole('dialog').getByText('Project file exported').waitFor();
  // The file goes into a match that is already open and replaces what it holds, hence the question
  // that is answered below. The second computer then has two matches of this name for Ben, and
  // `matchAsTold` takes the newer.
  await openNewMatch(second.page);
  await press('Settings', second.page);
  await second.page.getByRole('dialog').locator('input[type=file]').first().setInputFiles(matchPath);
  await second.page.getByRole('alertdialog').getByRole('button', { name: 'Replace' }).click();
  await second.page.getByText(/^Imported: /).waitFor();
  await syncWithPlaylist(second.page, ben.userId);
  // The ground is the match's own.
  const match = { ...before[0].match, venue: null };
  expect(await matchAsTold(second.page, ben.userId, 'الأهلي')).toEqual({ ...before[0], match });
});

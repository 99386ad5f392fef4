/*
 * Takes one match through a plain browser, against a test backend that also serves the built
 * pages. The steps build on each other: two tabs tag without a line, the backend's database must
 * hold their tags once it is back, and the last start is measured after the code had time to be
 * fetched.
 */
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { PASSWORD, startTestBackend, type TestBackend } from '../backend/testBackend';
import { openBrowserPage, receivedBytes } from './browser';
import { share } from './fixtures';
import { chooseVideo, tagPhase } from './quickMatch';

const MOST_BYTES_OF_A_SECOND_START = 50_000;

let backend: TestBackend;
share(
  () => startTestBackend({ uiDir: join(import.meta.dirname, '..', 'dist') }),
  (started) => {
    backend = started;
  },
);

const storedTags = async () => {
  // Sorted by label, because the order in which two tabs' tags arrive is not fixed. The event that
  // starts the match is left out.
  const { rows } = await backend.database.query<{ event_label: string }>(
    `select event_label from match_events where event_type <> 'match-start' order by event_label`,
  );
  return rows.map((row) => row.event_label);
};

const inMatch = (page: Page) => page.getByRole('tab', { name: 'Game Phases' });
const atHome = (page: Page) => page.getByRole('heading', { name: 'Quick match' });

test('a short day in a plain browser, on a bad line, in two tabs', async () => {
  await backend.signUp('coach');
  const page = await openBrowserPage({ viewport: { width: 1366, height: 768 } });
  const context = page.context();
  await page.goto(backend.url);
  await page.getByLabel('Email').fill('coach@example.org');
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  await page.locator('input[type=file]').first().waitFor({ state: 'attached' });
  await chooseVideo(page);
  await tagPhase(page, 'Build Up');

  // "Back" closes the help first.
  const help = page.getByRole('dialog', { name: 'Help' });
  // After each way of closing, the match must still be there: "Back" may use up only the step of
  // the help.
  for (const close of [() => page.goBack(), () => page.keyboard.press('Escape')]) {
    await page.getByRole('button', { name: 'Help', exact: true }).click();
    await help.getByRole('searchbox').waitFor();
    await close();
    await help.waitFor({ state: 'hidden' });
    await inMatch(page).waitFor();
  }

  // It goes one screen up, and a reload stays where one was.
  await page.goBack();
  await atHome(page).waitFor();
  await page.goForward();
  await inMatch(page).waitFor();
  await page.reload();
  await inMatch(page).waitFor();
  // The duration is NaN until the video's metadata is read, and NaN is not above 500, so this
  // waits for the video to be loaded again.
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);

  // A tab of the same context shares its storage, and `setOffline` cuts the line of both.
  const other = await context.newPage();
  await other.goto(backend.url);
  await other
    .getByRole('button', { name: /Home.*Away/ })
    .first()
    .click();
  await other.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
  // A page fetches the code of the other screens four seconds after its start.
  await other.waitForTimeout(5000);

  await context.setOffline(true);
  await tagPhase(page, 'High Press');
  await page.getByText('Kept on this device, sent later').waitFor({ state: 'attached' });
  await tagPhase(other, 'Low Block');
  // Closed with its tag unsent: `Low Block` can arrive only if it was kept outside this tab.
  await other.close();
  // A screen that was never open before, without a line.
  await page.getByRole('button', { name: 'Home', exact: true }).click();
  await page.getByRole('button', { name: 'Teams & Players' }).click();
  await page.getByRole('button', { name: /Back/ }).first().waitFor();

  await context.setOffline(false);
  await expect.poll(storedTags, { timeout: 60_000 }).toEqual(['Build Up', 'High Press', 'Low Block']);

  // Now all code can be fetched in peace, which begins after four seconds.
  await page.reload();
  await page.waitForTimeout(8000);
  // The six seconds counted reach past the four after which the other screens' code is fetched, so
  // code that came over the line again would show.
  expect(await receivedBytes(page, () => page.reload())).toBeLessThan(MOST_BYTES_OF_A_SECOND_START);
});

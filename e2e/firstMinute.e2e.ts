/*
 * Goes through the first steps of a new user for two sports and keeps them to a time limit. A
 * match is created first; from then on the time counts, while a video is chosen and one event is
 * tagged on each board of the sport. After each tag the page's own database is asked until it
 * holds exactly one row for that board. Where a squad can be added, a player typed in at the end
 * must show up on the last board.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { chooseVideo, createMatch } from './quickMatch';

const FIRST_MINUTE_MS = 60_000;

const storedOn = (page: Page, board: string) =>
  page.evaluate(
    (name) =>
      window.zvDesktop!.db.all(
        `SELECT event_label FROM match_events
         WHERE panel_name = ? AND event_type <> 'match-start' AND coalesce(_deleted, 0) = 0`,
        [name],
      ),
    board,
  );

/** Presses a button and answers what is asked, until nothing is. */
async function tagOnce(page: Page) {
  const panel = page.locator('aside');
  const pitch = panel.getByRole('img', { name: 'Pitch location' });
  const button = panel.locator('[data-main-tag-id]:not(:disabled)').first();
  await button.click();
  // Waits for whichever reaction comes first, the pitch or a pressed button. Without it the count
  // below could read 0 before the app has reacted, and the second press would come too early.
  await pitch.or(panel.locator('[data-main-tag-id][aria-pressed=true]')).first().waitFor();
  // One that records ends with its second press.
  if ((await pitch.count()) === 0) await button.click();
  for (const x of [0.3, 0.6]) {
    // Looked up again in each round, because the first answer may already have closed the pitch. A
    // box at x 1000 that is 200 wide is clicked at 1060, and at 1120 if it is still there.
    const box = (await pitch.count()) > 0 ? await pitch.boundingBox() : null;
    if (box) await page.mouse.click(box.x + box.width * x, box.y + box.height / 2);
  }
  await page.keyboard.press('Enter');
}

test.each([
  ['Football', ['Game Phases', 'Individual', 'Scouting']],
  ['Handball', ['Handball Phases', 'Handball Individual']],
])('a new user tags %s without a squad on every board in the first minute', async (sport, boards) => {
  const app = await startApp();
  const page = await createMatch(app, sport);
  const startedAt = Date.now();
  await chooseVideo(page);
  for (const board of boards) {
    await page.getByRole('tab', { name: board, exact: true }).click();
    await page
      .locator('aside')
      .getByRole('button', { name: /^Start/ })
      .click();
    await page.getByRole('menu').locator('[role^=menuitem]').first().click();
    await page.getByRole('menu').waitFor({ state: 'detached' });
    await tagOnce(page);
    // A second row for the same press would fail this as well, not just a missing one.
    await expect.poll(async () => (await storedOn(page, board)).length, { timeout: 10_000 }).toBe(1);
    await expect
      .poll(() => page.getByRole('button', { name: 'Cancel' }).filter({ visible: true }).count())
      .toBe(0);
  }
  expect(Date.now() - startedAt).toBeLessThan(FIRST_MINUTE_MS);

  const addSquad = page.getByRole('button', { name: 'Add squad' });
  if ((await addSquad.count()) === 0) return;
  await addSquad.click();
  await page.getByRole('button', { name: 'Add player' }).first().click();
  await page.keyboard.type('7');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Sami');
  await page.getByRole('button', { name: 'Save changes' }).click();
  await page.getByRole('tab', { name: boards.at(-1)!, exact: true }).click();
  await page.locator('aside').getByRole('button', { name: '#7 Sami' }).waitFor();
});

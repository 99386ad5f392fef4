import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { type App, startApp } from './app';
import { signIn } from './signIn';

/** Ten minutes of green, one picture a second. */
const VIDEO = join(import.meta.dirname, 'match.webm');

async function openMatch(app: App) {
  await signIn(app.page);
  await app.page.getByRole('button', { name: /^Quick match/ }).click();
  await chooseVideo(app.page);
  return app.page;
}

async function chooseVideo(page: Page) {
  await page.locator('input[type=file]').first().setInputFiles(VIDEO);
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
}

const seek = (page: Page, seconds: number) =>
  page.evaluate((time) => {
    document.querySelector('video')!.currentTime = time;
  }, seconds);

/** Clicks a button of the board; answers the position of the video at that moment. */
async function tag(page: Page, label: string): Promise<number> {
  const position = page.evaluate(
    () =>
      new Promise<number>((resolve) =>
        window.addEventListener('pointerdown', () => resolve(document.querySelector('video')!.currentTime), {
          capture: true,
          once: true,
        }),
      ),
  );
  await page.waitForTimeout(50);
  await page.locator('aside').getByRole('button', { name: label }).first().click();
  return position;
}

const storedEvents = (page: Page) =>
  page.evaluate(() =>
    window.zvDesktop!.db.all(
      `SELECT event_type AS type, start_clip_seconds AS start, end_clip_seconds AS stop, sub_tags AS subTags
       FROM match_events WHERE event_type LIKE 'phase-%' AND _deleted = 0 ORDER BY created_at, end_clip_seconds`,
    ),
  );

test('phase after phase without an answer, at double speed, after going back and without a network', async () => {
  const app = await startApp();
  const page = await openMatch(app);
  await seek(page, 100);
  await page.getByRole('button', { name: '1x' }).click();
  await page.getByRole('menuitemradio', { name: '2x' }).click();

  const presses: [string, number][] = [];
  for (const label of ['Build Up', 'Progression', 'High Press']) {
    presses.push([label, await tag(page, label)]);
    await page.waitForTimeout(700);
  }
  presses.push(['High Press', await tag(page, 'High Press')]);
  await seek(page, 20);
  await page.context().setOffline(true);
  for (const label of ['Def Trans', 'Low Block', 'Low Block']) {
    presses.push([label, await tag(page, label)]);
    await page.waitForTimeout(700);
  }
  await page.getByRole('button', { name: 'Confirm tag' }).click();
  await app.restart();

  const events = await storedEvents(app.page);
  const wanted = [
    ['phase-build-up', presses[0]![1] - 3, presses[1]![1]],
    ['phase-progression', presses[1]![1] - 3, presses[2]![1]],
    ['phase-high-press', presses[2]![1] - 3, presses[3]![1]],
    ['phase-def-trans', presses[4]![1] - 3, presses[5]![1]],
    ['phase-low-block', presses[5]![1] - 3, presses[6]![1]],
  ] as const;
  expect(events.map(({ type }) => type).sort()).toEqual(wanted.map(([type]) => type).sort());
  for (const [type, start, stop] of wanted) {
    const event = events.find((known) => known.type === type)!;
    expect(Math.abs(Number(event.start) - start), `start of ${type}`).toBeLessThan(0.1);
    expect(Math.abs(Number(event.stop) - stop), `end of ${type}`).toBeLessThan(0.1);
  }
});

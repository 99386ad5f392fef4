import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { startApp } from './app';
import { reload } from './browser';
import { openDrawnMatch } from './drawnMatch';
import { ownFolder } from './fixtures';
import { openTaggedMatch } from './taggedMatch';

/** The ground of pitches on the screen, as PDF files write it. */
const GRASS = '.1647 .2902 .2118 rg';

/** Empty for what is no text, such as a picture. */
function unpacked(stream: string): string {
  try {
    return inflateSync(Buffer.from(stream, 'latin1')).toString('latin1');
  } catch {
    return '';
  }
}

const clipTime = (page: Page) =>
  page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);

/** Opens the dashboard of a match in which a board for players has two passes. */
async function openBoard(page: Page, id: string, name: string) {
  await openDrawnMatch(page, 'en', {
    clips: [
      [0, 2],
      [4, 6],
    ],
  });
  await page.evaluate(
    (params) =>
      window.zvDesktop!.db.execMany([
        {
          sql: `UPDATE match_events SET event_type = 'pass', event_label = 'Pass', panel_id = ?, panel_name = ?,
            panel_kind = 'individual', start_x = 50, start_y = 50, player_id = 'omar'`,
          params,
        },
        {
          sql: `INSERT INTO players(id, match_id, team, name, number, user_id)
            SELECT 'omar', id, 'home', 'Omar', 7, user_id FROM matches`,
          params: [],
        },
      ]),
    [id, name],
  );
  await reload(page);
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByRole('tab', { name }).click();
}

test('a figure shows its clips; each plays from its beginning to its end, and again', async () => {
  const { page } = await startApp();
  // The video is over after 12 seconds.
  await openDrawnMatch(page, 'en', {
    clips: [
      [0, 1.5],
      [10.5, 15],
    ],
  });
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByRole('button', { name: '2', exact: true }).first().click();
  const clips = page.getByRole('dialog').getByRole('button', { name: /Build Up/ });

  // The list of clips stays open below the player.
  for (const [index, start, end] of [
    [0, 0, 1.5],
    [1, 10.5, 12],
  ] as const) {
    await clips.nth(index).click();
    const seen: number[] = [];
    // For twice as long as the clip.
    for (let step = 0; step < 20; step++) {
      await page.waitForTimeout(150);
      seen.push(await clipTime(page));
    }
    const played = seen.filter((time) => time > 0);
    expect(Math.min(...played)).toBeGreaterThan(start - 0.1);
    expect(Math.max(...played)).toBeLessThan(end + 0.6);
    const beginsAnew = played.some((time, at) => at > 0 && time < played[at - 1]!);
    expect(beginsAnew, played.join(' ')).toBe(true);
    await page.keyboard.press('Escape');
    await page.locator('video').waitFor({ state: 'detached' });
  }
});

test('a board is saved as a PDF with Arabic letters, once for two presses', async () => {
  const folder = ownFolder();
  const file = join(folder, 'board.pdf');
  const app = await startApp();
  const { page } = app;
  await openTaggedMatch(app);
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  app.answerDialog(file);
  await page.getByRole('button', { name: 'Tables as PDF, in Arabic' }).dblclick();
  await page.getByText('Game Phases PDF exported').waitFor();
  await vi.waitUntil(() => existsSync(file));
  const pdf = readFileSync(file, 'latin1');
  expect(pdf).toContain('/BaseFont /Amiri');
  // 4,000 events.
  expect(pdf.match(/\/Type \/Page\b/g)!.length).toBeGreaterThan(20);
  expect(app.openedDialogs()).toHaveLength(1);
});

test('a team talk: slides by keyboard, a clip out of one, and on', async () => {
  const { page } = await startApp();
  await openBoard(page, 'panel-scouting', 'Scouting');
  await page.getByRole('button', { name: 'Coach Mode' }).click();
  const slides = page.getByRole('dialog', { name: /Coach Mode/ });
  await page.keyboard.press('ArrowRight');
  // The clips of a figure lie above the slide, and below the player.
  await slides.getByRole('button', { name: '2', exact: true }).first().click();
  const clips = page.getByRole('dialog').getByRole('button', { name: /Pass/ });
  await clips.last().click();
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 4);
  await page.keyboard.press('Escape');
  await page.locator('video').waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await clips.last().waitFor({ state: 'detached' });
  for (const key of ['PageDown', 'ArrowDown', 'Space']) await page.keyboard.press(key);
  await slides.getByText('5 / 5').waitFor();

  // In the middle of the pitch, below which are the legend and the minutes. Slides are enlarged.
  const map = slides.getByRole('img', { name: '1st Half' }).first();
  const { width, height } = (await map.boundingBox())!;
  await map.click({ position: { x: width / 2, y: (201 / 454) * height } });
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Escape');
  await page.locator('video').waitFor({ state: 'detached' });
  await slides.getByText('5 / 5').waitFor();

  // The slides get the keys back once the clip is gone.
  await page.waitForFunction(() => document.activeElement?.closest('[role=dialog]'));
  await page.keyboard.press('ArrowLeft');
  await slides.getByText('4 / 5').waitFor();
  await page.keyboard.press('Escape');
  await slides.waitFor({ state: 'detached' });
  // Whoever works by keyboard goes on where he began.
  await page.waitForFunction(() => document.activeElement?.textContent === 'Coach Mode');
});

test("a player's photo and minutes stay with him, also after a restart, and with nobody else", async () => {
  const app = await startApp();
  const { page } = app;
  await openTaggedMatch(app);
  const openReport = async (name: string) => {
    await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
    await page.getByRole('tab', { name: 'Scouting' }).click();
    await page.getByRole('heading', { name: 'Player scouting dossier' }).scrollIntoViewIfNeeded();
    await choose(name);
  };
  const choose = async (name: string) => {
    await page.getByRole('combobox', { name: 'Select a player for stats & reports' }).last().click();
    await page.getByRole('option', { name }).click();
    await page.getByRole('heading', { name, exact: true }).waitFor();
  };
  const minutes = page.getByRole('spinbutton', { name: 'Minutes played' });
  const photos = page.getByRole('img', { name: 'Omar' });

  await openReport('Omar');
  const estimate = await minutes.inputValue();
  await page.locator('input[type=file][accept="image/*"]').setInputFiles('assets/brand/brellik-mark.png');
  await page.getByText('Player photo saved').waitFor();
  await minutes.fill('30');
  await page.getByText("30'", { exact: true }).last().waitFor();

  await choose('Ali');
  expect([await minutes.inputValue(), await photos.count()]).toEqual([estimate, 0]);
  // Who corrects an event meanwhile finds the report where he left it, 12,000 pixels down.
  const place = async () => Math.round((await minutes.boundingBox())!.y / 10);
  const left = await place();
  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  await minutes.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await minutes.waitFor();
  await expect.poll(place).toBe(left);
  await reload(page);
  await openReport('Omar');
  expect(await minutes.inputValue()).toBe('30');
  expect(await photos.count()).toBeGreaterThan(0);
});

test('a report for single players leaves in Arabic from an English page, with what nobody scrolled to', async () => {
  const folder = ownFolder();
  const file = join(folder, 'report.pdf');
  const app = await startApp();
  const { page } = app;
  await openBoard(page, 'panel-individual-2', 'Individual');
  app.answerDialog(file);
  await page.getByRole('button', { name: 'AR PDF' }).click();
  // It goes on while something else is looked at.
  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  // Not the printed sheets, which take its place when the screen cannot be captured.
  await page.getByText('PDF exported (same as dashboard)').waitFor({ timeout: 60_000 });
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByText('Match intelligence · Individual').waitFor();
  // What introduces the pages of events is on the screen only.
  const pages = (await page.locator('.ind2-pdf-page').count()) - 1;
  expect(readFileSync(file, 'latin1').match(/\/Type \/Page\b/g)).toHaveLength(pages);
  expect(await page.getByText('تقرير مباراة').count()).toBe(0);

  // The large map of a player is higher than its page, and must not be left out there.
  await page.getByRole('radio', { name: 'Player report' }).click();
  await page.getByRole('combobox').first().click();
  await page.getByRole('option', { name: 'Omar' }).click();
  const ofPlayer = join(folder, 'player.pdf');
  app.answerDialog(ofPlayer);
  await page.getByRole('button', { name: 'EN PDF' }).click();
  await vi.waitUntil(() => existsSync(ofPlayer), { timeout: 60_000 });
  const streams = readFileSync(ofPlayer, 'latin1').matchAll(/stream\r?\n(.*?)\r?\nendstream/gs);
  const pitches = [...streams].filter(([, data = '']) => unpacked(data).includes(GRASS));
  expect(pitches).toHaveLength(2);
});

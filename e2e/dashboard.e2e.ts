import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { openDrawnMatch } from './drawnMatch';

const clipTime = (page: Page) =>
  page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);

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
    // Twice as long as the clip.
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

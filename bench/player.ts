/*
 * Drives the long match with real keyboard and mouse input and reports how smoothly the page draws
 * meanwhile. Each action runs inside `framesDuring`, which collects frame times in the page and
 * the processor time from DevTools, and gives one line of text. The actions build on each other:
 * playback is switched on and off with the space bar, and the pointer stays where the last step
 * left it. Jumps in the video are timed at the end.
 */
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { openLongMatch, SECONDS } from './parts/longMatch';

const FRAME_MS = 16.7;

/** A match of two hours in 1080p with 5,000 events, as an analyst plays, zooms and drags it. */
export async function measurePlayer(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await openLongMatch(page);
    await page.waitForTimeout(2000);

    const track = (await page.locator('[data-timeline-track]').boundingBox())!;
    const at = (ratio: number) => page.mouse.move(track.x + track.width * ratio, track.y + 8);
    const zoom = async () => {
      // Fifteen steps one way and fifteen back, twice over, so the wheel's sum is zero at the end.
      for (let step = 0; step < 60; step += 1) await page.mouse.wheel(0, step % 30 < 15 ? -25 : 25);
    };
    const lines = [await framesDuring(page, 'standing still', () => page.waitForTimeout(2000))];
    await page.keyboard.press('Space');
    lines.push(await framesDuring(page, 'playing', () => page.waitForTimeout(3000)));
    await at(0.5);
    lines.push(await framesDuring(page, 'playing and zooming', zoom));
    await page.keyboard.press('Space');
    lines.push(await framesDuring(page, 'zooming', zoom));
    // The pointer still rests at the middle of the track, where the drag begins; it ends at 0.5 +
    // 59 / 150, about 0.89.
    await page.mouse.down();
    const drag = async () => {
      for (let step = 0; step < 60; step += 1) await at(0.5 + step / 150);
    };
    lines.push(await framesDuring(page, 'dragging the playhead', drag));
    await page.mouse.up();
    return [...lines, `a jump shows its frame after ${(await jumpTimes(page)).join(', ')} ms`];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

/** Frames that came late, and the processor's time that the page itself needed for each. */
async function framesDuring(page: Page, name: string, act: () => Promise<unknown>): Promise<string> {
  const devtools = await page.context().newCDPSession(page);
  // With `threadTicks` the durations count the thread's processor time, not the time it waits.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const busySeconds = async () =>
    (await devtools.send('Performance.getMetrics')).metrics.find((metric) => metric.name === 'TaskDuration')!
      .value;
  await page.evaluate(() => {
    const frames: number[] = [];
    Object.assign(window, { frames });
    const note = (now: number) => {
      frames.push(now);
      // The loop goes on while `window.frames` is its own array, so clearing that property below
      // ends it.
      if ((window as unknown as { frames?: number[] }).frames === frames) requestAnimationFrame(note);
    };
    requestAnimationFrame(note);
  });
  const busyBefore = await busySeconds();
  await act();
  const busyMs = ((await busySeconds()) - busyBefore) * 1000;
  const times = await page.evaluate(() => {
    const { frames } = window as unknown as { frames: number[] };
    Object.assign(window, { frames: undefined });
    return frames;
  });
  const gaps = times
    .slice(1)
    .map((time, index) => time - times[index]!)
    .sort((a, b) => a - b);
  // Late means over 16.7 * 1.5, about 25 ms.
  const late = gaps.filter((gap) => gap > FRAME_MS * 1.5).length;
  const median = gaps[gaps.length >> 1] ?? Number.NaN;
  return `${name}: a frame every ${median.toFixed(1)} ms, ${late} of ${gaps.length} late, ${(busyMs / gaps.length).toFixed(1)} ms of work in each`;
}

const jumpTimes = (page: Page) =>
  page.evaluate(async (seconds) => {
    const video = document.querySelector('video')!;
    const times: number[] = [];
    for (const place of [0.1, 0.9, 0.45, 0.7, 0.02]) {
      const startedAt = performance.now();
      // The first jump goes to 7200 * 0.1 + 1.3 = 721.3 s, beside the seam between two ten-second
      // passes.
      video.currentTime = seconds * place + 1.3;
      await new Promise((shown) => video.requestVideoFrameCallback(shown));
      times.push(Math.round(performance.now() - startedAt));
    }
    return times;
  }, SECONDS);

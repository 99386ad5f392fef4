/*
 * Tags a generated video in one application that the tests share through `app`, and checks both
 * the screen and the rows in its database. The set-up signs in, opens a quick match and drops the
 * video in. Stored phases carry over from test to test, so later ones compare with what is already
 * there, and a restart or kill needs the match opened again before the page can be used.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { share } from './fixtures';
import { type App, launchApp } from './launchApp';
import { signIn } from './signIn';
import { steady } from './steady';

/**
 * Used to make the video and to turn times into frame numbers, so both stay in step.
 */
const FRAMES_PER_SECOND = 25;
const folder = mkdtempSync(join(tmpdir(), 'zv-match-'));
/**
 * Arabic letters and a space in the name take such a path through the drop and the reopening as
 * well.
 */
const video = join(folder, 'الشوط الأول.mp4');
let app: App;

beforeAll(() => {
  const source = `testsrc2=s=640x360:r=${FRAMES_PER_SECOND}:d=60`;
  const codec = ['-c:v', 'libx264', '-preset', 'ultrafast', '-pix_fmt', 'yuv420p'];
  execFileSync('ffmpeg', ['-loglevel', 'error', '-f', 'lavfi', '-i', source, ...codec, video]);
});
afterAll(() => rmSync(folder, { recursive: true, force: true }));

share(
  async () => {
    const started = await launchApp();
    const { page } = started;
    await signIn(page);
    await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
    await page.getByText('Choose video').waitFor();
    await dropFile(page, video);
    await videoIsReady(page);
    return started;
  },
  (started) => {
    app = started;
  },
);

async function dropFile(page: Page, path: string) {
  // A drop made by scripts in the page could not name a file on disk; the DevTools command can.
  // Enter, over and drop follow in the order of a real drag.
  const devtools = await page.context().newCDPSession(page);
  const data = { items: [], files: [path], dragOperationsMask: 1 };
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const) {
    await devtools.send('Input.dispatchDragEvent', { type, x: 200, y: 200, data });
  }
}

/**
 * From 2 on, the picture at the current position is loaded. A page without a video counts as 0 and
 * goes on waiting.
 */
const videoIsReady = (page: Page) =>
  page.waitForFunction(() => (document.querySelector('video')?.readyState ?? 0) >= 2);

const position = () => app.page.evaluate(() => document.querySelector('video')!.currentTime);

const press = (name: string) => app.page.getByRole('button', { name, exact: true }).first().click();

/** Tags one phase from now to a second later, which has to pass. */
async function tagPhase(name: string) {
  await press(name);
  await app.page.waitForTimeout(1000);
  await press(name);
  await press('Confirm tag');
}

async function storedPhases() {
  // A missing `_deleted` counts as not deleted. Rows come in the order of the video and not of
  // their creation, which is the order that `expectPhases` compares.
  const sql = `SELECT event_label FROM match_events WHERE event_type <> 'match-start'
    AND coalesce(_deleted, 0) = 0 ORDER BY timestamp_seconds`;
  const rows = await app.page.evaluate((sql) => window.zvDesktop!.db.all(sql), sql);
  return rows.map(({ event_label }) => event_label);
}

const expectPhases = (...names: unknown[]) => expect.poll(storedPhases).toEqual(names);

async function openMatchAgain() {
  await app.page.getByRole('button', { name: /^Home vs Away/ }).click();
  await videoIsReady(app.page);
}

test('a match is tagged on its video, and is there again after a restart', async () => {
  const { page } = app;
  await page.keyboard.press('Space');
  await press('Start');
  await page.getByText('1st Half').click();
  await tagPhase('Build Up');
  await expectPhases('Build Up');
  await page.keyboard.press('Control+z');
  await expectPhases();
  await page.keyboard.press('Control+y');
  await expectPhases('Build Up');

  await app.restart();
  await openMatchAgain();
  await expectPhases('Build Up');
  expect(await position()).toBeGreaterThan(1);
  // From before the event to its clip.
  await app.page.keyboard.press('j');
  await app.page.keyboard.press('Shift+ArrowRight');
  await app.page.getByText(/^Playing clip/).waitFor();
  // Read after the clip is announced, so that the half second shows playback and not the jump to
  // the clip.
  const start = await position();
  await expect.poll(position).toBeGreaterThan(start + 0.5);
  await press('Stop clip');
});

test('each press goes exactly one frame on or back', async () => {
  const { page } = app;
  // The list stays in the page and grows with each picture shown, while the test reads its length
  // and last entry through the handle.
  const shown = await page.evaluateHandle(() => {
    const video = document.querySelector('video')!;
    const shown: number[] = [];
    const watch = () =>
      video.requestVideoFrameCallback((_now, { mediaTime }) => {
        shown.push(mediaTime);
        watch();
      });
    watch();
    return shown;
  });
  const frames: number[] = [];
  for (const key of ['.', '.', '.', ',', ',']) {
    const before = await shown.evaluate((times) => times.length);
    await page.keyboard.press(key);
    await expect.poll(() => shown.evaluate((times) => times.length)).toBeGreaterThan(before);
    const time = await steady(() => shown.evaluate((times) => times.at(-1)!), 100);
    // Rounding removes small fractions: 0.48 seconds × 25 gives frame 12.
    frames.push(Math.round(time * FRAMES_PER_SECOND));
  }
  const first = frames[0]!;
  expect(frames).toEqual([first, first + 1, first + 2, first + 1, first]);
});

test('the timeline zooms around the pointer, and a drag takes the picture along', async () => {
  const { page } = app;
  const track = (await page.locator('[data-timeline-track]').boundingBox())!;
  const y = track.y + 8;
  // A quarter along the track is second 15 of 60. Zooming around the pointer leaves that second
  // beneath it, so the press afterwards must still land on 15.
  const x = track.x + track.width / 4;
  await page.mouse.move(x, y);
  await page.mouse.wheel(0, -120);
  await page.mouse.wheel(0, -120);
  await page.getByText('2.4×').waitFor();
  await page.mouse.down();
  await expect.poll(position).toBeCloseTo(15, 0);
  await page.mouse.move(x + track.width / 4, y, { steps: 10 });
  await page.mouse.up();
  // Two turns of the wheel zoom by 1.55² ≈ 2.4, which leaves about 25 seconds visible. A quarter
  // of the width is then 6.2 seconds, so about 21.2 is expected, give or take half a second.
  await expect.poll(position).toBeCloseTo(15 + 60 / 1.55 ** 2 / 4, 0);
});

test('a tag survives the end of the process two seconds later', async () => {
  const before = await storedPhases();
  await app.page.keyboard.press('l');
  await tagPhase('High Press');
  await expect.poll(storedPhases).toHaveLength(before.length + 1);
  const tagged = await storedPhases();
  expect(tagged).toContain('High Press');
  await app.page.waitForTimeout(2000);
  // The process gets no chance to save on its way out, so what is found afterwards was already on
  // disk.
  await app.kill();
  await app.start();
  await openMatchAgain();
  await expectPhases(...tagged);
});

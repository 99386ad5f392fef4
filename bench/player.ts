import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { reload } from '../e2e/browser';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { signIn } from '../e2e/signIn';

const HOURS = 2;
const EVENTS = 5_000;
const SECONDS = HOURS * 3600;
const FRAME_MS = 16.7;

/** A match of two hours in 1080p with 5,000 events, as an analyst plays, zooms and drags it. */
export async function measurePlayer(): Promise<string[]> {
  const video = longVideo();
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    const { userId } = await signIn(page);
    await fillMatch(page, userId, video);
    await reload(page);
    await page.getByRole('button', { name: /^Long vs Match/ }).click();
    await page.waitForFunction(() => (document.querySelector('video')?.readyState ?? 0) >= 2);
    await page.waitForTimeout(2000);

    const track = (await page.locator('[data-timeline-track]').boundingBox())!;
    const at = (ratio: number) => page.mouse.move(track.x + track.width * ratio, track.y + 8);
    const zoom = async () => {
      for (let step = 0; step < 60; step += 1) await page.mouse.wheel(0, step % 30 < 15 ? -25 : 25);
    };
    const lines = [await framesDuring(page, 'standing still', () => page.waitForTimeout(2000))];
    await page.keyboard.press('Space');
    lines.push(await framesDuring(page, 'playing', () => page.waitForTimeout(3000)));
    await at(0.5);
    lines.push(await framesDuring(page, 'playing and zooming', zoom));
    await page.keyboard.press('Space');
    lines.push(await framesDuring(page, 'zooming', zoom));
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

/** Made once: ten seconds, over and over. */
function longVideo(): string {
  const folder = resolve('node_modules/.cache/bench');
  const part = join(folder, 'part.mp4');
  const whole = join(folder, 'match.mp4');
  if (existsSync(whole)) return whole;
  mkdirSync(folder, { recursive: true });
  const ffmpeg = (...args: string[]) => execFileSync('ffmpeg', ['-loglevel', 'error', '-y', ...args]);
  const source = ['-f', 'lavfi', '-i', 'testsrc=s=1920x1080:r=25:d=10'];
  ffmpeg(...source, '-c:v', 'libx264', '-crf', '36', '-g', '50', '-pix_fmt', 'yuv420p', part);
  ffmpeg('-stream_loop', String(SECONDS / 10 - 1), '-i', part, '-c', 'copy', whole);
  return whole;
}

async function fillMatch(page: Page, userId: string, video: string) {
  const insert = (sql: string, ...params: string[]) => ({ sql, params: [...params, userId] });
  await page.evaluate(
    (statements) => window.zvDesktop!.db.execMany(statements),
    [
      insert(`INSERT INTO projects(id, name, user_id) VALUES('p', 'Bench', ?)`),
      insert(`INSERT INTO matches(id, project_id, home_team_name, away_team_name, user_id)
        VALUES('m', 'p', 'Long', 'Match', ?)`),
      insert(
        `INSERT INTO match_videos(id, match_id, label, local_path, user_id) VALUES('v', 'm', 'Video', ?, ?)`,
        video,
      ),
      insert(`WITH RECURSIVE numbers(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM numbers WHERE n < ${EVENTS - 1})
        INSERT INTO match_events(id, match_id, video_id, event_type, panel_name, panel_id, panel_kind, event_label, team,
          timestamp_seconds, user_id)
        SELECT 'e' || n, 'm', 'v', 'phase-build-up', 'Game Phases', 'panel-game-phases', 'phases', 'Build Up',
          CASE n % 2 WHEN 0 THEN 'home' ELSE 'away' END, (n * 7919) % ${SECONDS - 60}, ? FROM numbers`),
    ],
  );
}

/** Frames that came late, and the time that the page itself spent on each. */
async function framesDuring(page: Page, name: string, act: () => Promise<unknown>): Promise<string> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable');
  const busySeconds = async () =>
    (await devtools.send('Performance.getMetrics')).metrics.find((metric) => metric.name === 'TaskDuration')!
      .value;
  await page.evaluate(() => {
    const frames: number[] = [];
    Object.assign(window, { frames });
    const note = (now: number) => {
      frames.push(now);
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
      video.currentTime = seconds * place + 1.3;
      await new Promise((shown) => video.requestVideoFrameCallback(shown));
      times.push(Math.round(performance.now() - startedAt));
    }
    return times;
  }, SECONDS);

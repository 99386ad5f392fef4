/*
 * Prepares a two-hour match for a benchmark and leaves it open in the given page. ffmpeg loops a
 * short clip into the video, which stays in a cache folder, while project, match and events go by
 * SQL into the database under the signed-in user's id. The rows have to be stored before the
 * reload, after which the match is opened by its button.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync } from 'node:fs';
import { join, resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { reload } from '../../e2e/browser';
import { signIn } from '../../e2e/signIn';

export const SECONDS = 2 * 3600;
export const FPS = 25;

/** Two hours of video with its tags, open on the screen. */
export async function openLongMatch(page: Page, events = 5_000) {
  const video = longVideo();
  const { userId } = await signIn(page);
  await fillMatch(page, { userId, video, events });
  await reload(page);
  await page.getByRole('button', { name: /^Long vs Match/ }).click();
  await page.waitForFunction(() => (document.querySelector('video')?.readyState ?? 0) >= 2);
}

/** Made once: ten seconds, over and over. */
export function longVideo(): string {
  const folder = resolve('node_modules/.cache/bench');
  const part = join(folder, 'part.mp4');
  const whole = join(folder, 'match with sound.mp4');
  // A file from an earlier run is reused, so a change to the recipe below takes effect once that
  // file is deleted.
  if (existsSync(whole)) return whole;
  mkdirSync(folder, { recursive: true });
  const ffmpeg = (...args: string[]) => execFileSync('ffmpeg', ['-loglevel', 'error', '-y', ...args]);
  const source = [`testsrc=s=1920x1080:r=${FPS}:d=10`, 'sine=d=10'].flatMap((name) => [
    '-f',
    'lavfi',
    '-i',
    name,
  ]);
  const codecs = ['-c:v', 'libx264', '-crf', '36', '-g', '50', '-pix_fmt', 'yuv420p', '-c:a', 'aac'];
  ffmpeg(...source, ...codecs, part);
  // `-stream_loop` counts the repeats after the first pass: 7200 / 10 - 1 = 719.
  ffmpeg('-stream_loop', String(SECONDS / 10 - 1), '-i', part, '-c', 'copy', whole);
  return whole;
}

async function fillMatch(
  page: Page,
  { userId, video, events }: { userId: string; video: string; events: number },
) {
  // The user's id is added last, so `user_id` must be the last `?` in each statement.
  const insert = (sql: string, ...params: string[]) => ({ sql, params: [...params, userId] });
  // Events are scattered over the first 7140 seconds: event 1 lies at 7919 % 7140 = 779, its clip
  // from 776 to 784.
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
      insert(`WITH RECURSIVE numbers(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM numbers WHERE n < ${events - 1})
        INSERT INTO match_events(id, match_id, video_id, event_type, panel_name, panel_id, panel_kind, event_label, team,
          timestamp_seconds, start_clip_seconds, end_clip_seconds, user_id)
        SELECT 'e' || n, 'm', 'v', 'phase-build-up', 'Game Phases', 'panel-game-phases', 'phases', 'Build Up',
          CASE n % 2 WHEN 0 THEN 'home' ELSE 'away' END, at, max(0, at - 3), at + 5, ?
        FROM (SELECT n, (n * 7919) % ${SECONDS - 60} AS at FROM numbers)`),
    ],
  );
}

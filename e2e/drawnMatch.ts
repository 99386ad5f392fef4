import { spawn } from 'node:child_process';
import { existsSync, renameSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { lock } from '../scripts/build.mjs';
import { BLUE, type DrawnPlayer, drawPitch, RED } from '../ui/drawing/players/testPitch';
import { reload } from './browser';
import { signIn } from './signIn';

const SECONDS = 12;
export const DRAWN_FPS = 25;

/** Two teams on the pitch; the camera turns, and comes back. Places are pixels of a canvas of 1920 x 1080. */
export function drawnMatchAt(t: number): { players: DrawnPlayer[]; cameraX: number } {
  const cameraX = 260 * Math.sin(t / 2) + 60 * t;
  const onPitch: DrawnPlayer[] = [
    // Alone on the grass.
    { x: 500 + 120 * t, y: 900 + 40 * Math.sin(t), shirt: RED },
    // These two cross.
    { x: 700 + 150 * t, y: 560, shirt: RED },
    { x: 1450 - 150 * t, y: 572, shirt: BLUE },
    ...Array.from({ length: 11 }, (_, index) => ({
      x: 120 + 170 * index + 60 * t + 30 * Math.sin(t + index),
      y: index % 2 ? 380 : 455,
      shirt: index % 3 ? BLUE : RED,
    })),
  ];
  return { cameraX, players: onPitch.map((player) => ({ ...player, x: player.x - cameraX })) };
}

/** The drawn match as a video of 1920 x 1080, with a key frame every ten seconds only. It is made once. */
export async function drawnMatchVideo(): Promise<string> {
  const file = resolve('node_modules/.cache/drawn match/match.mp4');
  if (existsSync(file)) return file;
  const unlock = await lock(`${file}.lock`);
  try {
    if (!existsSync(file)) await filmDrawnMatch(file);
  } finally {
    unlock();
  }
  return file;
}

async function filmDrawnMatch(file: string) {
  const unfinished = `${file}.${process.pid}.mp4`;
  const picture = ['-f', 'rawvideo', '-pix_fmt', 'rgba', '-s', '1920x1080', '-r', String(DRAWN_FPS)];
  const coded = ['-c:v', 'libx264', '-preset', 'veryfast', '-crf', '20', '-g', String(10 * DRAWN_FPS)];
  const ffmpeg = spawn(
    'ffmpeg',
    ['-y', '-loglevel', 'error', ...picture, '-i', '-', ...coded, '-pix_fmt', 'yuv420p', unfinished],
    { stdio: ['pipe', 'inherit', 'inherit'] },
  );
  for (let frame = 0; frame < SECONDS * DRAWN_FPS; frame++) {
    const { players, cameraX } = drawnMatchAt(frame / DRAWN_FPS);
    const { rgba } = drawPitch(players, { cameraX, width: 1920 });
    if (!ffmpeg.stdin.write(rgba)) await new Promise((resolve) => ffmpeg.stdin.once('drain', resolve));
  }
  ffmpeg.stdin.end();
  const code = await new Promise((resolve) => ffmpeg.once('close', resolve));
  if (code !== 0) throw new Error('ffmpeg made no video of the drawn match');
  renameSync(unfinished, file);
}

interface DrawnMatchOptions {
  /** In place of the drawn match. */
  video?: string;
  /** Seconds that the clips of its events show. The first event is opened. */
  clips?: [start: number, end: number][];
  /** A list for each event. */
  drawings?: object[][];
}

/** A match with events, open on the analysis screen and stopped at the beginning of the first clip. */
export async function openDrawnMatch(page: Page, lang: 'en' | 'ar' = 'en', options: DrawnMatchOptions = {}) {
  const { video = await drawnMatchVideo(), clips = [[0, 10]], drawings = [] } = options;
  // Before the sign-in: the account keeps the language in which it begins, and brings it back.
  await page.evaluate((chosen) => localStorage.setItem('zv_lang', chosen), lang);
  const { userId } = await signIn(page);
  await page.evaluate(
    ({ userId, video, clips }) =>
      window.zvDesktop!.db.execMany(
        [
          `INSERT INTO projects(id, name, user_id) VALUES('p', 'Cup', ?)`,
          `INSERT INTO matches(id, project_id, home_team_name, away_team_name, user_id) VALUES('m', 'p', 'Reds', 'Blues', ?)`,
          `INSERT INTO match_videos(id, match_id, label, local_path, user_id) VALUES('v', 'm', 'Match', '${video}', ?)`,
          ...clips.map(
            ([start, end], index) =>
              `INSERT INTO match_events(id, match_id, video_id, team, event_type, event_label, panel_id, panel_name, panel_kind,
                timestamp_seconds, start_clip_seconds, end_clip_seconds, user_id)
              VALUES('e${index || ''}', 'm', 'v', 'home', 'phase-build-up', 'Build Up', 'panel-game-phases', 'Game Phases', 'phases',
                ${start + 2}, ${start}, ${end}, ?)`,
          ),
        ].map((sql) => ({ sql, params: [userId] })),
      ),
    { userId, video, clips },
  );
  await page.evaluate(
    ({ userId, lists }) =>
      window.zvDesktop!.db.execMany(
        lists.map((elements, index) => ({
          sql: `INSERT INTO event_drawings(id, match_id, event_id, video_id, user_id, elements)
            VALUES('d${index}', 'm', 'e${index || ''}', 'v', ?, ?)`,
          params: [userId, elements],
        })),
      ),
    { userId, lists: drawings.map((elements) => JSON.stringify(elements)) },
  );
  await reload(page);
  await page
    .getByRole('button', { name: /Reds.*Blues/ })
    .first()
    .click();
  await page.waitForFunction(() => (document.querySelector('video')?.readyState ?? 0) >= 2);
  await page.getByRole('button', { name: lang === 'ar' ? 'التحليل' : 'Analysis', exact: true }).click();
  await page.getByRole('button', { name: /00:02/ }).first().click();
  await page.waitForFunction(() => document.querySelector('video')!.currentTime === 0);
}

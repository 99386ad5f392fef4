/*
 * Exports clips from a self-made match video in several containers, and checks with ffmpeg when
 * picture and sound of the signal come. `beforeAll` writes the videos, then the shared start
 * stores a match with a playlist that has one clip of each. Both tests export that playlist from
 * the same application, and the second first waits until the failure message of the first has
 * gone.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { reload } from './browser';
import { ownFolder, share } from './fixtures';
import { type App, launchApp } from './launchApp';
import { signIn } from './signIn';

const folder = mkdtempSync(join(tmpdir(), 'zv-clips-'));
/** Of the match: a white picture and a tone, which begin together. */
const SIGNAL_AT = 15;
/**
 * Begins between two key frames of `match.mp4`: 25 pictures a second and `-g 125` put them at most
 * 5 s apart, so at 10 and 15. Cut exactly, the clip has its signal at 15 - 13.4 = 1.6 s; begun at
 * the key frame before, it would have it at 5 s.
 */
const CLIP = { start: 13.4, end: 21.4 };

/**
 * Throws when ffmpeg fails or isn't installed, so no test runs on half-made videos.
 */
const ffmpeg = (...args: string[]) => execFileSync('ffmpeg', ['-loglevel', 'error', '-y', ...args]);
const COPY = ['-c', 'copy'];
// The threads of this encoder wait for each other at full load: one is the quickest on a busy machine.
const WEBM = ['-c:v', 'libvpx', '-deadline', 'realtime', '-threads', '1', '-g', '100', '-c:a', 'libopus'];
const VIDEOS: [name: string, codecs: string[]][] = [
  ['camera.mov', COPY],
  ['camera.mkv', COPY],
  ['camera.ts', COPY],
  ['old.avi', COPY],
  ['web.webm', WEBM],
  // As a live recording, which does not know how long it is.
  ['live.webm', [...WEBM, '-live', '1']],
];

let app: App;

beforeAll(() => {
  const match = join(folder, 'match.mp4');
  // The expression holds commas, which would part two filters. That is why it stands in single
  // quotes wherever it is used below.
  const isSignal = `between(t,${SIGNAL_AT},${SIGNAL_AT + 1})`;
  const picture = `color=black:s=320x180:r=25:d=30,drawbox=c=white:t=fill:enable='${isSignal}'`;
  const sound = `aevalsrc='if(${isSignal},sin(2000*t),0)':d=30:s=48000`;
  const codecs = ['-c:v', 'libx264', '-g', '125', '-pix_fmt', 'yuv420p', '-c:a', 'aac'];
  ffmpeg('-f', 'lavfi', '-i', picture, '-f', 'lavfi', '-i', sound, ...codecs, match);
  // With `COPY` only the container changes and the key frames stay where they are; `WEBM` encodes
  // anew.
  for (const [name, args] of VIDEOS) ffmpeg('-i', match, ...args, join(folder, name));
}, 120_000);
afterAll(() => rmSync(folder, { recursive: true, force: true }));

share(
  async () => {
    const started = await launchApp();
    const { page } = started;
    const { userId } = await signIn(page);
    // `lost.mp4` gets a row and a clip but no file, so exactly one clip has to fail.
    await fillMatch(page, userId, ['match.mp4', ...VIDEOS.map(([name]) => name), 'lost.mp4']);
    // The match and the playlist were stored past the screens, so the page is loaded anew to read
    // them.
    await reload(page);
    await page.getByRole('button', { name: /^Reds vs Blues/ }).click();
    await page.getByRole('button', { name: 'Show the events' }).click();
    await page.getByRole('button', { name: 'Analysis', exact: true }).click();
    return started;
  },
  (started) => {
    app = started;
  },
);

/** A match with these videos, and a playlist with a clip of each. */
async function fillMatch(page: Page, userId: string, names: string[]) {
  // Puts the user last, so `user_id` has to be the last placeholder of each statement.
  const insert = (sql: string, ...params: string[]) => ({ sql, params: [...params, userId] });
  const statements = [
    insert(`INSERT INTO projects(id, name, user_id) VALUES('p', 'Clips', ?)`),
    insert(`INSERT INTO matches(id, project_id, home_team_name, away_team_name, user_id)
      VALUES('m', 'p', 'Reds', 'Blues', ?)`),
    ...names.map((name) =>
      insert(
        `INSERT INTO match_videos(id, match_id, label, local_path, user_id) VALUES(?, 'm', ?, ?, ?)`,
        name,
        name,
        join(folder, name),
      ),
    ),
  ];
  // A video's name is also its id in `match_videos`, which is how a clip finds its video.
  const clips = names.map((name) => ({ id: name, videoId: name, label: name, ...CLIP }));
  await page.evaluate(
    async ([statements, playlist]) => {
      localStorage.setItem('zv_playlists_v1', JSON.stringify([playlist]));
      await window.zvDesktop!.db.execMany(statements);
    },
    [statements, { id: 'pl-1', name: 'Team talk', unsaved: true, matchId: 'm', clips }] as const,
  );
}

/** When the signal is seen and heard in a clip. */
function signalIn(file: string): number[] {
  const look = ['-vf', 'blackdetect=d=0.1:pix_th=0.5', '-af', 'silencedetect=n=-30dB:d=0.1'];
  // Nothing is written: the filters report on stderr. The first end of black and the first end of
  // silence are where the signal begins. Without a match the number is NaN, and each comparison in
  // the tests fails on it.
  const { stderr } = spawnSync('ffmpeg', ['-i', file, ...look, '-f', 'null', '-'], { encoding: 'utf8' });
  return [/black_end:([\d.]+)/, /silence_end: ([\d.]+)/].map((found) => Number(found.exec(stderr)?.[1]));
}

test('each clip begins at its very picture, from its own video, with the sound in step', async () => {
  const { page } = app;
  const target = ownFolder();
  app.answerDialog(target);
  await page.getByRole('button', { name: 'Export all' }).click();
  await page.getByRole('button', { name: 'Choose folder & export' }).click();
  // Seven of eight: the six of `VIDEOS` and `match.mp4`.
  await page.getByText(`Exported ${VIDEOS.length + 1}/${VIDEOS.length + 2} clips`).waitFor();
  expect(await page.getByText(/Failed: .*lost/).isVisible()).toBe(true);

  const files = readdirSync(target).sort();
  // The label keeps its ending, so the first file is `01-match.mp4.mp4`. The fixed `0` holds for
  // up to nine clips.
  expect(files.map((name) => name.replace(/^Team-talk-/, ''))).toEqual(
    ['match.mp4', ...VIDEOS.map(([name]) => name)].map((name, index) => `0${index + 1}-${name}.mp4`),
  );
  for (const file of files) {
    const [seen, heard] = signalIn(join(target, file));
    const at = SIGNAL_AT - CLIP.start;
    // Two pictures: old kinds of files keep no better time.
    expect(Math.abs(seen! - at), `picture of ${file}`).toBeLessThan(0.081);
    expect(Math.abs(heard! - at), `sound of ${file}`).toBeLessThan(0.05);
  }
});

test('an export goes on while the board is shown, and when it is cancelled the clips until then stay', async () => {
  const { page } = app;
  const target = ownFolder();
  app.answerDialog(target);
  // Bad news of the export before would hide that this one was cancelled.
  await page.getByText(/Failed: /).waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Export all' }).click();
  await page.getByRole('button', { name: 'Choose folder & export' }).click();
  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  // Waits for a second file, which shows that the export goes on after the change to the board.
  await expect.poll(() => readdirSync(target).length, { timeout: 20_000 }).toBeGreaterThan(1);
  await page.getByRole('button', { name: 'Cancel export' }).click();
  await page.getByText('Export cancelled').waitFor();
  const files = readdirSync(target);
  expect(files.length).toBeLessThan(VIDEOS.length + 1);
  // One that was still being written would be there by now.
  await page.waitForTimeout(1000);
  expect(readdirSync(target)).toEqual(files);
  // The signal comes at 1.6 s. A file broken off before it would give NaN or too small a number.
  for (const file of files) expect(signalIn(join(target, file))[0]).toBeGreaterThan(1);
});

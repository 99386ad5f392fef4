/*
 * Exports the clips of a long match while its video plays, and sets the time against cutting the
 * same clips with ffmpeg without encoding. Meanwhile the page notes which video frames reach the
 * screen, once without the export and once during it. Each watch is begun by watchPicture and
 * ended by mostMissed, which reads the notes and stops them.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { FPS, longVideo, openLongMatch } from './parts/longMatch';

const CLIPS = 20;

/** Clips of a long match are written into a folder while its video plays on. */
export async function measureClips(): Promise<string[]> {
  const folder = mkdtempSync(join(tmpdir(), 'zv-clips-'));
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await openLongMatch(page, CLIPS);
    // The limits come from the application's own database, so ffmpeg cuts the same stretches as
    // the export.
    const clips = await page.evaluate(() =>
      window.zvDesktop!.db.all(
        'SELECT start_clip_seconds AS start, end_clip_seconds AS end FROM match_events',
      ),
    );
    await page.keyboard.press('Space');
    await page.getByRole('button', { name: 'Show the events' }).click();
    await page.getByRole('button', { name: 'Select all' }).click();
    // The answer has to be ready before the export button opens the folder dialog.
    app.answerDialog(folder);
    await page.getByRole('button', { name: /^Actions/ }).click();
    await watchPicture(page);
    await page.waitForTimeout(4000);
    const usuallyMissed = await mostMissed(page, FPS);
    await watchPicture(page);
    await page.getByRole('menuitem', { name: 'Export clips' }).click();
    const startedAt = performance.now();
    await page.getByRole('button', { name: 'Choose folder & export' }).click();
    await page.getByText(`Exported ${CLIPS}/${CLIPS} clips`).waitFor({ timeout: 120_000 });
    const exportMs = performance.now() - startedAt;
    const missed = await mostMissed(page, FPS);
    // Counted before ffmpeg writes its copies into the same folder, or they would be taken for
    // exported clips.
    const written = readdirSync(folder).length;

    const copyMs = copyWithFfmpeg(clips as { start: number; end: number }[], folder);
    return [
      `${written} clips: ${Math.round(exportMs)} ms, ${(exportMs / copyMs).toFixed(1)} × ffmpeg -c copy (${Math.round(copyMs)} ms)`,
      `the video beside it: at most ${missed} pictures left out in a row, without the export ${usuallyMissed}`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
    rmSync(folder, { recursive: true, force: true });
  }
}

/**
 * Cuts one clip after the other, each in a process of its own, whose start is part of the time.
 * With -ss ahead of -i ffmpeg seeks in the input instead of reading up to the clip.
 */
function copyWithFfmpeg(clips: { start: number; end: number }[], folder: string): number {
  const startedAt = performance.now();
  for (const [index, { start, end }] of clips.entries()) {
    const cut = ['-ss', String(start), '-t', String(end - start), '-i', longVideo(), '-c', 'copy'];
    execFileSync('ffmpeg', ['-loglevel', 'error', ...cut, join(folder, `copy-${index}.mp4`)]);
  }
  return performance.now() - startedAt;
}

interface Picture {
  presentedFrames: number;
  mediaTime: number;
}
type Watching = { pictures?: Picture[] };

/** The video shows its pictures also while the page is busy, which then hears of several at once. */
const watchPicture = (page: Page) =>
  page.evaluate(() => {
    const video = document.querySelector('video')!;
    const pictures: Picture[] = [];
    (window as Watching).pictures = pictures;
    const note = (_now: number, { presentedFrames, mediaTime }: Picture) => {
      pictures.push({ presentedFrames, mediaTime });
      // A video frame callback fires once, so it has to be requested again; clearing the list on
      // the window ends the chain.
      if ((window as Watching).pictures) video.requestVideoFrameCallback(note);
    };
    video.requestVideoFrameCallback(note);
  });

/** The most pictures that were left out one after the other. */
const mostMissed = (page: Page, fps: number) =>
  page.evaluate((fps) => {
    const { pictures = [] } = window as Watching;
    (window as Watching).pictures = undefined;
    // The list starts at the second picture, so the same index in the full list is the one before.
    // At 25 frames a second, 0.2 s of video is 5 pictures; if the browser presented 3, then 2 were
    // left out.
    const missed = pictures.slice(1).map(({ presentedFrames, mediaTime }, index) => {
      const last = pictures[index]!;
      return Math.round((mediaTime - last.mediaTime) * fps) - (presentedFrames - last.presentedFrames);
    });
    // Needs at least two noted pictures: with fewer there is no gap, and Math.max gives -Infinity.
    return Math.max(...missed);
  }, fps);

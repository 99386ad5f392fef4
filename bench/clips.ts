import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { longVideo, openLongMatch } from './parts/longMatch';

const CLIPS = 20;

/** Clips of a long match are written into a folder while its video plays on. */
export async function measureClips(): Promise<string[]> {
  const folder = mkdtempSync(join(tmpdir(), 'zv-clips-'));
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await openLongMatch(page, CLIPS);
    const clips = await page.evaluate(() =>
      window.zvDesktop!.db.all(
        'SELECT start_clip_seconds AS start, end_clip_seconds AS end FROM match_events',
      ),
    );
    await page.keyboard.press('Space');
    await page.getByRole('button', { name: 'Show the events' }).click();
    await page.getByRole('button', { name: 'Select all' }).click();
    app.answerDialog(folder);
    await page.getByRole('button', { name: /^Actions/ }).click();
    await watchPicture(page);
    await page.waitForTimeout(4000);
    const usualGaps = await pictureGaps(page);
    await watchPicture(page);
    const startedAt = performance.now();
    await page.getByRole('menuitem', { name: 'Export clips' }).click();
    await page.getByText(`Exported ${CLIPS}/${CLIPS} clips`).waitFor({ timeout: 120_000 });
    const exportMs = performance.now() - startedAt;
    const gaps = await pictureGaps(page);
    const written = readdirSync(folder).length;

    const copyMs = copyWithFfmpeg(clips as { start: number; end: number }[], folder);
    return [
      `${written} clips: ${Math.round(exportMs)} ms, ${(exportMs / copyMs).toFixed(1)} × ffmpeg -c copy (${Math.round(copyMs)} ms)`,
      `the video beside it: longest time between two pictures ${longest(gaps)}, without clips ${longest(usualGaps)}`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
    rmSync(folder, { recursive: true, force: true });
  }
}

function copyWithFfmpeg(clips: { start: number; end: number }[], folder: string): number {
  const startedAt = performance.now();
  for (const [index, { start, end }] of clips.entries()) {
    const cut = ['-ss', String(start), '-t', String(end - start), '-i', longVideo(), '-c', 'copy'];
    execFileSync('ffmpeg', ['-loglevel', 'error', ...cut, join(folder, `copy-${index}.mp4`)]);
  }
  return performance.now() - startedAt;
}

const longest = (gaps: number[]) => `${Math.round(Math.max(...gaps))} ms`;

type Watching = { pictures?: number[] };

const watchPicture = (page: Page) =>
  page.evaluate(() => {
    const video = document.querySelector('video')!;
    const pictures: number[] = [];
    (window as Watching).pictures = pictures;
    const note = (now: number) => {
      pictures.push(now);
      if ((window as Watching).pictures) video.requestVideoFrameCallback(note);
    };
    video.requestVideoFrameCallback(note);
  });

const pictureGaps = (page: Page) =>
  page.evaluate(() => {
    const { pictures = [] } = window as Watching;
    (window as Watching).pictures = undefined;
    return pictures.slice(1).map((time, index) => time - pictures[index]!);
  });

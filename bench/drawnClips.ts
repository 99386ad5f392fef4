/*
 * Exports the same eight seconds of film with and without visible drawings and compares the time
 * until each file appears. Both clips carry equally many marks at the same times, but in one of
 * them the tool is a name meant to draw nothing. So the holds of the picture should be alike, and
 * the ratio shows the cost of the drawing itself.
 */
import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import showDisplay from '../e2e/display';
import { drawnMatchAt, openDrawnMatch } from '../e2e/drawnMatch';
import { launchApp } from '../e2e/launchApp';

/** Three moments of a clip: the ring of a player, whom a beam lights, and his pass. */
const moments = (isDrawn: boolean) =>
  [2, 4, 6].flatMap((startTime) => {
    const [player, mate] = drawnMatchAt(startTime).players;
    const look = { color: '#eab308', strokeWidth: 6, opacity: 0.9, startTime, endTime: startTime + 0.04 };
    const marks = [
      { tool: 'highlight-player', x: player!.x, y: player!.y },
      { tool: 'spotlight', x: mate!.x, y: mate!.y, radius: 34, height: -mate!.y, softEdges: true },
      { tool: 'arrow', x: player!.x, y: player!.y, endX: mate!.x, endY: mate!.y, showMeters: true },
    ];
    // The later spread wins: "nothing" replaces the tool, while the id is still made from the
    // mark's own, such as "arrow-4".
    return marks.map((mark) => ({
      ...look,
      ...mark,
      id: `${mark.tool}-${startTime}`,
      // The clip stands as long for what is not there.
      ...(!isDrawn && { tool: 'nothing' }),
    }));
  });

/** Whether drawings make the writing of a clip much longer. */
export async function measureDrawnClips(): Promise<string[]> {
  const folder = mkdtempSync(join(tmpdir(), 'zv-drawn-clips-'));
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    const clips: [number, number][] = [
      [0, 8],
      [0, 8],
    ];
    // The order counts: event 0 in the list is the clip with marks, event 1 the one without.
    await openDrawnMatch(page, 'en', { clips, drawings: [moments(true), moments(false)] });
    // Needs a new name for each export, since a file left from an earlier one would end the wait
    // at once. The answer to the save dialog is set before the click that asks for it.
    const secondsOf = async (index: number, name: string) => {
      const file = join(folder, `${name}.mp4`);
      app.answerDialog(file);
      await page.locator('aside [data-event-id]').nth(index).click({ button: 'right' });
      const startedAt = performance.now();
      await page.getByRole('menuitem', { name: 'Export with drawings · silent' }).click();
      while (!existsSync(file)) await page.waitForTimeout(20);
      const seconds = (performance.now() - startedAt) / 1000;
      await page.waitForTimeout(1000);
      return seconds;
    };
    await secondsOf(1, 'warm');
    // The two kinds take turns, so a machine that slows down over time burdens both.
    const plain = [await secondsOf(1, 'plain-1')];
    const drawn = [await secondsOf(0, 'drawn-1')];
    plain.push(await secondsOf(1, 'plain-2'));
    drawn.push(await secondsOf(0, 'drawn-2'));
    // The shorter of two runs is the one least disturbed by other work.
    const [drawnS, plainS] = [Math.min(...drawn), Math.min(...plain)];
    return [
      `8 s of 1080p with three drawings: ${drawnS.toFixed(1)} s, ${(drawnS / plainS).toFixed(2)} × the same film without them`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
    rmSync(folder, { recursive: true, force: true });
  }
}

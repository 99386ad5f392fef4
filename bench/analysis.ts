/*
 * Measures how smoothly the drawing surface over a long match's video reacts, first without
 * drawings and then with 32 on one frame. The empty surface gives the frame rate to which dragging
 * and sketching are compared, so it has to be measured before the drawings are put into local
 * storage. For the pen it also takes the delay between a pointer event and the frame that shows
 * it.
 */
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import type { DrawingElement } from '../ui/drawing/drawingElement';
import { framesDuring, MEASURE_MS } from './parts/frames';
import { openLongMatch } from './parts/longMatch';

/** 32 marks on one frame: beams, links, arrows, rings and texts. */
function marks(startTime: number): DrawingElement[] {
  // Each mark lasts 0.04 s, one frame at 25 a second; rest comes last so that a tool can override
  // the shared values.
  const mark = (index: number, tool: string, rest: Partial<DrawingElement>): DrawingElement => ({
    id: `el-${index}`,
    tool,
    color: '#eab308',
    strokeWidth: 6,
    opacity: 0.9,
    startTime,
    endTime: startTime + 0.04,
    revealPauseSec: 5,
    ...rest,
  });
  // Eight marks to a row, in the coordinates of a 1920 × 1080 canvas: index 10 lands at x 560, y
  // 500.
  const at = (index: number) => ({ x: 120 + (index % 8) * 220, y: 300 + Math.floor(index / 8) * 200 });
  return Array.from({ length: 32 }, (_, index) => {
    const { x, y } = at(index);
    // Index 0 is a beam at 120, 300; the drag further down takes hold at exactly that point.
    if (index < 3) return mark(index, 'spotlight', { x, y, radius: 34, height: -1134, softEdges: true });
    if (index < 6) {
      const points = [
        { x, y },
        { x: x + 200, y: y + 60 },
        { x: x + 90, y: y + 200 },
      ];
      return mark(index, 'connect-nodes', { points, formationMode: 'area', filled: true, linkWidth: 4.5 });
    }
    if (index < 16) return mark(index, 'arrow', { x, y, endX: x + 180, endY: y + 40, showMeters: true });
    if (index < 26) return mark(index, 'circle', { x, y, radius: 52 });
    return mark(index, 'text', { x, y, width: 200, height: 53, text: 'Free' });
  });
}

/** Whether drawing on a 1080p video keeps up with the hand, with 32 marks on its frame. */
export async function measureDrawing(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await openLongMatch(page);
    await page.getByRole('button', { name: 'Analysis', exact: true }).click();
    const row = page.locator('aside [data-event-id]').nth(5);
    const eventId = (await row.getAttribute('data-event-id'))!;
    // Used both before and after the drawings are stored, so that both measurements start from the
    // same event and the same pause.
    const select = async () => {
      await row.locator('button').nth(1).click();
      await page.locator('[data-drawing-surface].touch-none').waitFor();
      await page.waitForTimeout(1500);
    };
    await select();
    const surface = (await page.locator('[data-drawing-surface]').boundingBox())!;
    // Takes canvas coordinates and scales them to the surface's size on screen: on a surface 960
    // wide, x 900 is 450 pixels from its left edge.
    const move = (x: number, y: number) =>
      page.mouse.move(surface.x + (x * surface.width) / 1920, surface.y + (y * surface.height) / 1080);
    // Ends by the clock and not by a number of steps, so a slow page gets fewer moves but is
    // measured for as long.
    const wave = async () => {
      const endsAt = Date.now() + MEASURE_MS;
      for (let step = 0; Date.now() < endsAt; step += 1) await move(900 + 100 * Math.sin(step / 9), 700);
    };
    const empty = await framesDuring(page, wave);

    const start = await page.evaluate(() => document.querySelector('video')!.currentTime);
    // The time is rounded to a multiple of 0.04 s and moved on by one more: 12.31 becomes 12.32,
    // and the marks start at 12.36.
    await page.evaluate(
      ([id, elements]) => {
        const copy = {
          elements,
          canvasWidth: 1920,
          canvasHeight: 1080,
          unsent: { matchId: 'm', videoId: 'v' },
        };
        localStorage.setItem(`zv_drawings_${id}`, JSON.stringify(copy));
      },
      [eventId, marks(Math.round(start * 25) / 25 + 0.04)] as const,
    );
    // The copy was written past the running interface, so the Analysis tab is left and opened
    // again before the event is selected anew.
    await page.getByRole('button', { name: 'Tag', exact: true }).click();
    await page.waitForTimeout(500);
    await page.evaluate((id) => Object.assign(window, { id }), eventId);
    await page.getByRole('button', { name: 'Analysis', exact: true }).click();
    await select();

    // A beam: what costs most.
    await move(120, 300);
    await page.mouse.down();
    const dragging = await framesDuring(page, wave);
    await page.mouse.up();

    await page.getByRole('button', { name: 'Freehand pen', exact: true }).click();
    const lags = await penLags(page, async () => {
      await move(900, 600);
      await page.mouse.down();
      await wave();
      await page.mouse.up();
    });

    await page.keyboard.press('k');
    const sketching = await framesDuring(page, () => page.waitForTimeout(MEASURE_MS));
    const share = (frames: number) =>
      `${frames.toFixed(0)} frames a second, ${(frames / empty).toFixed(2)} of that`;
    return [
      `without drawings: ${empty.toFixed(0)} frames a second`,
      `dragging one of 32: ${share(dragging)}`,
      `while they sketch themselves in: ${share(sketching)}`,
      `a pen stroke shows ${lags.median.toFixed(1)} ms after the pointer moved (median), at most ${lags.most.toFixed(1)} ms`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

/** From the movement of the pointer until the frame with the stroke is on its way to the screen. */
async function penLags(page: Page, act: () => Promise<unknown>) {
  // Event time stamps and performance.now() count from the same origin, so their difference is the
  // delay in milliseconds.
  await page.evaluate(() => {
    const lags: number[] = [];
    Object.assign(window, { lags });
    window.addEventListener('pointermove', ({ timeStamp }) =>
      // The stroke is drawn in the next frame's callbacks, which end before this.
      requestAnimationFrame(() => setTimeout(() => lags.push(performance.now() - timeStamp))),
    );
  });
  await act();
  // Without the comparison function the numbers would be sorted as text, with 10 before 9.
  const lags = await page.evaluate(() =>
    (window as unknown as { lags: number[] }).lags.sort((a, b) => a - b),
  );
  // Relies on the sorted order: of ten delays it takes the sixth as the median, and the last as
  // the longest.
  return { median: lags[lags.length >> 1]!, most: lags.at(-1)! };
}

/*
 * Compares what one step of dragging a button costs the page on a board of 20 buttons and on one
 * of 200. Both boards are imported as files into the same running application, then dragged by
 * turns. The cost is the browser's own count of time spent on tasks, not elapsed time, so waiting
 * for the next frame adds nothing to it.
 */
import showDisplay from '../e2e/display';
import { type App, launchApp } from '../e2e/launchApp';
import { signIn } from '../e2e/signIn';
import { atMost } from './parts/limit';
import { median } from './parts/median';

const ROUNDS = 5;
const STEPS = 100;
const MOST_TIMES = 1.5;

/** Whether moving a button stays as quick on a board with many. */
export async function measureMovedButton(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    await openBoards(app);
    const few: number[] = [];
    const many: number[] = [];
    // The boards take turns, so that a machine growing slower or faster during the run affects
    // both alike.
    for (let round = 0; round < ROUNDS; round += 1) {
      few.push(await moveButton(app, 'Board 20'));
      many.push(await moveButton(app, 'Board 200'));
    }
    const times = median(many) / median(few);
    return [
      `moving a button costs ${median(few).toFixed(2)} ms a step on a board of 20, ${median(many).toFixed(2)} ms on one of 200`,
      `that is ${times.toFixed(2)} times as much (${atMost(times, MOST_TIMES)})`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

async function openBoards({ page }: App) {
  await signIn(page);
  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  await page.getByRole('button', { name: 'Edit board' }).click();
  const files = page.locator('aside input[type=file]');
  for (const count of [20, 200]) {
    // Fourteen buttons to a row, without overlap: the last of 200 stands at x 120, y 480, well
    // inside the canvas of 600 × 800.
    const buttons = Array.from({ length: count }, (_, index) => ({
      id: `${count}-${index}`,
      label: `B${index}`,
      color: '#3b82f6',
      x: (index % 14) * 40,
      y: 60 + Math.floor(index / 14) * 30,
      width: 36,
      height: 26,
    }));
    const board = {
      id: `b${count}`,
      name: `Board ${count}`,
      layout: 'free',
      canvasWidth: 600,
      canvasHeight: 800,
    };
    const buffer = Buffer.from(JSON.stringify({ ...board, buttons }));
    await files.setInputFiles({ name: 'board.json', mimeType: 'application/json', buffer });
    // The tab shows that the import is done, before the next file goes into the same input.
    await page.getByRole('tab', { name: `Board ${count}`, exact: true }).waitFor();
  }
}

/** Milliseconds that the page works for each step of a drag. */
async function moveButton({ page }: App, board: string): Promise<number> {
  await page.getByRole('tab', { name: board, exact: true }).click();
  const button = page.locator('aside [data-main-tag-id]').filter({ hasText: /^B0$/ }).first();
  await button.waitFor();
  await page.waitForTimeout(500);
  const { x, y } = (await button.boundingBox())!;
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  // TaskDuration is a running total in seconds, so only the difference between two readings says
  // anything.
  const workedSeconds = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };
  await page.mouse.move(x + 5, y + 5);
  await page.mouse.down();
  // Picks the button up and gets the drag going before the first reading, so that its start is not
  // counted.
  await page.mouse.move(x + 30, y + 5, { steps: 3 });
  const before = await workedSeconds();
  for (let step = 0; step < STEPS; step += 1) {
    // Each is another place on the grid.
    await page.mouse.move(x + 30 + (step % 20) * 10, y + 5);
    // Waiting for a frame after each move keeps the browser from merging several moves into one.
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  const worked = (await workedSeconds()) - before;
  await page.mouse.up();
  // Undoes the move, so that the next round finds the button where this one did.
  await page.keyboard.press('Control+z');
  await session.detach();
  // 0.25 s of work over 100 steps gives 2.5 ms a step.
  return (worked * 1000) / STEPS;
}

/*
 * Counts animation frames in the page for three seconds while the caller's action runs beside it.
 */
import type { Page } from 'playwright-core';

export const MEASURE_MS = 3000;

/** How many frames a second the page draws meanwhile. */
export async function framesDuring(page: Page, act: () => Promise<unknown>): Promise<number> {
  // Not awaited yet, so that counting and action overlap. What an action does after the three
  // seconds is no longer counted.
  const counting = page.evaluate(
    (milliseconds) =>
      new Promise<number>((resolve) => {
        const startedAt = performance.now();
        let frames = 0;
        const count = () => {
          frames += 1;
          if (performance.now() - startedAt < milliseconds) requestAnimationFrame(count);
          else resolve((frames * 1000) / (performance.now() - startedAt));
        };
        requestAnimationFrame(count);
      }),
    MEASURE_MS,
  );
  await act();
  return counting;
}

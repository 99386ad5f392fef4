/*
 * Times the way from a press on a match in the list to its board, seven times in one launch of the
 * app. Before each press it leaves the match and reloads the page, so nothing that the page kept
 * in memory from the last opening can help.
 */
import { reload } from '../e2e/browser';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { openTaggedMatch } from '../e2e/taggedMatch';
import { median } from './parts/median';
import { msUntilButton } from './parts/msUntilButton';

const ROUNDS = 7;

/** How soon a long tagged match can be tagged on, in a page that has opened none yet. */
export async function measureOpening(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await openTaggedMatch(app);
    const waits: number[] = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      await page.getByRole('button', { name: 'Back' }).first().click();
      await page.getByRole('heading', { name: 'Quick match' }).waitFor();
      // Has to come after the way back to the start, where the list of matches is.
      await reload(page);
      const match = page.getByRole('button', { name: /Reds.*Blues/ }).first();
      await match.waitFor();
      // Nobody finds his match at once.
      await page.waitForTimeout(3000);
      waits.push(await msUntilButton(match, 'Build Up'));
      // Lets the opened match settle before the next round leaves it.
      await page.waitForTimeout(2000);
    }
    return [
      `a match of 5,000 events shows its board after ${median(waits).toFixed(0)} ms (median), at most ${Math.max(...waits).toFixed(0)} ms`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

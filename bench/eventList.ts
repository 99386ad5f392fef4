/*
 * Measures three things in one launch of the app: frames while the event list scrolls, the wait
 * for a search result, and the wait after a tag press. Two of them have a counterpart for
 * comparison, the press without the list and the scrolling of an emptied list. That fixes the
 * order: the press alone comes before the list is opened, and the empty list after the search has
 * been timed.
 */
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { openTaggedMatch } from '../e2e/taggedMatch';
import { median } from './parts/median';

const worst = (values: number[]) => Math.max(...values);
const ms = (value: number) => `${value.toFixed(1)} ms`;

/** Whether the list of 4,000 events scrolls, searches and lets tags through as if it were short. */
export async function measureEventList(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  const { page } = app;
  try {
    await openTaggedMatch(app);
    await page.waitForTimeout(5000);
    const alone = await page.evaluate(pressTagButton);
    await page.getByRole('button', { name: 'Show the events' }).click();
    await page.locator('aside [data-event-id]').first().waitFor();
    const beside = await page.evaluate(pressTagButton);
    const full = await page.evaluate(scrollList);
    const letters = await typeLetters(page);
    // No event is meant to match this, so the next scrolling shows what a frame costs without
    // rows.
    await page.getByRole('textbox', { name: 'Search events' }).fill('nothing is called so');
    await page.waitForTimeout(500);
    const empty = await page.evaluate(scrollList);
    return [
      `a frame takes ${ms(median(full))} while the list scrolls (at most ${ms(worst(full))}), ${ms(median(empty))} while it is empty`,
      `a typed letter shows its result after ${ms(median(letters))} (median), at most ${ms(worst(letters))}`,
      `a press of a tag button is drawn after ${ms(median(beside))} with the list, ${ms(median(alone))} without`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

/** The length of each frame while the list moves on by half its height. */
async function scrollList(): Promise<number[]> {
  // The list's parent is what scrolls, not the list.
  const list = document.querySelector('aside ul.relative')!.parentElement!;
  const frames: number[] = [];
  let last = await new Promise<number>(requestAnimationFrame);
  for (let step = 0; step < 150; step += 1) {
    // 150 steps of half a height pass 75 heights, unless the end comes first. At the end the
    // position stays, but frames are still timed.
    list.scrollTop += list.clientHeight / 2;
    // The time handed to the callback belongs to the frame, so the difference of two is the length
    // of a frame, dropped ones included.
    const now = await new Promise<number>(requestAnimationFrame);
    frames.push(now - last);
    last = now;
  }
  list.scrollTop = 0;
  return frames;
}

async function typeLetters(page: Page): Promise<number[]> {
  await page.evaluate(() => {
    const waits: number[] = [];
    // The window holds this very array, so waits pushed later are found there at the end.
    Object.assign(window, { waits });
    const count = () => document.querySelector('aside h2')!.textContent;
    window.addEventListener(
      'beforeinput',
      ({ timeStamp }) => {
        // The event comes before the field changes, so this is still the old heading.
        const before = count();
        // Looks once a frame until the heading differs. A key that left it the same would keep
        // this going until a later one changed it, so each key has to change the number of events.
        const look = () => {
          if (count() === before) requestAnimationFrame(look);
          else waits.push(performance.now() - timeStamp);
        };
        requestAnimationFrame(look);
      },
      true,
    );
  });
  const field = page.getByRole('textbox', { name: 'Search events' });
  await field.click();
  // Each of these finds fewer events, and "Backspace" all of them again.
  for (let round = 0; round < 10; round += 1) {
    // Ten rounds of two keys give 20 waits. The pause lets one result arrive before the next key.
    for (const key of ['7', 'Backspace']) {
      await page.keyboard.press(key);
      await page.waitForTimeout(400);
    }
  }
  return page.evaluate(() => (window as unknown as { waits: number[] }).waits);
}

/** From a press until the browser draws the frame that shows it. The board stays behind the list. */
async function pressTagButton(): Promise<number[]> {
  const buttons = document.querySelectorAll('aside [data-main-tag-id]');
  const waits: number[] = [];
  for (let press = 0; press < 30; press += 1) {
    // The pause lies before the start of the clock, so the work of one press does not count for
    // the next.
    await new Promise((resolve) => setTimeout(resolve, 300));
    const startedAt = performance.now();
    const down = { bubbles: true, button: 0, pointerType: 'mouse' };
    // The listeners run before this call returns, so their work is in the figure.
    buttons[press % 2]!.dispatchEvent(new PointerEvent('pointerdown', down));
    await new Promise(requestAnimationFrame);
    waits.push(performance.now() - startedAt);
  }
  return waits;
}

/*
 * Compares how fast a player's report appears in a match with 50 events and in one with 5,000.
 * `readPlayers` walks through one demo page and takes three readings, and `mediansOfPages` is
 * given both addresses together with that walk. The two results are then set side by side, and for
 * two of the readings the small match sets the limit for the large one.
 */
import type { Page } from 'playwright-core';
import { mediansOfPages } from './parts/gallery';
import { atMost } from './parts/limit';

const PLAYERS = ['Yusuf Okafor', 'Idris Belhadj'];

interface Reading {
  /** From the choice of another player until his compact report can be read. */
  chosenMs: number;
  /** From the press on "Players report" until the first sheet can be read. */
  sheetsMs: number;
  /** The longest time without an answer while the full view opens. */
  stuckMs: number;
}

/** Whether the report of a player in a long match comes as that in a short one. */
export async function measurePlayerReport(): Promise<string[]> {
  const [few, many] = await mediansOfPages(
    [50, 5_000].map((events) => `dashboard.html?sport=handball&crowded=${events}`),
    readPlayers,
  );
  // The limit is twice the small match's time plus `more`: 150 ms there allows 2 * 150 + 100 = 400
  // ms here.
  const compared = (name: string, key: keyof Reading, more: number) =>
    `${name} ${many![key].toFixed(0)} ms with 5,000 events, ${few![key].toFixed(0)} ms with 50 (${atMost(many![key], Math.round(2 * few![key] + more))})`;
  return [
    compared('another player can be read after', 'chosenMs', 100),
    compared('the first of all sheets can be read after', 'sheetsMs', 100),
    `the full view opens, without an answer for ${many!.stuckMs.toFixed(0)} ms with 5,000 events, ${few!.stuckMs.toFixed(0)} ms with 50`,
  ];
}

async function readPlayers(page: Page): Promise<Reading> {
  // Opens the list and hands back the option unpressed, so that the caller decides whether the
  // press is timed.
  const choose = async (name: string) => {
    await page.getByRole('combobox').first().click();
    const option = page.getByRole('option', { name }).first();
    await option.waitFor();
    return option;
  };
  const reportTab = page.getByRole('radio', { name: 'Player report', exact: true });
  await reportTab.waitFor();
  await page.waitForTimeout(1000);
  await reportTab.click();
  await page.getByText('Select a player from the list above.').waitFor();
  // One player is chosen beforehand, so that the timed choice is a change from a report already
  // shown.
  await (await choose(PLAYERS[0]!)).click();
  await page.waitForTimeout(1000);
  await choose(PLAYERS[1]!);
  // Press and waiting both happen inside the page, which keeps the driver's round trips out of the
  // time.
  const chosenMs = await page.evaluate(async (name) => {
    const startedAt = performance.now();
    const focused = [...document.querySelectorAll<HTMLElement>('[role=option]')].find((one) =>
      one.textContent?.includes(name),
    )!;
    focused.focus();
    focused.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    // The heading has to change first, or the former player's picture could end the next wait too
    // early.
    while (document.querySelector('main h2')?.textContent !== name) await new Promise(requestAnimationFrame);
    // The first map of the sheet is a picture.
    while (!document.querySelector('[data-brellik-player-report] [role=img] img[src]')) {
      await new Promise(requestAnimationFrame);
    }
    return performance.now() - startedAt;
  }, PLAYERS[1]!);
  await page.waitForTimeout(1000);

  // Two ports send each other a message without end. While the page is free the messages follow
  // closely; a long task holds them up, and the longest gap becomes `stuckMs`.
  const press = (name: string, sign: string) =>
    page.getByRole('radio', { name, exact: true }).evaluate(async (element, selector) => {
      let stuckMs = 0;
      let last = performance.now();
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => {
        stuckMs = Math.max(stuckMs, performance.now() - last);
        last = performance.now();
        port2.postMessage(null);
      };
      port2.postMessage(null);
      const startedAt = performance.now();
      (element as HTMLElement).click();
      while (!document.querySelector(selector)) await new Promise(requestAnimationFrame);
      await new Promise(requestAnimationFrame);
      const shownMs = performance.now() - startedAt;
      // Work that goes on after the sign has appeared still counts towards `stuckMs`, but no
      // longer towards `shownMs`.
      await new Promise((done) => setTimeout(done, 1500));
      port1.close();
      return { stuckMs, shownMs };
    }, sign);
  const { stuckMs } = await press('Full', '[role=radio][data-state=on]');
  // The selector awaited next was already met by the player's report above, so another report is
  // opened in between.
  await press('Match report', 'main h2');
  const { shownMs: sheetsMs } = await press('Players report', '[data-brellik-player-report]');
  return { chosenMs, sheetsMs, stuckMs };
}

/*
 * Opens the dashboard again and again in two launches of the app, one whose match has 50 events
 * and one with 5,000, and compares the medians. Each launch fills its match through SQL, then goes
 * back and forth between the tagging view and the dashboard. Press and waiting run inside the
 * page, so the round trips of the test driver do not count. Slowness to appear is judged as a
 * ratio, blocking as a difference in milliseconds.
 */
import type { Page } from 'playwright-core';
import { reload } from '../e2e/browser';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { atMost } from './parts/limit';
import { openLongMatch } from './parts/longMatch';
import { median } from './parts/median';

const ROUNDS = 15;
const MOST_TIMES = 1.5;
const MOST_LONGER_MS = 50;

interface Opening {
  /** From the press to the first picture with the figures of the first tab. */
  readableMs: number;
  /** The longest time in which the page answered nothing. */
  stuckMs: number;
}

/** Whether the dashboard of a long match opens as that of a match that has just begun. */
export async function measureOpening(): Promise<string[]> {
  const few = await openingOf(50);
  const many = await openingOf(5_000);
  const times = many.readableMs / few.readableMs;
  const longer = many.stuckMs - few.stuckMs;
  return [
    `readable after ${many.readableMs.toFixed(0)} ms with 5,000 events, ${few.readableMs.toFixed(0)} ms with 50: ${times.toFixed(2)} times as long (${atMost(times, MOST_TIMES)})`,
    `without an answer for ${many.stuckMs.toFixed(0)} ms, and ${few.stuckMs.toFixed(0)} ms: ${longer.toFixed(0)} ms longer (${atMost(longer, MOST_LONGER_MS)})`,
  ];
}

async function openingOf(events: number): Promise<Opening> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  const { page } = app;
  try {
    await openLongMatch(page, events);
    await playEverything(page);
    const openings: Opening[] = [];
    // Going back to "Tag" first lets each round open the dashboard anew, and the second of rest
    // keeps leftovers of that switch out of the figures.
    for (let round = 0; round < ROUNDS; round++) {
      await page.getByRole('button', { name: 'Tag', exact: true }).click();
      await page.waitForTimeout(1000);
      openings.push(await page.evaluate(openDashboard));
    }
    return {
      readableMs: median(openings.map(({ readableMs }) => readableMs)),
      stuckMs: median(openings.map(({ stuckMs }) => stuckMs)),
    };
  } finally {
    await app.close();
    endDisplay?.();
  }
}

/** The events become phases of all kinds, some of them judged. */
async function playEverything(page: Page) {
  const types = [
    'Build Up',
    'High Press',
    'Progression',
    'Def Trans',
    'Final Third',
    'Mid Press',
    'Att Trans',
  ];
  // Each statement takes the rows with one remainder of 7, so no row is written twice. Row 16 has
  // remainder 2 and becomes "Progression" with "Success", row 17 has 3 and becomes "Def Trans"
  // with "Unsuccess", as 3 % 3 is 0.
  await page.evaluate(
    (statements) => window.zvDesktop!.db.execMany(statements),
    types.map((label, index) => ({
      sql: `UPDATE match_events SET event_type = ?, event_label = ?, sub_tags = ? WHERE rowid % ${types.length} = ?`,
      params: [
        `phase-${label.toLowerCase().replace(' ', '-')}`,
        label,
        JSON.stringify([{ category: 'Outcome', value: index % 3 ? 'Success' : 'Unsuccess' }]),
        index,
      ],
    })),
  );
  await reload(page);
  // From 2 on, the video has a picture for its current position.
  await page.waitForFunction(() => (document.querySelector('video')?.readyState ?? 0) >= 2);
}

/**
 * Runs in the page as text, so it may use nothing from the top of this module.
 */
async function openDashboard(): Promise<Opening> {
  let stuckMs = 0;
  let last = performance.now();
  const { port1, port2 } = new MessageChannel();
  // Posts itself a message after each one it gets: the gap between two of them is the time the
  // page was busy. Timers would add a least delay of their own.
  const answer = () => {
    const now = performance.now();
    stuckMs = Math.max(stuckMs, now - last);
    last = now;
    port2.postMessage(null);
  };
  port1.onmessage = answer;
  answer();
  const startedAt = performance.now();
  const button = [...document.querySelectorAll('nav button')].find((one) => one.textContent === 'Dashboard');
  (button as HTMLElement).click();
  while (!document.querySelector('[data-zv-report] table')) await new Promise(requestAnimationFrame);
  // A frame's callbacks run before it is painted, so the next callback comes after the table's
  // first frame.
  await new Promise(requestAnimationFrame);
  const readableMs = performance.now() - startedAt;
  // Work that follows the first picture still counts for stuckMs, while readableMs is already
  // taken.
  await new Promise((resolve) => setTimeout(resolve, 500));
  port1.close();
  return { readableMs, stuckMs };
}

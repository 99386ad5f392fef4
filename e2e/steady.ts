import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright-core';

const LIMIT_MS = 30_000;
const BETWEEN_LOOKS_MS = 50;

/** What `read` gives once it has given the same for a while: for what settles, and nobody knows to which value. */
export async function steady<Value>(read: () => Promise<Value>, forMs = 250): Promise<Value> {
  const giveUpAt = Date.now() + LIMIT_MS;
  let value = await read();
  for (let since = Date.now(); Date.now() - since < forMs; ) {
    await wait(BETWEEN_LOOKS_MS);
    const next = await read();
    if (JSON.stringify(next) !== JSON.stringify(value)) since = Date.now();
    value = next;
    if (Date.now() > giveUpAt) throw new Error(`It does not settle: ${JSON.stringify(value).slice(0, 200)}`);
  }
  return value;
}

/** Waits until the picture of the video, with what is drawn on it, has come to rest. */
export const steadyPicture = (page: Page) =>
  steady(async () => (await page.locator('video').screenshot()).toString('base64'), 500);

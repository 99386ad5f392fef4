/*
 * Measures how much the sign-in page of the built application loads on a window of phone size, and
 * checks that the list of mail domains is requested once somebody wants to sign up.
 */
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startTestBackend, type TestBackend } from '../backend/testBackend';
import { openBrowserPage, receivedBytes } from './browser';
import { share } from './fixtures';

const MOST_BYTES = 400_000;
const STANDS_OPEN_MS = 30_000;

let backend: TestBackend;
share(
  () => startTestBackend({ uiDir: join(import.meta.dirname, '..', 'dist') }),
  (started) => {
    backend = started;
  },
);

test('a phone that only signs in fetches little, and the long list of mail domains comes with a sign-up', async () => {
  const page = await openBrowserPage({ viewport: { width: 390, height: 844 } });
  const bytes = await receivedBytes(page, async () => {
    await page.goto(backend.url);
    await page.getByLabel('Email').waitFor();
    // The page's clock runs on for 30 seconds, so that what is loaded later by timers is counted
    // too.
    await page.clock.runFor(STANDS_OPEN_MS);
  });
  // Nothing at all would mean that nothing was counted.
  expect(bytes).toBeGreaterThan(MOST_BYTES / 4);
  expect(bytes).toBeLessThan(MOST_BYTES);

  const listAskedFor = () => page.waitForRequest('**/disposable-email-domains.txt');
  // The wait is set up before the click, because a request sent earlier would be missed.
  await Promise.all([listAskedFor(), page.getByRole('button', { name: 'Sign up' }).click()]);
  await Promise.all([listAskedFor(), page.goto(`${backend.url}/?mode=signup`)]);
});

import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { findBrowser } from '../shell/host/browser';
import { PATIENCE_MS } from './launchApp';

/** A page in a browser that knows nothing of the application, as behind a link in a mail. Its clock can be set. */
export async function openBrowserPage(options: BrowserContextOptions = {}): Promise<Page> {
  const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
  onTestFinished(() => browser.close());
  const context = await browser.newContext(options);
  context.setDefaultTimeout(PATIENCE_MS);
  const page = await context.newPage();
  await page.clock.install();
  return page;
}

/**
 * Loads the application's page anew, as the application itself does. The window takes a reload that comes
 * from outside for the user's wish to close it.
 */
export async function reload(page: Page) {
  const loaded = page.waitForEvent('load');
  await page.evaluate(() => location.reload());
  await loaded;
}

/** What the page's server sends within six seconds from when the navigation began, as it came over the line. */
export async function receivedBytes(page: Page, act: () => Promise<unknown>) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Network.enable');
  let bytes = 0;
  devtools.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  await act();
  await page.waitForTimeout(6000);
  await devtools.detach();
  return bytes;
}

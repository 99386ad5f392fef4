import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import { findBrowser } from '../shell/host/browser';

/** A page in a browser that knows nothing of the application, as behind a link in a mail. Its clock can be set. */
export async function openBrowserPage(options: BrowserContextOptions = {}): Promise<Page> {
  const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
  onTestFinished(() => browser.close());
  const page = await (await browser.newContext(options)).newPage();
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

import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { onTestFinished } from 'vitest';
import type { App } from './app';

/** The application as a web page in a browser of its own, served by the local backend of a running shell. */
export async function openWebPage(app: App, options: BrowserContextOptions = {}): Promise<Page> {
  const address = await app.page.evaluate(() => window.zvSettings?.webOrigin ?? '');
  const executablePath = process.env.ZV_BROWSER || '/usr/bin/chromium';
  const browser = await chromium.launch({ executablePath, args: ['--no-sandbox'] });
  onTestFinished(() => browser.close());
  const page = await (await browser.newContext(options)).newPage();
  await page.clock.install();
  await page.goto(address);
  return page;
}

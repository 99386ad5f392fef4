import type { BrowserContextOptions } from 'playwright-core';
import { createServer } from 'vite';
import { onTestFinished } from 'vitest';
import { openBrowserPage } from './browser';

/** A page of the gallery, which can import the modules of the interface one by one. */
export async function openGallery(file: string, options?: BrowserContextOptions) {
  const server = await createServer({ logLevel: 'error', server: { port: 0, hmr: false } });
  onTestFinished(() => server.close());
  await server.listen();
  const page = await openBrowserPage(options);
  await page.goto(new URL(`gallery/${file}`, server.resolvedUrls!.local[0]).href);
  return page;
}

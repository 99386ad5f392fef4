import type { BrowserContextOptions } from 'playwright-core';
import { inject } from 'vitest';
import { openBrowserPage } from './browser';

/** A page of the gallery, which can import the modules of the interface one by one. */
export async function openGallery(file: string, options?: BrowserContextOptions) {
  const page = await openBrowserPage(options);
  await page.goto(new URL(`gallery/${file}`, inject('uiAddress')).href);
  return page;
}

import { chromium, type Page } from 'playwright-core';
import { startUiServer } from '../../e2e/uiServer';
import { findBrowser } from '../../shell/host/browser';
import { median } from './median';

/** Opens pages of the gallery, such as "drawings.html", in a browser that nobody sees. */
export async function startGallery() {
  const server = await startUiServer();
  const browser = await chromium.launch({ executablePath: findBrowser(), args: ['--no-sandbox'] });
  return {
    async open(path: string): Promise<Page> {
      const page = await browser.newPage({ viewport: { width: 1366, height: 768 } });
      await page.goto(new URL(`gallery/${path}`, server.address).href);
      return page;
    },
    async close() {
      await browser.close();
      await server.close();
    },
  };
}

const ROUNDS = 5;

/** For each page the medians of what `read` finds there, each time in a new one. */
export async function mediansOfPages<Reading extends Record<keyof Reading, number>>(
  paths: readonly string[],
  read: (page: Page) => Promise<Reading>,
): Promise<Reading[]> {
  const gallery = await startGallery();
  const mediansOf = async (path: string) => {
    const readings: Reading[] = [];
    // The first one loads the code.
    for (let round = 0; round <= ROUNDS; round++) {
      const page = await gallery.open(path);
      const reading = await read(page);
      if (round > 0) readings.push(reading);
      await page.close();
    }
    const keys = Object.keys(readings[0]!) as (keyof Reading)[];
    return Object.fromEntries(
      keys.map((key) => [key, median(readings.map((reading) => reading[key]))]),
    ) as Reading;
  };
  try {
    const medians: Reading[] = [];
    for (const path of paths) medians.push(await mediansOf(path));
    return medians;
  } finally {
    await gallery.close();
  }
}

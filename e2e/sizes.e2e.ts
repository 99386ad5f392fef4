import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { openDrawnMatch } from './drawnMatch';

const WINDOWS = [
  { width: 1024, height: 640 },
  { width: 1366, height: 768 },
  { width: 1920, height: 1080 },
];

/** What is wider than its place, and would have to be scrolled. */
const findTooWide = (page: Page) =>
  page.evaluate(() => {
    const isScrolled = (element: Element) =>
      element === document.documentElement || /auto|scroll/.test(getComputedStyle(element).overflowX);
    return [...document.querySelectorAll('html, body *')]
      .filter((element) => element.scrollWidth > element.clientWidth && isScrolled(element))
      .map((element) => `${element.className}: ${element.scrollWidth} > ${element.clientWidth}`);
  });

test.each(['en', 'ar'] as const)('nothing has to be scrolled sideways in any window: %s', async (lang) => {
  const { page } = await startApp();
  await openDrawnMatch(page, lang);
  const [home, ...views] = await page.locator('nav').first().getByRole('button').all();
  for (const size of WINDOWS) {
    await page.setViewportSize(size);
    // Panes keep the width that they had in the last window.
    await page.evaluate(() => {
      const keys = Object.keys(localStorage).filter((key) => key.includes('analysis-view'));
      for (const key of keys) localStorage.removeItem(key);
    });
    for (const view of views) {
      await view.click();
      await page.waitForTimeout(500);
      expect(await findTooWide(page), `${await view.innerText()} at ${size.width}`).toEqual([]);
    }
  }
  await home!.click();
  for (const size of WINDOWS) {
    await page.setViewportSize(size);
    await page.waitForTimeout(500);
    expect(await findTooWide(page), `home at ${size.width}`).toEqual([]);
  }
});

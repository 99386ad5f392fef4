/*
 * Checks the layout at several window widths: no view may need scrolling sideways, and a team name
 * must be neither clipped below nor overflow without being shortened. The first two tests change
 * the window size and collect the offending elements with findTooWide, which first waits until the
 * layout has settled. The last one writes teams into the local database and measures their titles
 * with a canvas.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { reload } from './browser';
import { openDrawnMatch } from './drawnMatch';
import { openGallery } from './gallery';
import { signIn } from './signIn';
import { steady } from './steady';

const WINDOWS = [
  { width: 1024, height: 640 },
  { width: 1366, height: 768 },
  { width: 1920, height: 1080 },
];

/** What is wider than its place, and would have to be scrolled. */
async function findTooWide(page: Page) {
  // The number of elements and the window width stand for the state of the layout. Measuring
  // before they hold still could miss elements that are yet to be drawn.
  await steady(() => page.evaluate(() => [document.querySelectorAll('*').length, innerWidth]));
  // An element counts when its content is wider than itself and its style allows scrolling. The
  // root element counts whatever its style, since the window scrolls it. Each finding names the
  // class and both widths, so an empty list means success and a failure says where to look.
  return page.evaluate(() => {
    const isScrolled = (element: Element) =>
      element === document.documentElement || /auto|scroll/.test(getComputedStyle(element).overflowX);
    return [...document.querySelectorAll('html, body *')]
      .filter((element) => element.scrollWidth > element.clientWidth && isScrolled(element))
      .map((element) => `${element.className}: ${element.scrollWidth} > ${element.clientWidth}`);
  });
}

test.each(['en', 'ar'] as const)('nothing has to be scrolled sideways in any window: %s', async (lang) => {
  const { page } = await startApp();
  await openDrawnMatch(page, lang);
  // The first button leads home. It is set aside and pressed only after all the views have been
  // measured.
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
      // The view and the width go into the message, as the loops would not tell otherwise which
      // combination failed.
      expect(await findTooWide(page), `${await view.innerText()} at ${size.width}`).toEqual([]);
    }
  }
  await home!.click();
  for (const size of WINDOWS) {
    await page.setViewportSize(size);
    expect(await findTooWide(page), `home at ${size.width}`).toEqual([]);
  }
});

test('a coach reads a match report on a phone and on an upright tablet without moving it sideways', async () => {
  // So high that most of the report is drawn.
  const height = 8000;
  const page = await openGallery('sharedMatch.html', { viewport: { width: 390, height } });
  await page.getByRole('button', { name: 'Reports' }).click();
  await page.getByRole('tab', { name: 'Scouting' }).click();
  await page.getByRole('heading', { name: 'Team Players + Rating' }).waitFor();
  for (const width of [390, 768]) {
    await page.setViewportSize({ width, height });
    expect(await findTooWide(page), `at ${width}`).toEqual([]);
  }
});

test('a name in one line keeps the dots below its last letter, and ends in dots where it is too long', async () => {
  const { page } = await startApp();
  // Stored before signIn, whose reload then starts the application in this language.
  await page.evaluate(() => localStorage.setItem('zv_lang', 'ar'));
  const { userId } = await signIn(page);
  // A short name that fits, and one of forty repetitions that cannot fit in one line.
  const names = ['علي', 'السعودي '.repeat(40).trim()];
  await page.evaluate(
    ({ userId, names }) =>
      window.zvDesktop!.db.execMany(
        names.map((name, index) => ({
          sql: 'INSERT INTO teams(id, name, user_id) VALUES(?, ?, ?)',
          params: [`t${index}`, name, userId],
        })),
      ),
    { userId, names },
  );
  // The teams were written straight into the database, so the page is loaded again to show them.
  await reload(page);
  await page.getByRole('button', { name: 'الفرق واللاعبين' }).click();
  for (const name of names) {
    await page.getByRole('button', { name, exact: true }).click();
    const title = page.getByRole('heading', { level: 1 }).getByText(name, { exact: true });
    const { cutPx, isShortened } = await title.evaluate((element) => {
      const { font, overflowY, lineHeight } = getComputedStyle(element);
      const pen = document.createElement('canvas').getContext('2d')!;
      pen.font = font;
      const ink = pen.measureText(element.textContent!);
      const letters = ink.fontBoundingBoxAscent + ink.fontBoundingBoxDescent;
      // The line height beyond the font's own height is split evenly above and below. With a line
      // of 40 px, an ascent of 22 and a descent of 8, this gives (40 - 30) / 2 + 8 = 13 px below
      // the baseline; letters that reach 15 px down would be cut by 2. The computed line height
      // has to be a length, because 'normal' would give NaN and fail the test.
      const belowBaseline = (Number.parseFloat(lineHeight) - letters) / 2 + ink.fontBoundingBoxDescent;
      // What overflows vertically stays visible under 'visible', so nothing can be cut in that
      // case.
      return {
        cutPx: overflowY === 'visible' ? 0 : Math.max(0, ink.actualBoundingBoxDescent - belowBaseline),
        isShortened: element.scrollWidth > element.clientWidth,
      };
    });
    expect(cutPx).toBe(0);
    expect(isShortened).toBe(name !== 'علي');
    await page.getByRole('button', { name: 'رجوع' }).click();
  }
});

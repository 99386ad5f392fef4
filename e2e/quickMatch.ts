import { join } from 'node:path';
import type { Page } from 'playwright-core';
import type { App } from './app';
import { signIn } from './signIn';

/** Ten minutes of green, one picture a second. */
export const VIDEO = join(import.meta.dirname, 'match.webm');

export async function createMatch({ page }: App, sport?: string): Promise<Page> {
  await signIn(page);
  return openNewMatch(page, sport);
}

/** From the home screen into a new match, as a new user does it: without squads. */
export async function openNewMatch(page: Page, sport = 'Football'): Promise<Page> {
  await page.getByRole('radio', { name: sport, exact: true }).click();
  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  await page.locator('input[type=file]').first().waitFor({ state: 'attached' });
  return page;
}

export async function chooseVideo(page: Page) {
  await page.locator('input[type=file]').first().setInputFiles(VIDEO);
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
}

/** Tags a phase: its button records from one press to the next. */
export async function tagPhase(page: Page, phase: string) {
  const button = (state = {}) =>
    page
      .locator('aside')
      .getByRole('button', { name: phase, ...state })
      .first();
  await button().click();
  await button({ pressed: true }).waitFor();
  await button().click();
  // Some phases ask something now.
  await button({ pressed: true }).waitFor({ state: 'detached' });
  await page.keyboard.press('Enter');
}

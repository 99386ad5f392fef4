import type { Page } from 'playwright-core';

/** The next question takes a press once it can have been read. */
const READING_MS = 150;

export const liveBoard = (page: Page) => page.getByRole('region', { name: 'Handball Live Tag' });

const court = (page: Page) => liveBoard(page).getByRole('img', { name: 'Court' });

export const pressOnBoard = (page: Page, name: string) =>
  liveBoard(page).getByRole('button', { name, exact: true }).first().click();

export const readQuestion = (page: Page) => page.waitForTimeout(READING_MS);

/** A touch on the court, a typed shirt and the answers. */
export async function tagOnCourt(page: Page, shirt: string, ...answers: string[]) {
  await readQuestion(page);
  await court(page).click();
  await answerOnCourt(page, shirt, ...answers);
}

/** The same without a pointer. */
export async function tagOnCourtByKeys(page: Page, shirt: string, ...answers: string[]) {
  await readQuestion(page);
  await page.keyboard.press('Tab');
  await court(page).focus();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Space');
  await answerOnCourt(page, shirt, ...answers);
}

async function answerOnCourt(page: Page, shirt: string, ...answers: string[]) {
  await page.getByLabel('Shirt #').waitFor();
  await readQuestion(page);
  // No field has the focus: the digits go there all the same.
  await page.keyboard.type(shirt);
  await page.keyboard.press('Enter');
  for (const answer of answers) {
    await readQuestion(page);
    await pressOnBoard(page, answer);
  }
}

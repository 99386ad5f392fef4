/*
 * Plays a match shared between an analyst in the desktop application and a coach in a browser of
 * phone size. The analyst creates the match, chooses a video, shares the match by email and reads
 * the link from the dialog; the coach opens that link, signs up and follows along. Each test then
 * lets the analyst act and checks that the coach's page shows the same within a time limit, also
 * after one side has lost its connection for a while. The helpers cover the steps that the tests
 * have in common.
 */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { startTestBackend } from '../backend/testBackend';
import { startApp } from './app';
import { openBrowserPage } from './browser';
import { openLine } from './cutLine';
import { pressOnBoard, tagOnCourt } from './liveBoard';
import { chooseVideo, createMatch, tagPhase } from './quickMatch';

const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true };
/** From the press in the window to the phone. */
const LONGEST_WAY_MS = 3000;
/**
 * The address must be the one that shareWithCoach enters, because the match is shared with an
 * email and not with an account.
 */
const COACH = { email: 'coach@example.org', password: 'Match-day-2026' };

async function shareWithCoach(analyst: Page): Promise<string> {
  await analyst.getByRole('button', { name: 'Live share' }).click();
  const dialog = analyst.getByRole('dialog', { name: 'Live share with your staff' });
  // An address without an ending is tried first, and the dialog has to refuse it and stay open for
  // the next attempt.
  await dialog.getByLabel('Coach / analyst email').fill('coach@example');
  await dialog.getByRole('button', { name: 'Share', exact: true }).click();
  await dialog.getByText('Invalid email address').waitFor();
  await dialog.getByLabel('Coach / analyst email').fill(' Coach@example.org ');
  await dialog.getByRole('button', { name: 'Share', exact: true }).click();
  // The coach has no account yet at this point, so the share has to wait for him instead of
  // failing.
  await dialog.getByText('Waiting for sign-in with this email').waitFor();
  const link = (await dialog.getByText('?view=').textContent())!;
  // Closes the dialog, which would otherwise lie over the buttons that the analyst presses next.
  await analyst.keyboard.press('Escape');
  return link;
}

/** As somebody without an account, behind a link that was sent to him. */
async function openLink(link: string): Promise<Page> {
  const page = await openBrowserPage(PHONE);
  await page.goto(link);
  await page.getByRole('button', { name: 'Sign up' }).first().click();
  await page.getByLabel('Email').fill(COACH.email);
  // Fills each password field that is there, so it does not matter whether the form asks for the
  // password once or twice.
  for (const field of await page.locator('input[type=password]').all()) await field.fill(COACH.password);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Live events' }).waitFor();
  return page;
}

/**
 * Opens the menu of the halves through its button, which carries a different text depending on the
 * state of the match, and picks the half there. For the button the first match is taken, for the
 * entry the last, because the name of a half can stand on the page more than once.
 */
async function startHalf(page: Page, half: string) {
  await page
    .getByRole('button', { name: /^(Start|1st Half\??)$/ })
    .first()
    .click();
  await page.getByText(half, { exact: true }).last().click();
}

async function addSecondVideo(page: Page) {
  await page.getByRole('button', { name: 'Video 1' }).click();
  await page.getByText('Add new video').click();
  await page.locator('input[type=file]').first().setInputFiles('ui/session/live/withSound.webm');
  await page.getByRole('button', { name: 'Video 2', exact: true }).waitFor();
  await page.keyboard.press('Escape');
}

/** What the cards of the reports say that depend on the time of the match. */
async function timedCards(page: Page) {
  // A section around the card contains the heading too and comes earlier in the document, so the
  // last match is the innermost one.
  const card = (title: string) =>
    page
      .locator('section')
      .filter({ has: page.getByRole('heading', { name: title, exact: true }) })
      .last();
  // The mark of minute 45 shows that the timeline has been drawn; without this wait the texts
  // could be read too early.
  await card('Timeline').getByText("45'", { exact: true }).waitFor();
  return Promise.all(['Half-period statistics', 'Timeline'].map((title) => card(title).innerText()));
}

test('a match over two videos has one report, for the analyst and for the coach', async () => {
  const analyst = await createMatch(await startApp());
  await chooseVideo(analyst);
  await startHalf(analyst, '1st Half');
  for (const name of ['Build Up', 'High Press']) await tagPhase(analyst, name);
  await addSecondVideo(analyst);
  await startHalf(analyst, '2nd Half');
  await tagPhase(analyst, 'Low Block');
  const coach = await openLink(await shareWithCoach(analyst));

  await analyst.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await analyst.getByRole('button', { name: 'Video: Video 2' }).click();
  await analyst.getByRole('menuitemcheckbox', { name: 'Whole match' }).click();
  const cards = await timedCards(analyst);
  // Two phases were tagged in the first half and one in the second. The s flag lets the dot run
  // across the line breaks between the two rows.
  expect(cards[0]).toMatch(/1st Half\s+2.*2nd Half\s+1/s);
  await coach.getByRole('button', { name: 'Reports', exact: true }).click();
  // The texts are compared whole, so a different count or time on the coach's side fails here, not
  // only the numbers checked above.
  expect(await timedCards(coach)).toEqual(cards);

  // The clip of the other half plays without a change of the video.
  await analyst.getByRole('button', { name: '2', exact: true }).first().click();
  await analyst
    .getByRole('dialog')
    .getByRole('button', { name: /Build Up/ })
    .click();
  // Build Up was tagged on the first video while the second is the current one, so the length
  // tells which film is loaded. Without a video element the length counts as 0, and before the
  // film's data are there it is NaN, which is not above 500 either, so the wait goes on.
  await analyst.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
});

test('a coach opens the link on his phone, signs up, and sees each tag, the reports and the clips for him', async () => {
  const analyst = await createMatch(await startApp());
  await chooseVideo(analyst);
  const coach = await openLink(await shareWithCoach(analyst));
  const rows = coach.locator('main li');

  // Above the list each of them gets a bar, and the list stays where it is.
  const listTop = async () => (await coach.getByRole('radio', { name: 'All', exact: true }).boundingBox())!.y;
  // Measured before the first tag, as the height that the list has to keep while bars are added
  // above it.
  const topWithoutTags = await listTop();
  const phases = ['Build Up', 'High Press', 'Low Block', 'Final Third', 'Box Att', 'Mid Press'];
  for (const [index, name] of phases.entries()) {
    await tagPhase(analyst, name);
    // The index counts from 0, so after the first tag row 0 must exist, and after the sixth row 5.
    // The time limit applies to each tag separately.
    await rows.nth(index).waitFor({ timeout: LONGEST_WAY_MS });
    // The newest tag stands at the top, so the first row has to change with each tag.
    expect(await rows.first().textContent()).toContain(name);
  }
  expect(await rows.count()).toBe(phases.length);
  expect(await listTop()).toBe(topWithoutTags);

  // While the line is cut he is told so; afterwards nothing is missing.
  await coach.context().setOffline(true);
  await coach.getByText('No connection').waitFor();
  for (const name of ['Att Wingplay', 'Def Trans']) await tagPhase(analyst, name);
  // As long as the line is away.
  await analyst.waitForTimeout(4000);
  await coach.context().setOffline(false);
  // Six phases were there and two came while the line was cut, so the eighth row has index 6 + 1 =
  // 7. The limit is longer here because the connection has to come back first.
  await rows.nth(phases.length + 1).waitFor({ timeout: 10_000 });
  // The exact count also shows that no tag arrived twice after the reconnection.
  expect(await rows.count()).toBe(phases.length + 2);

  await analyst.getByRole('button', { name: 'Show the events' }).click();
  await analyst
    .locator('aside li, aside [role=listitem], aside div')
    .getByRole('button', { name: /^High Press/ })
    .last()
    .click({ button: 'right' });
  await analyst.getByRole('menuitem', { name: 'Share with coach · no drawings' }).click();
  await analyst.getByText('Clip without drawings shared with coach').waitFor();
  await coach.getByTitle('New clips: 1').waitFor({ timeout: LONGEST_WAY_MS });
  await coach.getByRole('button', { name: 'Clips', exact: true }).click();
  await coach.getByRole('button', { name: /^High Press/ }).waitFor();
  // A length above 0 means that the film's data have really been loaded, not just that a player is
  // shown.
  await coach.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 0);

  await coach.getByRole('button', { name: 'Reports', exact: true }).click();
  await coach.getByRole('tab', { name: 'Game Phases' }).waitFor();
  await coach.goBack();
  await coach.getByText('Shared with you').waitFor();
});

test('the coach reads the score of a live handball match as the analyst does, whatever happens to it', async () => {
  const backend = await startTestBackend({ uiDir: 'dist' });
  // Registered right after the start, so that the backend is closed even when the test fails
  // halfway.
  onTestFinished(backend.close);
  // Only the analyst's application is given the address of this line. The web origin stays the
  // backend's own, so a cut stops the sending and leaves the coach's page connected.
  const line = await openLine(backend.url);
  const env = {
    ZV_BACKEND_URL: line.address,
    ZV_BACKEND_KEY: backend.anonKey,
    ZV_WEB_ORIGIN: backend.url,
    DESKTOP_AUTH_SECRET: backend.desktopKey,
  };
  const analyst = await createMatch(await startApp({ env }), 'Handball');
  await chooseVideo(analyst);
  await pressOnBoard(analyst, 'Start');
  const coach = await openLink(await shareWithCoach(analyst));
  /** A failed pass is tried again after a fifth of the time that the line was cut. */
  async function bothRead(score: string, pauseMs = 0) {
    // The analyst's heading has the score without spaces, so '1 – 0' is looked for as '1–0'. It is
    // awaited first, and the coach's time limit starts only afterwards.
    await analyst.getByRole('heading', { level: 1 }).getByText(score.replace(/ /g, '')).waitFor();
    await coach.getByText(score, { exact: true }).waitFor({ timeout: pauseMs + LONGEST_WAY_MS });
  }

  await tagOnCourt(analyst, '7', 'Goal for us', 'Skip');
  await bothRead('1 – 0');
  await analyst.getByRole('button', { name: /^Undo Last: Goal For Us/ }).click();
  await bothRead('0 – 0');
  await tagOnCourt(analyst, '7', 'Goal for us', 'Skip');
  await bothRead('1 – 0');
  await analyst.getByRole('button', { name: 'Show the events' }).click();
  const goal = analyst.getByRole('group', { name: /^Goal For Us/ });
  await goal.hover();
  await goal.getByRole('button', { name: 'Edit' }).click();
  // Editing the side moves the goal to the other team, which turns 1 – 0 into 0 – 1 without a new
  // tag.
  await analyst.getByRole('dialog').getByRole('radio', { name: 'Away' }).click();
  await analyst.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await bothRead('0 – 1');
  await analyst.getByRole('button', { name: 'Show the board' }).click();

  line.cut();
  // Not awaited here: the 20 seconds run while the goal is tagged and the second video is added,
  // so both happen with the line cut.
  const mended = analyst.waitForTimeout(20_000).then(line.mend);
  await tagOnCourt(analyst, '9', 'Goal against us', 'Skip');
  await addSecondVideo(analyst);
  await analyst.getByText('Kept on this device, sent later').waitFor();
  await mended;
  // A cut of 20 seconds allows a pause of 20 / 5 = 4 seconds before the next attempt, so the
  // coach's page gets 4000 + 3000 = 7000 ms.
  await bothRead('0 – 2', 4000);

  await analyst.getByRole('button', { name: '1st Half?' }).click();
  await analyst.getByText('2nd Half', { exact: true }).click();
  await pressOnBoard(analyst, 'Attack');
  await tagOnCourt(analyst, '7', 'Goal for us', 'Skip');
  // The goal is tagged on the second video and must add to the score of the first: 0 – 2 becomes 1
  // – 2.
  await bothRead('1 – 2');
});

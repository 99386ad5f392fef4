/*
 * Tags handball matches live through the real interface and checks that score, clock and stored
 * goals survive interruptions. The tests go through a power cut, a change of video between the
 * halves, and a second recording of the same match. Goals are entered by shirt number, without a
 * squad, and then looked for in the score, the dashboard tables or the database. The match clock
 * is compared with the position of the video or with an earlier reading of itself, so the order in
 * which the two are read matters.
 */
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { browserWithCameras } from './cameras';
import { cutPower } from './cutPower';
import { liveBoard, pressOnBoard, readQuestion, tagOnCourt, tagOnCourtByKeys } from './liveBoard';
import { chooseVideo, createMatch } from './quickMatch';
import { signIn } from './signIn';

const videoTime = (page: Page) =>
  page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);

/** Seconds on the board. */
async function clockOf(page: Page) {
  // Takes the first text of the form 00:00 on the board; "12:05" becomes 12 * 60 + 5 = 725.
  const clock = liveBoard(page).getByText(/^\d\d:\d\d$/);
  const [minutes = 0, seconds = 0] = (await clock.first().innerText()).split(':').map(Number);
  return minutes * 60 + seconds;
}

const score = (page: Page) => page.getByRole('heading', { level: 1 }).innerText();

async function openMatch(page: Page) {
  await page
    .getByRole('button', { name: /Home.*Away/ })
    .first()
    .click();
  // Before the video knows its length, duration is NaN, and NaN > 500 is false. So this waits both
  // for the element and for its metadata, which seeking needs.
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
}

test('a handball match without squads is tagged live, and goes on after a look at the dashboard and a power cut', async () => {
  const app = await startApp();
  await chooseVideo(await createMatch(app, 'Handball'));
  // The browser takes up to a minute to write down who is signed in, unless it ends in peace.
  await app.restart();
  // Taken after the restart, because the page from before it is gone.
  const { page } = app;
  await openMatch(page);
  // Read before the clock is started, as the zero point for the comparison with the board further
  // down.
  const startedAt = await videoTime(page);
  await pressOnBoard(page, 'Start');
  await tagOnCourt(page, '7', 'Goal for us', 'Top left');
  await tagOnCourt(page, '9', 'Goal against us', 'Skip');
  await tagOnCourtByKeys(page, '7', 'Goal for us', 'Skip');
  await expect.poll(() => score(page)).toMatch(/2\s*–\s*1/);
  // A slip costs no second of the clock, and does not come back after the power cut.
  await readQuestion(page);
  await pressOnBoard(page, 'Timeout');
  await page.getByText('Talking points').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Undo Last: Timeout/ }).click();
  // A Pause button means that the clock is running again, so undoing the timeout has also undone
  // its stop.
  await liveBoard(page).getByRole('button', { name: 'Pause' }).waitFor();

  // This key moves the video, so real time no longer tells what the clock should show.
  await page.keyboard.press('l');
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByRole('tab', { name: 'Handball Live Tag' }).click();
  const players = page.getByRole('table', { name: /players/ });
  await players.first().waitFor();
  // The first table is ours and the last one theirs: 7 scored for us, 9 against us.
  expect(await players.first().innerText()).toContain('#7');
  expect(await players.last().innerText()).toContain('#9');

  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  await page.getByRole('button', { name: /^Undo Last: Goal For Us/ }).waitFor();
  // Uses the distance covered in the video. Started at 3 s and now at 45 s, the board should show
  // 42, give or take less than 2.
  const expected = (await videoTime(page)) - startedAt;
  expect(Math.abs((await clockOf(page)) - expected)).toBeLessThan(2);
  await pressOnBoard(page, 'Pause');
  // Read after the pause, when the value no longer changes, so that it can be compared exactly
  // after the power cut.
  const paused = await clockOf(page);
  // The last press is a second and a half old.
  await page.waitForTimeout(1500);
  await cutPower(app);
  await app.start();
  // The start brings a new page. From here on app.page is used, as the earlier constant belongs to
  // the app that was cut off.
  await openMatch(app.page);
  const undo = app.page.getByRole('button', { name: /^Undo Last: Goal For Us/ });
  await undo.waitFor();
  // The video opens at its last event. Beyond the pause the clock stands as it was left.
  for (let jump = 0; jump < 3; jump++) await app.page.keyboard.press('l');
  await expect.poll(() => clockOf(app.page)).toBe(paused);
  // Shows that the button still refers to the stored goal: the score goes from 2–1 to 1–1.
  await undo.click();
  await expect.poll(() => score(app.page)).toMatch(/1\s*–\s*1/);
}, 300_000);

test('without squads, with a video for each half, everything counts for the one who was typed, in his half', async () => {
  const app = await startApp();
  const { page } = app;
  await chooseVideo(await createMatch(app, 'Handball'));
  // Who forgets the clock is reminded by the first shot.
  await tagOnCourt(page, '4', 'Miss');
  const reminder = page.getByText('The match clock is stopped');
  // Climbs to the nearest ancestor that contains a button, which is the reminder itself, so that
  // its own Start is pressed and not another one on the page.
  await reminder.locator('xpath=ancestor::*[.//button][1]').getByRole('button', { name: 'Start' }).click();
  await liveBoard(page).getByRole('button', { name: 'Pause' }).waitFor();
  await pressOnBoard(page, '7m won');
  // Who was fouled, and then who throws: a number of his own.
  for (const shirt of ['12', '8']) {
    // Waits for each question before typing. Otherwise the second number could end up in the
    // answer to the first.
    await readQuestion(page);
    await page.keyboard.type(shirt);
    await page.keyboard.press('Enter');
  }
  for (const answer of ['Goal for us', 'Skip']) {
    await readQuestion(page);
    await pressOnBoard(page, answer);
  }
  await readQuestion(page);
  await pressOnBoard(page, '2 min');
  await readQuestion(page);
  await page.keyboard.type('5');
  await pressOnBoard(page, 'Us');
  // The suspension of our number 5 leaves six against seven.
  await liveBoard(page).getByText('6 v 7').waitFor();

  await page.getByRole('button', { name: 'Video 1' }).click();
  await page.getByText('Add new video').click();
  const second = join(import.meta.dirname, '..', 'ui', 'session', 'live', 'withSound.webm');
  await page.locator('input[type=file]').first().setInputFiles(second);
  await page.getByRole('button', { name: 'Video 2', exact: true }).waitFor();
  await page.keyboard.press('Escape');
  // The new video has no confirmed half yet. It is set before tagging, so that the next goal
  // counts for the second half.
  await page.getByRole('button', { name: '1st Half?' }).click();
  await page.getByText('2nd Half', { exact: true }).click();
  await liveBoard(page).getByText('H2').waitFor();
  await pressOnBoard(page, 'Attack');
  await tagOnCourt(page, '9', 'Goal for us', 'Skip');
  // The seven-metre goal of 8 in the first half and the goal of 9 in the second make two.
  await expect.poll(() => score(page)).toMatch(/2\s*–\s*0/);

  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByRole('tab', { name: 'Handball Live Tag' }).click();
  await page.getByText('1st 1:0').waitFor();
  const ours = page.getByRole('table', { name: /players/ }).first();
  // Takes the first word of each row, the shirt number. Other rows, such as headings, do no harm,
  // because only these four have to be among them; 5 and 12 must be listed although they did not
  // score.
  expect((await ours.getByRole('row').allInnerTexts()).map((row) => row.split(/\s/)[0])).toEqual(
    expect.arrayContaining(['#8', '#9', '#5', '#12']),
  );
}, 300_000);

test('tagged live beside the camera, a match goes on in the next recording where its clock stood', async () => {
  const app = await startApp({ env: { ZV_BROWSER: browserWithCameras(1) } });
  const { page } = app;
  const click = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
  await signIn(page);
  await page.getByRole('radio', { name: 'Handball', exact: true }).click();
  await click('Live Tag');
  await click('Next · Camera');
  await click('Start Live Tag');
  await page.getByText('REC', { exact: true }).waitFor();
  // The first half starts with the camera.
  await expect.poll(() => clockOf(page)).toBeGreaterThan(2);
  await tagOnCourt(page, '7', 'Goal for us', 'Skip');
  // A timeout that was forgotten is noted where it was, and the match has gone on.
  await page.getByText('Review', { exact: true }).click();
  // On a busy computer it takes its time, and the camera shows until then.
  await page.getByRole('button', { name: 'Review', pressed: true }).waitFor();
  // Goes back from the present moment, so that the timeout is noted at an earlier one.
  await page.keyboard.press('ArrowLeft');
  await pressOnBoard(page, 'Timeout');
  await page.getByText('Talking points').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('Live', { exact: true }).click();
  // The clock has to pass 8 s although a timeout was noted, so the late note must not have stopped
  // it.
  await expect.poll(() => clockOf(page)).toBeGreaterThan(8);

  app.answerDialog(join(app.userData, 'first.webm'));
  await click('LIVE • STOP');
  await page.getByText('Recording saved to your device + tags ready').waitFor();
  // Kept as the lower limit for the clock of the next recording, both on the board and in the
  // stored goals.
  const stopped = await clockOf(page);
  await click('Live Tag');
  await click('Confirm');
  await page.getByText('REC', { exact: true }).waitFor();
  // A clock that began again at 00:00 with the new recording would fail here.
  expect(await clockOf(page)).toBeGreaterThanOrEqual(stopped);
  await pressOnBoard(page, 'Attack');
  await tagOnCourt(page, '4', 'Goal for us', 'Skip');
  await expect.poll(() => score(page)).toMatch(/2\s*–\s*0/);

  // The coach watches a goal of the first recording, and the next one is still stored in the second.
  await pressOnBoard(page, 'Coach');
  await page.getByRole('radio', { name: 'Clips' }).click();
  await page.getByRole('button', { name: /Goal for us.*#7/ }).click();
  const clip = page.getByRole('dialog').last().locator('video');
  await expect
    .poll(() => clip.evaluate((video: HTMLVideoElement) => !video.paused && video.currentTime))
    .toBeGreaterThan(0.5);
  // Each Escape closes one layer. Waiting until its button is gone keeps the second press from
  // reaching the layer that is still closing.
  for (const shown of ['Loop', 'Share score']) {
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: shown }).waitFor({ state: 'detached' });
  }
  await pressOnBoard(page, 'Attack');
  await tagOnCourt(page, '8', 'Goal for us', 'Skip');
  await expect.poll(() => score(page)).toMatch(/3\s*–\s*0/);
  const goals = await page.evaluate(async () => {
    // Sorted by creation, so the three rows come in the order in which the goals were tagged.
    const rows = await window.zvDesktop!.db.all(
      "SELECT sub_tags AS tags, video_id AS video FROM match_events WHERE event_type = 'hb-live-goal' AND _deleted = 0 ORDER BY created_at",
    );
    return rows.map(({ tags, video }) => {
      const subTags: { category: string; value: string }[] = JSON.parse(String(tags));
      // The clock is stored as text in a list of tags: a tag HbClock with the value "125" gives
      // 125. Without such a tag the result is NaN, and the comparisons below fail.
      return { video, clock: Number(subTags.find(({ category }) => category === 'HbClock')?.value) };
    });
  });
  const [first, second, third] = goals;
  expect(second!.clock).toBeGreaterThan(first!.clock);
  expect(second!.clock).toBeGreaterThanOrEqual(stopped);
  expect(second!.video).not.toBe(first!.video);
  // Watching a clip of the first recording must not change where new goals are stored.
  expect(third!.video).toBe(second!.video);
}, 300_000);

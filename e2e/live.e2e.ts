/*
 * Drives live tagging with made-up cameras, from the choice of a camera to the stored recording
 * and its phases. The first test notes the pictures seen around a press, finds the same ones in
 * the saved recording and compares their times; the others cut the power during a recording and
 * play a clip while the camera goes on. Pictures have to be watched before the press, and lateness
 * can be measured after the stop, when the video element holds the recording. The noted pictures
 * stay inside the page and are reached through a handle.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { type App, startApp } from './app';
import { browserWithCameras } from './cameras';
import { cutPower } from './cutPower';
import { signIn } from './signIn';

/**
 * Controls are found by their exact names, so these texts must match the interface letter for
 * letter in both languages. `press` takes the text itself, which lets the same steps run in
 * English and Arabic.
 */
const TEXTS = {
  en: {
    liveTag: 'Live Tag',
    next: 'Next · Camera',
    start: 'Start Live Tag',
    review: 'Review',
    toLive: 'Jump to Live',
    stop: 'LIVE • STOP',
    tag: 'Build Up',
    choose: 'Select a camera…',
    menu: 'Select camera (DroidCam / USB / laptop)',
    switched: 'Camera switched',
    saved: 'Recording saved to your device + tags ready',
  },
  ar: {
    liveTag: 'تاج مباشر',
    next: 'التالي · الكاميرا',
    start: 'بدء التاج المباشر',
    review: 'مراجعة',
    toLive: 'إلى المباشر',
    stop: 'مباشر • إيقاف',
    tag: 'بناء اللعب',
    choose: 'اختر كاميرا…',
    menu: 'اختر الكاميرا (DroidCam / USB / لابتوب)',
    switched: 'تم تبديل الكاميرا',
    saved: 'حُفظ التسجيل على جهازك + التاجات للتحليل',
  },
};

/**
 * Waits for REC before it returns, so callers can count on a running recording. The choice of 720p
 * is what the first test later checks as 1280 by 720. The returned `press` is bound to this page.
 */
async function startSession({ page }: App, texts: (typeof TEXTS)['en']) {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
  await press(texts.liveTag);
  await press(texts.next);
  await page.getByRole('dialog').getByRole('combobox', { name: texts.choose }).click();
  await page.getByRole('option', { name: 'fake_device_2' }).click();
  await page.getByRole('radio', { name: '720p HD' }).click();
  await press(texts.start);
  await page.getByText('REC', { exact: true }).waitFor();
  return press;
}

/**
 * Looks inside the aside alone, so that a button of the same name elsewhere on the page is not
 * pressed.
 */
const pressTag = (page: Page, name: string) =>
  page.locator('aside').getByRole('button', { name, exact: true }).first().click();

interface Picture {
  /** When the camera took it, or its place in the recording. */
  atMs: number;
  /** Where the made-up camera writes the time and the picture's number. */
  corner: number[];
}

/** Notes each picture that the video shows from now on, and the moment of the next press. */
const watchPictures = (page: Page) =>
  page.evaluateHandle(() => {
    // The canvas is half as wide and half as high as the 320 by 80 area copied into it, which
    // leaves fewer values to compare.
    const canvas = Object.assign(document.createElement('canvas'), { width: 160, height: 40 });
    const context = canvas.getContext('2d', { willReadFrequently: true })!;
    const seen = {
      pressMs: 0,
      taken: [] as Picture[],
      watch(video: HTMLVideoElement, onPicture: (picture: Picture) => void) {
        // Such a callback fires once, so it has to be registered again for the following picture.
        // A camera's pictures carry a capture time in milliseconds; where that is absent, as in a
        // recording, the place in the file is used, turned from seconds into milliseconds.
        video.requestVideoFrameCallback((_, { captureTime, mediaTime }) => {
          context.drawImage(video, 120, 20, 320, 80, 0, 0, 160, 40);
          const { data } = context.getImageData(0, 0, 160, 40);
          // Pixels come as red, green, blue and alpha, so index 1 of every four is green. That
          // gives 160 × 40 = 6400 numbers for a picture.
          const corner = [...data].filter((_, index) => index % 4 === 1);
          onPicture({ atMs: captureTime ?? mediaTime * 1000, corner });
          seen.watch(video, onPicture);
        });
      },
    };
    const camera = document.querySelector('video')!;
    // The same element also shows what is recorded.
    seen.watch(camera, (picture) => camera.srcObject && seen.taken.push(picture));
    // Listening in the capture phase notes the press before the button's own handler runs, and
    // `once` keeps later presses from overwriting it. The event's time stamp counts on the same
    // clock as the capture times, so they can be subtracted.
    window.addEventListener(
      'pointerdown',
      ({ timeStamp }) => {
        seen.pressMs = timeStamp;
      },
      { capture: true, once: true },
    );
    return seen;
  });

type Seen = Awaited<ReturnType<typeof watchPictures>>;

/**
 * Waits for five more pictures than were noted at the call. Used before and after the press, it
 * makes sure that there are pictures from both sides of it.
 */
async function seeMorePictures(page: Page, seen: Seen) {
  const count = await seen.evaluate(({ taken }) => taken.length);
  await page.waitForFunction(([{ taken }, count]) => taken.length >= count + 5, [seen, count] as const);
}

/**
 * How many milliseconds too late the recording shows what was seen around the press, which is stored at `seconds`. A
 * busy machine records few of the pictures that were seen; those that are most alike in both are the same.
 */
const latenessAt = (page: Page, seen: Seen, seconds: number) =>
  page.evaluate(
    async ([{ taken, pressMs, watch }, seconds]) => {
      const { src } = document.querySelector('video')!;
      const video = Object.assign(document.createElement('video'), { src, muted: true });
      // Browsers leave out pictures of a video that nobody can see.
      video.style.cssText = 'position: fixed; inset: 0; z-index: 9999';
      document.body.append(video);
      // Starts a second before the stored moment, or at the beginning if the moment is earlier
      // than that, so that pictures from before the press are compared too.
      video.currentTime = Math.max(0, seconds - 1);
      const found: { difference: number; lateMs: number }[] = [];
      watch(video, ({ atMs, corner }) => {
        // The difference sums how far the green values lie apart. Lateness compares distances from
        // the press: with a press at 10000 ms stored as second 4, a picture taken at 9900 and
        // found at 4050 gives 4050 - 4000 - (-100) = 150 ms too late.
        const compared = taken.map((picture) => ({
          difference: corner.reduce((sum, green, index) => sum + Math.abs(green - picture.corner[index]!), 0),
          lateMs: atMs - seconds * 1000 - (picture.atMs - pressMs),
        }));
        // Keeps the most similar camera picture for this one of the recording. Without a starting
        // value `reduce` throws on an empty list, so pictures must have been noted before.
        found.push(compared.reduce((best, next) => (next.difference < best.difference ? next : best)));
      });
      await video.play();
      await new Promise((resolve) => video.addEventListener('ended', resolve, { once: true }));
      video.remove();
      // Takes the five best matches and returns the middle lateness, so that a single wrong pair
      // does not decide: 40, 60, 80, 90 and 900 give 80. The index 2 needs at least three matches.
      const closest = found.sort((a, b) => a.difference - b.difference).slice(0, 5);
      return closest.map(({ lateMs }) => lateMs).sort((a, b) => a - b)[2]!;
    },
    [seen, seconds] as const,
  );

/** Looks back until the recording has come so far: a busy encoder is seconds behind the camera. */
async function waitForRecording(
  page: Page,
  press: (name: string) => Promise<void>,
  texts: (typeof TEXTS)['en'],
  seconds: number,
) {
  for (let reached = 0; reached < seconds; ) {
    await press(texts.review);
    const duration = await page
      .waitForFunction(
        () => {
          // No `srcObject` means that the element shows the recording and not the camera. The
          // upper limit also rejects NaN and Infinity, which a video may report while its length
          // is unknown.
          const { srcObject, duration } = document.querySelector('video')!;
          return !srcObject && duration < 60 && duration;
        },
        null,
        { timeout: 12_000 },
      )
      // Without a single picture the application says so, and goes on showing the camera.
      .catch(() => null);
    // After a time-out nothing was reached, so the loop asks for the review again. Otherwise it
    // returns to the camera, and the next round sees a longer recording.
    if (!duration) continue;
    reached = Number(await duration.jsonValue());
    await press(texts.toLive);
  }
}

const storedPhaseEnds = (page: Page) =>
  page.evaluate(async () => {
    const rows = await window.zvDesktop!.db.all(
      "SELECT end_clip_seconds AS seconds FROM match_events WHERE event_type LIKE 'phase-%' AND _deleted = 0",
    );
    return rows.map(({ seconds }) => Number(seconds));
  });

test.each(['en', 'ar'] as const)(
  'a match is tagged from the last of three cameras, and each press lies on its moment (%s)',
  async (lang) => {
    const app = await startApp({ env: { ZV_BROWSER: browserWithCameras(3) } });
    const { page } = app;
    const texts = TEXTS[lang];
    await signIn(page);
    if (lang === 'ar') await page.getByRole('radio', { name: 'ع' }).click();
    const press = await startSession(app, texts);

    // This press begins the phase while the last camera is running. The camera is then changed, so
    // the end of the phase tests whether times still fit after a switch.
    await pressTag(page, texts.tag);
    await waitForRecording(page, press, texts, 0.1);
    await page.getByRole('combobox', { name: texts.menu }).click();
    await page.getByRole('option', { name: 'fake_device_0' }).click();
    await page.getByText(texts.switched).waitFor();
    const seen = await watchPictures(page);
    await seeMorePictures(page, seen);
    // The second press ends the phase.
    await pressTag(page, texts.tag);
    await seeMorePictures(page, seen);
    await expect.poll(() => storedPhaseEnds(page)).toHaveLength(1);
    const [seconds = 0] = await storedPhaseEnds(page);
    // Half a second beyond the press has to be recorded, or the pictures that followed it could
    // not be found.
    await waitForRecording(page, press, texts, seconds + 0.5);

    const file = join(app.userData, 'live.webm');
    app.answerDialog(file);
    await press(texts.stop);
    await page.getByText(texts.saved).waitFor();
    expect(existsSync(file)).toBe(true);
    const size = () =>
      page.evaluate(() => {
        const { videoWidth, videoHeight, duration } = document.querySelector('video')!;
        return { videoWidth, videoHeight, isLong: duration > 2 && duration < 60 };
      });
    await expect.poll(size).toEqual({ videoWidth: 1280, videoHeight: 720, isLong: true });

    const late = await latenessAt(page, seen, seconds);
    expect(Math.abs(late)).toBeLessThan(300);
  },
);

test('when everything ends at once during a recording, two seconds of it are missing at most', async () => {
  const app = await startApp({ env: { ZV_BROWSER: browserWithCameras(3) } });
  await signIn(app.page);
  // The browser takes up to a minute to write down who is signed in, unless it ends in peace.
  await app.restart();
  await startSession(app, TEXTS.en);
  const startedAt = Date.now();
  // So long it records.
  await app.page.waitForTimeout(3000);
  // A cable comes loose, and is put in again.
  await app.page.evaluate(() => {
    const camera = document.querySelector('video')!.srcObject as MediaStream;
    for (const track of camera.getTracks()) track.stop();
  });
  await app.page.getByText(/The camera was unplugged/).waitFor();
  await app.page.getByRole('combobox', { name: TEXTS.en.menu }).click();
  await app.page.getByRole('option', { name: 'fake_device_2' }).click();
  await app.page.getByText('REC', { exact: true }).waitFor();
  await pressTag(app.page, TEXTS.en.tag);
  // And so long again.
  await app.page.waitForTimeout(4000);
  // Taken before the power is cut, so that the cut's own duration does not count. The time without
  // a camera does count: after 9 seconds in all, more than 7 must be recovered.
  const seconds = (Date.now() - startedAt) / 1000;
  await cutPower(app);

  await app.start();
  const { page } = app;
  await page
    .getByRole('button', { name: /Home.*Away/ })
    .first()
    .click();
  await page.getByText('Live recording recovered').waitFor();
  // No answer was given to the dialog, so it counts as cancelled. The recovered recording has to
  // be in the video element all the same.
  await expect.poll(app.openedDialogs).toEqual([expect.stringMatching(/live-tag-.*webm/)]);
  await expect
    .poll(() => page.evaluate(() => document.querySelector('video')?.duration ?? 0))
    .toBeGreaterThan(seconds - 2);
  expect(await storedPhaseEnds(page)).toHaveLength(1);
});

test('while the camera records, the dashboard plays what it has recorded so far, and the camera goes on', async () => {
  const app = await startApp({ env: { ZV_BROWSER: browserWithCameras(3) } });
  const { page } = app;
  await signIn(page);
  await startSession(app, TEXTS.en);
  // The first press begins a phase and the second ends it, with 2.5 seconds of recording before
  // each.
  for (let press = 0; press < 2; press++) {
    // The clip is recorded.
    await page.waitForTimeout(2500);
    await pressTag(page, TEXTS.en.tag);
  }
  await expect.poll(() => storedPhaseEnds(page)).toHaveLength(1);
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByRole('listitem').getByRole('button').first().click();
  // This runs inside the page and cannot use variables of the test. A width above zero shows that
  // there is a picture and not just a running clock.
  const isPlaying = () => {
    const video = document.querySelector<HTMLVideoElement>('[role=dialog] video');
    return Boolean(video && !video.paused && video.currentTime > 0.3 && video.videoWidth > 0);
  };
  await page.waitForFunction(isPlaying);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  await page.getByText('REC', { exact: true }).waitFor();
});

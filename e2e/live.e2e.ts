import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { type App, startApp } from './app';
import { browserWithCameras } from './cameras';
import { cutPower } from './cutPower';
import { signIn } from './signIn';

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

async function startSession({ page }: App, texts: (typeof TEXTS)['en']) {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
  await press(texts.liveTag);
  await press(texts.next);
  await page.getByRole('dialog').getByRole('combobox', { name: texts.choose }).click();
  await page.getByRole('option', { name: 'fake_device_2' }).click();
  await page.getByRole('radio', { name: '1080p Full HD' }).click();
  await press(texts.start);
  await page.getByText('REC', { exact: true }).waitFor();
  return press;
}

const pressTag = (page: Page, name: string) =>
  page.locator('aside').getByRole('button', { name, exact: true }).first().click();

/** What the made-up camera writes into the corner of its picture at the next press: the time, and the frame's number. */
const cornerAtPress = (page: Page) =>
  page.evaluateHandle(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 160, height: 40 });
    const context = canvas.getContext('2d', { willReadFrequently: true })!;
    const seen: { corner: number[] } = { corner: [] };
    const see = () => {
      context.drawImage(document.querySelector('video')!, 120, 20, 320, 80, 0, 0, 160, 40);
      seen.corner = [...context.getImageData(0, 0, 160, 40).data].filter((_, index) => index % 4 === 1);
    };
    window.addEventListener('pointerdown', see, { capture: true, once: true });
    return seen;
  });

/** The moment around `seconds` at which the video shows the corner: recorded pictures are never quite the same. */
const momentOf = (page: Page, corner: number[], seconds: number) =>
  page.evaluate(
    async ({ corner, seconds }) => {
      const shown = document.querySelector('video')!;
      const video = Object.assign(document.createElement('video'), { src: shown.src, muted: true });
      await new Promise((resolve) => video.addEventListener('loadeddata', resolve, { once: true }));
      const canvas = Object.assign(document.createElement('canvas'), { width: 160, height: 40 });
      const context = canvas.getContext('2d', { willReadFrequently: true })!;
      let best = { moment: -1, difference: Number.POSITIVE_INFINITY };
      for (let moment = Math.max(0, seconds - 1.5); moment < seconds + 1.5; moment += 0.05) {
        video.currentTime = moment;
        await new Promise((resolve) => video.addEventListener('seeked', resolve, { once: true }));
        context.drawImage(video, 120, 20, 320, 80, 0, 0, 160, 40);
        const { data } = context.getImageData(0, 0, 160, 40);
        const difference = corner.reduce(
          (sum, green, index) => sum + Math.abs(green - data[index * 4 + 1]!),
          0,
        );
        if (difference < best.difference) best = { moment, difference };
      }
      return best.moment;
    },
    { corner, seconds },
  );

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

    await pressTag(page, texts.tag);
    await press(texts.review);
    await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) < 60);
    await press(texts.toLive);
    await page.getByRole('combobox', { name: texts.menu }).click();
    await page.getByRole('option', { name: 'fake_device_0' }).click();
    await page.getByText(texts.switched).waitFor();
    await page.waitForTimeout(2000);
    // The second press ends the phase.
    const seen = await cornerAtPress(page);
    await pressTag(page, texts.tag);
    const { corner } = await seen.jsonValue();
    await expect.poll(() => storedPhaseEnds(page)).toHaveLength(1);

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
    await expect.poll(size).toEqual({ videoWidth: 1920, videoHeight: 1080, isLong: true });

    const [seconds = 0] = await storedPhaseEnds(page);
    // A busy machine shows the camera's pictures late.
    expect(Math.abs((await momentOf(page, corner, seconds)) - seconds)).toBeLessThan(0.4);
  },
);

test('when everything ends at once during a recording, two seconds of it are missing at most', async () => {
  const app = await startApp({ env: { ZV_BROWSER: browserWithCameras(3) } });
  await signIn(app.page);
  // The browser takes up to a minute to write down who is signed in, unless it ends in peace.
  await app.restart();
  await startSession(app, TEXTS.en);
  const startedAt = Date.now();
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
  await app.page.waitForTimeout(4000);
  const seconds = (Date.now() - startedAt) / 1000;
  await cutPower(app);

  await app.start();
  const { page } = app;
  await page
    .getByRole('button', { name: /Home.*Away/ })
    .first()
    .click();
  await page.getByText('Live recording recovered').waitFor();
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
  for (let press = 0; press < 2; press++) {
    await page.waitForTimeout(2500);
    await pressTag(page, TEXTS.en.tag);
  }
  await expect.poll(() => storedPhaseEnds(page)).toHaveLength(1);
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByRole('listitem').getByRole('button').first().click();
  const isPlaying = () => {
    const video = document.querySelector<HTMLVideoElement>('[role=dialog] video');
    return Boolean(video && !video.paused && video.currentTime > 0.3 && video.videoWidth > 0);
  };
  await page.waitForFunction(isPlaying);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  await page.getByText('REC', { exact: true }).waitFor();
});

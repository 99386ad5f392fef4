/*
 * Draws on match video in the analysis screen of the app and checks where drawings appear, when
 * they appear, and whether they survive being cut off. Helpers take points in thousandths of the
 * video and turn them into screen positions, so the same point works in any window size. Checks
 * then read pixels from screenshots, count controls on the timeline, or look into the page's
 * drawing store. Several tests replace `Worker` or its `postMessage` in the page to watch or break
 * the drawing worker. Each test gets a fresh `folder` for saved files.
 */
import { existsSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { type App, startApp } from './app';
import { openDrawnMatch } from './drawnMatch';
import { ownFolder } from './fixtures';
import { steady, steadyPicture } from './steady';
import { openTaggedMatch } from './taggedMatch';

let folder: string;
beforeEach(() => {
  folder = ownFolder();
});

type Point = [x: number, y: number];

const VIEW = { en: 'Analysis', ar: 'التحليل' };

/** The analysis screen with an event selected. */
async function openAnalysis(app: App, lang: 'en' | 'ar' = 'en') {
  // Stored before the match is opened, since everything after that looks for labels in the chosen
  // language.
  await app.page.evaluate((chosen) => localStorage.setItem('zv_lang', chosen), lang);
  await openTaggedMatch(app);
  await showAnalysis(app.page, lang);
}

/**
 * Selects the event at index 2, the third one. Tests that switch events use others, such as 4 and
 * 6, and return to this one.
 */
async function showAnalysis(page: Page, lang: 'en' | 'ar' = 'en') {
  await page.getByRole('button', { name: VIEW[lang], exact: true }).click();
  await selectEvent(page, 2);
}

/**
 * The index counts from 0. It returns only when the drawing surface is ready, because a stroke
 * made earlier would have nothing to land on.
 */
const selectEvent = async (page: Page, index: number) => {
  await page.locator('aside [data-event-id]').nth(index).locator('button').nth(1).click();
  await page.locator('[data-drawing-surface].touch-none').waitFor();
};

/** Where a point of the video, in thousandths of its width and height, lies on the screen. */
async function onScreen(page: Page, [x, y]: Point): Promise<Point> {
  // Measured at each call, so a resized window needs no care. With a video 1000 wide and 500 high
  // at 100, 50, the point [400, 600] gives 500, 350.
  const video = (await page.locator('video').boundingBox())!;
  return [video.x + (x * video.width) / 1000, video.y + (y * video.height) / 1000];
}

/**
 * Needs at least one point. The moves between points go in five steps, so the page receives a path
 * and not a single jump.
 */
async function drag(page: Page, ...way: Point[]) {
  await page.mouse.move(...(await onScreen(page, way[0]!)));
  await page.mouse.down();
  for (const point of way.slice(1)) await page.mouse.move(...(await onScreen(page, point)), { steps: 5 });
  await page.mouse.up();
}
const click = async (page: Page, at: Point, options = {}) =>
  page.mouse.click(...(await onScreen(page, at)), options);
/**
 * Takes the first button with exactly this name. Besides tools it also serves for actions such as
 * Shot, Present and Play.
 */
const pick = (page: Page, tool: string) =>
  page.getByRole('button', { name: tool, exact: true }).first().click();

/** The middle of all that is blue in a picture, and its size. The video is green. */
const findBlue = (page: Page, image: Buffer) =>
  page.evaluate(async (bytes) => {
    // Arguments of `evaluate` are serialised, so the picture travels as base64 and becomes bytes
    // again here.
    const picture = await createImageBitmap(new Blob([Uint8Array.from(atob(bytes), (c) => c.charCodeAt(0))]));
    const ctx = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!;
    ctx.drawImage(picture, 0, 0);
    const { data } = ctx.getImageData(0, 0, picture.width, picture.height);
    const [columns, rows]: [number[], number[]] = [[], []];
    for (let i = 0; i < data.length; i += 4) {
      // Four bytes make a pixel: red, green, blue, alpha. It counts as blue from 90 up if it
      // exceeds green by at least 30: green 120 with blue 160 counts, green 140 with blue 160 does
      // not. Red is not looked at.
      if (data[i + 2]! < 90 || data[i + 2]! < data[i + 1]! + 30) continue;
      const pixel = i / 4;
      // Pixel 325 of a picture 160 wide lies in column 5 of row 2.
      columns.push(pixel % picture.width);
      rows.push(Math.floor(pixel / picture.width));
    }
    // Halfway between the outer edges. Columns 10 to 13 cover 10 up to 14, hence the added 1 and
    // the middle 12. `reduce` copes with lists too long to spread into arguments, and throws on an
    // empty one, so a picture without blue fails instead of giving a false position.
    const middle = (values: number[]) =>
      (values.reduce((a, b) => Math.min(a, b)) + values.reduce((a, b) => Math.max(a, b)) + 1) / 2;
    return { x: middle(columns), y: middle(rows), width: picture.width, height: picture.height };
  }, image.toString('base64'));

/** Within half a second. Drawings are drawn by a worker, which has much to do at each frame. */
const countWorkerMessages = (page: Page) =>
  page.evaluate(async () => {
    const { postMessage } = Worker.prototype;
    let count = 0;
    // A plain function, because `this` must be the worker that was called. The message is still
    // passed on, so the page goes on working while it is counted.
    Worker.prototype.postMessage = function (...message: unknown[]) {
      count += 1;
      return Reflect.apply(postMessage, this, message);
    };
    await new Promise((resolve) => setTimeout(resolve, 500));
    // Put back before returning; otherwise the next call would wrap this wrapper.
    Worker.prototype.postMessage = postMessage;
    return count;
  });

test('a mark stays on its player: in every window and fit, in the presentation and in the saved picture', async () => {
  const app = await startApp();
  const { page } = app;
  await openAnalysis(app);
  await pick(page, 'Box');
  const player: Point = [400, 600];
  await click(page, player);
  await page.keyboard.press('Escape');
  // Its handles would hide it where the picture is small.
  await click(page, [900, 200]);
  await page.locator('aside header').first().click();
  // An idle screen must send the workers nothing at all for the whole half second.
  await expect.poll(() => countWorkerMessages(page), { message: 'while nothing moves' }).toBe(0);

  /** As if the small video had these pixels. */
  const size = { width: 1920, height: 1080 };
  // Distance between the middle of the blue mark and the player's point, in pixels of a 1920 ×
  // 1080 picture. The player lies at 768, 648 there.
  const offByNow = async () => {
    const video = (await page.locator('video').boundingBox())!;
    const area = (await page.locator('video').locator('..').boundingBox())!;
    const seen = await findBlue(page, await page.screenshot({ clip: area }));
    // One scale serves both axes, as the video has the same proportions as `size`. At a width of
    // 960 it is 2, so a mark one screen pixel off already reads as 2 and misses the limit.
    const scale = size.width / video.width;
    // The screenshot starts at the corner of `area`, not of the video, so the offset between the
    // two is added before scaling.
    const x = (seen.x + area.x - video.x) * scale - (player[0] * size.width) / 1000;
    const y = (seen.y + area.y - video.y) * scale - (player[1] * size.height) / 1000;
    return Math.hypot(x, y);
  };
  const offBy = () => steady(offByNow, 400);
  for (const [width, height] of [
    [1280, 800],
    [1900, 1000],
    [1200, 700],
    [1024, 640],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect.poll(offBy, { message: `at ${width} × ${height}` }).toBeLessThan(2);
    const [play, last] = await Promise.all(
      [/^Play\/Pause/, /^Fullscreen/].map((name) => page.getByRole('button', { name }).boundingBox()),
    );
    // Both controls must share one middle line, which fails as soon as the bar wraps in a narrow
    // window.
    const line = play!.y + play!.height / 2;
    expect(Math.abs(last!.y + last!.height / 2 - line), `controls at ${width} × ${height}`).toBeLessThan(2);
    // The pattern accepts the button's name in either state, so each window size is measured in
    // both fits.
    await page.getByRole('button', { name: /click for (full fill|fit)/ }).click();
    await expect.poll(offBy, { message: `in the other fit at ${width} × ${height}` }).toBeLessThan(2);
  }

  const file = join(folder, 'frame.png');
  app.answerDialog(file);
  await pick(page, 'Shot');
  await page.getByText('Screenshot saved').waitFor();
  const saved = await findBlue(page, readFileSync(file));
  expect(saved).toMatchObject({ width: 160, height: 90 });
  // The saved picture has the video's own size, so the player is expected at 64, 54 and may be off
  // by less than one pixel.
  expect(Math.hypot(saved.x - 0.4 * 160, saved.y - 0.6 * 90)).toBeLessThan(1);

  await pick(page, 'Present');
  await expect.poll(offBy, { message: 'in the presentation' }).toBeLessThan(2);
  const time = () => page.evaluate(() => document.querySelector('video')!.currentTime);
  const opened = await time();
  // The first time it stops at the drawing with which it has opened.
  const stops = await page.evaluateHandle(() => {
    const video = document.querySelector('video')!;
    // The promise is wrapped in an object because `evaluateHandle` would await a bare one, and no
    // pause comes before Play is clicked below.
    return { next: new Promise((resolve) => video.addEventListener('pause', resolve, { once: true })) };
  });
  await pick(page, 'Play');
  // The event is dropped, so nothing has to be serialised on the way back; only the moment
  // matters.
  await stops.evaluate(({ next }) => next.then(() => {}));
  // Playing again from the stop must get past the drawing instead of stopping at it once more.
  await pick(page, 'Play');
  await expect.poll(time).toBeGreaterThan(opened + 0.5);

  await page.keyboard.press('Escape');
  const event = page.locator('aside [data-event-id]').nth(2);
  await event.hover();
  app.answerDialog(join(folder, 'clip.mp4'));
  await event.getByRole('button', { name: 'Export' }).click();
  await page.getByText('without its drawings').waitFor();
});

test('drawings show without their worker; a saved picture has no handles', async () => {
  const app = await startApp();
  const { page } = app;
  await page.addInitScript(() => {
    const { Worker: Original } = window;
    window.Worker = class extends Original {
      constructor(url: string | URL, options?: WorkerOptions) {
        // Only the drawing worker gets an address that doesn't exist. Other workers start as
        // usual.
        super(String(url).includes('drawingWorker') ? '/is-not-there.js' : url, options);
      }
    };
  });
  await openAnalysis(app);
  await pick(page, 'Box');
  await click(page, [400, 600]);
  const area = (await page.locator('video').boundingBox())!;
  const look = async () => findBlue(page, await page.screenshot({ clip: area }));
  // `findBlue` throws while nothing blue is on screen, and the poll tries again until the mark is
  // drawn.
  await expect.poll(look).toBeTruthy();
  await steadyPicture(page);
  const shoot = async (name: string) => {
    const file = join(folder, name);
    app.answerDialog(file);
    await pick(page, 'Shot');
    // A file can exist before all of it is written, so its size must settle before it is read.
    await expect.poll(() => existsSync(file)).toBe(true);
    await steady(async () => statSync(file).size);
    return readFileSync(file);
  };
  const selected = await shoot('selected.png');
  await pick(page, 'Select');
  // A click away from the box clears the selection, so the second picture is taken without handles
  // on screen.
  await click(page, [900, 200]);
  const seen = await look();
  expect(seen.x / area.width).toBeCloseTo(0.4, 2);
  // Byte for byte the same picture with and without a selection, so the handles never got into the
  // file.
  expect((await shoot('plain.png')).equals(selected)).toBe(true);
  expect((await findBlue(page, selected)).x).toBeCloseTo(0.4 * 160, 0);
});

/**
 * Counts the move controls on the timeline, one for each drawing of the open event.
 */
const countDrawings = (page: Page) =>
  page.evaluate(() => document.querySelectorAll('[data-drawing-control=move]').length);

test('cut off a second after the last stroke, without a line: every drawing is there again', async () => {
  // Used by every start in this test, so what one run has stored on disk is there for the next.
  const userData = join(folder, 'user data');
  const online = await startApp({ userData });
  await openTaggedMatch(online);
  // The match has been opened with the usual backend by now. The later starts get an address that
  // leads nowhere and have to live on what is in this folder.
  await online.close();
  const nowhere = 'http://127.0.0.1:9';
  const env = {
    ZV_BACKEND_URL: nowhere,
    ZV_BACKEND_KEY: 'key',
    ZV_WEB_ORIGIN: nowhere,
    DESKTOP_AUTH_SECRET: 'key',
  };
  const app = await startApp({ userData, env });
  const openAgain = async () => {
    await app.page
      .getByRole('button', { name: /Reds.*Blues/ })
      .first()
      .click();
    // The duration is NaN until the video's data has loaded, and NaN is never above 500, so this
    // also waits for loading.
    await app.page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
    await showAnalysis(app.page);
  };
  await openAgain();
  await pick(app.page, 'Freehand pen');
  // Two strokes on the event at index 2, which must both be found after the restart.
  await drag(app.page, [200, 300], [400, 500]);
  await drag(app.page, [300, 300], [500, 500]);
  // Another event is opened before the stroke has been saved.
  await selectEvent(app.page, 4);
  await pick(app.page, 'Freehand pen');
  await drag(app.page, [600, 300], [700, 500]);
  // A link whose end was not said belongs to its event, and a text without a word to none.
  await pick(app.page, 'Player Formation');
  for (const corner of [
    [200, 700],
    [400, 700],
  ] satisfies Point[])
    await click(app.page, corner);
  // Leaves the formation with two corners and no Enter. It still counts: with the one stroke, the
  // event at index 4 must show 2 drawings later.
  await selectEvent(app.page, 6);
  await pick(app.page, 'Text');
  await click(app.page, [500, 300]);
  await app.page.getByPlaceholder('Type text…').waitFor();
  // The second after the last stroke.
  await app.page.waitForTimeout(1000);
  // Killed, not closed, so nothing that the app would save on a normal exit can help.
  await app.kill();

  await app.start();
  await openAgain();
  await expect.poll(() => countDrawings(app.page)).toBe(2);
  await selectEvent(app.page, 6);
  // A drawing would be there by now.
  await app.page.waitForTimeout(500);
  expect(await countDrawings(app.page)).toBe(0);
  await selectEvent(app.page, 4);
  await expect.poll(() => countDrawings(app.page)).toBe(2);

  await pick(app.page, 'Clear all drawings');
  // A second later, as above.
  await app.page.waitForTimeout(1000);
  await app.kill();
  await app.start();
  await openAgain();
  // Clearing concerned the event at index 4 alone; the two strokes on the other event must have
  // stayed.
  await expect.poll(() => countDrawings(app.page)).toBe(2);
  await selectEvent(app.page, 4);
  // As above.
  await app.page.waitForTimeout(500);
  expect(await countDrawings(app.page)).toBe(0);
});

/**
 * Labels by language under the same keys, so one test body runs in both. `say` is typed by the
 * test itself and is no label.
 */
const WORDS = {
  en: {
    spotlight: 'Spotlight',
    arrow: 'Arrow',
    text: 'Text',
    links: 'Player Formation',
    select: 'Select',
    settings: 'Arrow — Settings',
    metres: 'Pass + Distance',
    say: 'Free between the lines',
    save: 'Save',
    style: 'Element style',
    red: 'Border red',
    shot: 'Shot',
    saved: 'Screenshot saved',
    present: 'Present',
  },
  ar: {
    spotlight: 'سبوت لايت',
    arrow: 'سهم',
    text: 'نص',
    links: 'تشكيل لاعبين',
    select: 'تحديد',
    settings: 'سهم — الإعدادات',
    metres: 'سهم + قياس متر',
    say: 'لاعب حر بين الخطوط',
    save: 'حفظ',
    style: 'نمط العنصر',
    red: 'الإطار أحمر',
    shot: 'لقطة',
    saved: 'تم حفظ اللقطة',
    present: 'عرض',
  },
};

test.each(['en', 'ar'] as const)(
  'a clip is explained, from the first mark to the presentation: %s',
  async (lang) => {
    const app = await startApp();
    const { page } = app;
    const word = WORDS[lang];
    await openAnalysis(app, lang);

    await pick(page, word.spotlight);
    await click(page, [300, 700]);
    await pick(page, word.settings);
    // Switches the arrow to its variant with a distance before it is drawn.
    await page.getByRole('button', { name: word.metres, exact: true }).click();
    await page.keyboard.press('Escape');
    await drag(page, [350, 700], [600, 750]);
    await pick(page, word.text);
    await click(page, [500, 200]);
    await page.keyboard.type(word.say);
    await page.keyboard.press('Control+Enter');
    await pick(page, word.links);
    for (const corner of [
      [700, 400],
      [800, 500],
      [750, 650],
    ] satisfies Point[])
      await click(page, corner);
    // Enter finishes the formation, which otherwise goes on taking corners.
    await page.keyboard.press('Enter');
    // Spotlight, arrow, text and formation: four in all.
    await expect.poll(() => countDrawings(page)).toBe(4);

    const elements = () =>
      page.evaluate(() => {
        // Reads the drawings from the page's own store, since colours, texts and start times can't
        // be counted reliably from pixels.
        const { __zvpCanvasDrawings: drawings } = window as unknown as {
          __zvpCanvasDrawings: {
            getSnapshot: () => {
              elements: { color: string; tool: string; text?: string; startTime: number }[];
            };
          };
        };
        return drawings.getSnapshot().elements;
      });
    // A drawing is moved in time, past all others, and back with one step.
    const bar = (await page.locator('[data-drawing-control=move]').first().boundingBox())!;
    const track = (await page.locator('[data-timeline-track]').first().boundingBox())!;
    const grip = [bar.x + bar.width / 2, bar.y + bar.height / 2] as const;
    await page.mouse.move(...grip);
    await page.mouse.down();
    // Half the track's width to the right, in steps, so that the page sees a drag.
    await page.mouse.move(grip[0] + track.width / 2, grip[1], { steps: 8 });
    await page.mouse.up();
    const starts = async () => (await elements()).map(({ startTime }) => startTime);
    // The first start is left out because it is the one being moved; the rest serve as the
    // reference.
    const [, ...others] = await starts();
    await expect.poll(async () => (await starts())[0]! - others[0]!).toBeGreaterThan(2);
    await page.keyboard.press('Control+z');
    // All four drawings began at the same moment, so after the undo the first must equal the
    // others again.
    await expect.poll(starts).toEqual([others[0], ...others]);
    await selectEvent(page, 2);

    // Both get the same look, which one step takes back.
    await pick(page, word.select);
    // The middle of the arrow drawn from [350, 700] to [600, 750]. The second click, with Shift
    // held, adds the formation by its first corner.
    await click(page, [475, 725]);
    await page.keyboard.down('Shift');
    await click(page, [700, 400]);
    await page.keyboard.up('Shift');
    await click(page, [700, 400], { button: 'right' });
    const menu = page.getByRole('dialog', { name: word.style });
    await menu.getByRole('button', { name: word.red }).click();
    await menu.getByRole('button', { name: word.save }).click();
    // Tools of the elements that have the colour set by the red button, in the store's order.
    const red = async () =>
      (await elements()).filter(({ color }) => color === '#ef4444').map(({ tool }) => tool);
    const restyled = await red();
    expect(restyled).toContain('connect-nodes');
    await page.keyboard.press('Control+z');
    // One undo must take the colour from the formation, and one redo must bring back exactly the
    // same list.
    expect(await red()).not.toContain('connect-nodes');
    await page.keyboard.press('Control+y');
    expect(await red()).toEqual(restyled);
    const said = async () => (await elements()).find(({ tool }) => tool === 'text')?.text;
    expect(await said()).toBe(word.say);
    await click(page, [500, 200], { button: 'right' });
    await menu.getByRole('textbox').fill(`${word.say}!`);
    await page.keyboard.press('Control+Enter');
    // The store is read without polling below, so the menu has to be gone first.
    await menu.waitFor({ state: 'hidden' });
    expect(await said()).toBe(`${word.say}!`);
    await page.keyboard.press('Control+z');
    expect(await said()).toBe(word.say);

    const file = join(folder, `${lang}.png`);
    app.answerDialog(file);
    await pick(page, word.shot);
    await page.getByText(word.saved).waitFor();
    // The first byte of a PNG file is no letter; the next three spell its name.
    expect(readFileSync(file).subarray(1, 4).toString()).toBe('PNG');

    // A second moment of the clip, to step to.
    for (let i = 0; i < 3; i += 1) await page.keyboard.press('.');
    await pick(page, word.spotlight);
    await click(page, [800, 800]);
    await pick(page, word.present);
    const time = () => page.evaluate(() => document.querySelector('video')!.currentTime);
    // Where the presentation opens. The steps below are judged against this time: forward must
    // exceed it, and back must return to within 0.05 seconds.
    const first = await steady(time);
    await page.keyboard.press('Space');
    await expect.poll(time).toBeGreaterThan(first);
    // The time has moved on, yet the video stands still again: the key led to the later drawing.
    expect(await page.evaluate(() => document.querySelector('video')!.paused)).toBe(true);
    await page.keyboard.press('ArrowLeft');
    await expect.poll(time).toBeCloseTo(first, 1);
    await page.keyboard.press('Space');
    await expect.poll(time).toBeGreaterThan(first);
    await page.keyboard.press('Escape');
    await page.locator('aside [data-event-id]').first().waitFor();
    // Work goes on at the drawing that was shown last.
    expect(await steady(time)).toBeGreaterThan(first);
  },
);

test('the drawings of a clicked event come with its picture, not before', async () => {
  const { page } = await startApp();
  // Later given a life of 0.04 seconds from second 9, so the drawing belongs to practically one
  // picture.
  const box = { id: 'box', tool: 'square', x: 300, y: 500, width: 200, height: 120, color: '#22d3ee' };
  await openDrawnMatch(page, 'en', {
    clips: [
      [0, 3],
      [9, 11],
    ],
    drawings: [[], [{ ...box, startTime: 9, endTime: 9.04, frameTime: 9 }]],
  });
  // The second of the picture in sight, at each frame that the worker is given to draw.
  await page.evaluate(() => {
    const { postMessage } = Worker.prototype;
    const video = document.querySelector('video')!;
    const drawnOn: number[] = [];
    let pictureTime = 0;
    // A frame callback fires once, so it registers itself again each time. `mediaTime` is the time
    // of the picture actually presented, which `currentTime` runs ahead of during a jump.
    const watch: VideoFrameRequestCallback = (_now, { mediaTime }) => {
      pictureTime = mediaTime;
      video.requestVideoFrameCallback(watch);
    };
    video.requestVideoFrameCallback(watch);
    // The test reads this very array through `window`, so it must be emptied in place and never
    // replaced.
    Object.assign(window, { drawnOn });
    Worker.prototype.postMessage = function (message, ...rest: unknown[]) {
      // Messages without a frame, or with nothing to show, are passed on but not noted.
      if (message.frame?.shown.length > 0) drawnOn.push(pictureTime);
      return Reflect.apply(postMessage, this, [message, ...rest]);
    };
  });
  await page.getByRole('button', { name: /00:11/ }).first().click();
  const drawnOn = () => page.evaluate(() => (window as unknown as { drawnOn: number[] }).drawnOn);
  await expect.poll(drawnOn).toContain(9);
  // A 0 in the set would mean that the drawing had appeared over the picture of the previous clip.
  expect(new Set(await drawnOn())).toEqual(new Set([9]));

  // Playback keeps to the clip of the selected event, but not when the clip of another is asked for.
  const other = page.locator('aside [data-event-id]').first();
  await other.hover();
  await other.getByRole('button', { name: 'Play clip' }).click();
  // Playing within seconds 0 to 3 proves the jump to the first clip, although the second event was
  // selected.
  await page.waitForFunction(() => {
    const { currentTime, paused } = document.querySelector('video')!;
    return !paused && currentTime > 0 && currentTime < 3;
  });

  // A playlist opens each of its clips, and goes on at the end.
  await page.getByRole('button', { name: 'Select all' }).click();
  await page.getByRole('button', { name: 'Add (2)' }).first().click();
  await page.getByRole('dialog').getByRole('button').last().click();
  const playlists = page.getByRole('region', { name: 'Playlists' });
  await playlists.getByRole('button', { name: 'Play', exact: true }).click();
  // The list entry that contains the element marked as current, looked up anew at each read.
  const selected = page.locator('aside [data-event-id]', { has: page.locator('[aria-current=true]') });
  await expect.poll(() => selected.textContent()).toContain('00:02');
  // The first clip lasts three seconds and must play to its end, so this wait gets more time.
  await expect.poll(() => selected.textContent(), { timeout: 10_000 }).toContain('00:11');
  await expect.poll(() => countDrawings(page)).toBe(1);
  await playlists.getByRole('button', { name: 'Stop' }).click();

  // The picture may never come, as from a damaged file. What was drawn is still there to see.
  // The time is there as soon as the jump begins: its end must not be taken for that of the next one.
  const isBack = await page.evaluateHandle(() => {
    const video = document.querySelector('video')!;
    return { seeked: new Promise((resolve) => video.addEventListener('seeked', resolve, { once: true })) };
  });
  await page.getByRole('button', { name: /00:02/ }).first().click();
  // The promise was created before the click, so this `seeked` is the one for the jump back.
  await isBack.evaluate(({ seeked }) => seeked.then(() => {}));
  await page.waitForFunction(() => {
    const { currentTime, seeking } = document.querySelector('video')!;
    return currentTime === 0 && !seeking;
  });
  await page.evaluate(() => {
    const video = document.querySelector('video')!;
    // A property on the element itself hides the built-in one, so the page sees a jump that never
    // ends, whatever the video does.
    Object.defineProperty(video, 'seeking', { value: true });
    video.dispatchEvent(new Event('seeking'));
    // Forgets the earlier entries, so a 0 found below can only come from the jump that follows.
    (window as unknown as { drawnOn: number[] }).drawnOn.length = 0;
  });
  await page.getByRole('button', { name: /00:11/ }).first().click();
  // The drawing is shown over the old picture at 0, because waiting for the new one must not last
  // forever.
  await expect.poll(drawnOn).toContain(0);
});

/*
 * Checks on a drawn match, whose player positions are known for any time, that marks stick to
 * their players. The tests place a ring with real mouse clicks, have it follow somebody, and
 * compare the stored track with the known positions. Colours are read from the screen and from a
 * saved picture, to see who stands before the ring and where it is shown. Two more tests cover the
 * corners clicked for the pitch size, and the cutting out of players by itself in a gallery page.
 * Points are given in pixels of a 1920 by 1080 picture and converted just before the mouse is
 * moved.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { DrawingElement, Point } from '../ui/drawing/drawingElement';
import { followTrackPositionAt } from '../ui/drawing/follow/trackPosition';
import { distance } from '../ui/drawing/geometry/plane';
import { type DrawnPlayer, drawnHeight } from '../ui/drawing/players/testPitch';
import { startApp } from './app';
import { DRAWN_FPS, drawnMatchAt, openDrawnMatch } from './drawnMatch';
import { openGallery } from './gallery';

const TEXTS = {
  en: {
    highlight: 'Highlight',
    select: 'Select',
    picture: 'Shot',
    follow: '5s',
    title: 'Track player',
    followed: /tracked for 5.0s/,
    cancelled: 'Tracking cancelled',
    end: 'Until the end (or until lost)',
  },
  ar: {
    highlight: 'تمييز لاعب',
    select: 'تحديد',
    picture: 'لقطة',
    follow: '5ث',
    title: 'تتبع اللاعب',
    followed: /لمدة 5.0ث/,
    cancelled: 'تم إلغاء التتبع',
    end: 'حتى النهاية (أو حتى فقدانه)',
  },
};

/** Presses at pixels of the canvas on the picture. */
async function openPicture(page: Page) {
  // Measured once, so the helper has to be opened after the match is shown, and is out of date
  // when the surface moves or changes size. With a surface 960 wide at x 100, picture x 480
  // becomes 100 + 0.25 * 960 = 340.
  const box = (await page.locator('[data-drawing-surface]').boundingBox())!;
  const onScreen = ({ x, y }: Point) =>
    [box.x + (x / 1920) * box.width, box.y + (y / 1080) * box.height] as const;
  return {
    click: (at: Point, button: 'left' | 'right' = 'left') => page.mouse.click(...onScreen(at), { button }),
    async drag(from: Point, to: Point) {
      await page.mouse.move(...onScreen(from));
      await page.mouse.down();
      // Several moves instead of one jump, so that the page sees the pointer travel while the
      // button is down.
      await page.mouse.move(...onScreen(to), { steps: 4 });
      await page.mouse.up();
    },
    /** What the screen shows there. */
    async colorAt(at: Point) {
      const [x, y] = onScreen(at);
      const clip = { x: Math.round(x), y: Math.round(y), width: 1, height: 1 };
      // The clip is a single pixel, so its only point is 0, 0. A screenshot holds video and
      // drawings together as they are composed on the page.
      return colorOf(page, (await page.screenshot({ clip })).toString('base64'), { x: 0, y: 0 });
    },
  };
}

/** A pixel of a PNG: red, green and blue. */
const colorOf = (page: Page, png: string, at: Point) =>
  page.evaluate(
    async ([data, { x, y }]) => {
      // The browser decodes the PNG, so the test needs no image library. The data travels as
      // base64 text because arguments of evaluate have to be serializable.
      const bytes = Uint8Array.from(atob(data), (char) => char.charCodeAt(0));
      const image = await createImageBitmap(new Blob([bytes]));
      const ctx = new OffscreenCanvas(image.width, image.height).getContext('2d')!;
      ctx.drawImage(image, 0, 0);
      return [...ctx.getImageData(x, y, 1, 1).data.slice(0, 3)];
    },
    [png, at] as const,
  );

const drawings = (page: Page) =>
  page.evaluate(
    () =>
      (
        window as unknown as { __zvpCanvasDrawings: { getSnapshot: () => { elements: DrawingElement[] } } }
      ).__zvpCanvasDrawings.getSnapshot().elements,
  );

/** How far a ring is from its player, in parts of his height. */
function errorsOf(ring: DrawingElement, player: number) {
  // Takes one sample per frame from 0 up to the end of the track, both included: at 10 frames a
  // second, a track ending at 5 s would give 51. The track must therefore begin at the start of
  // the video for the errors to mean anything.
  const { track } = ring.follow!.center!;
  const errors = Array.from({ length: Math.floor(track!.endT * DRAWN_FPS) + 1 }, (_, frame) => {
    const at = drawnMatchAt(frame / DRAWN_FPS).players[player]!;
    // Divided by his height, so near and far players are measured alike: 4 pixels off a player 100
    // pixels tall is 0.04.
    return distance(followTrackPositionAt(track!, frame / DRAWN_FPS)!, at) / drawnHeight(at);
  });
  return { mean: errors.reduce((sum, error) => sum + error, 0) / errors.length, most: Math.max(...errors) };
}

/**
 * The limit on green keeps out white and yellow, which are just as strong in red.
 */
const isRed = ([r = 0, g = 0]: number[]) => r > 150 && g < 90;

test.each(['en', 'ar'] as const)(
  'a ring lies behind the legs of its player, and runs with him (%s)',
  async (lang) => {
    const { page, ...app } = await startApp();
    const text = TEXTS[lang];
    await openDrawnMatch(page, lang);
    const { click, drag, colorAt } = await openPicture(page);
    const tool = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
    // The places in this list matter: 0 and 1 are passed to errorsOf below to pick the same two
    // players.
    const [alone, crossing] = drawnMatchAt(0).players.slice(0, 2) as [DrawnPlayer, DrawnPlayer];

    await tool(text.highlight);
    // The click is 30 pixels beside him and 20 above, yet the ring must end within 2 pixels of his
    // position. So it has to be placed by the player found there, not by the pointer.
    await click({ x: alone.x + 30, y: alone.y - 20 });
    const [ring] = (await drawings(page)) as [DrawingElement];
    expect(distance(ring as Point, alone)).toBeLessThan(2);
    // A shoe stands in the ring's way; beside it the ring lies on the grass.
    const shoe = { x: alone.x - 10, y: alone.y - 6 };
    await expect.poll(() => colorAt(shoe).then(isRed)).toBe(true);

    await tool(text.select);
    await click(alone, 'right');
    await page.getByText(text.title).waitFor();
    await page.getByRole('button', { name: text.follow, exact: true }).click();
    await page.getByText(text.followed).waitFor();
    // A small mean alone could hide a few frames in which the ring jumps away, so the worst frame
    // has a limit too.
    const first = errorsOf((await drawings(page))[0]!, 0);
    expect(first.mean).toBeLessThan(0.04);
    expect(first.most).toBeLessThan(0.15);

    // Another player is meant: the ring is moved to him and followed again.
    await drag({ x: alone.x + 30, y: alone.y + 4 }, { x: crossing.x + 38, y: crossing.y - 2 });
    await click(crossing, 'right');
    await page.getByRole('button', { name: text.follow, exact: true }).click();
    // The track of the first player may still be there after the press, so this waits until the
    // first point belongs to the second. A precision of -0.5 allows a difference of about 1.6
    // pixels.
    await expect
      .poll(async () => (await drawings(page))[0]!.follow!.center!.track?.points[0]?.x, {
        timeout: 15_000,
      })
      .toBeCloseTo(crossing.x, -0.5);
    expect(errorsOf((await drawings(page))[0]!, 1).mean).toBeLessThan(0.04);

    const file = join(app.userData, 'frame.png');
    // The answer has to be ready before the button opens the dialog that asks for a file name.
    app.answerDialog(file);
    await tool(text.picture);
    await expect.poll(() => existsSync(file)).toBe(true);
    const saved = readFileSync(file, 'base64');
    // The same test as on the screen, now in the file: the player must cover the ring in the saved
    // picture too.
    expect(await colorOf(page, saved, { x: crossing.x - 8, y: crossing.y - 5 })).toSatisfy(isRed);
  },
);

test('a player who was lost beside the picture is shown again by hand, and followed on', async () => {
  const app = await startApp();
  const { page } = app;
  await openDrawnMatch(page);
  const { click, drag, colorAt } = await openPicture(page);
  const leaving = 3;
  const placeAt = (time: number) => drawnMatchAt(time).players[leaving]!;
  await page.getByRole('button', { name: 'Highlight', exact: true }).first().click();
  await click(placeAt(0));
  await click(placeAt(0), 'right');
  await page.getByRole('button', { name: '5s', exact: true }).click();
  await page.getByText(/Player lost at 1\.\ds/).waitFor();

  const again = 6;
  const followed = async () => (await drawings(page))[0]!.follow!.center!.track!;
  // He was lost before 2 s, but the track is asked about 6 s. The answer is the place where the
  // ring is expected to wait.
  const last = followTrackPositionAt(await followed(), again)!;
  await page.keyboard.press('Escape');
  await page.evaluate((time) => {
    document.querySelector('video')!.currentTime = time;
  }, again);
  // Setting the time of the video does not wait for the app. Once the clock shows 6 s, colours and
  // drawings can be read for that moment.
  await page.getByText('00:06', { exact: true }).first().waitFor();
  const edge = ({ x, y }: Point) => ({ x: x + 40, y: y + 2 });
  // Where he was lost his ring waits for that, but in no saved picture.
  const isRingIn = async (colorAt: (at: Point) => Promise<number[]>) => {
    // Thirteen points, 3 pixels apart, from 60 to 96 pixels right of the waiting place. One hit is
    // enough, so the exact edge of the ring need not be known. The reader of colours is passed in
    // so that screen and file are searched at the same points.
    const across = Array.from({ length: 13 }, (_, i) => ({ x: Math.round(last.x) + 60 + 3 * i, y: last.y }));
    const colors = await Promise.all(across.map(colorAt));
    return colors.some(([, green = 0]) => green > 170);
  };
  await expect.poll(() => isRingIn(colorAt)).toBe(true);
  const file = join(app.userData, 'frame.png');
  app.answerDialog(file);
  await page.getByRole('button', { name: 'Shot', exact: true }).click();
  await expect.poll(() => existsSync(file)).toBe(true);
  const saved = readFileSync(file, 'base64');
  expect(await isRingIn((at) => colorOf(page, saved, at))).toBe(false);
  // Both ends have the same offset from their centre, so the ring moves exactly from the waiting
  // place to the player.
  await drag(edge(last), edge(placeAt(again)));
  await click(placeAt(again), 'right');
  await page.getByRole('button', { name: 'Continue tracking from here (5s)' }).click();
  // The old track ended before 2 s. Waiting for more than 7.4 s ensures that all three times
  // checked below lie inside the continued part.
  await expect.poll(async () => (await followed()).endT).toBeGreaterThan(again + 1.4);
  const track = await followed();
  // Meanwhile he walks behind another.
  for (const time of [again, again + 0.7, again + 1.4]) {
    expect(distance(followTrackPositionAt(track, time)!, placeAt(time))).toBeLessThan(15);
  }
});

test('Escape ends it, and changes nothing', async () => {
  const { page } = await startApp();
  await openDrawnMatch(page);
  const { click } = await openPicture(page);
  const alone = drawnMatchAt(0).players[0]!;
  await page.getByRole('button', { name: 'Highlight', exact: true }).first().click();
  await click(alone);
  await click(alone, 'right');
  await page.getByRole('button', { name: TEXTS.en.end }).click();
  // Following must be under way before Escape is pressed, or there would be nothing to cancel.
  await page.getByText('Tracking player…').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText(TEXTS.en.cancelled).waitFor();
  // Not even the part that was followed until then may stay on the ring.
  expect((await drawings(page))[0]!.follow!.center!.track).toBeUndefined();
});

test('corners that were clicked for the size of the pitch go with the last one', async () => {
  const { page } = await startApp();
  await openDrawnMatch(page);
  const { click, colorAt } = await openPicture(page);
  const isYellow = ([r = 0, g = 0, b = 0]: number[]) => r > 200 && g > 170 && b < 90;
  await page.getByRole('button', { name: 'Measure', exact: true }).first().click();
  await page.getByRole('button', { name: 'Penalty area' }).click();
  const corner = { x: 800, y: 700 };
  // Eight pixels along the side that leads to the second corner at x 1100, so it shows yellow
  // while the clicked corners are drawn.
  const edge = { x: corner.x + 8, y: corner.y };
  // Three of four corners, one after another because their order counts. The fourth is clicked
  // only after the yellow was seen, since it ends the drawing.
  for (const at of [corner, { x: 1100, y: 700 }, { x: 1200, y: 1000 }]) await click(at);
  await expect.poll(() => colorAt(edge).then(isYellow)).toBe(true);
  await click({ x: 700, y: 1000 });
  await page.getByText('Pitch calibrated · Penalty area').waitFor();
  await expect.poll(() => colorAt(edge).then(isYellow)).toBe(false);
});

/** What stands in `ui/drawing/`, for code that runs in the page. */
interface CutterModules {
  createPlayerCutter: () => (
    frame: object,
    key: string,
  ) => (ctx: OffscreenCanvasRenderingContext2D, ring: object) => void;
  drawPitch: (players: object[], view: { width: number }) => object;
}

test('players are cut out of marks through more frames than are remembered', async () => {
  const page = await openGallery('drawings.html');
  // As text: in this file an import would become one of the test runner.
  const modules = await page.evaluateHandle<CutterModules>(
    `Promise.all(['cutOutPlayer', 'testPitch'].map((file) => import('/drawing/players/' + file + '.ts')))
      .then((modules) => Object.assign({}, ...modules))`,
  );
  // The modules stay in the page behind a handle, because functions cannot be passed between the
  // page and the test.
  const seen = await page.evaluate(({ createPlayerCutter, drawPitch }) => {
    const ctx = new OffscreenCanvas(1920, 1080).getContext('2d', { willReadFrequently: true })!;
    // One cutter serves all 70 frames, so that what it remembers of earlier ones comes into play.
    const cutPlayers = createPlayerCutter();
    const frame = drawPitch([{ x: 600, y: 600, shirt: [205, 35, 40] }], { width: 1920 });
    const isCut = (x: number, y: number) => ctx.getImageData(x, y, 1, 1).data[3] === 0;
    return Array.from({ length: 70 }, (_, index) => {
      // Makes every pixel opaque again, so an alpha of 0 afterwards can only come from this round.
      ctx.fillRect(0, 0, 1920, 1080);
      // Nobody stands at the second place. The element is moved there, and the player is not.
      for (const x of [600, 1000]) {
        // The ring has its centre at x 0, and the shift puts it at 600 or 1000. The key stays the
        // same for both, so the second cut asks for a frame the cutter has just seen.
        ctx.setTransform(1, 0, 0, 1, x, 0);
        cutPlayers(frame, `frame ${index}`)(ctx, { cx: 0, cy: 600, rx: 48, ry: 14 });
        ctx.resetTransform();
      }
      // Reads a point on the player, one 40 pixels to the right of his middle, and the one at the
      // empty place that matches the first: 592 - 600 and 992 - 1000 are both -8. Only the first
      // may be cut.
      return [isCut(592, 590), isCut(640, 590), isCut(992, 590)].join();
    });
  }, modules);
  // A set keeps one entry if all frames agree; a single frame with another result would add a
  // second.
  expect(new Set(seen)).toEqual(new Set(['true,false,false']));
});

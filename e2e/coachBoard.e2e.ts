/*
 * Tests the Coach Board with mouse and keys in the application, with touches in the gallery, and
 * by comparing an exported film with what playback draws. Points are given in percent of the
 * board, and `placesOn` turns them into pixels of the window. The first test is one long chain:
 * `kickOff`, `moved` and `last` are places of one player, to which undoing, exporting, closing and
 * restarting must lead back.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { type BoardFrame, type BoardStroke, makeBoardFrame } from '../ui/tactics/board';
import { defaultBoardPlayers } from '../ui/tactics/formations';
import { startApp } from './app';
import { ownFolder } from './fixtures';
import { openGallery } from './gallery';
import { signIn } from './signIn';

type Place = readonly [x: number, y: number];

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/** From percent of the board to pixels of the window. */
async function placesOn(page: Page) {
  // Measured once for each call, so the result holds only while the board keeps its place and
  // size. On a board 800 px wide that begins at x = 100, 48 percent become 100 + 48 * 800 / 100 =
  // 484.
  const { x, y, width, height } = (await page.locator('[data-board]').boundingBox())!;
  return ([left, top]: Place): [number, number] => [x + (left * width) / 100, y + (top * height) / 100];
}

async function drag(page: Page, ...way: Place[]) {
  const at = await placesOn(page);
  const [from, ...rest] = way as [Place, ...Place[]];
  await page.mouse.move(...at(from));
  await page.mouse.down();
  // Each leg is sent as four moves, so the page sees a way and not one jump.
  for (const to of rest) await page.mouse.move(...at(to), { steps: 4 });
  await page.mouse.up();
}

const placeOf = (piece: Locator) => piece.getAttribute('transform');
/**
 * Only the beginning of the id is fixed. Exactly one piece may match, as Playwright refuses to
 * read an attribute from several.
 */
const homeTen = (page: Page) => page.locator('[data-board] [data-player^=home-f-10-]');
const shownFrame = (page: Page) => page.locator('[aria-current=true]').innerText();

test('a coach shows a move, and no press destroys it', async () => {
  const app = await startApp();
  const { page } = app;
  await signIn(page);
  await press(page, 'Coach Board');
  const kickOff = await placeOf(homeTen(page));
  // The player stands at about 48, 36 at kick-off, so the press has to land there to take hold of
  // him.
  await drag(page, [48, 36], [60, 30]);
  const moved = await placeOf(homeTen(page));
  expect(moved).not.toBe(kickOff);
  await page.keyboard.press('Control+z');
  expect(await placeOf(homeTen(page))).toBe(kickOff);
  await page.keyboard.press('Control+Shift+z');
  expect(await placeOf(homeTen(page))).toBe(moved);

  await press(page, 'Frame');
  // The new frame takes over the places of the one before, so this drag starts where the first
  // ended. From here on frame 1 holds `moved` and frame 2 holds `last`.
  await drag(page, [60, 30], [80, 60]);
  const last = await placeOf(homeTen(page));
  await press(page, 'Play / Pause');
  // At neither place, the player must be on his way between the frames: playback is running.
  await expect.poll(async () => [moved, last].includes(await placeOf(homeTen(page)))).toBe(false);
  // Undo in the middle of playback must not take back the last drag, so the player is at `last`
  // once playback has stopped.
  await page.keyboard.press('Control+z');
  await page.getByRole('button', { name: 'Play / Pause', pressed: false }).waitFor();
  expect(await placeOf(homeTen(page))).toBe(last);

  // Each of these takes the whole board away, and gives it back.
  await press(page, 'Delete');
  await page.getByRole('status').getByRole('button', { name: 'Undo' }).click();
  expect([await shownFrame(page), await placeOf(homeTen(page))]).toEqual(['2', last]);
  await page.getByRole('combobox', { name: 'Pitch view' }).click();
  await page.getByRole('option', { name: 'Vert' }).click();
  // The other view starts without frame 2, so the undo has more to give back than the direction of
  // the pitch.
  expect(await page.getByRole('button', { name: 'Frame 2', exact: true }).count()).toBe(0);
  await page.getByRole('status').getByRole('button', { name: 'Undo' }).click();
  expect([await shownFrame(page), await placeOf(homeTen(page))]).toEqual(['2', last]);
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByRole('button', { name: 'Quick match · Tag' }).waitFor();
  await page.getByText('Undo', { exact: true }).click();
  expect([await shownFrame(page), await placeOf(homeTen(page))]).toEqual(['2', last]);

  const folder = ownFolder();
  // `null` answers the dialog as one who cancels it.
  app.answerDialog(null);
  await press(page, 'PNG');
  await page.getByText('Export cancelled').waitFor();
  const film = join(folder, 'move.mp4');
  app.answerDialog(film);
  await press(page, 'Video');
  // Meanwhile nothing can change a frame.
  expect(await page.getByRole('button', { name: 'Frame 1', exact: true }).isDisabled()).toBe(true);
  await page.keyboard.press('Control+z');
  await page.getByText('Coach Board video exported').waitFor();
  // An MP4 file begins with four bytes of length, followed by the type `ftyp`.
  expect(existsSync(film) && readFileSync(film).subarray(4, 8).toString()).toBe('ftyp');
  expect([await shownFrame(page), await placeOf(homeTen(page))]).toEqual(['2', last]);

  await press(page, 'Video');
  // Closes the board while the film is being made, which must end the export as well.
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByText('Export cancelled').waitFor();
  await press(page, 'Projects');
  await press(page, 'Coach Board');
  // With the board closed and its screen left, it opens afresh, at kick-off.
  expect(await placeOf(homeTen(page))).toBe(kickOff);
  // "Back" leaves the board, not the screen behind it.
  await page.evaluate(() => history.back());
  await page.locator('[data-board]').waitFor({ state: 'detached' });
  // A second step back would have been made by now.
  await page.waitForTimeout(300);
  expect(await page.getByRole('button', { name: 'Quick match · Tag' }).count()).toBe(0);

  // Nor does closing the window over it.
  await press(page, 'Coach Board');
  await press(page, 'Frame');
  // The same drag as at the start, so that `moved` is again the place to expect, now in frame 2.
  // After the restart the page is read from `app.page`.
  await drag(page, [48, 36], [60, 30]);
  await app.restart();
  await homeTen(app.page).waitFor();
  expect([await shownFrame(app.page), await placeOf(homeTen(app.page))]).toEqual(['2', moved]);
});

test('with fingers alone: a second one changes nothing', async () => {
  const page = await openGallery('tactics.html?open', {
    hasTouch: true,
    viewport: { width: 1180, height: 820 },
  });
  await page.locator('[data-board]').waitFor();
  const at = await placesOn(page);
  const devtools = await page.context().newCDPSession(page);
  // Playwright's own touchscreen can only tap, so moves go through the devtools. Each call lists
  // all fingers that are down. The index is a finger's id, so the first must stay first in the
  // list, and an empty list lifts them all.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: Place[]) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: fingers.map((place, id) => ({ x: at(place)[0], y: at(place)[1], id })),
    });
  const swipe = async (from: Place, to: Place) => {
    await touch('touchStart', from);
    await touch('touchMove', [(from[0] + to[0]) / 2, (from[1] + to[1]) / 2]);
    await touch('touchMove', to);
    await touch('touchEnd');
  };
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();

  await touch('touchStart', [48, 36]);
  await touch('touchMove', [55, 30]);
  // The second finger comes down in the middle of the first one's drag, and both move on. The
  // player must follow the first, to 62, 20.
  await touch('touchStart', [55, 30], [22, 16]);
  await touch('touchMove', [62, 20], [10, 10]);
  await touch('touchEnd');
  const { width: boardWidth } = (await page.locator('[data-board]').boundingBox())!;
  // The transform begins with x in the board's own pixels. As a share of the board's width it must
  // be 62 percent, to within 0.05.
  const x62 = Number(/\(([\d.]+)/.exec((await placeOf(homeTen(page)))!)![1]);
  expect((100 * x62) / boardWidth).toBeCloseTo(62, 1);

  await tap('Frame');
  await page.getByText('2/2', { exact: true }).waitFor({ timeout: 5000 });
  await tap('Vision — tap player, drag tip');
  await swipe([62, 20], [80, 40]);
  expect(await page.locator('[data-board] [data-handle=aim]').count()).toBeGreaterThan(0);
  await tap('Frame');
  await page.getByText('3/3', { exact: true }).waitFor({ timeout: 5000 });
  await tap('On-pitch text');
  await page.touchscreen.tap(...at([30, 90]));
  await page.keyboard.type('Run behind\nthe line');
  // A tap elsewhere ends the typing. Each line of the note is then a `text` element of its own.
  await page.touchscreen.tap(...at([50, 75]));
  const note = page.locator('[data-board] [data-text]');
  expect(await note.locator('text').allTextContents()).toEqual(['Run behind', 'the line']);
  await tap('Pen');
  await swipe([20, 50], [40, 50]);
  // The note is a stroke as well, so with the pen's line there are two.
  expect(await page.locator('[data-board] [data-stroke]').count()).toBe(2);
  await tap('Play / Pause');
  // Waits for the start before the end: the button is also unpressed before playback begins, and
  // the second wait alone would pass at once.
  await page.getByRole('button', { name: 'Play / Pause', pressed: true }).waitFor();
  await page.getByRole('button', { name: 'Play / Pause', pressed: false }).waitFor();
  expect(await shownFrame(page)).toBe('3');
  const { x, y, width, height } = (await note.boundingBox())!;
  // In its corner no player stands over it.
  await page.touchscreen.tap(x + width - 8, y + height - 8);
  // The second tap on the note opens it for writing, with its line break kept.
  await page.touchscreen.tap(x + width - 8, y + height - 8);
  expect(await page.getByRole('textbox', { name: 'On-pitch text' }).inputValue()).toBe(
    'Run behind\nthe line',
  );
});

/**
 * `more` is spread last, so it can replace each default, the tool among them.
 */
const drawing = (id: string, points: Place[], more: Partial<BoardStroke>): BoardStroke => ({
  id,
  tool: 'rect',
  points: points.map(([x, y]) => ({ x, y })),
  color: '#ffffff',
  strokeWidth: 1,
  lineStyle: 'solid',
  filled: false,
  rotation: 0,
  scaleX: 1,
  scaleY: 1,
  skewX: 0,
  skewY: 0,
  ...more,
});

test.each(['mp4', 'webm'])('a film (%s) shows what playback shows', async (kind) => {
  const [piece] = defaultBoardPlayers();
  const box = [
    [60, 20],
    [80, 40],
  ] as Place[];
  const note = { tool: 'text', text: 'MMMM', color: '#ff0000', filled: false } as const;
  const from = makeBoardFrame(
    [{ ...piece!, x: 20, y: 50, visionOn: true, visionAngle: -90, visionRange: 20, visionSpread: 60 }],
    null,
    [drawing('box', box, { color: '#a855f7' }), drawing('note', [[10, 95]], { ...note, fontSize: 2 })],
    [],
  );
  // Moves and turns the player's vision, turns and narrows the box, enlarges the note and adds a
  // line that grows, so the film has to follow all of these at once.
  const to = makeBoardFrame(
    [{ ...from.players[0]!, x: 40, visionAngle: 90 }],
    null,
    [
      drawing('box', box, { color: '#a855f7', rotation: 90, scaleX: 0.5 }),
      drawing('note', [[10, 95]], { ...note, fontSize: 4 }),
      drawing(
        'line',
        [
          [50, 70],
          [90, 70],
        ],
        { tool: 'line', appearLength: 1 },
      ),
    ],
    [],
  );
  const page = await openGallery('tactics.html', { viewport: { width: 1000, height: 700 } });
  // As text: in this file an import would become one of Node.js.
  const modules = await page.evaluateHandle<FilmModules>(
    `Promise.all(['export/boardFilm.ts', 'export/boardImage.tsx', 'frames/boardAt.ts', 'frames/timeline.ts', 'picture/look.ts']
      .map((file) => import('/tactics/' + file))).then((modules) => Object.assign({}, ...modules))`,
  );
  // The function is sent to the page as text, so it may use only its argument, its own
  // declarations and what the browser offers. `modules` is a handle, which arrives as the loaded
  // object itself.
  const film = await page.evaluate(filmAndPlayback, {
    modules,
    frames: [from, to],
    kind,
    times: [700, 980, 1260],
  });
  for (const { different, movedSince } of film) {
    // Of the picture's pixels: the film is compressed, and the moments before and after look otherwise.
    expect(different).toBeLessThan(0.002);
    // Guards against a film that stands still. Of 640 * 400 = 256,000 pixels, more than 1,280 must
    // differ from the start, while fewer than 512 may differ from playback.
    expect(movedSince).toBeGreaterThan(0.005);
  }
});

/**
 * The exports of five modules in one object, as `Object.assign` merges them in the page.
 */
type FilmModules = typeof import('../ui/tactics/export/boardFilm') &
  typeof import('../ui/tactics/export/boardImage') &
  typeof import('../ui/tactics/frames/boardAt') &
  typeof import('../ui/tactics/frames/timeline') &
  typeof import('../ui/tactics/picture/look');

/**
 * `kind` is the film's ending without its dot, and `times` are milliseconds from the first frame.
 */
interface FilmTask {
  modules: FilmModules;
  frames: BoardFrame[];
  kind: string;
  times: number[];
}

/** In the page: films the frames, and compares three moments with what the board draws there. */
async function filmAndPlayback({ modules, frames, kind, times }: FilmTask) {
  const { filmBoard, createBoardPainter, boardAt, frameAtTime, readBoardLook } = modules;
  const [width, height] = [640, 400];
  const scene = {
    sport: 'football' as const,
    layout: 'horizontal' as const,
    width,
    height,
    windowSide: 700,
    look: readBoardLook(),
    showNumbers: true,
    showPlayers: true,
    frameUrl: null,
  };
  // Without an encoder for H.264 the film is made in another way.
  if (kind === 'webm') VideoEncoder.isConfigSupported = withoutH264(VideoEncoder.isConfigSupported);
  const signal = new AbortController().signal;
  const { film, extension } = await filmBoard(frames, scene, { signal, onProgress: () => {} });
  // Makes sure that the intended encoder was used; otherwise a film of the other kind would be
  // compared and pass for this one.
  if (extension !== `.${kind}`) throw new Error(`The film is a ${extension}`);
  const video = document.createElement('video');
  video.muted = true;
  video.src = URL.createObjectURL(film);
  await new Promise((resolve) => video.addEventListener('loadeddata', resolve, { once: true }));

  // A function declaration is hoisted, so the line that replaces `isConfigSupported` can already
  // call it. Codec names of H.264 begin with `avc`. Other codecs go to the usual method, which is
  // called on `VideoEncoder` because it was taken off it.
  function withoutH264(usual: typeof VideoEncoder.isConfigSupported): typeof VideoEncoder.isConfigSupported {
    return async (config) =>
      config.codec.startsWith('avc') ? { supported: false, config } : usual.call(VideoEncoder, config);
  }
  const painter = await createBoardPainter(scene, width, height);
  const drawn = async (ms: number): Promise<Uint8ClampedArray> => {
    const { index, frac } = frameAtTime(frames, ms);
    painter.paint(await painter.prepare(boardAt(frames, index, frac)));
    // `getImageData` copies the pixels, so the same canvas can be painted again while earlier
    // results stay as they are.
    return painter.ctx.getImageData(0, 0, width, height).data;
  };
  /** The share of the pixels that look different; the brand's corner does not count. */
  const difference = (one: Uint8ClampedArray, other: Uint8ClampedArray) => {
    let count = 0;
    for (let at = 0; at < one.length; at += 4) {
      // `y` keeps its fraction, so the corner left out begins in row 320: 99 pixels wide and 80
      // high. They still count in the total by which the result is divided.
      const [x, y] = [(at / 4) % width, at / 4 / width];
      if (x > 540 && y > 320) continue;
      // One channel that is off by more than 90 of 255 is enough, and a pixel counts once. Smaller
      // differences, as compression makes them, do not count.
      if ([0, 1, 2].some((channel) => Math.abs(one[at + channel]! - other[at + channel]!) > 90)) count += 1;
    }
    return count / (width * height);
  };
  const results: { different: number; movedSince: number }[] = [];
  for (const ms of times) {
    // The listener is set before the time is, so the event can't be missed. The extra 20 ms keep
    // the seek off the very edge of a picture: 700 becomes 0.72 s.
    const seeked = new Promise((resolve) => video.addEventListener('seeked', resolve, { once: true }));
    video.currentTime = (ms + 20) / 1000;
    await seeked;
    // The film goes onto the painter's own canvas, so both are compared at the same size. Its
    // pixels have to be read before `drawn` paints over them.
    painter.ctx.drawImage(video, 0, 0, width, height);
    const filmed = painter.ctx.getImageData(0, 0, width, height).data;
    results.push({
      different: difference(filmed, await drawn(ms)),
      movedSince: difference(filmed, await drawn(0)),
    });
  }
  return results;
}

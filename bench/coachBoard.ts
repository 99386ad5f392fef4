/*
 * Measures the coach board in two ways. The first plays a move and drags an object in the real
 * application, on an empty board and on one with drawings and vision areas, and compares the frame
 * rates. The second runs in a gallery page, where it films a move of ten seconds and sets the time
 * against encoding as many ready pictures. Both use the same numbers of drawings and of players
 * with vision.
 */
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { signIn } from '../e2e/signIn';
import { framesDuring, MEASURE_MS } from './parts/frames';
import { startGallery } from './parts/gallery';
import { atMost } from './parts/limit';

const DRAWINGS = 30;
const VIEWS = 3;

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * Moves in three steps, so that the page sees movement between press and release and not a single
 * jump.
 */
async function drag(page: Page, from: readonly [number, number], to: readonly [number, number]) {
  await page.mouse.move(...from);
  await page.mouse.down();
  await page.mouse.move(...to, { steps: 3 });
  await page.mouse.up();
}

async function chooseFormation(page: Page, side: string, name: string) {
  await page.getByRole('combobox', { name: side, exact: true }).click();
  await page.getByRole('option', { name, exact: true }).click();
}

/** A move of four frames, and then something in the hand. */
async function measureFrames(page: Page, held: string) {
  // Adds three frames to the one already there; each gets other formations, so that the players
  // have a way to go between frames.
  for (const formation of ['3-4-3', '5-3-2', '4-1-4-1']) {
    await press(page, 'Frame');
    await chooseFormation(page, 'Home', formation);
    await chooseFormation(page, 'Away', formation);
  }
  await press(page, 'Play / Pause');
  const playing = await framesDuring(page, () => page.waitForTimeout(MEASURE_MS));
  await press(page, 'End');
  const { x: left, y: top, width } = (await page.locator(`[data-board] ${held}`).boundingBox())!;
  // Half the width serves both directions: the middle of a square box, and a point in the upper
  // part of a taller one.
  const [x, y] = [left + width / 2, top + width / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  const dragging = await framesDuring(page, async () => {
    // Leads the pointer round a circle of 80 pixels, about 57 moves a turn, for a fixed time
    // however slowly the page follows.
    const endsAt = Date.now() + MEASURE_MS;
    for (let step = 0; Date.now() < endsAt; step += 1)
      await page.mouse.move(x + 80 * Math.sin(step / 9), y + 80 * Math.cos(step / 9));
  });
  await page.mouse.up();
  return { playing, dragging };
}

async function drawMuch(page: Page) {
  const board = (await page.locator('[data-board]').boundingBox())!;
  // Turns percentages of the board into screen pixels, so the drawings keep their places at any
  // window size.
  const at = (x: number, y: number) =>
    [board.x + (x * board.width) / 100, board.y + (y * board.height) / 100] as const;
  const tools = ['Pen', 'Line', 'Arrow'];
  for (let index = 0; index < DRAWINGS; index++) {
    await press(page, tools[index % tools.length]!);
    // Six drawings to a row, five rows: the last goes from 79, 78 to 90, 83, so each stays on the
    // board.
    const [x, y] = [4 + 15 * (index % 6), 6 + 18 * Math.floor(index / 6)];
    await drag(page, at(x, y), at(x + 11, y + 5));
  }
  const home = page.getByRole('group', { name: 'Home', exact: true });
  // Gives vision to the home players numbered 2, 3 and 4.
  for (let number = 2; number < 2 + VIEWS; number++) {
    await home.getByRole('button', { name: `Select ${number}`, exact: true }).click();
    await press(page, 'Vision');
  }
}

/** Whether a full board moves as smoothly as an empty one. */
export async function measureSmoothness(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await signIn(page);
    await press(page, 'Coach Board');
    await press(page, 'Hide dots');
    // On the empty board the ball is dragged, on the full one a home player.
    const empty = await measureFrames(page, '[data-ball]');
    await press(page, 'Close');
    await press(page, 'Coach Board');
    await drawMuch(page);
    const full = await measureFrames(page, '[data-player^=home-f-3-]');
    // The ratio is printed beside the value to reach; a lower one does not make the run fail.
    return (['playing', 'dragging'] as const).map(
      (doing) =>
        `${doing}: ${full[doing].toFixed(1)} frames a second with ${DRAWINGS} drawings, ${empty[doing].toFixed(1)} on an empty board (${(full[doing] / empty[doing]).toFixed(2)}; at least 0.95)`,
    );
  } finally {
    await app.close();
    await endDisplay?.();
  }
}

/**
 * One intersection, because the page merges the exports of these modules into a single object.
 */
type FilmModules = typeof import('../ui/tactics/export/boardFilm') &
  typeof import('../ui/tactics/board') &
  typeof import('../ui/tactics/formations') &
  typeof import('../ui/tactics/picture/look') &
  typeof import('../ui/core/video/mp4Encoder');

/** How long the film of a move of ten seconds takes, against encoding as many pictures that are there. */
export async function measureFilm(): Promise<string[]> {
  const gallery = await startGallery();
  try {
    const page = await gallery.open('tactics.html');
    // As text: in this file an import would become one of Node.js.
    const modules = await page.evaluateHandle<FilmModules>(
      `Promise.all(['tactics/export/boardFilm', 'tactics/board', 'tactics/formations', 'tactics/picture/look', 'core/video/mp4Encoder']
        .map((file) => import('/' + file + '.ts'))).then((modules) => Object.assign({}, ...modules))`,
    );
    // Playwright sends the function to the page as text, so constants of this module have to go
    // along as arguments. The handle arrives there as the live object with the modules' functions.
    const { film, encoding } = await page.evaluate(filmMove, { modules, drawings: DRAWINGS, views: VIEWS });
    return [
      `a film of 10 s: ${(film / 1000).toFixed(1)} s, encoding alone ${(encoding / 1000).toFixed(1)} s (${(film / encoding).toFixed(1)} times; ${atMost(film / encoding, 5)}, and 10 s)`,
    ];
  } finally {
    await gallery.close();
  }
}

interface FilmTask {
  modules: FilmModules;
  drawings: number;
  views: number;
}

/**
 * Runs inside the page and may use nothing but its argument and what the browser offers. It builds
 * a board like the one that drawMuch draws by hand, then times filming it and bare encoding.
 */
async function filmMove({ modules, drawings, views }: FilmTask) {
  const { filmBoard, makeBoardFrame, placeFormation, formationsForSport, readBoardLook, createMp4Encoder } =
    modules;
  const strokes = Array.from({ length: drawings }, (_, index) => {
    const [x, y] = [4 + 15 * (index % 6), 6 + 18 * Math.floor(index / 6)];
    return {
      id: `stroke-${index}`,
      tool: index % 2 ? ('arrow' as const) : ('rect' as const),
      points: [
        { x, y },
        { x: x + 11, y: y + 5 },
      ],
      color: '#eab308',
      strokeWidth: 0.55,
      lineStyle: 'solid' as const,
      filled: false,
      rotation: 0,
      scaleX: 1,
      scaleY: 1,
      skewX: 0,
      skewY: 0,
    };
  });
  // The first players of the formation get their vision switched on here, and the frames below are
  // all placed from this list.
  const first = placeFormation([], formationsForSport('football')[0]!, 'horizontal').map((player, index) =>
    index < views ? { ...player, visionOn: true } : player,
  );
  // Ten frames, in which the ball goes from 0 to 90 across; the remainder starts the formations
  // over when there are fewer than ten.
  const frames = Array.from({ length: 10 }, (_, index) => {
    const formations = formationsForSport('football');
    const players = placeFormation(first, formations[index % formations.length]!, 'horizontal');
    return makeBoardFrame(players, { x: 10 * index, y: 50, size: 22 }, strokes, [], 100, 1000);
  });
  const scene = {
    sport: 'football' as const,
    layout: 'horizontal' as const,
    width: 896,
    height: 560,
    windowSide: 768,
    look: readBoardLook(),
    showNumbers: true,
    showPlayers: true,
    frameUrl: null,
  };
  // The signal is never aborted and progress is ignored, so the film runs to its end undisturbed.
  const make = () => filmBoard(frames, scene, { signal: new AbortController().signal, onProgress: () => {} });
  const encode = async () => {
    // Painted before the first picture is encoded, so that the loop below spends no time on
    // drawing. Their 1280 × 800 has the same proportions as the scene's 896 × 560.
    const canvases = [0, 1, 2, 3].map((shade) => {
      const canvas = document.createElement('canvas');
      [canvas.width, canvas.height] = [1280, 800];
      const ctx = canvas.getContext('2d', { willReadFrequently: true })!;
      ctx.fillStyle = `rgb(${40 * shade} 90 60)`;
      ctx.fillRect(0, 0, 1280, 800);
      return canvas;
    });
    const encoder = (await createMp4Encoder({ width: 1280, height: 800, fps: 25 }))!;
    // 250 pictures at 25 a second make the same ten seconds as the film. Taking the four shades in
    // turn makes each picture differ from the one before.
    for (let picture = 0; picture < 250; picture++) await encoder.addFrame(canvases[picture % 4]!);
    // Part of the measured work, since the file is complete only after this.
    await encoder.finish();
  };
  const timeOf = async (work: () => Promise<unknown>) => {
    const startedAt = performance.now();
    await work();
    return performance.now() - startedAt;
  };
  // The first time loads code.
  await encode();
  // The two are awaited in the order written, so encoding is over before the film begins and they
  // do not compete for the machine.
  return { encoding: await timeOf(encode), film: await timeOf(make) };
}

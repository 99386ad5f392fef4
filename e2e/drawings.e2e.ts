/*
 * Drawings are put on canvases inside a gallery page, and the tests judge them by the pixels that
 * come out. The drawing code is loaded into that page and stays there behind a handle, which each
 * test passes to page.evaluate to call the functions. Two tests reduce a picture to one number and
 * compare it before and after a change; the third reads single pixels whose colours follow from a
 * small picture painted by hand. Plain results such as names and colours come back to be checked.
 */
import { expect, test } from 'vitest';
import { openGallery } from './gallery';

/** What stands in `ui/drawing/`, for code that runs in the page. */
interface DrawingModules {
  drawElement: (...args: unknown[]) => void;
  createPaintStore: (onImage: () => void) => object;
  capturePlayerSprite: (...args: unknown[]) => { dataUrl: string; w: number; h: number } | null;
  drawingSamples: { name: string; element: { id: string; tool: string } }[];
  styleFields: (element: object) => Record<string, boolean>;
}

/**
 * All modules are merged into one object, so of two exports with the same name the one from the
 * later file would win. Functions cannot be sent to the test as values, hence the handle.
 */
async function openModules() {
  const page = await openGallery('drawings.html');
  // As text: in this file an import would become one of the test runner.
  const modules = await page.evaluateHandle<DrawingModules>(
    `Promise.all(['drawing/render/drawElement', 'drawing/render/paintStore', 'drawing/playerSprite', 'gallery/drawingSamples', 'drawing/styleFields']
      .map((file) => import('/' + file + '.ts'))).then((modules) => Object.assign({}, ...modules))`,
  );
  return { page, modules };
}

test('every kind of drawing shows on a canvas, and foreign ones do no harm', async () => {
  const { page, modules } = await openModules();
  const seen = await page.evaluate(({ drawElement, createPaintStore, drawingSamples }) => {
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width: 1920, height: 1080 });
    document.body.append(canvas);
    const ctx = canvas.getContext('2d', { willReadFrequently: true })!;
    const store = createPaintStore(() => {});
    const draw = (element: object) => drawElement(ctx, element, 1920, 1080, 600, { store, currentTime: 1 });
    /** Which pixels of the canvas are painted, as a sum that is the same only for the same picture. */
    const ink = (element: object) => {
      ctx.clearRect(0, 0, 1920, 1080);
      draw(element);
      // Just the upper left 640 × 360 pixels are read, so a sample must paint there to count. The
      // four bytes of a pixel are taken as one number, and an untouched canvas gives 0. The
      // remainder keeps the sum below 1e9, so that a * 31 + b stays exact.
      return new Uint32Array(ctx.getImageData(0, 0, 640, 360).data.buffer).reduce(
        (a, b) => (a * 31 + b) % 1e9,
        0,
      );
    };
    const namesOf = (is: (element: { id: string; tool: string }) => boolean) =>
      drawingSamples.filter(({ element }) => is(element)).map(({ name }) => name);
    // The direction stays set afterwards: the half-way pictures, which are drawn later, are all
    // drawn from right to left.
    const inDirection = (dir: string, element: object) => {
      document.documentElement.dir = dir;
      return ink(element);
    };
    // Elements as a damaged file could hold them: a coordinate that is no number, points that are
    // no list, sizes of 1e12. 'constructor' and 'toString' are names that plain objects inherit,
    // so a simple lookup by line style or tool would find a function instead of nothing.
    const broken: object[] = [
      { id: 'a', tool: 'spotlight', x: Number.NaN, y: 0, radius: 30 },
      { id: 'b', tool: 'area', points: 'none' },
      {
        id: 'c',
        tool: 'connect-nodes',
        filled: true,
        points: [
          [0, 0],
          [1e12, 0],
          [0, 9],
        ].map(([x, y]) => ({ x, y })),
      },
      { id: 'd', tool: 'blur-zone', x: 0, y: 0, width: 1e12, height: 8 },
      { id: 'e', tool: 'arrow', x: 0, y: 0, endX: 9, endY: 9, lineStyle: 'constructor', color: 'nothing' },
      { id: 'f', tool: 'toString', x: 0, y: 0 },
    ];
    const state = () =>
      [ctx.globalAlpha, ctx.lineWidth, ctx.getTransform().toString(), ctx.getLineDash().length].join();
    // Taken before the broken elements and compared after all the samples: a call that throws half
    // way and does not restore the context shows here too.
    const before = state();
    const started = performance.now();
    for (const element of broken) {
      try {
        draw(element);
      } catch {
        // The caller skips it.
      }
    }
    // Measured before the samples are drawn, so the five seconds are for the broken elements
    // alone.
    const isQuickWithBroken = performance.now() - started < 5000;
    return {
      empty: namesOf((element) => ink(element) === 0),
      differentInArabic: namesOf((element) => inDirection('ltr', element) !== inDirection('rtl', element)),
      unchangedHalfWay: namesOf((element) => ink({ ...element, __reveal: 0.3 }) === ink(element)),
      isContextLeftAsItWas: state() === before,
      isQuickWithBroken,
    };
  }, modules);
  expect(seen).toMatchObject({
    empty: [],
    differentInArabic: [],
    isContextLeftAsItWas: true,
    isQuickWithBroken: true,
  });
  // Only these are complete at once.
  const still = [
    'angle',
    'auto-track',
    'block-line',
    'blur-zone',
    'field-map',
    'freeze-marker',
    'measure',
    'player-track',
  ];
  // The list from the page is sorted before it is compared and this one is not, so a new name has
  // to go where sort() would put it: a comma comes before a hyphen.
  still.push('spotlight, of an older file', 'spotlight-track', 'starburst');
  still.push('tac-ball', 'tac-player', 'tac-player, in white, Arabic');
  still.push('timer-marker', 'track-box', 'tracked-player', 'triangle-filled');
  expect(seen.unchangedHalfWay.sort()).toEqual(still);
});

test('each style that is offered for a drawing shows on it', async () => {
  const { page, modules } = await openModules();
  const unseen = await page.evaluate(({ drawElement, createPaintStore, drawingSamples, styleFields }) => {
    const ctx = new OffscreenCanvas(1920, 1080).getContext('2d', { willReadFrequently: true })!;
    const store = createPaintStore(() => {});
    const ink = (element: object) => {
      ctx.clearRect(0, 0, 1920, 1080);
      drawElement(ctx, element, 1920, 1080, 600, { store, currentTime: 1 });
      const pixels = new Uint32Array(ctx.getImageData(0, 0, 640, 360).data.buffer);
      return pixels.reduce((a, b) => (a * 31 + b) % 1e9, 0);
    };
    // The keys are those that styleFields returns. A field that is offered but has no entry here
    // makes the test throw, so a new style needs a change that can be seen.
    const changes: Record<string, object[]> = {
      width: [{ strokeWidth: 16 }],
      fill: [{ fillOpacity: 0.7 }, { filled: false, fillOpacity: 0 }],
      insideColor: [{ fillColor: '#00ff00' }],
      line: ['dashed', 'dotted', 'block'].map((lineStyle) => ({ lineStyle })),
    };
    return drawingSamples.flatMap(({ name, element }) => {
      // The starting values differ from those in the changes, for example a width of 8 against 16
      // and an opacity of 0.22 against 0.7. With equal values the picture could not change.
      const plain = { ...element, filled: true, fillOpacity: 0.22, lineStyle: 'solid', strokeWidth: 8 };
      const before = ink(plain);
      return Object.entries(styleFields(plain)).flatMap(([field, isOffered]) =>
        (isOffered ? changes[field]! : [])
          .filter((change) => ink({ ...plain, ...change }) === before)
          .map((change) => `${name}: ${JSON.stringify(change)}`),
      );
    });
  }, modules);
  expect(unseen).toEqual([]);
});

test('lenses and moved players show what the video shows there', async () => {
  const { page, modules } = await openModules();
  const seen = await page.evaluate(async ({ drawElement, createPaintStore, capturePlayerSprite }) => {
    // A red player on grass, in a video of half the size of the canvas.
    const image = new OffscreenCanvas(960, 540);
    const video = image.getContext('2d')!;
    video.fillStyle = 'rgb(0,128,0)';
    video.fillRect(0, 0, 960, 540);
    video.fillStyle = 'rgb(200,0,0)';
    // The canvas is twice as large, so there the player covers 390 to 410 across and 360 to 440
    // down, with his middle at (400, 400).
    video.fillRect(195, 180, 10, 40);
    const picture = { image, width: 960, height: 540 };
    const ctx = new OffscreenCanvas(1920, 1080).getContext('2d')!;
    const colorAt = (x: number, y: number) => [...ctx.getImageData(x, y, 1, 1).data].join();

    // Enlarged four times around x = 400, the point at 430 shows what lies at 400 + 30 / 4 =
    // 407.5, still on the player. The point at 470 shows 417.5, which is grass.
    const lens = { id: 'lens', tool: 'magnifier', x: 400, y: 400, radius: 100, zoom: 4, strokeWidth: 4 };
    drawElement(ctx, lens, 1920, 1080, 0, { picture, store: createPaintStore(() => {}) });
    // Beside the player without the lens, on him with it.
    const inLens = [colorAt(430, 420), colorAt(470, 420)];

    const sprite = capturePlayerSprite(
      document.createElement('canvas'),
      picture,
      { x: 400, y: 400 },
      1920,
      1080,
    )!;
    const moved = { id: 'move', tool: 'move-player', x: 400, y: 400, endX: 1000, endY: 400, pulse: false };
    const element = { ...moved, spriteDataUrl: sprite.dataUrl, spriteW: sprite.w, spriteH: sprite.h };
    // The first call draws with an empty store; once the image has arrived, the callback draws
    // again and ends the wait. Without that second drawing the pixels could be read too early.
    await new Promise<void>((resolve) => {
      const store = createPaintStore(() => {
        // This removes the lens and the grass as well. No picture is passed from here on, so what
        // is read below comes from the sprite alone.
        ctx.clearRect(0, 0, 1920, 1080);
        drawElement(ctx, element, 1920, 1080, 0, { store });
        resolve();
      });
      drawElement(ctx, element, 1920, 1080, 0, { store });
    });
    // The feet are at 72 % of his height; the corners of the cut are soft.
    return { inLens, body: colorAt(1000, 367), corner: colorAt(954, 296) };
  }, modules);
  expect(seen.inLens).toEqual([expect.stringMatching(/^20\d,0,0,255$/), '0,128,0,255']);
  expect(seen.body).toMatch(/^21\d,4,4,255$/);
  expect(seen.corner).toBe('0,0,0,0');
});

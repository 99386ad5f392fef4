/*
 * Times the painting of marks in a gallery page, on a canvas that is never shown. The app's
 * drawing modules are loaded in the page and stay there behind a handle, and the function that
 * measures gets them through it. One paint store serves all measurements, so what it keeps from
 * one is there for the next.
 */
import { startGallery } from './parts/gallery';

const FRAMES = 40;

/** How long marks take on a canvas of 1920 x 1080, one by one, and 32 of them with three light beams. */
export async function measurePainters(): Promise<string[]> {
  const gallery = await startGallery();
  try {
    const page = await gallery.open('drawings.html');
    // As text: in this file an import would become one of Node.js.
    const modules = await page.evaluateHandle<DrawingModules>(
      `Promise.all(['drawing/render/drawElement', 'drawing/render/paintStore', 'gallery/drawingSamples']
        .map((file) => import('/' + file + '.ts'))).then((modules) => Object.assign({}, ...modules))`,
    );
    // The handle becomes the real modules again inside the page, while the figures come back as
    // plain lines of text.
    return await page.evaluate(
      ({ modules: { drawElement, createPaintStore, drawingSamples }, frames }) => {
        const ctx = new OffscreenCanvas(1920, 1080).getContext('2d')!;
        const store = createPaintStore(() => {});
        const timeOf = (samples: Sample[]) => {
          const drawAll = (frame: number) => {
            for (const { element } of samples) {
              drawElement(ctx, { ...element, pulse: true }, 1920, 1080, 1000 + frame * 33, { store });
            }
            // Reading waits until all is painted.
            ctx.getImageData(0, 0, 1, 1);
          };
          // An untimed frame first, so that the work of a first drawing stays out of the mean.
          drawAll(0);
          const started = performance.now();
          // Frame 0 is drawn once more here. Over 40 frames the number handed to the painter runs
          // from 1000 to 2287, so the pulse is not drawn at one moment only.
          for (let frame = 0; frame < frames; frame++) drawAll(frame);
          return (performance.now() - started) / frames;
        };
        // The same sample is repeated, so its copies lie on top of each other. A name that no
        // sample has would fail at the first drawing.
        const named = (name: string, count: number) =>
          Array<Sample>(count).fill(drawingSamples.find((sample) => sample.name === name)!);
        const marks = [
          'spotlight',
          'circle',
          'arrow, with metres',
          'lob-arrow',
          'rect',
          'text',
          'connect-nodes, closed',
        ];
        const frame = [
          ...named('spotlight', 3),
          ...named('connect-nodes, closed', 3),
          ...named('arrow, with metres', 10),
          ...named('circle', 10),
          ...named('text', 6),
        ];
        return [
          ...marks.map((name) => `${name}: ${timeOf(named(name, 1)).toFixed(2)} ms`),
          `${frame.length} marks, three of them beams: ${timeOf(frame).toFixed(1)} ms a frame`,
        ];
      },
      { modules, frames: FRAMES },
    );
  } finally {
    await gallery.close();
  }
}

interface DrawingModules {
  drawElement: (...args: unknown[]) => void;
  createPaintStore: (onImage: () => void) => object;
  drawingSamples: Sample[];
}

interface Sample {
  name: string;
  element: object;
}

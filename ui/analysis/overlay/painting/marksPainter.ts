import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../../tools/canvasSize';
import type { Elements } from '../canvasState';
import type { MarksFrame } from './drawMarks';
import { createMarksRenderer, type MarksAnswer, type MarksMessage } from './marksRenderer';

/** What is drawn shows with the next frame of the screen. */
const SCREEN_FRAME_MS = 1000 / 60;
/** How much the last frame counts among all. */
const LATENCY_SHARE = 0.2;

function createCanvas() {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, {
    width: CANVAS_WIDTH,
    height: CANVAS_HEIGHT,
    className: 'absolute inset-0 size-full',
  });
  canvas.dataset.analysisDrawing = 'true';
  return canvas;
}

/**
 * Draws in a worker: three light beams alone would take the page to a few frames a second. It takes one frame at a time,
 * so that none is late by the time it shows. `onFree` is called when it is free again, `onImage` when a drawing has more
 * to show than at the last frame.
 */
export function createMarksPainter(
  surface: HTMLElement,
  { onFree, onImage }: { onFree: () => void; onImage: () => void },
) {
  const worker = new Worker(new URL('./drawingWorker.ts', import.meta.url), { type: 'module' });
  let post = (message: MarksMessage, transfer: Transferable[] = []) => worker.postMessage(message, transfer);
  let canvas = createCanvas();
  let sent: Elements | null = null;
  let painted: Elements | null = null;
  let drawn: Elements | null = null;
  let isBusy = false;
  let sentMs = 0;
  let latencyMs = 0;
  let pictures: ((picture: ImageBitmap | Promise<never>) => void)[] = [];

  surface.prepend(canvas);
  const offscreen = canvas.transferControlToOffscreen();
  post({ canvas: offscreen }, [offscreen]);

  function onAnswer(answer: MarksAnswer) {
    if (answer === 'image') return onImage();
    if (answer !== 'drawn') return pictures.shift()?.(answer.picture);
    isBusy = false;
    drawn = painted;
    latencyMs += LATENCY_SHARE * (performance.now() - sentMs - latencyMs);
    onFree();
  }
  worker.onmessage = ({ data }: MessageEvent<MarksAnswer>) => onAnswer(data);

  // Its code could not be loaded, as after an update of the server: the page is slower at it, but drawings show.
  worker.onerror = (event) => {
    console.warn('drawings are drawn on the page', event.message);
    worker.terminate();
    // The worker has taken the first canvas with it.
    const own = createCanvas();
    canvas.replaceWith(own);
    canvas = own;
    post = createMarksRenderer(onAnswer);
    post({ canvas });
    for (const resolve of pictures) resolve(Promise.reject(new Error(event.message)));
    pictures = [];
    [sent, isBusy] = [null, false];
    onImage();
  };

  function send(elements: Elements, frame: MarksFrame, isPicture?: boolean) {
    const image = frame.picture?.image as VideoFrame | undefined;
    post({ elements: elements === sent ? undefined : elements, frame, isPicture }, image ? [image] : []);
    sent = elements;
  }

  return {
    isBusy: () => isBusy,
    /** How long it usually takes until a frame is on the screen. */
    latencyMs: () => latencyMs + SCREEN_FRAME_MS,
    /** Whether the canvas shows this list. */
    hasDrawn: (elements: Elements) => drawn === elements && !isBusy,
    paint(elements: Elements, frame: MarksFrame) {
      isBusy = true;
      sentMs = performance.now();
      painted = elements;
      send(elements, frame);
    },
    /** The frame as a picture of its own. */
    takePicture(elements: Elements, frame: MarksFrame) {
      return new Promise<ImageBitmap>((resolve) => {
        pictures.push(resolve);
        send(elements, frame, true);
      });
    },
    close() {
      worker.terminate();
      canvas.remove();
    },
  };
}

import type { Elements } from './canvasState';
import type { MarksAnswer, MarksMessage } from './drawingWorker';
import type { MarksFrame } from './drawMarks';

/** What is drawn shows with the next frame of the screen. */
const SCREEN_FRAME_MS = 1000 / 60;
/** How much the last frame counts among all. */
const LATENCY_SHARE = 0.2;

/**
 * Draws in a worker: three light beams alone would take the page to a few frames a second. It takes one frame at a time,
 * so that none is late by the time it shows.
 */
export function createMarksPainter(canvas: HTMLCanvasElement, onAnswer: (answer: MarksAnswer) => void) {
  const worker = new Worker(new URL('./drawingWorker.ts', import.meta.url), { type: 'module' });
  let sent: Elements | null = null;
  let drawn: Elements | null = null;
  let isBusy = false;
  let sentMs = 0;
  let latencyMs = 0;

  const post = (message: MarksMessage, transfer: Transferable[] = []) =>
    worker.postMessage(message, transfer);
  const offscreen = canvas.transferControlToOffscreen();
  post({ canvas: offscreen }, [offscreen]);

  worker.onmessage = ({ data }: MessageEvent<MarksAnswer>) => {
    if (data === 'drawn') {
      isBusy = false;
      drawn = sent;
      latencyMs += LATENCY_SHARE * (performance.now() - sentMs - latencyMs);
    }
    onAnswer(data);
  };

  return {
    isBusy: () => isBusy,
    /** How long it usually takes until a frame is on the screen. */
    latencyMs: () => latencyMs + SCREEN_FRAME_MS,
    /** Whether the canvas shows this list. */
    hasDrawn: (elements: Elements) => drawn === elements && !isBusy,
    paint(elements: Elements, frame: MarksFrame) {
      const image = frame.picture?.image as VideoFrame | undefined;
      isBusy = true;
      sentMs = performance.now();
      post({ elements: elements === sent ? undefined : elements, frame }, image ? [image] : []);
      sent = elements;
    },
    close: () => worker.terminate(),
  };
}

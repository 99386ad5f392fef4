import type { ClipDrawings } from '../clipOptions';
import type { FilmMoment } from './filmMoments';

export interface FilmSetup {
  /** Of the film. */
  width: number;
  height: number;
  drawings?: ClipDrawings;
}

/** The next picture of the video comes with its frame, which is closed here. */
export type PaintedMoment = Omit<FilmMoment<VideoFrame>, 'filmSeconds'>;

export type FilmMessage = { setup: FilmSetup } | { moment: PaintedMoment } | { end: true };
export type FilmAnswer = { painted: VideoFrame } | { error: Error };

const closed = () => new Error('The film is closed');

/** Paints the pictures of a film in a worker, so that the page answers meanwhile. They come in the order asked for. */
export function createFilmPainter(setup: FilmSetup) {
  const worker = new Worker(new URL('./filmWorker.ts', import.meta.url), { type: 'module' });
  const waiting: { resolve: (painted: VideoFrame) => void; reject: (error: Error) => void }[] = [];
  const post = (message: FilmMessage, transfer: Transferable[] = []) => worker.postMessage(message, transfer);

  let isClosed = false;

  function fail(error: Error) {
    for (const { reject } of waiting.splice(0)) reject(error);
  }
  worker.onmessage = ({ data }: MessageEvent<FilmAnswer>) => {
    if ('error' in data) fail(data.error);
    else if (waiting.length > 0) waiting.shift()!.resolve(data.painted);
    else data.painted.close();
  };
  worker.onerror = ({ message }) => fail(new Error(message));
  post({ setup });

  return {
    paint(moment: PaintedMoment): Promise<VideoFrame> {
      if (isClosed) return Promise.reject(closed());
      return new Promise((resolve, reject) => {
        waiting.push({ resolve, reject });
        post({ moment }, moment.frame ? [moment.frame] : []);
      });
    },
    close() {
      if (!isClosed) post({ end: true });
      isClosed = true;
      fail(closed());
    },
  };
}

export type FilmPainter = ReturnType<typeof createFilmPainter>;

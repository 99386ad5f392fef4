/*
 * Paints the pictures of a film one by one: a setup message starts building the painter, and each
 * moment message gets one painted `VideoFrame` or an error as its answer. Moments wait in a single
 * promise chain, so answers leave in the order of the questions. The current picture stays in a
 * module variable and on a background canvas between messages, which lets a moment without a frame
 * be painted over the picture before it. An end message joins the same chain and therefore closes
 * the worker only after the moments ahead of it.
 */
import { getBrellikMark, stampBrellikOnCanvas } from '../../../core/video/brandStamp';
import { filmFrame } from '../../../core/video/filmFrame';
import type { VideoPicture } from '../../../drawing/canvasToVideo';
import { createFrameCutter } from '../../../drawing/players/frameCutter';
import { drawShown, liesOnGrass } from '../../../drawing/render/drawShown';
import { createPaintStore } from '../../../drawing/render/paintStore';
import type { ClipDrawings } from '../clipOptions';
import type { FilmAnswer, FilmMessage, FilmSetup, PaintedMoment } from './filmPainter';

/**
 * For the film and its background only; the canvas of the marks keeps its alpha, or it would cover
 * the picture below.
 */
const OPAQUE = { alpha: false, willReadFrequently: true };

const get2d = (width: number, height: number, options?: CanvasRenderingContext2DSettings) => {
  const ctx = new OffscreenCanvas(width, height).getContext('2d', options)!;
  ctx.imageSmoothingQuality = 'high';
  return ctx;
};

/** The frame that is on the film now. */
let picture: VideoPicture | null = null;
const closeFrame = () => (picture?.image as VideoFrame | undefined)?.close();

/** Lays the drawings and the brand mark over the pictures of a video. */
async function createPainter({ width, height, drawings }: FilmSetup) {
  const film = get2d(width, height, OPAQUE);
  const background = get2d(width, height, OPAQUE);
  const mark = await getBrellikMark();
  const paintMarks = drawings && (await createMarksPainter(drawings));

  return async ({ frame, ...moment }: PaintedMoment): Promise<VideoFrame> => {
    // While the picture stands, moments bring no frame: the old one stays open and the background
    // keeps its pixels.
    if (frame) {
      closeFrame();
      const { displayWidth, displayHeight, timestamp } = frame;
      picture = { image: frame, width: displayWidth, height: displayHeight, key: String(timestamp) };
      background.drawImage(frame, 0, 0, width, height);
    }
    // Covers the marks of the moment before, which would otherwise pile up on the film canvas.
    film.drawImage(background.canvas, 0, 0);
    if (paintMarks && moment.shown.length > 0) {
      film.drawImage(await paintMarks(moment, picture), 0, 0, width, height);
    }
    stampBrellikOnCanvas(film, width, height, mark);
    return filmFrame(film.canvas);
  };
}

async function createMarksPainter({ elements, canvasWidth, canvasHeight, calibration }: ClipDrawings) {
  const marks = get2d(canvasWidth, canvasHeight);
  const store = createPaintStore(() => {});
  const playersOf = createFrameCutter();
  const onGrass = new Set(elements.filter(liesOnGrass).map(({ id }) => id));
  await store.load(elements.flatMap(({ spriteDataUrl }) => spriteDataUrl ?? []));

  return async (moment: PaintedMoment, picture: VideoPicture | null) => {
    const isOverPlayers = moment.shown.some(({ id }) => onGrass.has(id));
    // Finding players is slow, so it happens only when a drawing that lies on the grass is
    // showing.
    const cutOutPlayers = picture && isOverPlayers ? await playersOf(picture) : undefined;
    drawShown(
      marks,
      elements,
      { ...moment, picture, calibration: calibration ?? null },
      { store, cutOutPlayers },
    );
    return marks.canvas;
  };
}

let painter: ReturnType<typeof createPainter>;
/** One after the other: to find players takes a while. */
let last: Promise<unknown> = Promise.resolve();

/**
 * Catches its own errors, so the chain never breaks: a failed moment is answered with its error
 * and the next one still runs.
 */
async function answer(moment: PaintedMoment) {
  try {
    const painted = await (await painter)(moment);
    postMessage({ painted } satisfies FilmAnswer, { transfer: [painted] });
  } catch (error) {
    postMessage({ error: error as Error } satisfies FilmAnswer);
  }
}

function end() {
  closeFrame();
  close();
}

addEventListener('message', ({ data }: MessageEvent<FilmMessage>) => {
  // Keeps the promise unawaited; `answer` awaits it, so a failed setup comes back as the error of
  // each moment.
  if ('setup' in data) painter = createPainter(data.setup);
  else if ('end' in data) last = last.then(end);
  else last = last.then(() => answer(data.moment));
});

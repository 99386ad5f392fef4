import type { VideoPicture } from '../../drawing/canvasToVideo';
import { createPlayerCutter } from '../../drawing/players/cutOutPlayer';
import type { FramePixels } from '../../drawing/players/foregroundRegion';
import { copyFramePixels } from '../../drawing/players/framePixels';
import { createPaintStore } from '../../drawing/render/paintStore';
import type { DrawElementOptions } from '../../drawing/render/stage';
import type { Elements } from './canvasState';
import { drawMarks, liesOnGrass, type MarksFrame } from './drawMarks';

/** What the page sends: first the canvas, then frames, with the list where it has changed. */
export interface MarksMessage {
  canvas?: OffscreenCanvas;
  elements?: Elements;
  frame?: MarksFrame;
}

/** "drawn" answers each frame; "image" says that a picture of a drawing has come. */
export type MarksAnswer = 'drawn' | 'image';

const answer = (text: MarksAnswer) => postMessage(text);
const store = createPaintStore(() => answer('image'));
const cutPlayers = createPlayerCutter();
let ctx: OffscreenCanvasRenderingContext2D | null = null;
let elements: Elements = [];
let lastFrame: { key: string; pixels: FramePixels | null } | null = null;

/** A frame that stands still is read once, however often its drawings are drawn. */
async function playersOf(picture: VideoPicture): Promise<DrawElementOptions['cutOutPlayers']> {
  const { image, width, height, key = '' } = picture;
  if (lastFrame?.key !== key) {
    lastFrame = { key, pixels: await copyFramePixels(image as VideoFrame, width, height, lastFrame?.pixels) };
  }
  return lastFrame.pixels ? cutPlayers(lastFrame.pixels, key) : undefined;
}

async function draw(frame: MarksFrame) {
  const { picture, shown } = frame;
  const shownIds = new Set(shown.map(({ id }) => id));
  const isOverPlayers = elements.some((element) => shownIds.has(element.id) && liesOnGrass(element));
  const cutOutPlayers = picture && isOverPlayers ? await playersOf(picture) : undefined;
  drawMarks(ctx!, elements, frame, { store, cutOutPlayers });
  (picture?.image as VideoFrame | undefined)?.close();
  answer('drawn');
}

addEventListener('message', ({ data }: MessageEvent<MarksMessage>) => {
  ctx = data.canvas?.getContext('2d') ?? ctx;
  elements = data.elements ?? elements;
  if (data.frame && ctx) void draw(data.frame);
});

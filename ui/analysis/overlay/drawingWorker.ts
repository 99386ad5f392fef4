import { createFrameCutter } from '../../drawing/players/frameCutter';
import { liesOnGrass } from '../../drawing/render/drawShown';
import { createPaintStore } from '../../drawing/render/paintStore';
import type { Elements } from './canvasState';
import { drawMarks, type MarksFrame } from './drawMarks';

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
const playersOf = createFrameCutter();
let ctx: OffscreenCanvasRenderingContext2D | null = null;
let elements: Elements = [];

async function draw(frame: MarksFrame) {
  const { picture, shown } = frame;
  const shownIds = new Set(shown.map(({ id }) => id));
  const isOverPlayers = elements.some((element) => shownIds.has(element.id) && liesOnGrass(element));
  try {
    const cutOutPlayers = picture && isOverPlayers ? await playersOf(picture) : undefined;
    drawMarks(ctx!, elements, frame, { store, cutOutPlayers });
  } finally {
    (picture?.image as VideoFrame | undefined)?.close();
    // Without an answer no other frame would come.
    answer('drawn');
  }
}

addEventListener('message', ({ data }: MessageEvent<MarksMessage>) => {
  ctx = data.canvas?.getContext('2d') ?? ctx;
  elements = data.elements ?? elements;
  if (data.frame && ctx) void draw(data.frame);
});

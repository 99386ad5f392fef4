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
let ctx: OffscreenCanvasRenderingContext2D | null = null;
let elements: Elements = [];

addEventListener('message', ({ data }: MessageEvent<MarksMessage>) => {
  ctx = data.canvas?.getContext('2d') ?? ctx;
  elements = data.elements ?? elements;
  const { frame } = data;
  if (!frame || !ctx) return;
  drawMarks(ctx, elements, frame, store);
  (frame.picture?.image as VideoFrame | undefined)?.close();
  answer('drawn');
});

import { createFrameCutter } from '../../../drawing/players/frameCutter';
import { liesOnGrass } from '../../../drawing/render/drawShown';
import { createPaintStore } from '../../../drawing/render/paintStore';
import type { Canvas2d } from '../../../drawing/render/stage';
import type { Elements } from '../canvasState';
import { drawMarks, type MarksFrame } from './drawMarks';

/** What the page sends: first the canvas, then frames, with the list where it has changed. */
export interface MarksMessage {
  canvas?: OffscreenCanvas | HTMLCanvasElement;
  elements?: Elements;
  frame?: MarksFrame;
  /** The frame is wanted as a picture, and does not show. */
  isPicture?: boolean;
}

/** "drawn" answers each frame that shows; "image" says that a picture of a drawing has come. */
export type MarksAnswer = 'drawn' | 'image' | { picture: ImageBitmap };

/** Draws what it is sent: in a worker, or on the page where there is none. */
export function createMarksRenderer(answer: (answer: MarksAnswer) => void) {
  const store = createPaintStore(() => answer('image'));
  const playersOf = createFrameCutter();
  let shown: Canvas2d | null = null;
  let elements: Elements = [];

  async function draw(ctx: Canvas2d, frame: MarksFrame) {
    const { picture } = frame;
    const shownIds = new Set(frame.shown.map(({ id }) => id));
    const isOverPlayers = elements.some((element) => shownIds.has(element.id) && liesOnGrass(element));
    try {
      const cutOutPlayers = picture && isOverPlayers ? await playersOf(picture) : undefined;
      drawMarks(ctx, elements, frame, { store, cutOutPlayers });
    } catch (error) {
      console.warn('drawings cannot be shown', error);
    } finally {
      (picture?.image as VideoFrame | undefined)?.close();
    }
  }

  async function drawPicture({ canvas: { width, height } }: Canvas2d, frame: MarksFrame) {
    const ctx = new OffscreenCanvas(width, height).getContext('2d')!;
    await draw(ctx, frame);
    answer({ picture: ctx.canvas.transferToImageBitmap() });
  }

  return (message: MarksMessage) => {
    shown = message.canvas ? (message.canvas.getContext('2d') as Canvas2d) : shown;
    elements = message.elements ?? elements;
    if (!message.frame || !shown) return;
    if (message.isPicture) void drawPicture(shown, message.frame);
    // Without an answer no other frame would come.
    else void draw(shown, message.frame).then(() => answer('drawn'));
  };
}

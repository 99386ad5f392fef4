import type { VideoPicture } from '../canvasToVideo';
import type { DrawElementOptions } from '../render/stage';
import {
  type Box,
  expectedPlayerHeight,
  type ForegroundRegion,
  type FramePixels,
  sampleForegroundRegion,
} from './foregroundRegion';
import { playerMask } from './playerMask';

/** A player in his place: opaque where he is. */
interface Cutout {
  stencil: OffscreenCanvasRenderingContext2D;
  w: number;
  h: number;
  box: Box;
}

const MOST_CUTOUTS = 64;
/** So many rows of a frame show a player well enough: his edges are soft anyway. */
const ENOUGH_ROWS = 540;

/**
 * Lets players stand in front of what is drawn at their feet. Keep one for each canvas: it remembers whom it found in a
 * frame, and where nobody was found.
 */
export function createPlayerCutter() {
  const cutouts = new Map<string, Cutout | null>();
  // To make a canvas takes longer than to find a player.
  const free: OffscreenCanvasRenderingContext2D[] = [];

  function cutOut(region: ForegroundRegion, pixels: readonly number[]): Cutout {
    const { w, h, canvasBox } = region;
    const stencil = free.pop() ?? new OffscreenCanvas(w, h).getContext('2d')!;
    if (stencil.canvas.width < w) stencil.canvas.width = w;
    if (stencil.canvas.height < h) stencil.canvas.height = h;
    const mask = new ImageData(w, h);
    for (const pixel of pixels) mask.data[pixel * 4 + 3] = 255;
    stencil.putImageData(mask, 0, 0);
    return { stencil, w, h, box: canvasBox };
  }

  function remember(key: string, cutout: Cutout | null): Cutout | null {
    cutouts.set(key, cutout);
    if (cutouts.size > MOST_CUTOUTS) {
      const [oldestKey, oldest] = cutouts.entries().next().value!;
      cutouts.delete(oldestKey);
      if (oldest) free.push(oldest.stencil);
    }
    return cutout;
  }

  /** For `drawElement`: the players of this frame, which fills the canvas. Frames with one name are the same. */
  return (
    frame: FramePixels & Pick<VideoPicture, 'crop'>,
    frameKey: string,
  ): NonNullable<DrawElementOptions['cutOutPlayers']> => {
    const stride = Math.max(1, Math.round(frame.height / ENOUGH_ROWS));

    /** The player with his feet there, whatever the size of the ring around them. */
    function playerAt(x: number, y: number, canvasWidth: number, canvasHeight: number): Cutout | null {
      const key = [frameKey, x, y].join('|');
      const known = cutouts.get(key);
      if (known !== undefined) return known;
      const tall = expectedPlayerHeight(y, canvasHeight);
      const box = { x1: x - 0.6 * tall, x2: x + 0.6 * tall, y1: y - 1.25 * tall, y2: y + 0.1 * tall };
      const region = sampleForegroundRegion({ ...frame, canvasWidth, canvasHeight }, box, { stride });
      const pixels = region && playerMask(region, y + BELOW_FEET * tall, x, tall);
      return remember(key, pixels && cutOut(region, pixels));
    }

    return (ctx, { cx, cy }) => {
      const { canvas } = ctx;
      // The element may be moved, turned and stretched; the player is not.
      const { a, b, c, d, e, f } = ctx.getTransform();
      const [x, y] = [a * cx + c * cy + e, b * cx + d * cy + f].map(Math.round) as [number, number];
      const player = playerAt(x, y, canvas.width, canvas.height);
      if (!player) return;
      const { stencil, w, h, box } = player;
      ctx.save();
      ctx.resetTransform();
      ctx.globalAlpha = 1;
      ctx.globalCompositeOperation = 'destination-out';
      ctx.shadowColor = 'transparent';
      ctx.imageSmoothingEnabled = true;
      ctx.drawImage(stencil.canvas, 0, 0, w, h, box.x1, box.y1, box.x2 - box.x1, box.y2 - box.y1);
      ctx.restore();
    };
  };
}

/** His shoes reach a little below the middle of a ring. */
const BELOW_FEET = 0.025;

import type { DrawElementOptions } from '../render/stage';
import {
  type Box,
  expectedPlayerHeight,
  type ForegroundRegion,
  type PlayersFrame,
  sampleForegroundRegion,
} from './foregroundRegion';
import { playerMask } from './playerMask';

interface Cutout {
  mask: ImageData;
  box: Box;
}

const MOST_CUTOUTS = 64;
/** So many rows of a frame show a player well enough: his edges are soft anyway. */
const ENOUGH_ROWS = 540;

/**
 * Lets players stand in front of what is drawn at their feet. Keep one for each canvas: it remembers whom it found in a
 * frame, and a frame in which nobody was found.
 */
export function createPlayerCutter() {
  const cutouts = new Map<string, Cutout | null>();
  const stencil = new OffscreenCanvas(256, 256).getContext('2d')!;

  function remembered(key: string, find: () => Cutout | null): Cutout | null {
    const known = cutouts.get(key);
    if (known !== undefined) return known;
    const found = find();
    cutouts.set(key, found);
    if (cutouts.size > MOST_CUTOUTS) cutouts.delete(cutouts.keys().next().value!);
    return found;
  }

  /** For `drawElement`: the players of this frame, which fills the canvas. Frames with one name are the same. */
  return (
    frame: Omit<PlayersFrame, 'canvasWidth' | 'canvasHeight'>,
    key: string,
  ): NonNullable<DrawElementOptions['cutOutPlayers']> =>
    (ctx, ellipse) => {
      const { width: canvasWidth, height: canvasHeight } = ctx.canvas;
      // The element may be moved, turned and stretched; the player is not.
      const transform = ctx.getTransform();
      const cx = transform.a * ellipse.cx + transform.c * ellipse.cy + transform.e;
      const cy = transform.b * ellipse.cx + transform.d * ellipse.cy + transform.f;
      const rx = ellipse.rx * Math.hypot(transform.a, transform.b);
      const ry = ellipse.ry * Math.hypot(transform.c, transform.d);
      const expected = expectedPlayerHeight(cy, canvasHeight);
      const reach = Math.max(1.05 * rx, 0.6 * expected);
      const box = {
        x1: cx - reach,
        y1: cy - Math.max(1.25 * expected, 2 * ry),
        x2: cx + reach,
        y2: cy + 1.2 * ry,
      };
      const stride = Math.max(1, Math.round(frame.height / ENOUGH_ROWS));
      const find = () => {
        const region = sampleForegroundRegion({ ...frame, canvasWidth, canvasHeight }, box, stride);
        const pixels = region && playerMask(region, cy + 0.12 * ry, cx, expected);
        return pixels && { mask: maskOf(region, pixels), box: region.canvasBox };
      };
      const corners = [box.x1, box.y1, box.x2, box.y2].map(Math.round);
      const cutout = remembered([key, ...corners].join('|'), find);
      if (!cutout) return;
      const { mask, box: place } = cutout;
      // One canvas for all: to make a new one takes longer than to find the player.
      const { canvas } = stencil;
      if (canvas.width < mask.width) canvas.width = mask.width;
      if (canvas.height < mask.height) canvas.height = mask.height;
      stencil.putImageData(mask, 0, 0);
      ctx.save();
      ctx.resetTransform();
      ctx.globalAlpha = 1;
      ctx.globalCompositeOperation = 'destination-out';
      ctx.shadowColor = 'transparent';
      ctx.imageSmoothingEnabled = true;
      const size = [place.x2 - place.x1, place.y2 - place.y1] as const;
      ctx.drawImage(canvas, 0, 0, mask.width, mask.height, place.x1, place.y1, ...size);
      ctx.restore();
    };
}

function maskOf({ w, h }: ForegroundRegion, pixels: readonly number[]): ImageData {
  const mask = new ImageData(w, h);
  for (const pixel of pixels) mask.data[pixel * 4 + 3] = 255;
  return mask;
}

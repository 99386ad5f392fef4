import type { VideoPicture } from '../canvasToVideo';
import type { ReadableFrame } from './foregroundRegion';

type Picture = Pick<VideoPicture, 'image' | 'width' | 'height' | 'key'>;

/** Videos of other sites, whose pixels the browser keeps to itself. */
const UNREADABLE_VIDEOS = new WeakSet<CanvasImageSource>();

export const isVideoFrameUnreadable = (video: CanvasImageSource) => UNREADABLE_VIDEOS.has(video);
export const markVideoUnreadable = (video: CanvasImageSource) => UNREADABLE_VIDEOS.add(video);

/**
 * Reads frames whole, once each, and cuts the parts out of that: a read of a part costs as much. One reader keeps one
 * canvas, so use it for pictures of one size.
 */
export function createFrameReader() {
  let ctx: OffscreenCanvasRenderingContext2D | null = null;
  let last: { key?: string; pixels?: Uint8ClampedArray | null } = {};

  function readAll({ image, width, height }: Picture): Uint8ClampedArray | null {
    if (isVideoFrameUnreadable(image) || !width || !height) return null;
    if (ctx?.canvas.width !== width || ctx.canvas.height !== height) {
      ctx = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true, alpha: false });
    }
    if (!ctx) return null;
    try {
      ctx.drawImage(image, 0, 0, width, height);
      return ctx.getImageData(0, 0, width, height).data;
    } catch {
      markVideoUnreadable(image);
      // The canvas keeps what it may not show, and no later frame could be read from it.
      ctx = null;
      return null;
    }
  }

  /** Nothing is read before it is asked for; the picture must last until then. */
  return (picture: Picture): ReadableFrame['read'] => {
    if (picture.key === undefined || picture.key !== last.key) last = { key: picture.key };
    const frame = last;
    return (left, top, width, height) => {
      frame.pixels ??= readAll(picture);
      return frame.pixels && partOf(frame.pixels, picture.width, left, top, width, height);
    };
  };
}

function partOf(
  pixels: Uint8ClampedArray,
  rowLength: number,
  left: number,
  top: number,
  width: number,
  height: number,
): Uint8ClampedArray {
  if (width === rowLength) return pixels.subarray(top * rowLength * 4, (top + height) * rowLength * 4);
  const part = new Uint8ClampedArray(width * height * 4);
  for (let y = 0; y < height; y++) {
    const start = ((top + y) * rowLength + left) * 4;
    part.set(pixels.subarray(start, start + width * 4), y * width * 4);
  }
  return part;
}

import type { FramePixels, RgbaPixels } from './foregroundRegion';
import { copyYuvPixels } from './yuvPixels';

/** Videos of other sites, whose pixels the browser keeps to itself. */
const UNREADABLE_VIDEOS = new WeakSet<CanvasImageSource>();

export const isVideoFrameUnreadable = (video: CanvasImageSource) => UNREADABLE_VIDEOS.has(video);
export const markVideoUnreadable = (video: CanvasImageSource) => UNREADABLE_VIDEOS.add(video);

let scratch: OffscreenCanvasRenderingContext2D | null = null;

/**
 * Reads what a video shows now; null where it may not be read. It reads all of it: a part costs as much.
 */
export function readFramePixels(image: CanvasImageSource, width: number, height: number): RgbaPixels | null {
  if (!width || !height || isVideoFrameUnreadable(image)) return null;
  if (scratch?.canvas.width !== width || scratch.canvas.height !== height) {
    scratch = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true, alpha: false });
  }
  if (!scratch) return null;
  try {
    scratch.drawImage(image, 0, 0, width, height);
    return { width, height, rgba: scratch.getImageData(0, 0, width, height).data };
  } catch {
    markVideoUnreadable(image);
    // The canvas keeps what it may not show, and no other video could be read from it.
    scratch = null;
    return null;
  }
}

/**
 * The same for a decoded frame, in a fraction of the time where the browser can copy it without a canvas. An earlier frame that
 * is not needed any more gives its memory.
 */
export async function copyFramePixels(
  frame: VideoFrame,
  width: number,
  height: number,
  used?: FramePixels | null,
): Promise<FramePixels | null> {
  const isWhole = frame.visibleRect?.width === width && frame.visibleRect.height === height;
  // What is copied lies as it was filmed; a canvas turns it upright.
  const isTurned = 'rotation' in frame && frame.rotation !== 0;
  if (isWhole && !isTurned) {
    try {
      const yuv = await copyYuvPixels(frame, used && 'yuv' in used ? used : null);
      if (yuv) return yuv;
      const length = width * height * 4;
      const rgba =
        used && 'rgba' in used && used.rgba.length === length ? used.rgba : new Uint8ClampedArray(length);
      await frame.copyTo(rgba, { format: 'RGBA' });
      return { width, height, rgba };
    } catch {
      // Some browsers copy frames only as they were decoded, others not at all.
    }
  }
  return readFramePixels(frame, width, height);
}

import { canvasToVideoPoint, type VideoPicture } from './canvasToVideo';
import type { Point } from './drawingElement';
import { clamp } from './geometry/plane';

export interface PlayerSprite {
  /** A PNG. */
  dataUrl: string;
  /** Pixels of the drawing canvas. */
  w: number;
  h: number;
}

/**
 * Cuts a player out of the picture, with soft edges: what a box of this size shows around the point. Null if the video may
 * not be read. `canvas` is one to work on; its size and content change.
 */
export function capturePlayerSprite(
  canvas: HTMLCanvasElement,
  picture: VideoPicture,
  point: Point,
  canvasWidth: number,
  canvasHeight: number,
  w = 96,
  h = 148,
): PlayerSprite | null {
  const center = canvasToVideoPoint(picture, point, canvasWidth, canvasHeight);
  const ctx = canvas.getContext('2d', { willReadFrequently: true });
  if (!center || !ctx) return null;
  const source = { w: w * center.scaleX, h: h * center.scaleY };
  canvas.width = clamp(Math.max(Math.round(2 * w), Math.round(source.w)), 64, 512);
  canvas.height = clamp(Math.max(Math.round(2 * h), Math.round(source.h)), 96, 768);
  try {
    ctx.imageSmoothingQuality = 'high';
    const left = center.x - source.w / 2;
    const top = center.y - source.h / 2;
    ctx.drawImage(picture.image, left, top, source.w, source.h, 0, 0, canvas.width, canvas.height);
    softenEdges(ctx, canvas.width, canvas.height);
    brighten(ctx, canvas.width, canvas.height);
    return { dataUrl: canvas.toDataURL('image/png'), w, h };
  } catch {
    return null;
  }
}

/** Keeps an oval that fades out towards its rim. */
function softenEdges(ctx: CanvasRenderingContext2D, width: number, height: number) {
  const x = width / 2;
  const y = 0.48 * height;
  const rx = 0.46 * width;
  const fade = ctx.createRadialGradient(x, 0.92 * y, 0.35 * rx, x, y, 1.05 * y);
  fade.addColorStop(0, 'rgba(0,0,0,1)');
  fade.addColorStop(0.78, 'rgba(0,0,0,1)');
  fade.addColorStop(0.92, 'rgba(0,0,0,0.7)');
  fade.addColorStop(1, 'rgba(0,0,0,0)');
  ctx.globalCompositeOperation = 'destination-in';
  ctx.fillStyle = fade;
  ctx.beginPath();
  ctx.ellipse(x, y, rx, y, 0, 0, 2 * Math.PI);
  ctx.fill();
}

/** He stands out from the grass to which he is moved. */
function brighten(ctx: CanvasRenderingContext2D, width: number, height: number) {
  const image = ctx.getImageData(0, 0, width, height);
  const { data } = image;
  for (let i = 0; i < data.length; i += 4) {
    if (data[i + 3]! < 8) continue;
    for (let channel = i; channel < i + 3; channel++) data[channel] = data[channel]! * 1.06 + 4;
  }
  ctx.putImageData(image, 0, 0);
}

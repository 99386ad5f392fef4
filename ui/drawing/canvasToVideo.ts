import type { Point } from './drawingElement';

/**
 * The frame of the video under the drawings. The canvas always lies on the whole picture, or on its `crop`, whatever part
 * of it a window shows: so this needs no layout, and holds in the exporter and in a worker too.
 */
export interface VideoPicture {
  image: CanvasImageSource;
  /** Pixels of the video. */
  width: number;
  height: number;
  /** Second of the video. */
  time?: number;
  /** The part that fills the canvas, in pixels of the video. */
  crop?: { x: number; y: number; w: number; h: number };
  /** Names the frame: what was found in it holds for all pictures with the same name. */
  key?: string;
}

interface VideoPoint extends Point {
  /** Pixels of the video for one of the canvas. */
  scaleX: number;
  scaleY: number;
}

/** Where a point of the canvas lies in the video; points beside the picture lie beside the video too. */
export function canvasToVideoPoint(
  picture: Pick<VideoPicture, 'width' | 'height' | 'crop'>,
  point: Point,
  canvasWidth: number,
  canvasHeight: number,
): VideoPoint | null {
  if (!picture.width || !picture.height || !canvasWidth || !canvasHeight) return null;
  const { x, y, w, h } = picture.crop ?? { x: 0, y: 0, w: picture.width, h: picture.height };
  const scaleX = w / canvasWidth;
  const scaleY = h / canvasHeight;
  return { x: x + point.x * scaleX, y: y + point.y * scaleY, scaleX, scaleY };
}

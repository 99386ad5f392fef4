import { expectedPlayerHeight, type ReadableFrame } from './foregroundRegion';

type Color = readonly [r: number, g: number, b: number];

/** A player of a drawn match: his feet, in pixels of a canvas of 1920 x 1080. */
export interface DrawnPlayer {
  x: number;
  y: number;
  shirt: Color;
  shorts?: Color;
}

export const RED: Color = [205, 35, 40];
export const BLUE: Color = [45, 75, 200];
export const WHITE: Color = [240, 240, 240];
const SKIN: Color = [205, 150, 120];

const CANVAS_WIDTH = 1920;
const CANVAS_HEIGHT = 1080;
/** Between two lines across the pitch. */
const LINES_PX = 640;

/** Always the same for one spot of the pitch, so that a camera can be seen to move. */
function noise(x: number, y: number): number {
  const mixed = Math.imul(x * 374761393 + y * 668265263, 1274126177);
  return ((mixed ^ (mixed >>> 13)) >>> 0) / 2 ** 32;
}

export const drawnHeight = ({ y }: { y: number }) => 0.95 * expectedPlayerHeight(y, CANVAS_HEIGHT);

/**
 * A frame of a drawn match, of four bytes a pixel: mown grass with lines, and players on it. `cameraX` is how far the camera
 * has turned to the right, in pixels of the canvas.
 */
export function drawPitch(
  players: readonly DrawnPlayer[],
  { width = 960, cameraX = 0 } = {},
): { width: number; height: number; rgba: Uint8ClampedArray<ArrayBuffer> } {
  const scale = width / CANVAS_WIDTH;
  const height = Math.round(CANVAS_HEIGHT * scale);
  const rgba = new Uint8ClampedArray(width * height * 4);
  const set = (x: number, y: number, [r, g, b]: Color) => {
    const i = (y * width + x) * 4;
    rgba[i] = r;
    rgba[i + 1] = g;
    rgba[i + 2] = b;
    rgba[i + 3] = 255;
  };
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const onPitch = Math.round(x / scale + cameraX);
      const down = Math.round(y / scale);
      const isLine = ((onPitch % LINES_PX) + LINES_PX) % LINES_PX < 8 || Math.abs(down - 300) < 3;
      const light =
        (Math.floor(onPitch / 160) % 2 ? 8 : 0) + 16 * noise(onPitch >> 4, down >> 4) + 6 * noise(x, y);
      set(x, y, isLine ? [215, 225, 215] : [52 + light, 118 + light, 44 + light / 2]);
    }
  }
  // Who stands further down the picture stands in front.
  for (const player of players.toSorted((a, b) => a.y - b.y)) {
    const tall = drawnHeight(player) * scale;
    const [feetX, feetY] = [player.x * scale, player.y * scale];
    for (let y = Math.max(0, Math.floor(feetY - tall)); y < Math.min(height, Math.round(feetY)); y++) {
      const up = (feetY - y - 0.5) / tall;
      const [half, color] = bodyAt(up, player);
      for (let x = Math.floor(feetX - half * tall); x <= feetX + half * tall; x++) {
        // His legs stand apart.
        const isBetweenLegs = up < 0.3 && Math.abs(x + 0.5 - feetX) < 0.03 * tall;
        if (x >= 0 && x < width && Math.abs(x + 0.5 - feetX) <= half * tall && !isBetweenLegs)
          set(x, y, color);
      }
    }
  }
  return { width, height, rgba };
}

function bodyAt(up: number, { shirt, shorts = WHITE }: DrawnPlayer): [halfWidth: number, color: Color] {
  if (up > 0.87) return [0.06, SKIN];
  if (up > 0.5) return [0.14, shirt];
  if (up > 0.3) return [0.12, shorts];
  return [0.11, up > 0.15 ? SKIN : shirt];
}

/** The drawn frame as players are looked for in it. */
export function readDrawnPitch(...drawn: Parameters<typeof drawPitch>): ReadableFrame {
  const { width, height, rgba } = drawPitch(...drawn);
  return {
    ...{ width, height, canvasWidth: CANVAS_WIDTH, canvasHeight: CANVAS_HEIGHT },
    read(left, top, w, h) {
      const part = new Uint8ClampedArray(w * h * 4);
      for (let y = 0; y < h; y++) {
        const start = ((top + y) * width + left) * 4;
        part.set(rgba.subarray(start, start + 4 * w), 4 * y * w);
      }
      return part;
    },
  };
}

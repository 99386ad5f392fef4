import { expectedPlayerHeight, type RgbaPixels } from './foregroundRegion';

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
/** Between two lines across the pitch, which goes on and on. */
const LINES_PX = 640;
const PITCH_PX = 6 * LINES_PX;

/** Always the same for one spot of the pitch, so that a camera can be seen to move. */
function noise(x: number, y: number): number {
  const mixed = Math.imul(x * 374761393 + y * 668265263, 1274126177);
  return ((mixed ^ (mixed >>> 13)) >>> 0) / 2 ** 32;
}

export const drawnHeight = ({ y }: { y: number }) => 0.95 * expectedPlayerHeight(y, CANVAS_HEIGHT);

function paint({ width, rgba }: RgbaPixels, x: number, y: number, [r, g, b]: Color) {
  const i = (y * width + x) * 4;
  rgba[i] = r;
  rgba[i + 1] = g;
  rgba[i + 2] = b;
  rgba[i + 3] = 255;
}

const emptyPicture = (width: number, height: number): RgbaPixels => ({
  width,
  height,
  rgba: new Uint8ClampedArray(width * height * 4),
});

const pitches = new Map<number, RgbaPixels>();

/** Mown grass with lines, wider than any frame shows. */
function emptyPitch(scale: number): RgbaPixels {
  const known = pitches.get(scale);
  if (known) return known;
  const pitch = emptyPicture(Math.round(PITCH_PX * scale), Math.round(CANVAS_HEIGHT * scale));
  for (let row = 0; row < pitch.height; row++) {
    for (let column = 0; column < pitch.width; column++) {
      const [x, y] = [Math.round(column / scale), Math.round(row / scale)];
      const isLine = x % LINES_PX < 8 || Math.abs(y - 300) < 3;
      const light = (Math.floor(x / 160) % 2 ? 8 : 0) + 16 * noise(x >> 4, y >> 4) + 6 * noise(x, y);
      paint(pitch, column, row, isLine ? [236, 236, 228] : [52 + light, 118 + light, 44 + light / 2]);
    }
  }
  pitches.set(scale, pitch);
  return pitch;
}

/**
 * A frame of a drawn match, of four bytes a pixel. `cameraX` is how far the camera has turned to the right, in pixels of the
 * canvas.
 */
export function drawPitch(players: readonly DrawnPlayer[], { width = 960, cameraX = 0 } = {}): RgbaPixels {
  const scale = width / CANVAS_WIDTH;
  const pitch = emptyPitch(scale);
  const { height } = pitch;
  const frame = emptyPicture(width, height);
  const left = ((Math.round(cameraX * scale) % pitch.width) + pitch.width) % pitch.width;
  for (let row = 0; row < height; row++) {
    const start = row * pitch.width;
    const seen = pitch.rgba.subarray(4 * (start + left), 4 * (start + Math.min(pitch.width, left + width)));
    frame.rgba.set(seen, 4 * row * width);
    const rest = 4 * width - seen.length;
    frame.rgba.set(pitch.rgba.subarray(4 * start, 4 * start + rest), 4 * row * width + seen.length);
  }
  // Who stands further down the picture stands in front.
  for (const player of players.toSorted((a, b) => a.y - b.y)) {
    const tall = drawnHeight(player) * scale;
    const [feetX, feetY] = [player.x * scale, player.y * scale];
    for (let y = Math.max(0, Math.floor(feetY - tall)); y < Math.min(height, Math.round(feetY)); y++) {
      const up = (feetY - y - 0.5) / tall;
      const [half, color] = bodyAt(up, player);
      for (let x = Math.floor(feetX - half * tall); x <= feetX + half * tall; x++) {
        const away = Math.abs(x + 0.5 - feetX) / tall;
        // His legs stand apart.
        const isBody = away <= half && !(up < 0.3 && away < 0.03);
        if (isBody && x >= 0 && x < width) paint(frame, x, y, color);
      }
    }
  }
  return frame;
}

function bodyAt(up: number, { shirt, shorts = WHITE }: DrawnPlayer): [halfWidth: number, color: Color] {
  if (up > 0.87) return [0.06, SKIN];
  if (up > 0.5) return [0.14, shirt];
  if (up > 0.3) return [0.12, shorts];
  return [0.11, up > 0.15 ? SKIN : shirt];
}

/** The drawn frame as players are looked for in it. */
export const drawnFrame = (...drawn: Parameters<typeof drawPitch>) => ({
  ...drawPitch(...drawn),
  canvasWidth: CANVAS_WIDTH,
  canvasHeight: CANVAS_HEIGHT,
});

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

const LINE: Color = [236, 236, 228];

const lit = ([r, g, b]: Color, light: number): Color => [r + light, g + light, b + light];

/** What the ground shows at a place. `light` changes from spot to spot. */
const GROUNDS = {
  /** Mown, with lines. */
  grass(x: number, y: number, light: number): Color {
    if (x % LINES_PX < 8 || Math.abs(y - 300) < 3) return LINE;
    const stripe = light + (Math.floor(x / 160) % 2 ? 8 : 0);
    return [52 + stripe, 118 + stripe, 44 + stripe / 2];
  },
  /** A blue court with goal areas in orange, under lamps. */
  court(x: number, y: number, light: number): Color {
    const far = Math.hypot((x % PITCH_PX) - 900, 2 * (y - 540));
    if (Math.abs(far - 700) < 4 || Math.abs(y - 300) < 3) return LINE;
    return lit(far < 700 ? [214, 112, 48] : [36, 92, 158], light + 24 * lamp(x, y));
  },
  /** Boards of wood with the lines of several sports. */
  wood(x: number, y: number, light: number): Color {
    if (x % LINES_PX < 8) return LINE;
    if ((x % LINES_PX < 306 && x % LINES_PX > 300) || Math.abs(y - 300) < 3) return [30, 60, 150];
    if (Math.abs(y - 700) < 3) return [170, 30, 36];
    return lit([196, 150, 98], light + 18 * noise(x >> 7, Math.floor(y / 14)) + 24 * lamp(x, y));
  },
} as const;

export type Ground = keyof typeof GROUNDS;

/** How much of a lamp the floor reflects. */
const lamp = (x: number, y: number) => Math.exp(-(((x % 1100) - 500) ** 2) / 40_000 - ((y - 620) / 260) ** 2);

const pitches = new Map<string, RgbaPixels>();

/** Wider than any frame shows. */
function emptyPitch(scale: number, ground: Ground): RgbaPixels {
  const key = `${ground} ${scale}`;
  const known = pitches.get(key);
  if (known) return known;
  const pitch = emptyPicture(Math.round(PITCH_PX * scale), Math.round(CANVAS_HEIGHT * scale));
  for (let row = 0; row < pitch.height; row++) {
    for (let column = 0; column < pitch.width; column++) {
      const [x, y] = [Math.round(column / scale), Math.round(row / scale)];
      const light = 16 * noise(x >> 4, y >> 4) + 6 * noise(x, y);
      paint(pitch, column, row, GROUNDS[ground](x, y, light));
    }
  }
  pitches.set(key, pitch);
  return pitch;
}

/**
 * A frame of a drawn match, of four bytes a pixel. `cameraX` is how far the camera has turned to the right, in pixels of the
 * canvas.
 */
export function drawPitch(
  players: readonly DrawnPlayer[],
  { width = 960, cameraX = 0, ground = 'grass' as Ground } = {},
): RgbaPixels {
  const scale = width / CANVAS_WIDTH;
  const pitch = emptyPitch(scale, ground);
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

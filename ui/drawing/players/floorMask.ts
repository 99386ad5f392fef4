import { isGrassColor } from './grassMask';

type Color = readonly [r: number, g: number, b: number];

/** Around whoever is looked for, this part of the picture at each edge shows the ground. */
const EDGE = 0.12;
/** What fills less of the edges is somebody else, or a line. Courts have two colours, and lamps make more of them. */
const LEAST_SHARE = 0.15;
const MUCH_ALIKE = 40;
const SAME_TINT = 36;
const MOST_LIGHT = 40;
const SAME_HUE = 0.035;
const DARKEST = 0.55;

/** Colours are told apart by five bits of each channel. */
const BINS = 1 << 15;
const binOf = (rgba: Uint8ClampedArray, i: number) =>
  ((rgba[i]! >> 3) << 10) | ((rgba[i + 1]! >> 3) << 5) | (rgba[i + 2]! >> 3);
const colorOf = (bin: number): Color => [8 * (bin >> 10) + 4, 8 * ((bin >> 5) & 31) + 4, 8 * (bin & 31) + 4];

/** The same floor, also where it reflects a lamp, or lies in the shade. */
function isLike([r, g, b]: Color, [groundR, groundG, groundB]: Color): boolean {
  const [red, green, blue] = [r - groundR, g - groundG, b - groundB];
  const light = (red + green + blue) / 3;
  const tint = Math.abs(red - light) + Math.abs(green - light) + Math.abs(blue - light);
  if (tint < SAME_TINT && Math.abs(light) < MOST_LIGHT) return true;
  const [sum, groundSum] = [r + g + b + 1, groundR + groundG + groundB + 1];
  const hue = Math.abs(r / sum - groundR / groundSum) + Math.abs(g / sum - groundG / groundSum);
  return hue < SAME_HUE && sum < groundSum && sum > DARKEST * groundSum;
}

/** How often each colour is seen at the edges. */
function edgeColors(rgba: Uint8ClampedArray, w: number, h: number) {
  const counts = new Map<number, number>();
  const [across, down] = [Math.ceil(EDGE * w), Math.ceil(EDGE * h)];
  for (let y = 0; y < h; y++) {
    const isEdge = y < down || y >= h - down;
    for (let x = 0; x < w; x++) {
      if (!isEdge && x === across) x = w - across;
      const bin = binOf(rgba, 4 * (y * w + x));
      counts.set(bin, (counts.get(bin) ?? 0) + 1);
    }
  }
  return [...counts].map(([bin, count]) => ({ color: colorOf(bin), count }));
}

type Colors = ReturnType<typeof edgeColors>;
const countOf = (colors: Colors) => colors.reduce((sum, { count }) => sum + count, 0);

/** The most frequent colour, in the middle of those that are much like it. */
function usualColor(colors: Colors): Color {
  const { color: most } = colors.reduce((best, next) => (next.count > best.count ? next : best));
  const alike = colors.filter(
    ({ color }) => color.reduce((far, value, i) => far + Math.abs(value - most[i]!), 0) <= MUCH_ALIKE,
  );
  const meanOf = (i: number) =>
    alike.reduce((sum, { color, count }) => sum + color[i]! * count, 0) / countOf(alike);
  return [meanOf(0), meanOf(1), meanOf(2)];
}

type IsGround = (color: Color) => boolean;

/** What tells the ground's colours from others; nothing where none is frequent enough to be the ground's. */
function groundAround(rgba: Uint8ClampedArray, w: number, h: number): IsGround[] {
  let left = edgeColors(rgba, w, h);
  const least = LEAST_SHARE * countOf(left);
  const grounds: IsGround[] = [];
  function take(isGround: IsGround): boolean {
    const others = left.filter(({ color }) => !isGround(color));
    if (countOf(left) - countOf(others) < least) return false;
    grounds.push(isGround);
    left = others;
    return true;
  }
  const takeUsual = () => {
    const usual = usualColor(left);
    return take((color) => isLike(color, usual));
  };
  take((color) => isGrassColor(...color));
  while (left.length > 0 && takeUsual());
  return grounds;
}

/** 1 for each pixel that is not the floor of a hall, whatever its colours are. */
export function floorForegroundMask(rgba: Uint8ClampedArray, w: number, h: number): Uint8Array {
  const mask = new Uint8Array(w * h);
  const grounds = groundAround(rgba, w, h);
  // Nobody can be told from a ground that has no colour of its own.
  if (grounds.length === 0) return mask;
  const known = new Uint8Array(BINS);
  for (let pixel = 0; pixel < mask.length; pixel++) {
    const bin = binOf(rgba, 4 * pixel);
    known[bin] ||= grounds.some((isGround) => isGround(colorOf(bin))) ? 1 : 2;
    mask[pixel] = known[bin]! - 1;
  }
  return mask;
}

/** Bare legs between shorts and shoes, in heights of a player: on wood they look like the floor. */
const BARE_LEGS = 0.22;

/** Joins what stands one above the other, so far apart at most. */
export function withBareLegs(mask: Uint8Array, w: number, h: number, bodyPx: number): Uint8Array {
  const result = mask.slice();
  for (let x = 0; x < w; x++) {
    let last = Number.NEGATIVE_INFINITY;
    for (let y = 0; y < h; y++) {
      if (!mask[y * w + x]) continue;
      if (y - last <= BARE_LEGS * bodyPx) for (let leg = last + 1; leg < y; leg++) result[leg * w + x] = 1;
      last = y;
    }
  }
  return result;
}

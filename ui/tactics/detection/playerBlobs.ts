/** RGBA, row by row, as a canvas gives it. */
export interface FramePixels {
  /**
   * Four values for each pixel: the one at x, y begins at 4 * (y * width + x).
   */
  data: ArrayLike<number>;
  width: number;
  height: number;
}

export type Rgb = readonly [r: number, g: number, b: number];

/**
 * One player found, in pixels of the searched picture. The foot gives his place on the board, the
 * colour his side, and the box with the size decides between doubles.
 */
export interface Detection {
  /** The mean place of its pixels. */
  x: number;
  y: number;
  footX: number;
  footY: number;
  /** How many pixels it has. */
  size: number;
  color: Rgb;
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

export const colorDistance = (a: Rgb, b: Rgb) => Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);

/**
 * Every sixth pixel in both directions is enough for one colour and keeps the sorting short.
 */
const GRASS_STEP = 6;
const UNKNOWN_GRASS: Rgb = [40, 120, 60];
/**
 * Bounds the work on large areas that are no players.
 */
const LONGEST_FILL = 2200;
const MOST_PLAYERS = 30;

/** A fairly green sample of the picture; the greenest are painted boards. */
function grassColor({ data, width, height }: FramePixels): Rgb {
  const samples: Rgb[] = [];
  // The edges are left out, as they often show something other than grass.
  for (let y = Math.floor(0.08 * height); y < Math.floor(0.96 * height); y += GRASS_STEP) {
    for (let x = Math.floor(0.03 * width); x < Math.floor(0.97 * width); x += GRASS_STEP) {
      const at = 4 * (y * width + x);
      samples.push([data[at]!, data[at + 1]!, data[at + 2]!]);
    }
  }
  const greenness = ([r, g, b]: Rgb) => 2 * g - Math.max(r, b);
  samples.sort((one, other) => greenness(other) - greenness(one));
  // With 1000 samples this takes the one at index 120. A picture too small for a sample gets the
  // fixed green.
  return samples[Math.floor(0.12 * samples.length)] ?? UNKNOWN_GRASS;
}

/**
 * A greenish colour must lie further from the grass or be bright, so that shade and stripes don't
 * count. The last condition drops near-greys, whose channels are almost equal, white lines among
 * them. A red of 200, 40, 40 on grass of 60, 130, 60 is about 168 away and passes.
 */
function standsOut(color: Rgb, grass: Rgb): boolean {
  const [r, g, b] = color;
  const distance = colorDistance(color, grass);
  const brightness = (r + g + b) / 3;
  const isGreenish = g > 1.08 * r && g > 1.08 * b;
  return (
    distance > 34 &&
    (!isGreenish || distance > 78 || brightness > 170) &&
    brightness > 24 &&
    Math.max(r, g, b) - Math.min(r, g, b) > 7
  );
}

interface Mask {
  width: number;
  height: number;
  flags: Uint8Array;
}

/**
 * The part of the picture where players are sought; bottom and right are exclusive. At 1180 x 660
 * it spans rows 39 to 639 and columns 23 to 1155. The empty margin also keeps a fill from running
 * over the end of a row into the next.
 */
const windowOf = ({ width, height }: { width: number; height: number }) => ({
  top: Math.floor(0.06 * height),
  bottom: Math.floor(0.97 * height),
  left: Math.floor(0.02 * width),
  right: Math.floor(0.98 * width),
});

/** What differs from the grass, without single specks. */
function foregroundMask(pixels: FramePixels): Mask {
  const { data, width, height } = pixels;
  const grass = grassColor(pixels);
  const raw = new Uint8Array(width * height);
  for (let at = 0; at < raw.length; at++) {
    raw[at] = standsOut([data[4 * at]!, data[4 * at + 1]!, data[4 * at + 2]!], grass) ? 1 : 0;
  }
  // A second array, so that a speck already dropped still counts as a neighbour and the order of
  // the pixels doesn't matter.
  const flags = new Uint8Array(width * height);
  const { top, bottom, left, right } = windowOf(pixels);
  for (let y = top; y < bottom; y++) {
    for (let x = left; x < right; x++) {
      const at = y * width + x;
      const neighbours =
        (raw[at - 1] ?? 0) + (raw[at + 1] ?? 0) + (raw[at - width] ?? 0) + (raw[at + width] ?? 0);
      if (raw[at] && neighbours >= 2) flags[at] = 1;
    }
  }
  return { width, height, flags };
}

/**
 * Running totals of a blob: x, y and color are sums until findPlayers divides them by count.
 */
interface Sums {
  count: number;
  x: number;
  y: number;
  color: [number, number, number];
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

/**
 * The box starts inside out, so the first pixel sets all four of its sides.
 */
const nothing = (): Sums => ({
  count: 0,
  x: 0,
  y: 0,
  color: [0, 0, 0],
  minX: Number.POSITIVE_INFINITY,
  maxX: -1,
  minY: Number.POSITIVE_INFINITY,
  maxY: -1,
});

function addPixel(sums: Sums, { data, width }: FramePixels, at: number) {
  const [x, y] = [at % width, Math.floor(at / width)];
  sums.count += 1;
  sums.x += x;
  sums.y += y;
  for (const channel of [0, 1, 2] as const) sums.color[channel] += data[4 * at + channel]!;
  sums.minX = Math.min(sums.minX, x);
  sums.maxX = Math.max(sums.maxX, x);
  sums.minY = Math.min(sums.minY, y);
  sums.maxY = Math.max(sums.maxY, y);
}

/** A long fill stops early; what it has reached is not looked at again. */
function fillBlob(pixels: FramePixels, { width, flags }: Mask, visited: Uint8Array, start: number): Sums {
  const sums = nothing();
  const queue = [start];
  visited[start] = 1;
  // The queue is walked by index and never shortened.
  for (let done = 0; done < queue.length && done < LONGEST_FILL; done++) {
    const at = queue[done]!;
    addPixel(sums, pixels, at);
    for (const next of [at - 1, at + 1, at - width, at + width]) {
      // Outside the picture the flag is undefined, which ends the fill there as well.
      if (!flags[next] || visited[next]) continue;
      // Marked when queued, not when counted: otherwise a pixel with two neighbours in the blob
      // could enter twice.
      visited[next] = 1;
      queue.push(next);
    }
  }
  return sums;
}

/**
 * Limits for the pixel count, the box, its proportions and how much of it is filled. A figure of
 * 10 x 26 pixels passes with a count of 260, a ratio of 2.6 and a full box; a long thin line
 * fails.
 */
function isPlayerLike({ count, minX, maxX, minY, maxY }: Sums, { width, height }: Mask): boolean {
  const [w, h] = [maxX - minX + 1, maxY - minY + 1];
  return (
    count >= 10 &&
    count <= 3400 &&
    w >= 2 &&
    h >= 3 &&
    h / w < 9.5 &&
    w < 0.09 * width &&
    h < 0.24 * height &&
    count / (w * h) > 0.07
  );
}

/** Two players who stand shoulder to shoulder are one blob. */
function separated(blob: Sums, pixels: FramePixels, { width, flags }: Mask): Sums[] {
  // At a width of 1180 a blob up to 33 pixels wide stays whole.
  if (blob.maxX - blob.minX + 1 <= 0.028 * width || blob.count <= 80) return [blob];
  const middle = (blob.minX + blob.maxX) / 2;
  const halves = [nothing(), nothing()] as const;
  for (let y = blob.minY; y <= blob.maxY; y++) {
    for (let x = blob.minX; x <= blob.maxX; x++) {
      const at = y * width + x;
      // Counts the flagged pixels of the box again, since the sums of the whole blob cannot be
      // divided.
      if (flags[at]) addPixel(halves[x <= middle ? 0 : 1], pixels, at);
    }
  }
  const [left, right] = halves;
  // A half with hardly any pixels is an arm or a leg rather than a second player.
  if (left.count <= 12 || right.count <= 12) return [blob];
  // The mean places of the halves must lie apart as two bodies would, by more than 10.6 pixels at
  // a width of 1180.
  if (right.x / right.count - left.x / left.count <= Math.max(7, 0.009 * width)) return [blob];
  // Both keep the height of the whole blob; footOf then climbs to the lowest row that a half
  // really fills.
  return halves.map((half) => ({ ...half, minY: blob.minY, maxY: blob.maxY }));
}

/** Where the lowest pixels of a player stand. */
function footOf({ minX, maxX, minY, maxY }: Sums, { width, flags }: Mask): { footX: number; footY: number } {
  const columnsOf = (y: number) => {
    const columns: number[] = [];
    for (let x = minX; x <= maxX; x++) if (flags[y * width + x]) columns.push(x);
    return columns;
  };
  let footY = maxY;
  // A row with a single pixel is taken for noise, not for a foot.
  while (footY > minY && columnsOf(footY).length < 2) footY -= 1;
  const columns: number[] = [];
  // A band above the foot row takes in both feet: if maxY - minY is 50, it is nine rows and the
  // foot row itself.
  for (let y = Math.max(minY, footY - Math.max(2, Math.round(0.18 * (maxY - minY)))); y <= footY; y++)
    columns.push(...columnsOf(y));
  const footX = columns.length ? columns.reduce((sum, x) => sum + x, 0) / columns.length : (minX + maxX) / 2;
  return { footX, footY };
}

/** One for each player, the largest first. */
function withoutDoubles(found: Detection[], height: number): Detection[] {
  // Height counts besides the pixels, so an upright figure wins over a flat patch of equal size.
  const weight = ({ size, minY, maxY }: Detection) => size * (maxY - minY + 1);
  const near = Math.max(9, 0.019 * height);
  // Each is compared with all heavier ones, also with those dropped themselves. Sorting in place
  // is fine, as findPlayers made the list for this call.
  return found
    .sort((one, other) => weight(other) - weight(one))
    .filter(({ x, y }, index, all) =>
      all.slice(0, index).every((other) => Math.hypot(other.x - x, other.y - y) > near),
    )
    .filter(({ size, minY, maxY }) => size >= 12 || maxY - minY >= 0.012 * height)
    .slice(0, MOST_PLAYERS);
}

/** What looks like a player on the grass of a picture. */
export function findPlayers(pixels: FramePixels): Detection[] {
  const mask = foregroundMask(pixels);
  const visited = new Uint8Array(mask.flags.length);
  const found: Detection[] = [];
  for (let start = 0; start < mask.flags.length; start++) {
    // Pixels of an earlier fill are skipped, so each one is counted in one fill at most.
    if (!mask.flags[start] || visited[start]) continue;
    const blob = fillBlob(pixels, mask, visited, start);
    if (!isPlayerLike(blob, mask)) continue;
    // One blob may give two players; the rest of its fields is the box, which goes into the
    // detection unchanged.
    for (const { count, x, y, color, ...box } of separated(blob, pixels, mask)) {
      const [r, g, b] = color;
      found.push({
        ...box,
        ...footOf({ count, x, y, color, ...box }, mask),
        x: x / count,
        y: y / count,
        size: count,
        color: [r / count, g / count, b / count],
      });
    }
  }
  return withoutDoubles(found, pixels.height);
}

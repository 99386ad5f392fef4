import { takeBlob } from './blobs';

/** Takes away what is thin from top to bottom, as the lines of a pitch are, and gives the rest its edges back. */
export function withoutThinLines(mask: Uint8Array, w: number, h: number): Uint8Array {
  const eroded = new Uint8Array(mask.length);
  for (let i = w; i < w * (h - 1); i++) eroded[i] = mask[i]! & mask[i - w]! & mask[i + w]!;
  const result = new Uint8Array(mask.length);
  for (let y = 0, i = 0; y < h; y++) {
    for (let x = 0; x < w; x++, i++) {
      if (!eroded[i]) continue;
      result[i] = 1;
      if (x > 0) result[i - 1] = 1;
      if (x < w - 1) result[i + 1] = 1;
      if (y > 0) result[i - w] = 1;
      if (y < h - 1) result[i + w] = 1;
    }
  }
  return result;
}

/** The widest line of a pitch, in heights of a player who stands there. A head is wider, and a shoe is longer. */
const LINE_WIDTH = 0.1;
/** Edges are soft. */
const EDGES_PX = 2;

/**
 * Takes the lines of the pitch out of a part of a frame in which players are `bodyPx` tall: what is as thin as a line and comes
 * in from beyond the part. Legs are as thin, but end in it.
 */
export function withoutPitchLines(mask: Uint8Array, w: number, h: number, bodyPx: number): Uint8Array {
  const widest = LINE_WIDTH * bodyPx + EDGES_PX;
  const result = mask.slice();
  const take = (thin: Uint8Array, edge: readonly number[]) => {
    for (const pixel of takeBlob(thin, w, h, edge).pixels) result[pixel] = 0;
  };
  const leftAndRight = Array.from({ length: h }, (_, y) => [y * w, y * w + w - 1]).flat();
  const topAndBottom = Array.from({ length: w }, (_, x) => [x, (h - 1) * w + x]).flat();
  // Those that lie come first: where they cross the others, these would end.
  take(thinRuns(result, { lines: w, step: 1 }, { length: h, step: w }, widest), leftAndRight);
  take(thinRuns(result, { lines: h, step: w }, { length: w, step: 1 }, widest), topAndBottom);
  return result;
}

/** What hangs together along the columns, or along the rows, for no more than `longest` pixels. */
function thinRuns(
  mask: Uint8Array,
  across: { lines: number; step: number },
  along: { length: number; step: number },
  longest: number,
): Uint8Array {
  const thin = new Uint8Array(mask.length);
  for (let line = 0; line < across.lines; line++) {
    let pixel = line * across.step;
    let run = 0;
    for (let i = 0; i <= along.length; i++, pixel += along.step) {
      if (i < along.length && mask[pixel]) {
        run++;
        continue;
      }
      if (run <= longest) for (let back = 1; back <= run; back++) thin[pixel - back * along.step] = 1;
      run = 0;
    }
  }
  return thin;
}

import type { Point } from '../drawingElement';

/** A projection of the plane, nine numbers by rows. Any multiple of it is the same one. */
export type Homography = readonly number[];

/** Solves A x = b, with a row of A for each equation; null if they do not fix x. */
export function solveLinearSystem(A: readonly (readonly number[])[], b: readonly number[]): number[] | null {
  const rows = A.map((row, i) => [...row, b[i]!]);
  const size = rows.length;
  for (let column = 0; column < size; column++) {
    let pivot = column;
    for (let i = column + 1; i < size; i++) {
      if (Math.abs(rows[i]![column]!) > Math.abs(rows[pivot]![column]!)) pivot = i;
    }
    // Not "<": corners that are no numbers have no solution either.
    if (!(Math.abs(rows[pivot]![column]!) >= 1e-12)) return null;
    [rows[column], rows[pivot]] = [rows[pivot]!, rows[column]!];
    const base = rows[column]!;
    for (const row of rows) {
      const factor = row === base ? 0 : row[column]! / base[column]!;
      if (factor) for (let k = column; k <= size; k++) row[k]! -= factor * base[k]!;
    }
  }
  return rows.map((row, i) => row[size]! / row[i]!);
}

/** The projection that leads the four points `from` to the four points `to`; null if there is none. */
export function computeHomography(from: readonly Point[], to: readonly Point[]): number[] | null {
  const equations = from.flatMap(({ x, y }, i) => {
    const target = to[i]!;
    return [
      [x, y, 1, 0, 0, 0, -x * target.x, -y * target.x],
      [0, 0, 0, x, y, 1, -x * target.y, -y * target.y],
    ];
  });
  const solution = solveLinearSystem(
    equations,
    to.flatMap(({ x, y }) => [x, y]),
  );
  return solution && [...solution, 1];
}

export function applyHomography(h: Homography, { x, y }: Point): Point {
  const [a, b, c, d, e, f, g, i, j] = h as [
    number,
    number,
    number,
    number,
    number,
    number,
    number,
    number,
    number,
  ];
  const depth = g * x + i * y + j;
  // On the horizon everything is endlessly far away.
  const w = Math.abs(depth) < 1e-9 ? 1e-9 : depth;
  return { x: (a * x + b * y + c) / w, y: (d * x + e * y + f) / w };
}

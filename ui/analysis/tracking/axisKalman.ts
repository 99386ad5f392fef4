/** Where a player is on one axis, how fast he moves there, and how sure both are: pixels of the canvas, and seconds. */
export interface AxisKalman {
  p: number;
  v: number;
  covariance: readonly [pp: number, pv: number, vp: number, vv: number];
}

/** How much players change their speed, and how far a place that was seen may be off. */
const PROCESS_NOISE = 900;
const MEASUREMENT_NOISE = 16;

export const axisAt = (p: number): AxisKalman => ({ p, v: 0, covariance: [25, 0, 0, 400] });

/** After `dt` seconds at the same speed. */
export function predictAxis({ p, v, covariance: [a, b, c, d] }: AxisKalman, dt: number): AxisKalman {
  const w = Math.max(0.001, dt);
  const mixed = w * d + (PROCESS_NOISE * w ** 2) / 2;
  return {
    p: p + v * w,
    v,
    covariance: [
      a + w * (b + c) + w ** 2 * d + (PROCESS_NOISE * w ** 3) / 3,
      b + mixed,
      c + mixed,
      d + PROCESS_NOISE * w,
    ],
  };
}

/** Once he was seen at `z`. */
export function updateAxis({ p, v, covariance: [a, b, c, d] }: AxisKalman, z: number): AxisKalman {
  const sum = a + MEASUREMENT_NOISE;
  const [k0, k1] = [a / sum, c / sum];
  const error = z - p;
  return {
    p: p + k0 * error,
    v: v + k1 * error,
    covariance: [(1 - k0) * a, (1 - k0) * b, c - k1 * a, d - k1 * b],
  };
}

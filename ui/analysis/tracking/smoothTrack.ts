import type { FollowPoint } from '../../drawing/drawingElement';

const SIGMA_SECONDS = 0.09;
const LEAST_WEIGHT = 0.15;

/** Takes the trembling out of a track. Its first point stays: there the drawing was made, and must not jump. */
export function smoothTrackPoints(points: readonly FollowPoint[], sigma = SIGMA_SECONDS): FollowPoint[] {
  if (points.length < 3) return [...points];
  return points.map((point, index) => {
    if (index === 0) return point;
    let [sum, x, y] = [0, 0, 0];
    for (const near of points) {
      const away = (near.t - point.t) / sigma;
      if (Math.abs(away) > 3) continue;
      const weight = Math.exp(-0.5 * away ** 2) * Math.max(LEAST_WEIGHT, near.c ?? 1);
      sum += weight;
      x += weight * near.x;
      y += weight * near.y;
    }
    return { ...point, x: x / sum, y: y / sum };
  });
}

const to = (digits: number) => (value: number) => Math.round(value * 10 ** digits) / 10 ** digits;
const [tenths, hundredths, thousandths] = [to(1), to(2), to(3)];

/** As it is stored: nothing is said of a place that is sure. */
export const roundTrackPoints = (points: readonly FollowPoint[]): FollowPoint[] =>
  points.map(({ t, x, y, c }) => ({
    t: thousandths(t),
    x: tenths(x),
    y: tenths(y),
    ...(c !== undefined && c < 0.99 && { c: hundredths(c) }),
  }));

import type { MatchEvent } from '../../core/data/records';

export type PitchThird = 'def' | 'mid' | 'att';

export type ThirdCounts = Record<PitchThird | 'total', number>;

/** Distance from the goal line that the side defends, in percent of the pitch. */
export const towardsGoal = (x: number, attackRight: boolean): number => (attackRight ? x : 100 - x);

/**
 * A point as if its side attacked to the right, where y = 0 is its left wing. The other side's pitch is turned by half
 * a circle: with x alone its wings would change places.
 */
export const pointTowardsGoal = (x: number, y: number, attackRight: boolean): [x: number, y: number] =>
  attackRight ? [x, y] : [100 - x, 100 - y];

export function thirdOfPitch(x: number, attackRight: boolean): PitchThird {
  const distance = towardsGoal(x, attackRight);
  if (distance < 33.33) return 'def';
  return distance < 66.66 ? 'mid' : 'att';
}

export function countThirds(events: readonly Pick<MatchEvent, 'x'>[], attackRight: boolean): ThirdCounts {
  const counts = { def: 0, mid: 0, att: 0, total: 0 };
  for (const { x } of events) {
    if (x == null) continue;
    counts[thirdOfPitch(x, attackRight)] += 1;
    counts.total += 1;
  }
  return counts;
}

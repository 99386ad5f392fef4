import type { MatchEvent } from '../../core/data/records';

export type PitchThird = 'def' | 'mid' | 'att';

export type ThirdCounts = Record<PitchThird | 'total', number>;

/** Distance from the goal line that the side defends, in percent of the pitch. */
export const towardsGoal = (x: number, attackRight: boolean): number => (attackRight ? x : 100 - x);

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

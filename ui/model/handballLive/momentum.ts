import type { HandballLiveReport } from './figures';

export interface HbMomentumBucket {
  /** Its end, in seconds of the match. */
  t: number;
  /** By how much our lead grew. */
  delta: number;
  home: number;
  away: number;
}

const MOST = 30;

/** How the goal difference changed, two minutes after two minutes. */
export function buildHbMomentum(
  { scoreTimeline, home, away }: Pick<HandballLiveReport, 'scoreTimeline' | 'home' | 'away'>,
  bucketSec = 120,
): HbMomentumBucket[] {
  if (scoreTimeline.length < 2) return [{ t: 0, delta: 0, home: home.goals, away: away.goals }];
  const last = Math.max(scoreTimeline.at(-1)!.t, bucketSec);
  const buckets: HbMomentumBucket[] = [];
  let lead = 0;
  for (let t = bucketSec; t <= last + bucketSec && buckets.length < MOST; t += bucketSec) {
    const score = scoreTimeline.findLast((point) => point.t <= t) ?? scoreTimeline[0]!;
    const now = score.home - score.away;
    buckets.push({ t, delta: now - lead, home: score.home, away: score.away });
    lead = now;
  }
  return buckets;
}

/** Where a rating starts from, until events say more. */
export const RATING_PRIOR = 5.8;
/** So many events weigh as much as the prior. */
export const PRIOR_STRENGTH = 10;
const CONFIDENCE_EVENTS = 10;
const CONFIDENCE_MINUTES = 45;
/** The share of successes that is assumed where nothing was judged. */
export const UNJUDGED_SHARE = 0.45;

export const clampScore = (value: number, low = 0, high = 10): number => Math.min(high, Math.max(low, value));

/** The less there is to judge by, the nearer the score stays to the prior. */
export function shrinkToPrior(
  score: number,
  n: number,
  prior = RATING_PRIOR,
  strength = PRIOR_STRENGTH,
): number {
  const weight = n / (n + strength);
  return prior * (1 - weight) + score * weight;
}

/** The share of successes that is safe to claim after so many trials: 5 of 5 is less than 50 of 50. */
export function wilsonLowerBound(successes: number, trials: number, z = 1): number {
  if (trials <= 0) return UNJUDGED_SHARE;
  const share = successes / trials;
  const z2 = z * z;
  const spread = z * Math.sqrt((share * (1 - share) + z2 / (4 * trials)) / trials);
  return clampScore((share + z2 / (2 * trials) - spread) / (1 + z2 / trials), 0, 1);
}

/** How much was done, 1 being what is usual in a match; up to 1.5 where the minutes are known. */
export function volumeFactor(count: number, reference: number, minutes?: number | null): number {
  if (count <= 0) return 0;
  if (minutes && minutes > 0) return Math.min(1.5, (((count / minutes) * 90) / reference) * 1.5);
  return Math.min(1, Math.log2(1 + count) / Math.log2(1 + reference));
}

/** 0 to 1: how far a rating of so many events can be trusted. */
export function sampleConfidence(eventCount: number, minutes?: number | null): number {
  const events = Math.min(1, eventCount / CONFIDENCE_EVENTS);
  if (!minutes || minutes <= 0) return 0.85 * events;
  return Math.min(1, 0.55 * events + 0.45 * Math.min(1, minutes / CONFIDENCE_MINUTES));
}

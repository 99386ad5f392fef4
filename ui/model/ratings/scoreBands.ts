interface ScoreBand {
  /** The lowest score of the band. */
  from: number;
  tier: string;
  tierAr: string;
  recommendation: string;
  recommendationAr: string;
  color: string;
}

/** Best first. */
const SCORE_BANDS: readonly ScoreBand[] = [
  {
    from: 8.5,
    tier: 'Elite',
    tierAr: 'نخبة',
    recommendation: 'Sign Immediately',
    recommendationAr: 'تعاقد فوراً',
    color: 'hsl(142, 76%, 50%)',
  },
  {
    from: 7.5,
    tier: 'Excellent',
    tierAr: 'ممتاز',
    recommendation: 'Strong Buy',
    recommendationAr: 'شراء قوي',
    color: 'hsl(160, 70%, 45%)',
  },
  {
    from: 6.5,
    tier: 'Good',
    tierAr: 'جيد',
    recommendation: 'Monitor Closely',
    recommendationAr: 'متابعة دقيقة',
    color: 'hsl(190, 80%, 55%)',
  },
  {
    from: 5,
    tier: 'Average',
    tierAr: 'متوسط',
    recommendation: 'Squad Option',
    recommendationAr: 'خيار تشكيلة',
    color: 'hsl(48, 95%, 55%)',
  },
  {
    from: Number.NEGATIVE_INFINITY,
    tier: 'Below Average',
    tierAr: 'دون المتوسط',
    recommendation: 'Pass',
    recommendationAr: 'عدم التعاقد',
    color: 'hsl(0, 75%, 60%)',
  },
];
const LOWEST_BAND = SCORE_BANDS[SCORE_BANDS.length - 1]!;

/** The tier of a rating that rests on no event. */
export const NO_TIER = 'N/A';

export const scoreBandOf = (score: number): ScoreBand =>
  SCORE_BANDS.find(({ from }) => score >= from) ?? LOWEST_BAND;

export const ratingColor = (score: number): string => scoreBandOf(score).color;

/**
 * The tier to write beside a rating that is shown with one decimal. That of the unrounded score can be one below: 8.46 reads
 * "8.5", in the colour of the best.
 */
export const shownTier = ({ overall, tier }: { overall: number; tier: string }): string =>
  tier === NO_TIER ? tier : scoreBandOf(overall).tier;

export function tierLabel(tier: string, isArabic: boolean): string {
  if (!isArabic) return tier;
  return tier === NO_TIER ? '—' : (SCORE_BANDS.find((band) => band.tier === tier)?.tierAr ?? '');
}

export const recommendationLabel = (recommendation: string, isArabic: boolean): string =>
  isArabic
    ? (SCORE_BANDS.find((band) => band.recommendation === recommendation)?.recommendationAr ?? '')
    : recommendation;

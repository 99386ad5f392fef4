import type { Sport } from '../../core/data/records';
import { normalizeSport } from '../matchSport';
import { hasGoalkeeperContext } from '../stats/goalkeeping';
import { type KeepingInput, keepingOfMatch } from '../stats/goalsAgainst';
import type { Keeping } from '../stats/saves';
import type { RatingPillar } from './pillar';
import { clampScore, RATING_PRIOR, shrinkToPrior } from './scoreTools';

/** What a keeper did with the shots on his goal. */
export interface KeepingScore {
  /** 0 to 10. */
  score: number;
  saved: number;
  faced: number;
}

/** The share of saves that is usual, and the one that nobody beats. In handball most shots go in. */
const SHARES: Readonly<Record<Sport, { usual: number; best: number }>> = {
  football: { usual: 0.7, best: 1 },
  handball: { usual: 0.28, best: 0.5 },
};

/** Null while nobody shot at him. */
function keepingScore({ saves, faced }: Pick<Keeping, 'saves' | 'faced'>, sport: Sport): KeepingScore | null {
  if (faced === 0) return null;
  const { usual, best } = SHARES[sport];
  const share = saves.length / faced;
  const score =
    share < usual
      ? (RATING_PRIOR * share) / usual
      : RATING_PRIOR + ((10 - RATING_PRIOR) * (share - usual)) / (best - usual);
  return { score: shrinkToPrior(clampScore(score), faced), saved: saves.length, faced };
}

/** A keeper is judged by his saves: where he did nothing else by them alone, else they are half of each pillar. */
export function withKeeping<Text>(
  pillar: RatingPillar<Text>,
  keeping: KeepingScore | null,
  textOf: (keeping: KeepingScore) => Text,
): RatingPillar<Text> {
  if (!keeping) return pillar;
  const { score, contributing, highlights } = pillar;
  return {
    score: contributing > 0 ? (score + keeping.score) / 2 : keeping.score,
    contributing: contributing + keeping.faced,
    highlights: [textOf(keeping), ...highlights],
  };
}

/** Null for who is no keeper, and where nobody can tell how many shots came. */
export function keepingScoreOf(kept: KeepingInput, position?: string | null): KeepingScore | null {
  if (!hasGoalkeeperContext({ position: position ?? '' }, kept.events)) return null;
  const { match, knowsAllGoals } = keepingOfMatch(kept);
  return knowsAllGoals ? keepingScore(match, normalizeSport(kept.match.sport)) : null;
}

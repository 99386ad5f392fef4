import type { InBothLanguages } from '../../core/texts/lang';
import {
  FOOTBALL_POSITION_GROUP_LABELS,
  HANDBALL_POSITION_GROUP_LABELS,
  type PositionGroup,
} from '../data/positionTables';
import { toTenth } from '../format';
import { normalizeSport } from '../matchSport';
import { positionGroupOf } from '../positionGroups';
import type { KeepingInput } from '../stats/goalsAgainst';
import { POSITION_CRITERIA } from './positionCriteria';
import type { PositionCriterion } from './positionMeasures';
import { ratingColor } from './scoreBands';

export interface RatedCriterion extends PositionCriterion {
  /** What it adds to the overall score, to one decimal. */
  contribution: number;
}

export interface PositionRating {
  positionGroup: PositionGroup;
  positionLabel: InBothLanguages;
  /** 0 to 100. */
  overall: number;
  criteria: RatedCriterion[];
  /** Events that were rated. */
  sample: number;
}

/** Scores from 0 to 100, each with the score out of ten that has its colour. */
const COLOR_STEPS = [
  { from: 85, like: 8.5 },
  { from: 70, like: 7.5 },
  { from: 55, like: 6.5 },
  { from: 40, like: 5 },
];

export const dutyColor = (score: number): string =>
  ratingColor(COLOR_STEPS.find(({ from }) => score >= from)?.like ?? 0);

/** A player's match against the duties of his position. The criteria are there without events, too. */
export function computePositionRating(kept: KeepingInput, position?: string | null): PositionRating {
  const positionGroup = positionGroupOf(position);
  const criteria = POSITION_CRITERIA[positionGroup](kept);
  const labels =
    normalizeSport(kept.match.sport) === 'handball'
      ? HANDBALL_POSITION_GROUP_LABELS
      : FOOTBALL_POSITION_GROUP_LABELS;
  const allWeights = criteria.reduce((sum, { weight }) => sum + weight, 0) || 1;
  const rated = criteria.map((criterion) => {
    const weight = criterion.weight / allWeights;
    return { ...criterion, weight, contribution: toTenth(weight * criterion.score) };
  });
  const sample = kept.events.length;
  // Weights such as 0.15 are not exact: without the last digits a half would go down.
  const weighted = rated.reduce((sum, { weight, score }) => sum + weight * score, 0);
  const overall = sample === 0 ? 0 : Math.round(Number(weighted.toFixed(6)));
  return {
    positionGroup,
    positionLabel: labels[positionGroup],
    overall,
    criteria: rated,
    sample,
  };
}

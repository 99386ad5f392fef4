import type { MatchEvent, SubTag } from '../../core/data/records';
import {
  FAIR_NEGATIVE_OUTCOMES,
  FAIR_POSITIVE_OUTCOMES,
  PILLAR_NEGATIVE_OUTCOMES,
  PILLAR_POSITIVE_OUTCOMES,
} from '../data/ratingWords';
import { isGoalkeeperSaveType } from '../eventTypes';
import { isGoalOrShotOnTarget } from '../shotOnTarget';
import { type OutcomeClass, outcomeClassOf } from '../stats/outcomes';
import { categoryKey, valueText } from '../stats/subTagText';

/** Counts sub-tags, not events: one event can be judged twice. */
export interface OutcomeTagCounts {
  positive: number;
  negative: number;
  /** With those that judge nothing, such as "Out". */
  n: number;
}

export type OutcomeFilter = 'all' | 'on_target' | OutcomeClass;

type Tagged = Pick<MatchEvent, 'type' | 'subTags'>;
type Words = ReadonlySet<string>;

function countTags(
  events: readonly Tagged[],
  judges: (tag: SubTag) => boolean,
  positive: Words,
  negative: Words,
): OutcomeTagCounts {
  const counts = { positive: 0, negative: 0, n: 0 };
  for (const { type, subTags } of events) {
    for (const tag of subTags ?? []) {
      if (!judges(tag)) continue;
      counts.n += 1;
      const value = valueText(tag);
      // What the shooter lost the goalkeeper won.
      const turned = (value === 'Saved' || value === 'Goal') && isGoalkeeperSaveType(type);
      if ((turned ? negative : positive).has(value)) counts.positive += 1;
      else if ((turned ? positive : negative).has(value)) counts.negative += 1;
    }
  }
  return counts;
}

/** As the fair rating judges. */
export const countOutcomeTags = (events: readonly Tagged[]): OutcomeTagCounts =>
  countTags(
    events,
    (tag) => /^(outcome|result)$/.test(categoryKey(tag)),
    FAIR_POSITIVE_OUTCOMES,
    FAIR_NEGATIVE_OUTCOMES,
  );

/** As the four-pillar rating judges. */
export const countPillarOutcomeTags = (events: readonly Tagged[]): OutcomeTagCounts =>
  countTags(
    events,
    (tag) => tag?.category === 'Outcome' || tag?.category === 'outcome',
    PILLAR_POSITIVE_OUTCOMES,
    PILLAR_NEGATIVE_OUTCOMES,
  );

export function filterByOutcome<E extends Tagged>(events: readonly E[], outcome: OutcomeFilter): E[] {
  if (outcome === 'all') return [...events];
  if (outcome === 'on_target') return events.filter(isGoalOrShotOnTarget);
  return events.filter((event) => outcomeClassOf(event) === outcome);
}

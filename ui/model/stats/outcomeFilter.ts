/*
 * Narrows a list of events to one outcome: all of them, goals and shots on target, or a single
 * class as outcomeClassOf judges it, in their original order.
 */
import type { MatchEvent } from '../../core/data/records';
import { isGoalOrShotOnTarget } from '../shotOnTarget';
import { type OutcomeClass, outcomeClassOf } from './outcomes';

export type OutcomeFilter = 'all' | 'on_target' | OutcomeClass;

export function filterByOutcome<E extends Pick<MatchEvent, 'type' | 'subTags'>>(
  events: readonly E[],
  outcome: OutcomeFilter,
): E[] {
  // A copy, so that the caller gets a new array in this case too and can change it without
  // touching the input.
  if (outcome === 'all') return [...events];
  if (outcome === 'on_target') return events.filter(isGoalOrShotOnTarget);
  return events.filter((event) => outcomeClassOf(event) === outcome);
}

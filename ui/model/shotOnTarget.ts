import type { MatchEvent } from '../core/data/records';
import { isGoalType, isShotType } from './eventTypes';
import { valueText } from './stats/subTagText';

const ON_TARGET = /^(on ?target|goal|saved?)$/i;

/** Whether a report counts the event among the shots that reached the goal. */
export function isGoalOrShotOnTarget({ type, subTags }: Pick<MatchEvent, 'type' | 'subTags'>): boolean {
  const kind = type.toLowerCase();
  if (isGoalType(kind)) return true;
  return isShotType(kind) && (subTags ?? []).some((tag) => ON_TARGET.test(valueText(tag)));
}

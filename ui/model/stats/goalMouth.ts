import type { MatchEvent } from '../../core/data/records';
import { isGoalkeeperSaveType, isGoalType, isShotType } from '../eventTypes';
import { type GoalPoint, goalPointOf } from '../goalPoint';
import { isGoalConceded } from './saves';
import { categoryKey, valueText } from './subTagText';

export interface GoalMouthPoint extends GoalPoint {
  kind: 'goal' | 'save' | 'shot';
}

const isScored = ({ type, subTags }: MatchEvent) =>
  isGoalType(type) ||
  (isShotType(type) &&
    (subTags ?? []).some((tag) => categoryKey(tag).includes('outcome') && /goal/i.test(valueText(tag))));

function kindOf(event: MatchEvent): GoalMouthPoint['kind'] {
  if (isScored(event) || isGoalConceded(event)) return 'goal';
  return isGoalkeeperSaveType(event.type) || /save/i.test(event.type) ? 'save' : 'shot';
}

/** Where in the goal the balls went, of the events that say so. */
export const goalMouthPoints = (events: readonly MatchEvent[]): GoalMouthPoint[] =>
  events.flatMap((event) => {
    const point = goalPointOf(event.subTags);
    return point ? [{ ...point, kind: kindOf(event) }] : [];
  });

import type { MatchEvent } from '../../core/data/records';
import { isGoalType, isShotType } from '../eventTypes';
import { isGoalConceded } from './saves';
import { shotOutcomeOf } from './shots';

/** Whether the player of the event scored, whichever button says so. */
export const isScored = (event: Pick<MatchEvent, 'type' | 'subTags'>): boolean =>
  isGoalType(event.type) || (isShotType(event.type) && shotOutcomeOf(event) === 'Goal');

/** A goal of either team, on whatever board it was tagged. */
export const isGoal = (event: MatchEvent): boolean =>
  isScored(event) || event.type === 'phase-goal' || isGoalConceded(event);

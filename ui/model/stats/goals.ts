import type { MatchEvent } from '../../core/data/records';
import { isGoalType } from '../eventTypes';
import { isGoalConceded } from './saves';
import { isGoalWithoutShot, isShot, shotOutcomeOf } from './shots';

/** Whether the player of the event scored, whichever button says so. */
export const isScored = (event: Pick<MatchEvent, 'type' | 'subTags' | 'repeatsShot'>): boolean =>
  isShot(event) && (isGoalType(event.type) || shotOutcomeOf(event) === 'Goal');

/** A goal of either team, on whatever board it was tagged. */
export const isGoal = (event: MatchEvent): boolean =>
  isScored(event) || isGoalWithoutShot(event) || event.type === 'phase-goal' || isGoalConceded(event);

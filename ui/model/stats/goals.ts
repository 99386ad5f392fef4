import type { MatchEvent } from '../../core/data/records';
import { isGoalType } from '../eventTypes';
import { isGoalConceded } from './saves';
import { shotOutcomeOf } from './shots';

/** A goal of either team, on whatever board it was tagged. */
export const isGoal = (event: MatchEvent) =>
  isGoalType(event.type) ||
  event.type === 'phase-goal' ||
  isGoalConceded(event) ||
  (/^(hb-)?(shot|7m)$/.test(event.type) && shotOutcomeOf(event) === 'Goal');

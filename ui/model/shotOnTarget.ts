import type { MatchEvent } from '../core/data/records';
import { valueText } from './stats/subTagText';

const GOALS = ['hb-goal', 'goal-for'];
const SHOTS = ['shot', 'hb-shot', 'hb-7m'];
const ON_TARGET = /^(on ?target|goal|saved?)$/i;

/** Whether a report counts the event among the shots that reached the goal. */
export function isGoalOrShotOnTarget({ type, subTags }: Pick<MatchEvent, 'type' | 'subTags'>): boolean {
  const kind = type.toLowerCase();
  if (GOALS.includes(kind)) return true;
  return SHOTS.includes(kind) && (subTags ?? []).some((tag) => ON_TARGET.test(valueText(tag)));
}

import { clamp } from '../core/clamp';
import type { SubTag } from '../core/data/records';
import { categoryKey, valueText } from './stats/subTagText';

/** Percent of the goal frame: x from the left post, y from the crossbar down to the goal line. */
export interface GoalPoint {
  x: number;
  y: number;
}

const percent = (value: number) => clamp(value, 0, 100);

function numberOf(text: string | undefined): number | null {
  const value = text ? Number(text) : Number.NaN;
  return Number.isFinite(value) ? value : null;
}

const PLACE_CATEGORIES = new Set(['goal-x', 'goalx', 'goal-y', 'goaly', 'goalmouth']);

export const isGoalPlace = (subTag: SubTag): boolean => PLACE_CATEGORIES.has(categoryKey(subTag));

/**
 * Where in the goal the ball went. Events store it in one of two forms: "Goal-X" and "Goal-Y" in percent of the
 * frame, or "GoalMouth" ("52.5,40.0") in percent of a sketch whose frame leaves a margin around it.
 */
export function goalPointOf(subTags: readonly SubTag[] | null | undefined): GoalPoint | null {
  const first = (...categories: string[]) => {
    for (const category of categories) {
      const tag = subTags?.find((one) => categoryKey(one) === category);
      if (tag) return valueText(tag);
    }
    return undefined;
  };
  const x = numberOf(first('goal-x', 'goalx'));
  const y = numberOf(first('goal-y', 'goaly'));
  if (x !== null && y !== null) return { x: percent(x), y: percent(y) };

  const [across, down] = first('goalmouth')?.split(',').map(numberOf) ?? [];
  if (across == null || down == null) return null;
  return { x: percent(((across - 10) / 80) * 100), y: percent(1.5 * down - 25) };
}

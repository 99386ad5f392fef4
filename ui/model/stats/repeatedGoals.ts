import type { MatchEvent } from '../../core/data/records';
import { isGoalType, isShotType } from '../eventTypes';
import { shotOutcomeOf } from './shots';

/** The shot and the keeper's button tell one goal, as can two boards; the team that scored needs longer for its next. */
const ONE_GOAL_SECONDS = 20;

export const areClose = (a: MatchEvent, b: MatchEvent) =>
  a.videoId === b.videoId && Math.abs(a.timestamp - b.timestamp) <= ONE_GOAL_SECONDS;

/** One button pressed twice means two goals; pressed for either team, it tells one from both sides. */
const areOneGoal = (a: MatchEvent, b: MatchEvent) =>
  areClose(a, b) && (a.type !== b.type || a.panelId !== b.panelId || a.teamId !== b.teamId);

/** Of two boards or buttons that tell one goal of a team only the first stays. */
export function withoutRepeats(goals: readonly MatchEvent[]): MatchEvent[] {
  const kept: MatchEvent[] = [];
  for (const goal of goals) if (!kept.some((other) => areOneGoal(other, goal))) kept.push(goal);
  return kept;
}

/** In handball a team can score again within seconds: there another scorer means another goal. */
const hasOtherScorer = (goal: MatchEvent, shot: MatchEvent) =>
  goal.type === 'hb-goal' && !!goal.playerId && !!shot.playerId && goal.playerId !== shot.playerId;

/** The presses of the button for goals beside a shot of the same board that already says that it went in: one shot, not two. */
export function goalsToldByShots(events: readonly MatchEvent[]): ReadonlySet<MatchEvent> {
  const scored = events.filter(
    (event) => isShotType(event.type) && !isGoalType(event.type) && shotOutcomeOf(event) === 'Goal',
  );
  const tells = (shot: MatchEvent, goal: MatchEvent) =>
    areClose(shot, goal) &&
    shot.teamId === goal.teamId &&
    shot.panelId === goal.panelId &&
    !hasOtherScorer(goal, shot);
  return new Set(
    events.filter((event) => isGoalType(event.type) && scored.some((shot) => tells(shot, event))),
  );
}

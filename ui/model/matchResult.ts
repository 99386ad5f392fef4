import type { Match, MatchEvent, TeamSide } from '../core/data/records';
import { hbShownScore } from './handballLive/liveEvents';
import { isGoal } from './stats/goals';

type Result = Record<TeamSide, number> | null;

/** How a match stands; null when nobody has entered its result, for 0–0 is none in a match with goals. */
export function resultOf(
  match: Pick<Match, 'homeScore' | 'awayScore'>,
  events: readonly MatchEvent[],
): Result {
  const score = hbShownScore(match, events);
  return score.home || score.away || !events.some(isGoal) ? score : null;
}

/** What a reader is told of it: `sign` alone stands for a result that nobody knows. */
export function resultSides(
  { result, homeScore, awayScore }: Match,
  sign = '–',
): [home: string, sign: string, away: string] {
  const known = result === undefined ? { home: homeScore, away: awayScore } : result;
  return known ? [String(known.home), sign, String(known.away)] : ['', sign, ''];
}

import type { MatchEvent, Sport, TeamSide } from '../../core/data/records';
import { CONCEDED_TYPES } from '../data/eventTypeSets';
import { MOMENTUM_WEIGHT_ROWS } from '../data/ratingWords';
import { isGoalType, isShotType } from '../eventTypes';
import { isAction } from '../stats/actions';
import { type MinuteLine, minuteLine } from '../stats/matchTime';
import { areClose, withoutRepeats } from '../stats/repeatedGoals';
import { valueText } from '../stats/subTagText';

interface MomentumPoint {
  /** Its place on the line of minutes. */
  minute: number;
  /** 0 to 1, as `away`. */
  home: number;
  away: number;
  delta: number;
}

interface MomentumGoal {
  minute: number;
  teamId: TeamSide;
  label?: string;
}

export interface MatchMomentum {
  line: MinuteLine;
  points: MomentumPoint[];
  goals: MomentumGoal[];
  homeDominantMin: number;
  awayDominantMin: number;
}

const OTHER_WEIGHT = 0.8;
/** Each minute is the mean of itself and so many on either side. */
const SMOOTHED_BY = 3;

export const MOMENTUM_WEIGHTS: ReadonlyMap<string, number> = new Map(
  MOMENTUM_WEIGHT_ROWS.flatMap(([weight, types]) => types.map((type) => [type, weight] as const)),
);

type Tagged = Pick<MatchEvent, 'type' | 'subTags'>;

const hasValue = ({ subTags }: Tagged, ...values: string[]) =>
  (subTags ?? []).some((tag) => values.includes(valueText(tag)));

export function momentumWeightOf(event: Tagged): number {
  const weight = MOMENTUM_WEIGHTS.get(event.type) ?? OTHER_WEIGHT;
  if (hasValue(event, 'Goal')) return Math.max(weight, 6);
  if (hasValue(event, 'On Target')) return Math.max(weight, 3);
  return hasValue(event, 'Successful', 'Complete', 'Won') ? weight * 1.15 : weight;
}

export const isGoalMoment = (event: Tagged): boolean =>
  isGoalType(event.type) ||
  event.type === 'goal-against' ||
  (isShotType(event.type) && hasValue(event, 'Goal'));

/** A goal tagged by the side that let it in speaks for the other. */
function sideOf({ type, teamId }: MatchEvent): TeamSide {
  if (!CONCEDED_TYPES.includes(type)) return teamId;
  return teamId === 'home' ? 'away' : 'home';
}

const isPlay = (event: MatchEvent) =>
  (event.teamId === 'home' || event.teamId === 'away') && Number.isFinite(event.timestamp) && isAction(event);

const smoothed = (minutes: readonly number[]) =>
  minutes.map((_, minute) => {
    const around = minutes.slice(Math.max(0, minute - SMOOTHED_BY), minute + SMOOTHED_BY + 1);
    return around.reduce((sum, weight) => sum + weight, 0) / around.length;
  });

/** Who was on top in each minute, and where the goals fell. */
export function computeMatchMomentum(
  events: readonly MatchEvent[],
  sport: Sport = 'football',
): MatchMomentum {
  const played = events.filter(isPlay);
  const line = minuteLine(played, sport);
  if (played.length === 0) return { line, points: [], goals: [], homeDominantMin: 0, awayDominantMin: 0 };

  const placed = played.map((event) => ({ event, side: sideOf(event), minute: line.indexOf(event) }));

  const noWeights = () => Array<number>(line.minutes.length).fill(0);
  const weights = { home: noWeights(), away: noWeights() };
  const scored = placed.filter(({ event }) => isGoalMoment(event) && !CONCEDED_TYPES.includes(event.type));
  /** Also told by the shot of the other team, which weighs already. */
  const isToldTwice = ({ event, side }: (typeof placed)[number]) =>
    CONCEDED_TYPES.includes(event.type) &&
    scored.some((goal) => goal.side === side && areClose(goal.event, event));
  for (const one of placed)
    if (!isToldTwice(one)) weights[one.side][one.minute]! += momentumWeightOf(one.event);
  const home = smoothed(weights.home);
  const away = smoothed(weights.away);
  const scale = Math.max(0.001, ...home, ...away);
  const points = home.map((weight, minute) => {
    const sides = { home: weight / scale, away: away[minute]! / scale };
    return { minute, ...sides, delta: sides.home - sides.away };
  });
  const told = placed.filter(({ event }) => isGoalMoment(event));
  const goalsOf = (team: TeamSide) =>
    withoutRepeats(told.filter(({ side }) => side === team).map(({ event }) => event));
  const goals = new Set([...goalsOf('home'), ...goalsOf('away')]);
  return {
    line,
    points,
    goals: told
      .filter(({ event }) => goals.has(event))
      .map(({ event, side, minute }) => ({ minute, teamId: side, label: event.eventLabel })),
    homeDominantMin: points.filter((point) => point.home > point.away).length,
    awayDominantMin: points.filter((point) => point.away > point.home).length,
  };
}

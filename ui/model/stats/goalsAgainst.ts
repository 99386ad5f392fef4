import type { Match, MatchEvent, Sport } from '../../core/data/records';
import { isGoalkeeperSaveType } from '../eventTypes';
import { isGoal } from './goals';
import { splitByHalf } from './halves';
import { areClose, withoutRepeats } from './repeatedGoals';
import { isGoalConceded, type Keeping, keepingOf } from './saves';
import { valueText } from './subTagText';

type Events = readonly MatchEvent[];

interface KeepingInput {
  /** What the keepers of a team did, or one of them. */
  events: Events;
  /** All that was tagged of the team or the keeper: goals count in the videos of these. */
  played: Events;
  /** All of the match: the other team's goals are there. */
  allEvents: Events;
  sport: Sport;
  /** For the events of one keeper. */
  keeperId?: string;
  score?: Pick<Match, 'homeScore' | 'awayScore'>;
}

interface KeepingOfMatch {
  match: Keeping;
  h1: Keeping;
  h2: Keeping;
  /** Without it goals are missing, and nobody can tell how many shots came. */
  knowsAllGoals: boolean;
}

/** A defender's own goal is conceded, but no save was to be made. */
export const isShotFaced = ({ subTags }: MatchEvent) =>
  !(subTags ?? []).some((tag) => valueText(tag) === 'Own Goal');

/** What came on a goal, in the match and in each half. Each goal counts once, whichever boards tell it. */
export function keepingOfMatch({
  events,
  played,
  allEvents,
  sport,
  keeperId,
  score,
}: KeepingInput): KeepingOfMatch {
  const side = events.find(({ teamId }) => teamId)?.teamId;
  const isOwn = ({ teamId }: MatchEvent) => teamId === side;
  const against = side
    ? allEvents.filter((event) =>
        isOwn(event) ? isGoalConceded(event) : isGoal(event) && !isGoalConceded(event),
      )
    : [];
  const ids = new Set(events.map(({ id }) => id));
  const videos = new Set(played.map(({ videoId }) => videoId));
  const isKeepers = (event: MatchEvent) => isOwn(event) && isGoalkeeperSaveType(event.type);
  const isOtherKeeper = (event: MatchEvent) =>
    !!keeperId && !!event.playerId && event.playerId !== keeperId && isKeepers(event);
  const isTold = (goal: MatchEvent) => ids.has(goal.id) || isOtherKeeper(goal);
  const elsewhere = against.filter((goal) => !isTold(goal) && videos.has(goal.videoId));
  const ofKeepers = elsewhere.filter(isKeepers);
  // The first stays, and a shot tells more of a goal than a keeper's button of another board.
  let untold = withoutRepeats([...elsewhere.filter((goal) => !isKeepers(goal)), ...ofKeepers]);
  for (const told of against.filter(isTold)) {
    const same = untold.find((goal) => areClose(goal, told));
    if (same) untold = untold.filter((goal) => goal !== same);
  }
  const isHis = (goal: MatchEvent) =>
    ofKeepers.some((his) => his.playerId === keeperId && areClose(his, goal));
  const isAnybodys = !untold.every(isHis) && allEvents.some(isOtherKeeper);
  const scored = (side === 'home' ? score?.awayScore : score?.homeScore) ?? 0;

  const halves = splitByHalf(events, allEvents);
  const goals = splitByHalf(isAnybodys ? [] : untold, allEvents);
  const keeping = (own: Events, scoredThen: Events): Keeping => {
    const { saves, conceded } = keepingOf(own, sport);
    const keepers = conceded.filter(({ type }) => type !== 'goal-against');
    const isToldTwice = (goal: MatchEvent) =>
      goal.type === 'goal-against' && keepers.some((other) => areClose(goal, other));
    const all = [...conceded.filter((goal) => !isToldTwice(goal)), ...scoredThen];
    return { events: own, saves, conceded: all, faced: saves.length + all.filter(isShotFaced).length };
  };
  return {
    match: keeping(events, isAnybodys ? [] : untold),
    h1: keeping(halves.h1, goals.h1),
    h2: keeping(halves.h2, goals.h2),
    knowsAllGoals: !isAnybodys && (scored === 0 || against.length > 0),
  };
}

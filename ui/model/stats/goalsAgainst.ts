import type { Match, MatchEvent, Sport } from '../../core/data/records';
import { isGoalkeeperSaveType } from '../eventTypes';
import { isGoal } from './goals';
import { splitByHalf } from './halves';
import { areClose, withoutRepeats } from './repeatedGoals';
import { isGoalConceded, type Keeping, keepingOf } from './saves';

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

/** What came on a goal, in the match and in each half. Goals that were tagged as shots of the other team count, too. */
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
  let untold = withoutRepeats(against.filter((goal) => !isOwn(goal) && videos.has(goal.videoId)));
  for (const told of against) {
    const same = ids.has(told.id) && untold.find((goal) => areClose(goal, told));
    if (same) untold = untold.filter((goal) => goal !== same);
  }
  const isOtherKeeper = (event: MatchEvent) =>
    isOwn(event) && !!event.playerId && event.playerId !== keeperId && isGoalkeeperSaveType(event.type);
  const isAnybodys = keeperId !== undefined && untold.length > 0 && allEvents.some(isOtherKeeper);
  const scored = (side === 'home' ? score?.awayScore : score?.homeScore) ?? 0;

  const halves = splitByHalf(events, allEvents);
  const goals = splitByHalf(isAnybodys ? [] : untold, allEvents);
  const keeping = (own: Events, scoredThen: Events): Keeping => {
    const { saves, conceded, faced } = keepingOf(own, sport);
    return { events: own, saves, conceded: [...conceded, ...scoredThen], faced: faced + scoredThen.length };
  };
  return {
    match: keeping(events, isAnybodys ? [] : untold),
    h1: keeping(halves.h1, goals.h1),
    h2: keeping(halves.h2, goals.h2),
    knowsAllGoals: !isAnybodys && (scored === 0 || against.length > 0),
  };
}

import type { Match, MatchEvent, Player } from '../../core/data/records';
import { isGoalkeeperSaveType } from '../eventTypes';
import { normalizeSport } from '../matchSport';
import { positionGroupOf } from '../positionGroups';
import { isGoal } from './goals';
import { splitByHalf } from './halves';
import { areClose, withoutRepeats } from './repeatedGoals';
import { isGoalConceded, type Keeping, keepingOf } from './saves';
import { changesOf } from './substitutions';
import { valueText } from './subTagText';

type Events = readonly MatchEvent[];

/**
 * The match behind a keeper's figures. Most goals against him are tagged elsewhere: as shots of the other team, and on any
 * board. Whatever shows his figures needs all of this, so that they are the same everywhere.
 */
export interface KeptMatch {
  match: Pick<Match, 'sport' | 'homeScore' | 'awayScore' | 'result'>;
  /** "Goal Against" can name the keeper, or who lost the ball. */
  allPlayers: readonly Pick<Player, 'id' | 'position'>[];
  /** They tell whether goals were tagged at all, and where a half begins. */
  allEvents: Events;
  /** All that the figures count, of both teams and every board: goals count in the videos of these. */
  countedEvents: Events;
}

/** Of a match of which nothing else is known. */
export const keptMatchOf = (events: Events, sport?: string | null): KeptMatch => ({
  match: { sport: normalizeSport(sport), homeScore: 0, awayScore: 0 },
  allPlayers: [],
  allEvents: events,
  countedEvents: events,
});

export interface KeepingInput extends KeptMatch {
  /** Of a team, or of one keeper. */
  events: Events;
  /** If they are his. */
  keeperId?: string;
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

/** Tells whether he can have been on the pitch at an event: his substitutions may say that he was not. */
function canHavePlayedAt(playerId: string, events: Events) {
  const changes = changesOf(playerId, events);
  return ({ timestamp }: MatchEvent) =>
    !changes.some(({ event, on }) => (on ? event.timestamp > timestamp : event.timestamp < timestamp));
}

/** What came on a goal, in the match and in each half. Each goal counts once, whichever boards tell it. */
export function keepingOfMatch({
  events: given,
  keeperId,
  match,
  allPlayers,
  allEvents,
  countedEvents,
}: KeepingInput): KeepingOfMatch {
  const events = given.filter(({ type }) => isGoalkeeperSaveType(type) || type === 'goal-against');
  // A keeper of whom only passes were tagged has a team, too; whether he stood in the goal nobody knows.
  const isKeeping = events.length > 0;
  const side = (isKeeping ? events : given).find(({ teamId }) => teamId)?.teamId;
  const isOwn = ({ teamId }: MatchEvent) => teamId === side;
  const allAgainst = side
    ? allEvents.filter((event) =>
        isOwn(event) ? isGoalConceded(event) : isGoal(event) && !isGoalConceded(event),
      )
    : [];
  const against = isKeeping ? allAgainst : [];
  const ids = new Set(events.map(({ id }) => id));
  const videos = new Set(countedEvents.map(({ videoId }) => videoId));
  const keeperIds = new Set([
    ...allPlayers.filter(({ position }) => positionGroupOf(position) === 'GK').map(({ id }) => id),
    ...allEvents.filter(({ type }) => isGoalkeeperSaveType(type)).map(({ playerId }) => playerId),
  ]);
  const isKeepers = (event: MatchEvent) =>
    isOwn(event) &&
    (isGoalkeeperSaveType(event.type) ||
      (event.type === 'goal-against' && !!event.playerId && keeperIds.has(event.playerId)));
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
  // In handball keepers come and go all the time: one change that was tagged says nothing of the others.
  const changing = normalizeSport(match.sport) === 'football' ? allEvents : [];
  if (keeperId) {
    const canBeHis = canHavePlayedAt(keeperId, changing);
    untold = untold.filter((goal) => isHis(goal) || canBeHis(goal));
  }
  const others = new Set(countedEvents.filter(isOtherKeeper).map(({ playerId }) => playerId));
  const unclear = untold.filter((goal) => !isHis(goal));
  const isAnybodys = [...others].some((id) => unclear.some(canHavePlayedAt(id, changing)));
  const score = match.result ?? { home: match.homeScore, away: match.awayScore };
  const scored = side === 'home' ? score.away : score.home;

  const halves = splitByHalf(events, allEvents);
  const goals = splitByHalf(isAnybodys ? [] : untold, allEvents);
  const keeping = (own: Events, scoredThen: Events): Keeping => {
    const { saves, conceded } = keepingOf(own, normalizeSport(match.sport));
    const ofKeeper = conceded.filter(({ type }) => type !== 'goal-against');
    const isToldTwice = (goal: MatchEvent) =>
      goal.type === 'goal-against' && ofKeeper.some((other) => areClose(goal, other));
    const all = [...conceded.filter((goal) => !isToldTwice(goal)), ...scoredThen];
    return { events: own, saves, conceded: all, faced: saves.length + all.filter(isShotFaced).length };
  };
  return {
    match: keeping(events, isAnybodys ? [] : untold),
    h1: keeping(halves.h1, goals.h1),
    h2: keeping(halves.h2, goals.h2),
    knowsAllGoals: !isAnybodys && (against.length > 0 || (scored === 0 && allAgainst.length === 0)),
  };
}

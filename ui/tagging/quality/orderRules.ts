/*
 * Judges an event by what stands around it: a receiver who is passed over, a half that starts
 * without a kick-off, an action without its counterpart. The functions take the list and an index
 * and read the order of the entries as the order of play, so the list must already be sorted. For
 * the pair rules, brokenPairRules gathers the surroundings once and hands them to those entries of
 * PAIR_RULES that ask about the event. Timestamps are not compared.
 */
import type { MatchEvent } from '../../core/data/records';
import {
  isFoulWonType,
  isGoalkeeperSaveType,
  isPassType,
  isPossessionLossType,
  isShotType,
  isTackleType,
} from '../../model/eventTypes';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import { canTag } from './factoryButtons';
import {
  QC_NEXT_ACTOR_SKIP_TYPES,
  QC_RECOVERY_TYPES,
  qcHasPlayer,
  qcIsCompletePass,
  qcIsIncompletePass,
  qcNeighbours,
  qcNextAction,
  qcOutcome,
  qcSubTagValue,
  qcTeamsDiffer,
  qcTypeIs,
} from './qualityEvents';
import type { QcRuleId } from './rules';

const DUELS = ['duel', 'duel-ground', 'aerial-duel', 'fifty-fifty'];
/** The handball boards have none of the football recoveries: each lost ball would be a finding there. */
const HANDBALL_RECOVERIES = [
  'hb-steal',
  'hb-interception',
  'hb-tackle',
  'hb-save',
  'hb-gk-7m-save',
  'hb-gk-sweeper',
];

/**
 * Looks at the type alone; the team is not compared here.
 */
const isRecovery = ({ type }: MatchEvent) =>
  QC_RECOVERY_TYPES.has(type) || HANDBALL_RECOVERIES.includes(type);
const isGoalShot = (event: MatchEvent) => isShotType(event.type) && /goal/i.test(qcOutcome(event));
const situationIs = (event: MatchEvent, words: RegExp) => words.test(qcSubTagValue(event, 'Situation'));

/** The receiver of a complete pass should be the next of the team to act. */
export function isReceiverPassedOver(events: readonly MatchEvent[], index: number): boolean {
  const pass = events[index]!;
  // A pass without a known receiver ends here, since the row rule 'pass-receiver' already reports
  // that gap.
  if (!qcIsCompletePass(pass) || !qcHasPlayer(pass.receiverId)) return false;
  // For a pass to player 7, a next action by player 9 of the same team gives true. One by player
  // 7, by the other team or by an unknown player gives false.
  const next = qcNextAction(events, index, QC_NEXT_ACTOR_SKIP_TYPES);
  return (
    next !== undefined &&
    next.teamId === pass.teamId &&
    qcHasPlayer(next.playerId) &&
    next.playerId !== pass.receiverId
  );
}

/** The ground pass right after the start of a half, when it is no kick-off. */
export function passWithoutKickOff(events: readonly MatchEvent[], index: number): MatchEvent | undefined {
  // Nothing is skipped here: only the entry directly after the marker counts. A ground pass with
  // no Situation at all is returned too.
  const next = events[index + 1];
  if (!next || !isHalfStartMarker(events[index]) || next.type !== 'ground-pass') return undefined;
  return situationIs(next, /kick\s*off/i) ? undefined : next;
}

/**
 * Two views of the same place in the list. Blocks and pressures are skipped in next and near, so a
 * rule that accepts a 'block' has to look in beside as well.
 */
interface Surroundings {
  event: MatchEvent;
  /** The entries directly before and after, whatever they are. */
  before?: MatchEvent;
  after?: MatchEvent;
  beside: MatchEvent[];
  /** The next actions in both directions, with pressures, blocks and errors passed over. */
  next?: MatchEvent;
  near: MatchEvent[];
  /** Whether the analyst tags what a dribble does to the other player. */
  hasDribbledPast: boolean;
}

/**
 * A finding arises when asks is true and isPaired is false.
 */
interface PairRule {
  ruleId: QcRuleId;
  /** Needs the events of both teams. */
  twoTeams?: true;
  asks: (event: MatchEvent) => boolean;
  isPaired: (around: Surroundings) => boolean;
}

/**
 * qcTeamsDiffer needs a team on both sides, so an event without a teamId never passes as the
 * counterpart.
 */
const ofOther = (event: MatchEvent, others: MatchEvent[], matches: (other: MatchEvent) => boolean) =>
  others.some((other) => qcTeamsDiffer(event, other) && matches(other));

const PAIR_RULES: PairRule[] = [
  {
    ruleId: 'incomplete-recovery',
    asks: qcIsIncompletePass,
    isPaired: ({ near }) => near.some(isRecovery),
  },
  {
    ruleId: 'dribble-pair',
    asks: ({ type }) => type === 'dribble',
    // Three ways out: the other team's 'dribbled-past' directly after, a duel on either side, or a
    // factory board without a button for 'dribbled-past' while the analyst does not tag it. canTag
    // is true for boards outside the factory set, so there the last way is closed.
    isPaired: ({ event, after, beside, hasDribbledPast }) =>
      (after?.type === 'dribbled-past' && qcTeamsDiffer(event, after)) ||
      beside.some((other) => qcTypeIs(other, DUELS)) ||
      (!hasDribbledPast && !canTag(event, 'dribbled-past')),
  },
  {
    ruleId: 'dribbled-past-pair',
    asks: ({ type }) => type === 'dribbled-past',
    isPaired: ({ event, before }) => before?.type === 'dribble' && qcTeamsDiffer(event, before),
  },
  {
    ruleId: 'foul-won-pair',
    twoTeams: true,
    asks: ({ type }) => isFoulWonType(type),
    isPaired: ({ event, near }) => ofOther(event, near, ({ type }) => type === 'foul-committed'),
  },
  {
    ruleId: 'foul-committed-pair',
    twoTeams: true,
    asks: ({ type }) => type === 'foul-committed',
    isPaired: ({ event, near }) => ofOther(event, near, ({ type }) => isFoulWonType(type)),
  },
  {
    ruleId: 'shot-gk',
    twoTeams: true,
    // Blocked shots and goals have rules of their own further down. A shot without an Outcome is
    // still asked about.
    asks: (event) =>
      event.type === 'shot' && qcOutcome(event).toLowerCase() !== 'blocked' && !isGoalShot(event),
    isPaired: ({ event, near, beside }) =>
      ofOther(event, near, ({ type }) => isGoalkeeperSaveType(type)) ||
      ofOther(event, beside, ({ type }) => type === 'block'),
  },
  {
    ruleId: 'goal-conceded',
    twoTeams: true,
    asks: (event) => event.type === 'shot' && isGoalShot(event),
    isPaired: ({ event, near }) =>
      ofOther(event, near, (other) => qcTypeIs(other, ['gk-conceded-goal', 'goal-against'])),
  },
  {
    ruleId: 'conceded-goal-shot',
    twoTeams: true,
    asks: ({ type }) => type === 'gk-conceded-goal',
    isPaired: ({ event, near }) => ofOther(event, near, isGoalShot),
  },
  {
    ruleId: 'offside-fk',
    twoTeams: true,
    asks: ({ type }) => type === 'offside',
    // Broken only by a next pass whose Situation is filled in and is not a free kick. A missing
    // Situation is let through.
    isPaired: ({ next }) =>
      !next ||
      !isPassType(next.type) ||
      !qcSubTagValue(next, 'Situation') ||
      situationIs(next, /free\s*kick/i),
  },
  {
    ruleId: 'miscontrol-recovery',
    twoTeams: true,
    asks: ({ type }) => isPossessionLossType(type),
    isPaired: ({ near }) => near.some((other) => isRecovery(other) || isTackleType(other.type)),
  },
  {
    ruleId: 'blocked-shot',
    twoTeams: true,
    asks: (event) => event.type === 'shot' && /blocked/i.test(qcOutcome(event)),
    isPaired: ({ near, beside }) =>
      [...near, ...beside].some((other) => qcTypeIs(other, ['block', 'gk-saved-shot'])),
  },
  {
    ruleId: 'cross-collect',
    twoTeams: true,
    asks: (event) => event.type === 'cross' && qcIsCompletePass(event),
    isPaired: ({ next, after }) =>
      [next, after].some((other) => qcTypeIs(other, ['shot', 'aerial-duel', 'gk-cross-saved'])),
  },
];

/**
 * At the ends of the list a neighbour is undefined; dropping it here lets the rules call some()
 * without a check.
 */
const present = (events: (MatchEvent | undefined)[]) => events.filter((event) => event !== undefined);

/** The rules by which another event should stand beside this one, and does not. */
export function brokenPairRules(
  events: readonly MatchEvent[],
  index: number,
  { twoTeams, hasDribbledPast }: { twoTeams: boolean; hasDribbledPast: boolean },
): QcRuleId[] {
  const event = events[index]!;
  // Filtering first spares events that no rule asks about the walk through the list for their
  // neighbours.
  const asking = PAIR_RULES.filter((rule) => (twoTeams || !rule.twoTeams) && rule.asks(event));
  if (asking.length === 0) return [];
  const { prev, next } = qcNeighbours(events, index);
  const [before, after] = [events[index - 1], events[index + 1]];
  const around: Surroundings = {
    event,
    before,
    after,
    beside: present([before, after]),
    next,
    near: present([prev, next]),
    hasDribbledPast,
  };
  return asking.filter((rule) => !rule.isPaired(around)).map(({ ruleId }) => ruleId);
}

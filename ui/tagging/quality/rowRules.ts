/*
 * Lists what a single event lacks, without looking at its neighbours. brokenRowRules picks the
 * table by type, substitutions or everything else, and returns the ids whose test is true, in
 * table order. The tests read sub-tags through the qc helpers and ask canAnswer before they call
 * an empty answer a gap.
 */
import type { MatchEvent } from '../../core/data/records';
import { isPassType, isPressureType, isShotType, isTackleType } from '../../model/eventTypes';
import { goalPointOf } from '../../model/goalPoint';
import { canAnswer, canGiveEnd } from './factoryButtons';
import {
  QC_LOCATION_REQUIRED_TYPES,
  QC_PLAYER_REQUIRED_TYPES,
  qcHasEnd,
  qcHasPlayer,
  qcHasStart,
  qcIsCompletePass,
  qcOutcome,
  qcSubTagValue,
  qcTypeIs,
} from './qualityEvents';
import type { QcRuleId } from './rules';

/**
 * Tries the category with a space and with a hyphen; a value under either is enough.
 */
const hasBodyPart = (event: MatchEvent) =>
  Boolean(qcSubTagValue(event, 'Body part') || qcSubTagValue(event, 'body-part'));

const isThrowIn = (event: MatchEvent) => qcSubTagValue(event, 'Situation').toLowerCase() === 'throw-in';

/**
 * An empty outcome, body part or situation counts as lacking only if canAnswer agrees. A place has
 * no such way out and needs both points.
 */
const lacks = {
  place: (event: MatchEvent) => !qcHasStart(event) || !qcHasEnd(event),
  outcome: (event: MatchEvent) => !qcOutcome(event) && canAnswer(event, 'Outcome'),
  bodyPart: (event: MatchEvent) => !hasBodyPart(event) && canAnswer(event, 'Body part'),
  situation: (event: MatchEvent) => !qcSubTagValue(event, 'Situation') && canAnswer(event, 'Situation'),
};

const isPass = ({ type }: MatchEvent) => isPassType(type);
const isShot = ({ type }: MatchEvent) => isShotType(type);
const endsWithOutcome = (event: MatchEvent) =>
  isTackleType(event.type) || qcTypeIs(event, ['interception', 'aerial-duel', 'fifty-fifty']);

type Breaks = (event: MatchEvent) => boolean;

/**
 * The rules do not exclude each other: a complete pass without an end point breaks both
 * 'pass-start-end' and 'pass-outcome-xy'.
 */
const ACTION_RULES: [QcRuleId, Breaks][] = [
  ['player-1', (event) => QC_PLAYER_REQUIRED_TYPES.has(event.type) && !qcHasPlayer(event.playerId)],
  ['field-pos', (event) => QC_LOCATION_REQUIRED_TYPES.has(event.type) && !qcHasStart(event)],
  ['pass-receiver', (event) => qcIsCompletePass(event) && !qcHasPlayer(event.receiverId)],
  ['pass-start-end', (event) => qcIsCompletePass(event) && lacks.place(event)],
  ['pass-outcome-xy', (event) => isPass(event) && qcOutcome(event) !== '' && lacks.place(event)],
  ['pass-outcome', (event) => isPass(event) && lacks.outcome(event)],
  ['pass-body', (event) => isPass(event) && !isThrowIn(event) && lacks.bodyPart(event)],
  [
    'pressure-xy',
    (event) => isPressureType(event.type) && (!qcHasStart(event) || (!qcHasEnd(event) && canGiveEnd(event))),
  ],
  ['duel-outcome', (event) => endsWithOutcome(event) && lacks.outcome(event)],
  ['shot-outcome', (event) => isShot(event) && lacks.outcome(event)],
  ['shot-body', (event) => isShot(event) && lacks.bodyPart(event)],
  ['shot-situation', (event) => isShot(event) && lacks.situation(event)],
  [
    'shot-goal-loc',
    (event) =>
      isShot(event) && qcOutcome(event).toLowerCase() !== 'blocked' && goalPointOf(event.subTags) === null,
  ],
];

/**
 * The sub-tags come first, and playerId and receiverId step in only when those are empty. A
 * sub-tag reading 'unknown' therefore counts as no player, even if playerId is set.
 */
const SUBSTITUTION_RULES: [QcRuleId, Breaks][] = [
  [
    'sub-both',
    (event) =>
      !qcHasPlayer(qcSubTagValue(event, 'PlayerOff') || event.playerId) ||
      !qcHasPlayer(qcSubTagValue(event, 'PlayerOn') || event.receiverId),
  ],
];

/** What an event lacks by itself. */
export const brokenRowRules = (event: MatchEvent): QcRuleId[] =>
  (event.type === 'substitution' ? SUBSTITUTION_RULES : ACTION_RULES)
    .filter(([, breaks]) => breaks(event))
    .map(([ruleId]) => ruleId);

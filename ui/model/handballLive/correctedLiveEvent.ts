import type { MatchEvent, SubTag } from '../../core/data/records';
import {
  decodeHbLiveEvent,
  HB_LOSS_RESULTS,
  HB_SHOT_RESULTS,
  type HbPhase,
  hbResultLabelForPhase,
  hbResultOfEventType,
  hbSubTagValue,
  sideOf,
} from './liveEvents';
import { HB_HALF_LENGTH_SEC } from './matchClock';

/** Who has the ball does it: the side tells whether we attacked. */
const WITH_THE_BALL = [...HB_SHOT_RESULTS, ...HB_LOSS_RESULTS, 'seven_m_won'];

const withValue = (tags: readonly SubTag[], category: string, value: string): SubTag[] =>
  tags.map((tag) => (tag.category === category ? { ...tag, value } : tag));

/** The sides attack opposite goals: the same place before the other one. */
const beforeOtherGoal = ({ x, y }: MatchEvent): Pick<MatchEvent, 'x' | 'y'> | null =>
  x == null || y == null ? null : { x: 100 - x, y: 100 - y };

/**
 * What follows from the correction of a live event: the other side's goal is one "against us", in front of our goal, and
 * the match clock moves as far as the event in its video. Null for any other event.
 */
export function correctedLiveEvent(
  before: MatchEvent,
  after: MatchEvent,
): Pick<MatchEvent, 'eventLabel' | 'subTags' | 'x' | 'y'> | null {
  const result = hbResultOfEventType(after.type);
  const meta = decodeHbLiveEvent(before);
  if (!result || !meta) return null;
  const storedPhase: HbPhase = hbSubTagValue(after, 'HbPhase') === 'defense' ? 'defense' : 'attack';
  const isWithTheBall = WITH_THE_BALL.includes(result);
  const phase = isWithTheBall ? (sideOf(after) === 'home' ? 'attack' : 'defense') : storedPhase;
  const halfStart = meta.half === 2 ? HB_HALF_LENGTH_SEC : 0;
  const moved = meta.clockSec + after.timestamp - before.timestamp;
  const clockSec = Math.min(halfStart + HB_HALF_LENGTH_SEC, Math.max(halfStart, moved));
  const subTags = withValue(after.subTags ?? [], 'HbPhase', phase);
  return {
    ...(isWithTheBall && sideOf(before) !== sideOf(after) && beforeOtherGoal(after)),
    eventLabel: hbResultLabelForPhase(result, false, phase),
    subTags:
      after.timestamp === before.timestamp
        ? subTags
        : withValue(subTags, 'HbClock', String(Math.round(clockSec))),
  };
}

import { clamp } from '../../core/clamp';
import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { isPassType, isPossessionLossType, isShotType, isTackleType } from '../eventTypes';
import { isScored } from '../stats/goals';
import type { KeepingInput } from '../stats/goalsAgainst';
import { isShot, shotOutcomeOf } from '../stats/shots';
import { categoryKey, valueText } from '../stats/subTagText';
import { isKeyMoment } from './scoutTags';

type Events = readonly MatchEvent[];

/** One duty of a position, and how well the player did it. */
export interface PositionCriterion {
  id: string;
  /** Share of the overall score. */
  weight: number;
  value: number;
  /** What is shown of the value: "7/9 (78%)", "4" or "—". */
  raw: string;
  /** 0 to 100. */
  score: number;
  /** Fewer events are better. */
  inverted: boolean;
  label: InBothLanguages;
}

export type Measured = Pick<PositionCriterion, 'value' | 'raw' | 'score' | 'inverted'>;
/** Of the player's events; a keeper's goals are told in the rest of the match. */
export type Measure = (events: Events, kept: KeepingInput) => Measured;
type Count = (events: Events) => number;
type Share = (events: Events) => readonly [part: number, whole: number];

const COMPLETED = ['Complete', 'Successful', 'Assist', 'Goal'];
const ON_TARGET = ['On Target', 'Goal', 'Saved'];

const toScore = (value: number) => clamp(value, 0, 100);

export const eventsOfTypes = (events: Events, ...types: string[]): MatchEvent[] =>
  events.filter(({ type }) => types.includes(type));

/** How the event ended, in the words of its board. */
export function outcomeSubTagValue({ subTags }: Pick<MatchEvent, 'subTags'>): string | undefined {
  const tag = subTags?.find((one) => categoryKey(one) === 'outcome');
  return tag && valueText(tag);
}

export const isWonOutcome = (outcome: string | undefined): boolean =>
  ['Won', 'Success in Play', 'Successful', 'Complete'].includes(outcome ?? '');

/** Whether it made a chance for somebody else: a goal from an assist is no pass of its scorer. */
export const isKeyPassEvent = (event: Pick<MatchEvent, 'type' | 'subTags'>): boolean =>
  !isShotType(event.type) && (isKeyMoment(event) || outcomeSubTagValue(event) === 'Assist');

export const scorePercent = (part: number, whole: number): number =>
  whole > 0 ? Math.round((part / whole) * 100) : 0;

export const volumeScore = (count: number, full: number): number =>
  toScore((count / Math.max(1, full)) * 100);

export const invertedVolumeScore = (count: number, most: number): number =>
  toScore(100 - (count / Math.max(1, most)) * 100);

/** The more the better, up to `full`. */
export const volume =
  (count: Count, full: number, rawOf: (events: Events) => string | number = count): Measure =>
  (events) => {
    const value = count(events);
    return { value, raw: String(rawOf(events)), score: volumeScore(value, full), inverted: false };
  };

/** The fewer the better: from `most` on it scores nothing. */
export const inverted =
  (count: Count, most: number): Measure =>
  (events) => {
    const value = count(events);
    return { value, raw: String(value), score: invertedVolumeScore(value, most), inverted: true };
  };

const RATIO_TEXTS = {
  percent: (_part: number, _whole: number, percent: number) => `${percent}%`,
  counts: (part: number, whole: number) => `${part}/${whole}`,
  both: (part: number, whole: number, percent: number) => `${part}/${whole} (${percent}%)`,
};

/** `unjudged` is the score where nobody said how the actions ended. */
export const ratio =
  (share: Share, unjudged: number, shown: keyof typeof RATIO_TEXTS = 'counts'): Measure =>
  (events) => {
    const [part, whole] = share(events);
    const value = scorePercent(part, whole);
    if (whole === 0) return { value, raw: '—', score: unjudged, inverted: false };
    return { value, raw: RATIO_TEXTS[shown](part, whole, value), score: toScore(value), inverted: false };
  };

export const countOf =
  (...types: string[]): Count =>
  (events) =>
    eventsOfTypes(events, ...types).length;

/** Of the actions whose outcome was tagged. */
const shareOf =
  (counts: (type: string) => boolean, succeeded: (outcome: string) => boolean): Share =>
  (events) => {
    const outcomes = events.flatMap((event) => (counts(event.type) && outcomeSubTagValue(event)) || []);
    return [outcomes.filter(succeeded).length, outcomes.length];
  };

const only = (wanted: string) => (type: string) => type === wanted;
const isCompleted = (outcome: string) => COMPLETED.includes(outcome);

export const passesCompleted = shareOf(isPassType, isCompleted);
export const crossesCompleted = shareOf(only('cross'), isCompleted);
export const dribblesWon = shareOf(only('dribble'), isCompleted);
export const tacklesWon = shareOf(isTackleType, isWonOutcome);
export const aerialsWon = shareOf(only('aerial-duel'), isWonOutcome);

export const shots: Count = (events) => events.filter(isShot).length;

export const shotsOnTarget: Share = (events) => {
  const outcomes = events.flatMap((event) => (isShot(event) ? shotOutcomeOf(event) : []));
  const known = outcomes.filter((outcome) => outcome !== 'Unknown');
  return [known.filter((outcome) => ON_TARGET.includes(outcome)).length, known.length];
};

export const pressing = countOf('ind-press', 'pressure');
export const keyPasses: Count = (events) => events.filter(isKeyPassEvent).length;
export const losses: Count = (events) => events.filter(({ type }) => isPossessionLossType(type)).length;

export const lossesAndFailedPasses: Count = (events) =>
  losses(events) +
  events.filter((event) => isPassType(event.type) && outcomeSubTagValue(event) === 'Incomplete').length;

export const goals: Count = (events) => events.filter(isScored).length;

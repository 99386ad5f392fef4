import type { MatchEvent } from '../../core/data/records';
import { isFoulWonType } from '../eventTypes';
import { categoryKey, qualityTagMatches, valueText } from '../stats/subTagText';

/** The mean of what scouts gave, and how many of them gave something; 0 without any. */
export interface ScoutAverage {
  avg: number;
  n: number;
}

type Tagged = Pick<MatchEvent, 'subTags'>;
type Scale = readonly (readonly [word: string, score: number])[];

const IMPACT: Scale = [
  ['high', 10],
  ['medium', 6],
  ['low', 3],
];
const QUALITY: Scale = [
  ['excellent', 10],
  ['good', 6],
  ['poor', 2],
];
/** Of the rating by position, which goes to 100. */
const POSITION_QUALITY: Scale = [
  ['excellent', 100],
  ['good', 65],
  ['poor', 20],
];
const PILLAR_IMPACT: Scale = [
  ['high', 10],
  ['medium', 6.5],
  ['low', 3],
];
const PILLAR_QUALITY: Scale = [
  ['excellent', 10],
  ['good', 6.5],
  ['poor', 2.5],
];

function averageOf(events: readonly Tagged[], category: string, scale: Scale): ScoutAverage {
  let sum = 0;
  let n = 0;
  for (const { subTags } of events) {
    const tag = subTags?.find((one) => one?.category === category);
    if (!tag) continue;
    const value = valueText(tag).toLowerCase();
    const score = scale.find(([word]) => value.includes(word))?.[1];
    if (score === undefined) continue;
    sum += score;
    n += 1;
  }
  return { avg: n > 0 ? sum / n : 0, n };
}

/** Of "Decision", "Execution" or "Impact", on the scale of the fair rating. */
export const scoutTagAverage = (events: readonly Tagged[], category: string): ScoutAverage =>
  averageOf(events, category, category === 'Impact' ? IMPACT : QUALITY);

/** The same on the scale of the four-pillar rating. */
export const pillarScoutAverage = (events: readonly Tagged[], category: string): ScoutAverage =>
  averageOf(events, category, category === 'Impact' ? PILLAR_IMPACT : PILLAR_QUALITY);

/** The same on the scale of the rating by position. */
export const qualityAverage = (events: readonly Tagged[], category: string): ScoutAverage =>
  averageOf(events, category, POSITION_QUALITY);

export const isProgressive = (event: Tagged): boolean =>
  qualityTagMatches(event, /progressive|line-breaking|through ball/i);

export const isKeyMoment = ({ subTags }: Tagged): boolean =>
  (subTags ?? []).some(
    (tag) => /key pass|assist|chance/i.test(valueText(tag)) && /effect|quality/.test(categoryKey(tag)),
  );

/** Whether the player was booked. A foul that he won can carry a card too, but the opponent's. */
export const isBooked = (
  { type, subTags }: Pick<MatchEvent, 'type' | 'subTags'>,
  category = /^card$/,
): boolean =>
  !isFoulWonType(type) &&
  (subTags ?? []).some((tag) => /yellow|red/i.test(valueText(tag)) && category.test(categoryKey(tag)));

/** Whether the player was pressed hard while he had the ball. */
export const isUnderHighPressure = ({ subTags }: Tagged): boolean =>
  (subTags ?? []).some((tag) => tag?.category === 'Pressure' && /high/i.test(valueText(tag)));

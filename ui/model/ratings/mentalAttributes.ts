/*
 * Derives eight mental attributes from a player's events, each with a value for the chart, the
 * figures behind it and a hint. Three are averages of scouts' marks, one is a success rate under
 * pressure, and four start from a fixed number and move with counts. Where there are no marks or
 * no pressed actions the value is a neutral 5 with a dash, so the dash and not the number tells
 * that data is lacking.
 */
import type { MatchEvent } from '../../core/data/records';
import { typesOf } from '../data/eventTypeSets';
import { tenthText } from '../format';
import { outcomeStats } from '../stats/outcomes';
import { clampScore } from './scoreTools';
import { isBooked, isProgressive, isUnderHighPressure, scoutTagAverage } from './scoutTags';

export interface MentalAttribute {
  label: string;
  /** 0 to 10, not rounded. */
  value: number;
  /** What the value rests on, as it is shown. */
  raw: string;
  hint: string;
}

/** Handball has buttons for them, and for suspensions. */
const CARD_TYPES = typesOf('card');

/** Own third and a little more, in percent of the pitch. */
const DEEP_WITHIN = 35;

/** Distance from the goal line that the player defends; the away team defends the right one. */
function distanceFromOwnGoal({ x, teamId }: MatchEvent): number {
  // An unknown place counts as midfield, which is beyond the deep zone, so such an event adds
  // nothing to Leadership.
  if (x == null) return 50;
  // For the away team x is mirrored: 80 becomes 20 and is deep, while for the home team 80 is far
  // up the pitch.
  return teamId === 'away' ? 100 - x : x;
}

/**
 * The result is spread into an attribute, so its keys must stay "value" and "raw".
 */
function scouted(events: readonly MatchEvent[], category: string) {
  const { avg, n } = scoutTagAverage(events, category);
  return n > 0 ? { value: avg, raw: `${tenthText(avg)} (${n})` } : { value: 5, raw: '—' };
}

function composure(events: readonly MatchEvent[]) {
  const pressed = events.filter(
    (event) => ['pass', 'dribble', 'carry'].includes(event.type) && isUnderHighPressure(event),
  );
  if (pressed.length === 0) return { value: 5, raw: '—' };
  const { success, judged } = outcomeStats(pressed);
  const share = judged > 0 ? success / judged : 0;
  // 3 of 4 judged actions succeeded: 2 + 8 × 0.75 = 8. The number in brackets is that of all
  // pressed actions, judged or not.
  return { value: clampScore(2 + 8 * share), raw: `${Math.round(share * 100)}% (${pressed.length})` };
}

/**
 * Without events the four counted attributes show their starting values 3, 3, 4 and 10, because
 * Discipline alone begins at the top and loses points.
 */
export function mentalAttributes(events: readonly MatchEvent[]): MentalAttribute[] {
  const count = (test: (event: MatchEvent) => boolean) => events.filter(test).length;
  const ofTypes = (...types: string[]) => count(({ type }) => types.includes(type));
  const progressive = count(isProgressive);
  const carries = ofTypes('carry');
  // Ten reads reach the full 10, by 3 + 0.7 × 10; further ones are cut off by the clamp.
  const reads = ofTypes('interception', 'second-ball', 'ball-recovery');
  // An interception near the own goal counts here and among the reads, so it raises both
  // Leadership and Game Reading.
  const interventions = count(
    (event) =>
      ['block', 'interception', 'clearance'].includes(event.type) && distanceFromOwnGoal(event) < DEEP_WITHIN,
  );
  const fouls = ofTypes('foul-committed', 'hb-foul', 'hb-offensive-foul');
  // An event that is a card and is also marked as booked counts once. A booked foul still costs
  // twice, as foul and as card: 10 - 0.6 - 2 = 7.4.
  const cards = count((event) => CARD_TYPES.includes(event.type) || isBooked(event));
  return [
    { label: 'Decision ★', ...scouted(events, 'Decision'), hint: 'Scout-rated decision quality' },
    { label: 'Execution ★', ...scouted(events, 'Execution'), hint: 'Scout-rated execution quality' },
    { label: 'Impact ★', ...scouted(events, 'Impact'), hint: 'Scout-rated impact on the play' },
    { label: 'Composure', ...composure(events), hint: 'Success rate on actions under high pressure' },
    {
      label: 'Progressive Thinking',
      value: clampScore(3 + progressive + 0.4 * carries),
      raw: `${progressive} prog · ${carries} carry`,
      hint: 'Progressive passes + ball-carries',
    },
    {
      label: 'Game Reading',
      value: clampScore(3 + 0.7 * reads),
      raw: String(reads),
      hint: 'Interceptions + second balls + recoveries',
    },
    {
      label: 'Leadership',
      value: clampScore(4 + 0.8 * interventions),
      raw: String(interventions),
      hint: 'Defensive interventions in own third',
    },
    {
      label: 'Discipline',
      value: clampScore(10 - 0.6 * fouls - 2 * cards),
      raw: `${fouls}F · ${cards}C`,
      hint: 'Inverse of fouls + cards',
    },
  ];
}

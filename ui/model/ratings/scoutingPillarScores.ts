/*
 * Turns a list of events into four pillar scores from 0 to 10, each with a count of contributing
 * actions and highlights in two languages. The technical and tactical pillars blend scout
 * averages, the share of successes and the volume through blendPillarScore, and the tactical one
 * then adds capped bonuses. The physical pillar starts from the endurance index, while the
 * psychological one weighs impact, composure, discipline and volume. Missing inputs are left out
 * and their weight goes to the rest. Scores are clamped first and rounded to a tenth last.
 */
import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { PILLAR_TACTICAL_TYPES, PILLAR_TECHNICAL_TYPES } from '../data/ratingWords';
import { isFoulWonType } from '../eventTypes';
import { tenthText, toTenth } from '../format';
import { isScored } from '../stats/goals';
import { outcomeStats } from '../stats/outcomes';
import { computeEnduranceIndex } from './endurance';
import { highlightsOf, type RatingPillar } from './pillar';
import { clampScore } from './scoreTools';
import {
  isBooked,
  isKeyMoment,
  isProgressive,
  isUnderHighPressure,
  pillarScoutAverage,
  type ScoutAverage,
} from './scoutTags';

export type ScoutingPillar = RatingPillar<InBothLanguages>;
type Events = readonly MatchEvent[];

export const both = (en: string, ar: string): InBothLanguages => ({ en, ar });

const ofTypes = (events: Events, ...types: string[]) => events.filter(({ type }) => types.includes(type));

/** Null when nobody said how the actions ended. */
export function pillarOutcomeScore(events: Events): number | null {
  const { success, judged } = outcomeStats(events);
  // Runs from 2.4 with no success to 9.6 with nothing but successes; 1 of 10 gives 2.4 + 0.72 =
  // 3.12.
  return judged === 0 ? null : clampScore(2.4 + (7.2 * success) / judged);
}

/**
 * Climbs from 3.4 to 8.6, which is reached at the reference; more actions add nothing. 10 actions
 * against 14 give 3.4 + 3.71 = 7.11. No action at all has a fixed score of 4.
 */
export const pillarVolumeScore = (count: number, reference: number): number =>
  count <= 0 ? 4 : clampScore(3.4 + 5.2 * Math.min(1, count / reference));

/** The more scouts said, the less outcomes and volume count. */
export function blendPillarScore(scout: ScoutAverage, outcome: number | null, volume: number): number {
  // An average of 0 from no tags means "unknown", so it must not be blended in as a bad score. In
  // each case the weights add up to 1.
  if (scout.n === 0) return clampScore(outcome === null ? volume : 0.65 * outcome + 0.35 * volume);
  if (outcome === null) return clampScore(0.7 * scout.avg + 0.3 * volume);
  // The third tag moves the scouts' weight from 0.42 to 0.55. With a scout average of 10, an
  // outcome of 2.4 and a volume of 4, two tags give 5.91 and three give 6.82.
  return clampScore(
    scout.n >= 3
      ? 0.55 * scout.avg + 0.3 * outcome + 0.15 * volume
      : 0.42 * scout.avg + 0.38 * outcome + 0.2 * volume,
  );
}

export function technicalPillar(events: Events): ScoutingPillar {
  const actions = events.filter(({ type }) => PILLAR_TECHNICAL_TYPES.has(type));
  const count = actions.length;
  // Without any on-ball action the Execution tags of all events stand in, while the count stays 0
  // and the volume score is 4.
  const execution = pillarScoutAverage(count > 0 ? actions : events, 'Execution');
  const { judged, rate } = outcomeStats(actions);
  // Without tags this text says nothing useful, but then the leading number of its highlight is 0,
  // which drops it from the list.
  const average = `${tenthText(execution.avg)}/10 (${execution.n})`;
  return {
    score: toTenth(blendPillarScore(execution, pillarOutcomeScore(actions), pillarVolumeScore(count, 14))),
    contributing: count,
    highlights: highlightsOf(
      [count, both(`${count} on-ball actions`, `${count} حركة بالكرة`)],
      [execution.n, both(`Execution ${average}`, `تنفيذ ${average}`)],
      [judged, both(`${rate}% success`, `نجاح ${rate}%`)],
    ),
  };
}

export function tacticalPillar(events: Events): ScoutingPillar {
  const actions = events.filter(({ type }) => PILLAR_TACTICAL_TYPES.has(type));
  const count = actions.length;
  // Decision tags are taken from all events, whereas outcomes and volume come from the tactical
  // types alone.
  const decision = pillarScoutAverage(events, 'Decision');
  const progressive = events.filter(isProgressive).length;
  const reads = ofTypes(events, 'interception', 'block', 'clearance', 'second-ball').length;
  const base = blendPillarScore(decision, pillarOutcomeScore(actions), pillarVolumeScore(count, 16));
  // Each progressive event adds 0.18 up to 1.1, so the seventh is the last to change anything.
  // Reads add 0.08 each below, capped at 0.6 from the eighth on.
  const advanced = clampScore(base + Math.min(1.1, 0.18 * progressive));
  const average = `${tenthText(decision.avg)}/10 (${decision.n})`;
  return {
    score: toTenth(clampScore(advanced + Math.min(0.6, 0.08 * reads))),
    contributing: count,
    highlights: highlightsOf(
      [count, both(`${count} tactical actions`, `${count} حركة تكتيكية`)],
      [decision.n, both(`Decision ${average}`, `قرار ${average}`)],
      [progressive, both(`${progressive} progressive`, `${progressive} تقدمية`)],
      [reads, both(`${reads} reads / blocks`, `${reads} قراءة / قطع`)],
    ),
  };
}

export function physicalPillar(events: Events, minutes?: number | null): ScoutingPillar {
  const pei = computeEnduranceIndex(events, minutes);
  const { index, duelWinPct, press, highIntensity } = pei;
  const contests = pei.groundDuels + pei.aerialDuels + press + pei.recoveries + highIntensity;
  // The index goes to 100, the pillars to 10.
  const base = index / 10;
  const volume = pillarVolumeScore(contests, 18);
  // Without a duel percentage its weight is shared between the index and the volume. An index of
  // 10 and no contests give 0.75 + 0.25 * 4 = 1.75. With duels, winning half of them is worth 2.5
  // + 3.5 = 6 before weighting.
  const score =
    duelWinPct === null
      ? 0.75 * base + 0.25 * volume
      : 0.62 * base + 0.25 * clampScore(2.5 + (7 * duelWinPct) / 100) + 0.13 * volume;
  return {
    score: toTenth(clampScore(score)),
    contributing: contests,
    highlights: highlightsOf(
      [1, both(`PEI ${index}/100`, `تحمل ${index}/100`)],
      [duelWinPct === null ? 0 : 1, both(`Duels ${duelWinPct}%`, `التحامات ${duelWinPct}%`)],
      [press, both(`${press} press`, `${press} ضغط`)],
      [highIntensity, both(`${highIntensity} high-intensity`, `${highIntensity} شدة عالية`)],
    ),
  };
}

/** How a player did with the ball while he was pressed hard; null when he never was. */
function composureOf(events: Events): { score: number; count: number } | null {
  // Only actions on the ball count here; a tackle tagged with high pressure is left out.
  const pressed = ofTypes(events, 'pass', 'dribble', 'carry', 'shot', 'goal-for').filter(isUnderHighPressure);
  if (pressed.length === 0) return null;
  const { success, judged } = outcomeStats(pressed);
  // Pressed actions without a judged outcome give a middling 5.5 instead of null, so composure
  // still takes part in the score.
  const score = judged === 0 ? 5.5 : clampScore(2.5 + (7.5 * success) / judged);
  return { score, count: pressed.length };
}

export function psychologicalPillar(events: Events): ScoutingPillar {
  const impact = pillarScoutAverage(events, 'Impact');
  const volume = pillarVolumeScore(events.length, 20);
  const composure = composureOf(events);
  const fouls = ofTypes(events, 'foul-committed').length;
  const errors = ofTypes(events, 'def-error').length;
  // The wider pattern also accepts category keys that merely contain "card", which the default of
  // isBooked would refuse.
  const cards = events.filter((event) => isBooked(event, /card/)).length;
  // A foul that brought a card costs both deductions: 10 - 0.55 - 1.8 = 7.65.
  const discipline = clampScore(10 - 0.55 * fouls - 1.8 * cards - 0.9 * errors);
  // An event that fits several of these conditions is still one key moment. Each adds 0.35 to the
  // final score, and the cap of 1.2 is reached with the fourth.
  const keyMoments = events.filter(
    (event) => isFoulWonType(event.type) || isScored(event) || isKeyMoment(event),
  ).length;

  // The weights of each case add up to 1, so a missing impact or composure neither lowers nor
  // raises the score by itself. Ten plain passes have a discipline of 10 and a volume of 6: 4.5 +
  // 3.3 = 7.8.
  let score: number;
  if (impact.n > 0 && composure) {
    score = 0.45 * impact.avg + 0.25 * composure.score + 0.2 * discipline + 0.1 * volume;
  } else if (impact.n > 0) score = 0.55 * impact.avg + 0.25 * discipline + 0.2 * volume;
  else if (composure) score = 0.4 * composure.score + 0.35 * discipline + 0.25 * volume;
  else score = 0.45 * discipline + 0.55 * volume;

  const average = `${tenthText(impact.avg)}/10 (${impact.n})`;
  const calm = composure && `${tenthText(composure.score)} (${composure.count})`;
  return {
    score: toTenth(clampScore(score + Math.min(1.2, 0.35 * keyMoments))),
    contributing: events.length,
    highlights: highlightsOf(
      [impact.n, both(`Impact ${average}`, `تأثير ${average}`)],
      [composure?.count ?? 0, both(`Composure ${calm}`, `ثبات ${calm}`)],
      [1, both(`Discipline ${tenthText(discipline)}`, `انضباط ${tenthText(discipline)}`)],
      [keyMoments, both(`${keyMoments} key moments`, `${keyMoments} لحظة حاسمة`)],
    ),
  };
}

import type { Language, MatchEvent, Player } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { PILLAR_ROLES, PILLAR_WEIGHTS, type PositionGroup } from '../data/positionTables';
import { PILLAR_TACTICAL_TYPES, PILLAR_TECHNICAL_TYPES } from '../data/ratingWords';
import { tenthText, toTenth } from '../format';
import { positionGroupOf, withArticle } from '../positionGroups';
import type { RadarAxis } from '../radarAxis';
import { playerRows } from '../stats/byPlayer';
import { percentOrNull } from '../stats/outcomes';
import { computeEnduranceIndex } from './endurance';
import { estimateMinutesPlayed } from './minutesPlayed';
import { countPillarOutcomeTags } from './outcomeTags';
import { emptyPillar, highlightsOf, type RatingPillar } from './pillar';
import { NO_TIER, scoreBandOf } from './scoreBands';
import { clampScore } from './scoreTools';
import {
  isBooked,
  isKeyMoment,
  isProgressive,
  isUnderHighPressure,
  pillarScoutAverage,
  type ScoutAverage,
} from './scoutTags';

export const PILLAR_KEYS = ['technical', 'tactical', 'physical', 'psychological'] as const;

type PillarKey = (typeof PILLAR_KEYS)[number];
type Pillar = RatingPillar<InBothLanguages>;
type Pillars = Record<PillarKey, Pillar>;
type Events = readonly MatchEvent[];

export interface ScoutingPillars extends Pillars {
  /** 0 to 10, to one decimal. */
  overall: number;
  /** Events that were rated. */
  sample: number;
  tier: string;
  positionGroup: PositionGroup;
  weights: (typeof PILLAR_WEIGHTS)[PositionGroup];
  /** The endurance index of the same events. */
  pei: number;
  recommendation: string;
  recommendationColor: string;
  role: InBothLanguages;
  summary: InBothLanguages;
}

export const PILLAR_META: Readonly<
  Record<PillarKey, InBothLanguages & { hintEn: string; hintAr: string; color: string }>
> = {
  technical: {
    en: 'Technical',
    ar: 'التقني',
    hintEn: 'Execution quality + Pass / Shot / Dribble / Cross / Carry / GK',
    hintAr: 'جودة التنفيذ + تمرير / تسديد / مراوغة / عرضية / حمل / حراسة',
    color: '#8BC412',
  },
  tactical: {
    en: 'Tactical',
    ar: 'التكتيكي',
    hintEn: 'Decision quality + Press / Off-ball run / Interception / Progression',
    hintAr: 'جودة القرار + ضغط / ركض بدون كرة / قطع / تقدم',
    color: '#8BC412',
  },
  physical: {
    en: 'Physical',
    ar: 'البدني',
    hintEn: 'Endurance index from duels, press, recoveries and high-intensity actions',
    hintAr: 'مؤشر التحمل من الالتحامات والضغط والاستخلاص والحركات عالية الشدة',
    color: '#AEE51A',
  },
  psychological: {
    en: 'Psychological',
    ar: 'النفسي',
    hintEn: 'Impact, composure under press, discipline, key moments',
    hintAr: 'التأثير، الثبات تحت الضغط، الانضباط، اللحظات الحاسمة',
    color: '#fbbf24',
  },
};

/** Fewer events than this are not enough for a verdict. */
const VERDICT_SAMPLE = 6;

const both = (en: string, ar: string): InBothLanguages => ({ en, ar });

const ofTypes = (events: Events, ...types: string[]) => events.filter(({ type }) => types.includes(type));

/** Null when nobody said how the actions ended. */
export function pillarOutcomeScore(events: Events): number | null {
  const { positive, negative, n } = countPillarOutcomeTags(events);
  if (n === 0) return null;
  const judged = positive + negative;
  return judged === 0 ? 5 : clampScore(2.4 + (7.2 * positive) / judged);
}

export const pillarVolumeScore = (count: number, reference: number): number =>
  count <= 0 ? 4 : clampScore(3.4 + 5.2 * Math.min(1, count / reference));

/** The more scouts said, the less outcomes and volume count. */
export function blendPillarScore(scout: ScoutAverage, outcome: number | null, volume: number): number {
  if (scout.n === 0) return clampScore(outcome === null ? volume : 0.65 * outcome + 0.35 * volume);
  if (outcome === null) return clampScore(0.7 * scout.avg + 0.3 * volume);
  return clampScore(
    scout.n >= 3
      ? 0.55 * scout.avg + 0.3 * outcome + 0.15 * volume
      : 0.42 * scout.avg + 0.38 * outcome + 0.2 * volume,
  );
}

export function technicalPillar(events: Events): Pillar {
  const actions = events.filter(({ type }) => PILLAR_TECHNICAL_TYPES.has(type));
  const count = actions.length;
  const execution = pillarScoutAverage(count > 0 ? actions : events, 'Execution');
  const outcomes = countPillarOutcomeTags(actions);
  const rate = percentOrNull(outcomes.positive, Math.max(1, outcomes.positive + outcomes.negative));
  const average = `${tenthText(execution.avg)}/10 (${execution.n})`;
  return {
    score: toTenth(blendPillarScore(execution, pillarOutcomeScore(actions), pillarVolumeScore(count, 14))),
    contributing: count,
    highlights: highlightsOf(
      [count, both(`${count} on-ball actions`, `${count} حركة بالكرة`)],
      [execution.n, both(`Execution ${average}`, `تنفيذ ${average}`)],
      [outcomes.n, both(`${rate}% success`, `نجاح ${rate}%`)],
    ),
  };
}

export function tacticalPillar(events: Events): Pillar {
  const actions = events.filter(({ type }) => PILLAR_TACTICAL_TYPES.has(type));
  const count = actions.length;
  const decision = pillarScoutAverage(events, 'Decision');
  const progressive = events.filter(isProgressive).length;
  const reads = ofTypes(events, 'interception', 'block', 'clearance', 'second-ball').length;
  const base = blendPillarScore(decision, pillarOutcomeScore(actions), pillarVolumeScore(count, 16));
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

export function physicalPillar(events: Events, minutes?: number | null): Pillar {
  const pei = computeEnduranceIndex(events, minutes);
  const { index, duelWinPct, press, highIntensity } = pei;
  const contests = pei.groundDuels + pei.aerialDuels + press + pei.recoveries + highIntensity;
  const base = index / 10;
  const volume = pillarVolumeScore(contests, 18);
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
  const pressed = ofTypes(events, 'pass', 'dribble', 'carry', 'shot').filter(isUnderHighPressure);
  if (pressed.length === 0) return null;
  const { positive, negative } = countPillarOutcomeTags(pressed);
  const judged = positive + negative;
  const score = judged === 0 ? 5.5 : clampScore(2.5 + (7.5 * positive) / judged);
  return { score, count: pressed.length };
}

export function psychologicalPillar(events: Events): Pillar {
  const impact = pillarScoutAverage(events, 'Impact');
  const volume = pillarVolumeScore(events.length, 20);
  const composure = composureOf(events);
  const fouls = ofTypes(events, 'foul-committed').length;
  const errors = ofTypes(events, 'def-error').length;
  const cards = events.filter((event) => isBooked(event, /card/)).length;
  const discipline = clampScore(10 - 0.55 * fouls - 1.8 * cards - 0.9 * errors);
  const keyMoments = events.filter(
    (event) => ['goal-for', 'won-foul', 'foul-conceded'].includes(event.type) || isKeyMoment(event),
  ).length;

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

export function pillarRecommendation(
  overall: number,
  sample: number,
): Pick<ScoutingPillars, 'recommendation' | 'recommendationColor'> {
  // 6.5 is the lower end of "Monitor Closely".
  const { recommendation, color } = scoreBandOf(sample < VERDICT_SAMPLE ? 6.5 : overall);
  return { recommendation, recommendationColor: color };
}

export const pillarTier = (overall: number, sample: number): string =>
  sample === 0 ? NO_TIER : scoreBandOf(overall).tier;

export function pillarSummary(
  overall: number,
  sample: number,
  role: InBothLanguages,
  pillars: Pillars,
): InBothLanguages {
  if (sample === 0) {
    return both('No Scouting events recorded for this player.', 'لا توجد أحداث سكوتينج لهذا اللاعب.');
  }
  if (sample < VERDICT_SAMPLE) {
    return both(
      `Limited sample (${sample} tags) — keep tagging before a firm verdict.`,
      `عينة محدودة (${sample} تاج) — أكمل التاج قبل حكم نهائي.`,
    );
  }
  const ranked = PILLAR_KEYS.map((key) => ({ ...PILLAR_META[key], score: pillars[key].score })).sort(
    (a, b) => b.score - a.score,
  );
  const best = ranked[0]!;
  const worst = ranked.at(-1)!;
  const [all, high, low] = [overall, best.score, worst.score].map(tenthText);
  return both(
    `Rated ${all}/10 as ${withArticle(role.en)}. Strongest in ${best.en} (${high}), weakest in ${worst.en} (${low}).`,
    `تقييم ${all}/10 كـ${role.ar}. الأقوى ${best.ar} (${high})، الأضعف ${worst.ar} (${low}).`,
  );
}

/** A player's or a team's events of the Scouting board, on four pillars. It answers with the empty result, never throws. */
export function computeScoutingPillars(
  events: Events,
  position?: string | null,
  minutes?: number | null,
): ScoutingPillars {
  const positionGroup = positionGroupOf(position);
  try {
    if (events.length > 0) return ratedPillars(events, positionGroup, minutes);
  } catch (error) {
    console.error('computeScoutingPillars failed', error);
  }
  const nothing = {
    technical: emptyPillar(),
    tactical: emptyPillar(),
    physical: emptyPillar(),
    psychological: emptyPillar(),
  };
  const { recommendation, color } = scoreBandOf(0);
  return {
    ...resultOf(nothing, 0, positionGroup, 0, 0),
    recommendation,
    recommendationColor: color,
  };
}

function ratedPillars(events: Events, group: PositionGroup, minutes?: number | null): ScoutingPillars {
  const pillars = {
    technical: technicalPillar(events),
    tactical: tacticalPillar(events),
    physical: physicalPillar(events, minutes),
    psychological: psychologicalPillar(events),
  };
  const weights = PILLAR_WEIGHTS[group];
  const overall = PILLAR_KEYS.reduce((sum, key) => sum + pillars[key].score * weights[key], 0);
  const pei = computeEnduranceIndex(events, minutes).index;
  return resultOf(pillars, toTenth(clampScore(overall)), group, events.length, pei);
}

function resultOf(
  pillars: Pillars,
  overall: number,
  positionGroup: PositionGroup,
  sample: number,
  pei: number,
): ScoutingPillars {
  const role = PILLAR_ROLES[positionGroup];
  return {
    overall,
    ...pillars,
    sample,
    tier: pillarTier(overall, sample),
    positionGroup,
    weights: PILLAR_WEIGHTS[positionGroup],
    pei,
    ...pillarRecommendation(overall, sample),
    role,
    summary: pillarSummary(overall, sample, role, pillars),
  };
}

/** The best players first. `allEvents` brings the substitutions when `events` is only a part. */
export function squadScoutingPillars<P extends Pick<Player, 'id' | 'position'>>(
  events: Events,
  players: readonly P[],
  allEvents: Events = events,
): ({ player: P } & ScoutingPillars)[] {
  const substitutions = allEvents.filter(({ type }) => type === 'substitution');
  return playerRows(players, events, (player, own) => ({
    player,
    ...computeScoutingPillars(own, player.position, estimateMinutesPlayed(player.id, own, substitutions)),
  })).sort((a, b) => b.overall - a.overall || b.sample - a.sample);
}

export const pillarRadarAxes = (
  pillars: Pick<ScoutingPillars, PillarKey>,
  lang: Language = 'en',
): RadarAxis[] => PILLAR_KEYS.map((key) => ({ axis: PILLAR_META[key][lang], value: pillars[key].score }));

/*
 * Combines the four pillar scores into one rating with a tier, a recommendation, a role and a
 * summary in two languages. computeScoutingPillars finds the position group and the keeping score,
 * ratedPillars weighs the pillars by that group, and resultOf puts the answer together, for the
 * empty result too. computeTeamPillars takes the same path without a position or keeping, then
 * rewrites the summary. Small samples get a tier but no firm verdict.
 */
import type { Language, MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { PILLAR_ROLES, PILLAR_WEIGHTS, type PositionGroup } from '../data/positionTables';
import { tenthText, toTenth } from '../format';
import { positionGroupOf, withArticle } from '../positionGroups';
import type { RadarAxis } from '../radarAxis';
import { keptMatchOf } from '../stats/goalsAgainst';
import { computeEnduranceIndex } from './endurance';
import { type KeepingScore, keepingScoreOf, withKeeping } from './keepingScore';
import { matchSpanMinutes } from './minutesPlayed';
import { emptyPillar } from './pillar';
import { NO_TIER, scoreBandOf } from './scoreBands';
import { clampScore } from './scoreTools';
import {
  both,
  physicalPillar,
  psychologicalPillar,
  type ScoutingPillar,
  tacticalPillar,
  technicalPillar,
} from './scoutingPillarScores';

/**
 * The order matters: it sets the order of the radar axes and decides between equal scores in the
 * summary.
 */
export const PILLAR_KEYS = ['technical', 'tactical', 'physical', 'psychological'] as const;

export type PillarKey = (typeof PILLAR_KEYS)[number];
type Pillars = Record<PillarKey, ScoutingPillar>;
type Events = readonly MatchEvent[];

export interface ScoutingPillars extends Pillars {
  /** 0 to 10, to one decimal. */
  overall: number;
  /** Events that were rated. */
  sample: number;
  /**
   * The "no tier" value without events; otherwise it follows the overall score, however small the
   * sample.
   */
  tier: string;
  positionGroup: PositionGroup;
  weights: (typeof PILLAR_WEIGHTS)[PositionGroup];
  /** The endurance index of the same events. */
  pei: number;
  /**
   * Held at the band of 6.5 while the sample is too small, whatever the overall score is. Only the
   * empty result takes the band of 0.
   */
  recommendation: string;
  recommendationColor: string;
  role: InBothLanguages;
  summary: InBothLanguages;
}

/**
 * The names `en` and `ar` double as language codes: pillarRadarAxes looks the label up by them.
 */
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
    hintAr: 'مؤشر التحمل من الالتحامات والضغط واستعادة الكرة والحركات عالية الشدة',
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

/**
 * Five events rated 9 still get the recommendation for 6.5; with the sixth event the overall score
 * decides.
 */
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

/** Teams have no role. */
export function pillarSummary(
  overall: number,
  sample: number,
  role: InBothLanguages | null,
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
  // Mapping makes a new array, so sorting does not touch PILLAR_KEYS. The sort is stable: if all
  // four scores are equal, technical is named the strongest and psychological the weakest.
  const ranked = PILLAR_KEYS.map((key) => ({ ...PILLAR_META[key], score: pillars[key].score })).sort(
    (a, b) => b.score - a.score,
  );
  const best = ranked[0]!;
  const worst = ranked.at(-1)!;
  const [all, high, low] = [overall, best.score, worst.score].map(tenthText);
  const as = role ? both(` as ${withArticle(role.en)}`, ` كـ${role.ar}`) : both('', '');
  return both(
    `Rated ${all}/10${as.en}. Strongest in ${best.en} (${high}), weakest in ${worst.en} (${low}).`,
    `تقييم ${all}/10${as.ar}. الأقوى ${best.ar} (${high})، الأضعف ${worst.ar} (${low}).`,
  );
}

/** Events of the Scouting board on four pillars, as a player's. It answers with the empty result, never throws. */
export function computeScoutingPillars(
  events: Events,
  position?: string | null,
  minutes?: number | null,
  keeping?: KeepingScore | null,
): ScoutingPillars {
  // Worked out before the try block, because the empty result needs the group as well.
  const positionGroup = positionGroupOf(position);
  try {
    if (events.length > 0) {
      // Undefined and null differ here: undefined has the keeping score worked out from the
      // events, while null says that keeping must not count.
      const kept =
        keeping === undefined ? keepingScoreOf({ ...keptMatchOf(events), events }, position) : keeping;
      return ratedPillars(events, positionGroup, minutes, kept);
    }
  } catch (error) {
    // After logging, control falls through to the same empty result that an empty list gets.
    console.error('computeScoutingPillars failed', error);
  }
  const nothing = {
    technical: emptyPillar(),
    tactical: emptyPillar(),
    physical: emptyPillar(),
    psychological: emptyPillar(),
  };
  const { recommendation, color } = scoreBandOf(0);
  // The order of the spreads matters. For a sample of 0 resultOf brings the recommendation of 6.5,
  // and the two fields after it replace that with the band of 0.
  return {
    ...resultOf(nothing, 0, positionGroup, 0, 0),
    recommendation,
    recommendationColor: color,
  };
}

/** `allEvents` are those of both teams, which played as long. One man's saves are not half of what a team does. */
export function computeTeamPillars(events: Events, allEvents: Events): ScoutingPillars {
  // The null switches keeping off, where undefined would have it worked out. Without a position
  // the general group sets the weights.
  const rated = computeScoutingPillars(events, undefined, matchSpanMinutes(allEvents), null);
  // The summary is written again because the first one names a role. The other fields, `role`
  // among them, stay as computed.
  return { ...rated, summary: pillarSummary(rated.overall, rated.sample, null, rated) };
}

function ratedPillars(
  events: Events,
  group: PositionGroup,
  minutes: number | null | undefined,
  keeping: KeepingScore | null,
): ScoutingPillars {
  // Passes a pillar through withKeeping and rounds afterwards, so that the overall score is built
  // from the same tenths that are shown.
  const kept = (pillar: ScoutingPillar) => {
    const judged = withKeeping(pillar, keeping, ({ saved, faced }) =>
      both(`${saved} of ${faced} shots saved`, `التصديات: ${saved} من ${faced}`),
    );
    return { ...judged, score: toTenth(judged.score) };
  };
  const pillars = {
    technical: kept(technicalPillar(events)),
    tactical: kept(tacticalPillar(events)),
    physical: kept(physicalPillar(events, minutes)),
    psychological: kept(psychologicalPillar(events)),
  };
  const weights = PILLAR_WEIGHTS[group];
  // Adds up the rounded pillar scores, each times the weight of its group; the sum is clamped and
  // rounded only once, below.
  const overall = PILLAR_KEYS.reduce((sum, key) => sum + pillars[key].score * weights[key], 0);
  // Uses the same events and minutes as physicalPillar, so this number agrees with the index in
  // that pillar's highlight.
  const pei = computeEnduranceIndex(events, minutes).index;
  return resultOf(pillars, toTenth(clampScore(overall)), group, events.length, pei);
}

/**
 * Tier, recommendation and summary all derive from the `overall` and `sample` given here, so
 * `overall` must already be clamped and rounded.
 */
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

export const pillarRadarAxes = (
  pillars: Pick<ScoutingPillars, PillarKey>,
  lang: Language = 'en',
): RadarAxis[] => PILLAR_KEYS.map((key) => ({ axis: PILLAR_META[key][lang], value: pillars[key].score }));

/*
 * Rates one player's events in a match from 0 to 10. Four pillars are scored separately, each
 * drawn towards RATING_PRIOR when little supports it, and a keeper's saves are mixed into all
 * four. The position's weights turn them into one score, which is drawn towards the prior once
 * more by the confidence in the sample and then capped. Sums run on unrounded scores; rounding
 * happens when the result is put together.
 */
import type { MatchEvent } from '../../core/data/records';
import { FAIR_RATING_WEIGHTS, type PositionGroup } from '../data/positionTables';
import { FAIR_PHYSICAL_TYPES, FAIR_TACTICAL_TYPES, FAIR_TECHNICAL_TYPES } from '../data/ratingWords';
import { tenthText, toTenth } from '../format';
import { positionGroupOf } from '../positionGroups';
import { keptMatchOf } from '../stats/goalsAgainst';
import { outcomeStats, percentOrNull } from '../stats/outcomes';
import { emptyFairness, type FairnessNote, fairnessNote } from './fairness';
import { type KeepingScore, keepingScoreOf, withKeeping } from './keepingScore';
import { limitMinutes } from './minutesPlayed';
import { emptyPillar, highlightsOf, type RatingPillar } from './pillar';
import { NO_TIER, scoreBandOf } from './scoreBands';
import {
  clampScore,
  RATING_PRIOR,
  sampleConfidence,
  shrinkToPrior,
  volumeFactor,
  wilsonLowerBound,
} from './scoreTools';
import { emptyVerdict, type ScoutingVerdict, scoutingVerdict } from './scoutingVerdict';
import { isBooked, isKeyMoment, isProgressive, scoutTagAverage } from './scoutTags';

/**
 * The pillars here are rounded, while the overall was made of the unrounded ones, so weighing the
 * shown scores again can give a slightly different number.
 */
export interface FairRating {
  /** 0 to 10, to one decimal. */
  overall: number;
  technical: RatingPillar;
  tactical: RatingPillar;
  physical: RatingPillar;
  mental: RatingPillar;
  /** Events that were rated. */
  sample: number;
  tier: string;
  positionGroup: PositionGroup;
  weights: (typeof FAIR_RATING_WEIGHTS)[PositionGroup];
  fairness: FairnessNote;
  verdict: ScoutingVerdict;
}

/** The highest overall of a rating that few events or minutes speak for. */
const LOW_CONFIDENCE_CAP = 7;
/**
 * Applies on top of the other cap, and the lower one wins.
 */
const TINY_SAMPLE_CAP = 6.5;

type Events = readonly MatchEvent[];
/**
 * Null means unknown. playedMinutes turns 0 into null, which is why the pillars can test this with
 * a plain truth check.
 */
type Minutes = number | null;

const ofTypes = (events: Events, types: ReadonlySet<string>) => events.filter(({ type }) => types.has(type));

const countOf = (events: Events, test: (event: MatchEvent) => boolean) =>
  events.reduce((count, event) => count + (test(event) ? 1 : 0), 0);

/** Scores stay unrounded here: the overall is made of them. */
function technicalPillar(events: Events, minutes: Minutes): RatingPillar {
  const actions = ofTypes(events, FAIR_TECHNICAL_TYPES);
  const count = actions.length;
  const { success, judged, rate } = outcomeStats(actions);
  const execution = scoutTagAverage(actions, 'Execution');
  // The starting point where no action was judged.
  let score = RATING_PRIOR;
  // Maps a share from 0 to 1 onto 3 to 9. The lower bound is used instead of the plain share, so
  // 12 of 12 count as 12/13 and give 8.54, and a short perfect run can't reach the top.
  if (judged > 0) score = 3 + 6 * wilsonLowerBound(success, judged);
  // The scouts' Execution marks make up half of the score, also where the other half is just the
  // prior.
  if (execution.n > 0) score = (score + execution.avg) / 2;
  score = clampScore(score + 0.35 * volumeFactor(count, 18, minutes));
  // Without technical actions, up to 4 of the player's other events stand in as the weight against
  // the prior. In the highlights, the number in front decides whether a text is shown: at 0 it is
  // left out.
  return {
    score: clampScore(shrinkToPrior(score, count || Math.min(events.length, 4))),
    contributing: count,
    highlights: highlightsOf(
      [
        count,
        minutes
          ? `${count} attacking (${Math.round((count / minutes) * 90)}/90)`
          : `${count} attacking actions`,
      ],
      [judged, `${rate}% success (${judged})`],
      [execution.n, `Execution ${tenthText(execution.avg)}/10`],
    ),
  };
}

function tacticalPillar(events: Events, minutes: Minutes): RatingPillar {
  const count = countOf(events, ({ type }) => FAIR_TACTICAL_TYPES.has(type));
  const decision = scoutTagAverage(events, 'Decision');
  // Goes into the highlights alone and has no part in the score.
  const progressive = countOf(events, isProgressive);
  // Decision marks replace the prior outright; unlike Execution in the technical pillar they are
  // not averaged with anything.
  const score = (decision.n > 0 ? decision.avg : RATING_PRIOR) + 0.4 * volumeFactor(count, 22, minutes);
  return {
    score: clampScore(shrinkToPrior(clampScore(score), Math.max(count, decision.n))),
    contributing: count,
    highlights: highlightsOf(
      [count, `${count} tactical actions`],
      [decision.n, `Decision ${tenthText(decision.avg)}/10`],
      [progressive, `${progressive} progressive passes`],
    ),
  };
}

function physicalPillar(events: Events, minutes: Minutes): RatingPillar {
  const actions = ofTypes(events, FAIR_PHYSICAL_TYPES);
  const count = actions.length;
  const { success, judged, rate } = outcomeStats(actions);
  // The same scale from 3 to 9 as in the technical pillar, but without marks by scouts.
  const base = judged > 0 ? 3 + 6 * wilsonLowerBound(success, judged) : RATING_PRIOR;
  const score = clampScore(base + 0.4 * volumeFactor(count, 16, minutes));
  return {
    score: clampScore(shrinkToPrior(score, count || Math.min(events.length, 4))),
    contributing: count,
    highlights: highlightsOf([count, `${count} duels / physical actions`], [judged, `${rate}% duels won`]),
  };
}

function mentalPillar(events: Events, minutes: Minutes): RatingPillar {
  const impact = scoutTagAverage(events, 'Impact');
  const fouls = countOf(events, ({ type }) => type === 'foul-committed');
  const cards = countOf(events, (event) => isBooked(event));
  const keyMoments = countOf(events, isKeyMoment);
  // The same fouls weigh more in a short appearance.
  const foulScale = minutes ? Math.min(1.2, 90 / Math.max(minutes, 15)) : 1;
  // Fouls cost at most 2 points together, cards 1.5 each without a limit. Two fouls and a card in
  // 60 minutes cost 2 × 0.4 × 1.2 + 1.5 = 2.46.
  const score =
    (impact.n > 0 ? impact.avg : RATING_PRIOR) - Math.min(2, fouls * 0.4 * foulScale) - cards * 1.5;
  // Up to 6 events count as weight whatever their type, more than that just through Impact marks.
  return {
    score: clampScore(shrinkToPrior(score, Math.max(impact.n, Math.min(events.length, 6)))),
    contributing: events.length,
    highlights: highlightsOf(
      [impact.n, `Impact ${tenthText(impact.avg)}/10`],
      [fouls, `${fouls} fouls committed`],
      [cards, `${cards} card(s)`],
      [keyMoments, `${keyMoments} key passes / assists`],
    ),
  };
}

/**
 * Returns a new pillar, so the unrounded one stays intact for the overall.
 */
const rounded = (pillar: RatingPillar): RatingPillar => ({ ...pillar, score: toTenth(pillar.score) });

function playedMinutes(value: number | null | undefined): Minutes {
  // Null, 0, negative, NaN and infinite values all mean "not known" and must not reach a division.
  if (!value || !Number.isFinite(value) || value <= 0) return null;
  return limitMinutes(Math.round(value));
}

/** Few events or minutes never make an extreme rating. */
function cappedOverall(overall: number, confidence: number, sample: number, minutes: Minutes) {
  let result = overall;
  let capped = false;
  // Below half confidence the rating is held at 7. The flag is also set when the cap changed
  // nothing, if there are fewer than 10 events or 25 minutes.
  if (confidence < 0.5) {
    result = Math.min(overall, LOW_CONFIDENCE_CAP);
    capped = overall - result > 0.01 || sample < 10 || (minutes !== null && minutes < 25);
  }
  // Doesn't ask for the confidence: 3 events are capped in any number of minutes, and 7 events are
  // if they fell within less than 15.
  if (sample < 4 || (minutes !== null && minutes < 15 && sample < 8)) {
    result = Math.min(result, TINY_SAMPLE_CAP);
    capped = true;
  }
  return { overall: clampScore(result), capped };
}

/** A player's events of one match as a rating from 0 to 10, drawn towards the middle where there is little to judge by. */
export function computeFairRating(
  events: Events,
  position?: string | null,
  sport?: string | null,
  options: {
    minutesPlayed?: number | null;
    matchMinutes?: number | null;
    /** By his own events if left out. */
    keeping?: KeepingScore | null;
  } = {},
): FairRating {
  const positionGroup = positionGroupOf(position);
  const weights = FAIR_RATING_WEIGHTS[positionGroup];
  const sample = events.length;
  const minutes = playedMinutes(options.minutesPlayed);
  // Leaves before any pillar is scored, since the prior would otherwise give a middling rating to
  // a player who did nothing. The 0 stands for "not rated".
  if (sample === 0) {
    return {
      overall: 0,
      technical: emptyPillar(),
      tactical: emptyPillar(),
      physical: emptyPillar(),
      mental: emptyPillar(),
      sample,
      tier: NO_TIER,
      positionGroup,
      weights,
      fairness: emptyFairness({ minutes }),
      verdict: emptyVerdict(positionGroup, sport),
    };
  }

  // The default applies when the option is undefined. An explicit null keeps the saves out of the
  // rating.
  const { keeping = keepingScoreOf({ ...keptMatchOf(events, sport), events }, position) } = options;
  // The names on the left and the functions below must stay in the same order; the cast to a tuple
  // would hide a mix-up.
  const [technical, tactical, physical, mental] = [
    technicalPillar,
    tacticalPillar,
    physicalPillar,
    mentalPillar,
  ].map((pillarOf) =>
    withKeeping(pillarOf(events, minutes), keeping, ({ saved, faced }) => `${saved} of ${faced} shots saved`),
  ) as [RatingPillar, RatingPillar, RatingPillar, RatingPillar];
  const raw = clampScore(
    technical.score * weights.technical +
      tactical.score * weights.tactical +
      physical.score * weights.physical +
      mental.score * weights.mental,
  );
  const confidence = sampleConfidence(sample, minutes);
  // The confidence decides the mix: at 0.5 the result lies halfway between the prior and the
  // weighted pillars, at 1 the prior drops out.
  const { overall, capped } = cappedOverall(
    RATING_PRIOR * (1 - confidence) + raw * confidence,
    confidence,
    sample,
    minutes,
  );

  // Counts the outcomes of all events, so this rate can differ from the one in a pillar's
  // highlights.
  const { success, fail, judged } = outcomeStats(events);
  // The length that the event rate is scaled to: 20 events in 30 minutes give 60 by default and 40
  // if the match lasts 60.
  const matchMinutes = options.matchMinutes && options.matchMinutes > 0 ? options.matchMinutes : 90;
  // The confidence is rounded here for display; the cap above used the exact value.
  const fairness = {
    minutes,
    eventsPer90: minutes ? toTenth((sample / minutes) * matchMinutes) : null,
    successRate: percentOrNull(success, judged),
    failRate: percentOrNull(fail, judged),
    outcomeN: judged,
    confidence: Math.round(confidence * 100) / 100,
    capped,
  };
  const pillars = {
    technical: rounded(technical),
    tactical: rounded(tactical),
    physical: rounded(physical),
    mental: rounded(mental),
  };
  // The verdict works with the rounded scores, so that it fits the numbers shown beside it.
  const verdict = scoutingVerdict(positionGroup, pillars, toTenth(overall), events, sport);
  const isLimited = sample < 10 || (minutes !== null && minutes < 25);
  const played = minutes === null ? '' : `, ${minutes}'`;
  // Needs both a doubtful rating and a small sample by count or minutes. The text ends in a space
  // because the verdict's summary follows directly.
  const caution =
    (capped || confidence < 0.45) && isLimited
      ? `Limited sample (${sample} events${played}) — fair rating ${toTenth(overall)}/10 with reduced confidence. `
      : '';
  return {
    overall: toTenth(overall),
    ...pillars,
    sample,
    // Of the unrounded score: 8.46 is shown as 8.5 and is still "Excellent".
    tier: scoreBandOf(overall).tier,
    positionGroup,
    weights,
    fairness: { ...fairness, ...fairnessNote(fairness) },
    verdict: { ...verdict, summary: caution + verdict.summary },
  };
}

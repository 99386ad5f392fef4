import type { MatchEvent } from '../../core/data/records';
import { toTenth } from '../format';
import { outcomeClassOf } from '../stats/outcomes';
import { categoryKey, valueText } from '../stats/subTagText';

const QUALITY_SCORES: ReadonlyMap<string, number> = new Map([
  ['excellent', 10],
  ['high', 10],
  ['good', 7],
  ['medium', 7],
  ['poor', 3],
  ['low', 3],
]);

/** What a scout's word is worth, from 0 to 10. */
export const qualityScore = (word: string | null | undefined): number | undefined =>
  QUALITY_SCORES.get((word ?? '').trim().toLowerCase());

const meanTenth = (scores: readonly number[]): number | undefined =>
  scores.length > 0 ? toTenth(scores.reduce((sum, score) => sum + score, 0) / scores.length) : undefined;

/** The mean of what scouts said of the events in one category. */
export const qualityAverageOf = (events: readonly MatchEvent[], category: string): number | undefined =>
  meanTenth(
    events.flatMap((event) => {
      const score = qualityScore(subTagValue(event, category));
      return score === undefined ? [] : [score];
    }),
  );

type DecisionVerdict = 'excellent' | 'good' | 'mixed' | 'poor';

export function decisionVerdict(...words: (string | undefined)[]): DecisionVerdict {
  const scores = words.map(qualityScore).filter((score) => score !== undefined);
  if (scores.length === 0) return 'mixed';
  const mean = scores.reduce((sum, score) => sum + score, 0) / scores.length;
  if (mean >= 8.5) return 'excellent';
  if (mean >= 6.5) return 'good';
  return mean <= 4 ? 'poor' : 'mixed';
}

/** The first sub-tag of the category, whatever its case: the same board writes "Outcome" and "outcome". */
export function subTagValue({ subTags }: Pick<MatchEvent, 'subTags'>, category: string): string | undefined {
  if (!Array.isArray(subTags)) return undefined;
  const tag = subTags.find((one) => categoryKey(one) === category.toLowerCase());
  return tag && (valueText(tag) || undefined);
}

export type Polarity = 'positive' | 'negative';

/** Outcomes of phases, which other statistics don't judge. */
const PHASE_OUTCOMES: ReadonlyMap<string, Polarity> = new Map([
  ['Goal Conceded', 'negative'],
  ['Defence Set', 'positive'],
  ['Fast Break Stopped', 'positive'],
]);

/** Whether an outcome speaks for the side that was tagged. The type matters: a goal is no success of the goalkeeper's. */
export function outcomePolarity(outcome: string | undefined, type = ''): Polarity | undefined {
  if (!outcome) return undefined;
  const ofPhase = PHASE_OUTCOMES.get(outcome);
  if (ofPhase) return ofPhase;
  // The outcome alone: sub-tags of other categories judge too.
  const judged = outcomeClassOf({ type, subTags: [{ category: 'Outcome', value: outcome }] });
  if (judged === 'neutral') return undefined;
  return judged === 'success' ? 'positive' : 'negative';
}

/** Football's buttons for what came on the own goal: they say nothing of how the team finishes. */
const SHOTS_OF_OTHERS = ['gk-saved-shot', 'gk-conceded-goal', 'goal-against', 'gk-primary', 'gk-additional'];

export function polarityOf(event: MatchEvent): Polarity | undefined {
  if (SHOTS_OF_OTHERS.includes(event.type)) return undefined;
  const told = outcomePolarity(subTagValue(event, 'Outcome'), event.type);
  // The button for the team's goals needs no outcome.
  return told ?? (event.type === 'goal-for' && !event.repeatsShot ? 'positive' : undefined);
}

function decisionPolarity(event: MatchEvent): Polarity | undefined {
  const verdict = decisionVerdict(subTagValue(event, 'Decision'));
  if (verdict === 'excellent') return 'positive';
  return verdict === 'poor' ? 'negative' : undefined;
}

/** How the event ended, then what a scout thinks of the decision. */
export const qualitySignals = (event: MatchEvent): Polarity[] =>
  SHOTS_OF_OTHERS.includes(event.type)
    ? []
    : [polarityOf(event), decisionPolarity(event)].filter((signal) => signal !== undefined);

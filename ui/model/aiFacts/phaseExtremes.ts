import { wilsonLowerBound } from '../ratings/scoreTools';
import { ANALYSIS_PHASES } from './analysisPhases';
import type { PhaseShare } from './analysisResult';
import { HANDBALL_CLASS_LABELS } from './handballClasses';

/** Fewer judged actions than this tell nothing about a phase. */
const FEWEST_JUDGED = 3;

/** In handball these are tagged for what went wrong, or for every shot alike: that compares with no other phase. */
const INCOMPARABLE = [HANDBALL_CLASS_LABELS.defense.en, HANDBALL_CLASS_LABELS.goalkeeper.en];

export const judgedIn = ({ judged }: PhaseShare) => judged.positive + judged.negative;
/** Enough to speak of it. Nobody can train what has no name. */
export const isWellJudged = (phase: PhaseShare): boolean =>
  judgedIn(phase) >= FEWEST_JUDGED && phase.label.en !== ANALYSIS_PHASES.other.en;

const successRate = (phase: PhaseShare) => phase.judged.positive / judgedIn(phase);

/** The phase where most speaks for that outcome: 10 of 14 say more than 3 of 4. */
const surest = (phases: readonly PhaseShare[], outcome: 'positive' | 'negative') =>
  phases.toSorted(
    (a, b) =>
      wilsonLowerBound(b.judged[outcome], judgedIn(b)) - wilsonLowerBound(a.judged[outcome], judgedIn(a)),
  )[0];

interface PhaseExtremes {
  strongest?: PhaseShare;
  weakest?: PhaseShare;
}

/** Where the team did best, and where worst; the numbers of each are told with it. */
export function phaseExtremes(phases: readonly PhaseShare[]): PhaseExtremes {
  const compared = phases.filter((phase) => isWellJudged(phase) && !INCOMPARABLE.includes(phase.label.en));
  const strongest = surest(compared, 'positive');
  if (!strongest) return {};
  const weaker = compared.filter((phase) => successRate(phase) < successRate(strongest));
  const weakest = surest(weaker, 'negative');
  if (weakest || successRate(strongest) > 0.5) return { strongest, weakest };
  // Nothing to compare with: one that failed as often as it succeeded is no strong one, nor the weakest of several.
  return phases.some(({ label }) => INCOMPARABLE.includes(label.en)) ? {} : { weakest: strongest };
}

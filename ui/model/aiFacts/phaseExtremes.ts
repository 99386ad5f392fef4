import { wilsonLowerBound } from '../ratings/scoreTools';
import { ANALYSIS_PHASES } from './analysisPhases';
import type { PhaseShare } from './analysisResult';

/** Fewer judged actions than this tell nothing about a phase. */
const FEWEST_JUDGED = 3;

const judgedIn = ({ positive, negative }: PhaseShare) => positive + negative;
const successRate = (phase: PhaseShare) => phase.positive / judgedIn(phase);

/** The phase where most speaks for that outcome: 10 of 14 say more than 3 of 4. */
const surest = (phases: readonly PhaseShare[], outcome: 'positive' | 'negative') =>
  phases.toSorted(
    (a, b) => wilsonLowerBound(b[outcome], judgedIn(b)) - wilsonLowerBound(a[outcome], judgedIn(a)),
  )[0];

interface PhaseExtremes {
  strongest?: PhaseShare;
  weakest?: PhaseShare;
}

/** Where the team did best, and where worst; the numbers of each are told with it. */
export function phaseExtremes(phases: readonly PhaseShare[]): PhaseExtremes {
  const judged = phases
    // Nobody can train what has no name.
    .filter((phase) => judgedIn(phase) >= FEWEST_JUDGED && phase.label.en !== ANALYSIS_PHASES.other.en);
  const strongest = surest(judged, 'positive');
  if (!strongest) return {};
  const weaker = judged.filter((phase) => successRate(phase) < successRate(strongest));
  const weakest = surest(weaker, 'negative');
  // Nothing to compare with: one that failed as often as it succeeded is no strong one.
  return !weakest && successRate(strongest) <= 0.5 ? { weakest: strongest } : { strongest, weakest };
}

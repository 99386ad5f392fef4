import { ANALYSIS_PHASES } from '../../model/aiFacts/analysisPhases';
import type {
  AnalysisFacts,
  AnalysisInsight,
  BriefMode,
  PhaseShare,
} from '../../model/aiFacts/analysisResult';

const INSIGHTS_OF_BRIEF = 5;

export const insightsOfMode = (insights: AnalysisInsight[], mode: BriefMode) =>
  mode === 'coach-brief' ? insights.slice(0, INSIGHTS_OF_BRIEF) : insights;

/** Fewer judged actions than this name no weakest phase. */
const JUDGED_ENOUGH = 3;

/** Where most of the judged actions failed; undefined when too few were judged, or none failed. */
export function weakestPhase(phases: readonly PhaseShare[]): PhaseShare | undefined {
  const failRate = ({ positive, negative }: PhaseShare) => negative / (positive + negative);
  return (
    phases
      .filter(({ positive, negative }) => negative > 0 && positive + negative >= JUDGED_ENOUGH)
      // Nobody can train what has no name.
      .filter(({ label }) => label.en !== ANALYSIS_PHASES.other.en)
      .sort((a, b) => failRate(b) - failRate(a))[0]
  );
}

/** What to train first: the weakest phase by name, if the tags tell. */
export function trainingAdvice({ phases, lang }: Pick<AnalysisFacts, 'phases' | 'lang'>): string {
  const weakest = weakestPhase(phases);
  if (!weakest) {
    return lang === 'ar'
      ? 'اربط الحصص التدريبية بأضعف مراحل اللعب في هذا التقرير.'
      : 'Link training sessions to the weakest play phases of this report.';
  }
  const { label, positive, negative } = weakest;
  return lang === 'ar'
    ? `ابدأ التدريب بأضعف مرحلة، «${label.ar}»: الإشارات السلبية ${negative} من ${positive + negative}.`
    : `Train the weakest phase first, “${label.en}”: ${negative} of ${positive + negative} signals are negative.`;
}

import { counted } from '../../core/texts/counted';
import type {
  AnalysisFacts,
  AnalysisInsight,
  BriefMode,
  PhaseShare,
} from '../../model/aiFacts/analysisResult';
import { phaseExtremes } from '../../model/aiFacts/phaseExtremes';
import { THIN_SAMPLE } from '../../model/aiFacts/summaries';

const INSIGHTS_OF_BRIEF = 5;
const CLIPS_OF_PHASE = 2;

export const insightsOfMode = (insights: AnalysisInsight[], mode: BriefMode) =>
  mode === 'coach-brief' ? insights.slice(0, INSIGHTS_OF_BRIEF) : insights;

/** What to train first, if the tags tell. */
export function trainingAdvice({ phases, lang }: Pick<AnalysisFacts, 'phases' | 'lang'>): string[] {
  const { weakest } = phaseExtremes(phases);
  if (!weakest) return [];
  return lang === 'ar'
    ? [`ابدأ التدريب بأضعف مرحلة: «${weakest.label.ar}».`]
    : [`Train the weakest phase first: “${weakest.label.en}”.`];
}

export function phaseNarrativeOf({ phases, lang }: Pick<AnalysisFacts, 'phases' | 'lang'>): string {
  const [top] = phases;
  if (!top) return lang === 'ar' ? 'بيانات المراحل غير كافية.' : 'Not enough phase data.';
  return lang === 'ar'
    ? `المرحلة الأبرز «${top.label.ar}» ${top.sharePct}% (الأحداث: ${top.count}).`
    : `Dominant phase «${top.label.en}» ${top.sharePct}% (${counted(top.count, 'event')}).`;
}

export function sampleSizeNote({ sampleEvents, lang }: AnalysisFacts, unit: string): string {
  const isThin = sampleEvents < THIN_SAMPLE;
  return lang === 'ar'
    ? `حجم العينة (${unit}): ${sampleEvents}${isThin ? ' (صغيرة)' : ''}.`
    : `Sample size: ${sampleEvents} ${unit}${isThin ? ' (thin)' : ''}.`;
}

/** What the tags say of one phase, with clips of it: those that failed come first. */
export function phaseInsight({ lang, videoClips }: AnalysisFacts, row: PhaseShare): AnalysisInsight {
  const pick = (en: string, ar: string) => (lang === 'ar' ? ar : en);
  const { phase, buttonId, label, count, sharePct, positive, negative, meaning } = row;
  return {
    fact: pick(
      `${label.en}: ${count} (${sharePct}% of sample)`,
      `${label.ar}: ${count} (${sharePct}% من العينة)`,
    ),
    technicalReasons: [
      positive + negative > 0
        ? pick(
            `Quality signals from tags: ${positive} positive · ${negative} negative`,
            `إشارات الجودة من التاجات: إيجابي ${positive} · سلبي ${negative}`,
          )
        : pick(
            'Insufficient Decision/Outcome tags on this phase button',
            'تاجات القرار والنتيجة غير كافية لهذه المرحلة',
          ),
    ],
    interpretation: meaning?.[lang] ?? '',
    insight: '',
    subject: { type: 'phase', name: label[lang] },
    clipIndexes: videoClips
      .flatMap((clip, index) =>
        (buttonId ? clip.buttonId === buttonId : clip.phase === phase) ? [index] : [],
      )
      .slice(0, CLIPS_OF_PHASE),
  };
}

import type {
  AnalysisFacts,
  AnalysisInsight,
  AnalysisNarrative,
  BriefMode,
  PhaseShare,
} from '../../model/aiFacts/analysisResult';
import { phaseExtremes } from '../../model/aiFacts/phaseExtremes';
import { countGamePhases } from '../../model/gamePhaseLexicon';
import { insightsOfMode, phaseInsight, phaseNarrativeOf, sampleSizeNote, trainingAdvice } from './wording';

const PHASE_INSIGHTS = 4;

/** Of the Game Phases board: it has phases and chances, and neither players nor decisions. */
export function localGamePhasesNarrative(
  facts: AnalysisFacts,
  mode: BriefMode,
  isAr: boolean,
): AnalysisNarrative {
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const { phases, rulesSummary, lang, gamePhaseExtras: counts = countGamePhases([]) } = facts;
  const { third, side } = counts;
  const withoutThird = counts.transitions - counts.transitionsWithThird;
  const withoutSide = counts.setPieceEvents - counts.setPiecesWithSide;

  const insights = toldPhases(phases).map((row) => phaseInsight(facts, row));
  if (counts.chanceFor + counts.chanceAgainst > 0) insights.unshift(chanceInsight(facts, counts, isAr));
  return {
    executiveSummary: rulesSummary[lang],
    phaseNarrative: phaseNarrativeOf(facts),
    positionInsights: [
      counts.transitionsWithThird > 0 &&
        pick(
          `Transition thirds: Att ${third.att3rd} · Mid ${third.mid3rd} · Def ${third.def3rd}.`,
          `أثلاث التحولات: هجومي ${third.att3rd} · أوسط ${third.mid3rd} · دفاعي ${third.def3rd}.`,
        ),
      counts.setPiecesWithSide > 0 &&
        pick(
          `Set-piece side: Att ${side.att} · Def ${side.def}.`,
          `جانب الكرات الثابتة: هجوم ${side.att} · دفاع ${side.def}.`,
        ),
    ]
      .filter(Boolean)
      .join(' '),
    recommendations: [
      ...trainingAdvice(facts),
      withoutThird > 0 &&
        pick(
          'Tag Att 3rd / Mid 3rd / Def 3rd on every Att Trans and Def Trans.',
          'أضِف «ثلث هجومي» أو «ثلث أوسط» أو «ثلث دفاعي» إلى كل تحول هجومي أو دفاعي.',
        ),
      withoutSide > 0 &&
        pick(
          'Stamp Att or Def on every set piece, GK and Goal.',
          'أضِف «هجوم» أو «دفاع» إلى كل كرة ثابتة وركلة مرمى وهدف.',
        ),
    ].filter((advice) => advice !== false),
    insights: insightsOfMode(insights, mode),
    missingInfo: {
      sampleSizeNote: sampleSizeNote(facts, pick('phase tags', 'تاجات المراحل')),
      missingTags: [],
      missingContext: [
        pick('Game state / scoreline / coach instructions', 'حالة المباراة / النتيجة / تعليمات المدرب'),
      ],
      neededClips: [],
      openQuestions: phases.some(({ buttonId }) => buttonId === 'low-block')
        ? [
            pick(
              'Is a frequent Low Block a choice, or forced by the opponent’s pressure?',
              'هل تكرار الكتلة المنخفضة خيار أم يفرضه ضغط الخصم؟',
            ),
          ]
        : [],
    },
    mode,
  };
}

/** The most frequent ones, and the weakest among them even when it is rare: that is the one to watch. */
function toldPhases(phases: readonly PhaseShare[]): PhaseShare[] {
  const { weakest } = phaseExtremes(phases);
  const told = phases.slice(0, PHASE_INSIGHTS);
  return weakest && !told.includes(weakest) ? [...told.slice(0, -1), weakest] : told;
}

function chanceInsight(
  { teamLabel }: AnalysisFacts,
  { chanceFor, chanceAgainst }: { chanceFor: number; chanceAgainst: number },
  isAr: boolean,
): AnalysisInsight {
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  return {
    fact: pick(
      `Chance For ${chanceFor} vs Chance Against ${chanceAgainst}`,
      `فرص للفريق: ${chanceFor} · فرص على الفريق: ${chanceAgainst}`,
    ),
    interpretation: pick(
      'This is the balance of clear chances of the tagged team against the opponent, not of goals.',
      'هذا ميزان الفرص الواضحة للفريق مقابل الخصم، وليس ميزان الأهداف.',
    ),
    insight:
      chanceAgainst >= chanceFor
        ? pick(
            'The opponent had as many chances or more: review High Press / Low Block and Box Def.',
            'لم تكن فرص الخصم أقل: راجِع الضغط العالي والكتلة المنخفضة والدفاع داخل المنطقة.',
          )
        : pick(
            'The team has the edge in chances: link Final Third and Box Att to how each Chance For was finished.',
            'الأفضلية في الفرص للفريق: اربط الثلث الأخير والهجوم داخل المنطقة بكيفية إنهاء كل فرصة.',
          ),
    subject: { type: 'team', name: teamLabel },
  };
}

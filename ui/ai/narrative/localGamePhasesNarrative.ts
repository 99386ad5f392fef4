import type {
  AnalysisFacts,
  AnalysisInsight,
  AnalysisNarrative,
  BriefMode,
  PhaseShare,
} from '../../model/aiFacts/analysisResult';
import { THIN_SAMPLE } from '../../model/aiFacts/summaries';
import { countGamePhases } from '../../model/gamePhaseLexicon';
import { insightsOfMode, trainingAdvice, weakestPhase } from './wording';

const LINES = 5;
const PHASE_INSIGHTS = 4;
const CLIPS_OF_INSIGHT = 2;

/** Of the Game Phases board: it has phases and chances, and neither players nor decisions. */
export function localGamePhasesNarrative(
  facts: AnalysisFacts,
  mode: BriefMode,
  isAr: boolean,
): AnalysisNarrative {
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const { phases, sampleEvents, rulesSummary, gamePhaseExtras: counts = countGamePhases([]) } = facts;
  const { attackCount, defenseCount, third, side } = counts;
  const withoutThird = counts.transitions - counts.transitionsWithThird;
  const withoutSide = counts.setPieceEvents - counts.setPiecesWithSide;
  const gaps = [
    withoutThird > 0 &&
      pick(
        `Third (Att 3rd / Mid 3rd / Def 3rd) on ${withoutThird} transitions`,
        `الثلث (Att 3rd / Mid 3rd / Def 3rd) — التحولات: ${withoutThird}`,
      ),
    withoutSide > 0 &&
      pick(
        `Side Att/Def on ${withoutSide} set pieces`,
        `الجانب (Att / Def) — الكرات الثابتة: ${withoutSide}`,
      ),
  ].filter((gap) => gap !== false);

  const insights = toldPhases(phases).map((row) => phaseInsight(facts, row, isAr));
  if (counts.chanceFor + counts.chanceAgainst > 0) insights.unshift(chanceInsight(facts, counts, isAr));
  return {
    executiveSummary: pick(rulesSummary.en, rulesSummary.ar),
    phaseNarrative:
      phases
        .slice(0, LINES)
        .map(({ label, count, sharePct, meaning = label }) =>
          pick(
            `«${label.en}»: ${count} tags (${sharePct}%) — ${meaning.en}`,
            `«${label.en}» (${label.ar}): ${count} تاج (${sharePct}%) — ${meaning.ar}`,
          ),
        )
        .join('\n') || pick('Not enough phase data.', 'بيانات المراحل غير كافية.'),
    positionInsights: pick(
      `In-possession ${attackCount} vs out-of-possession ${defenseCount}. High/Mid Press are board buttons, not Individual pressure events. Transition thirds: Att ${third.att3rd} · Mid ${third.mid3rd} · Def ${third.def3rd}. Set-piece side: Att ${side.att} · Def ${side.def}.`,
      `مع الكرة ${attackCount} مقابل ${defenseCount} بدونها. High Press وMid Press من أزرار اللوحة، وليسا أحداث ضغط فردية. أثلاث التحولات: هجومي ${third.att3rd} · أوسط ${third.mid3rd} · دفاعي ${third.def3rd}. جانب الكرات الثابتة: هجوم ${side.att} · دفاع ${side.def}.`,
    ),
    recommendations: [
      withoutThird > 0
        ? pick(
            'Tag Att 3rd / Mid 3rd / Def 3rd on every Att Trans and Def Trans.',
            'أضِف Att 3rd أو Mid 3rd أو Def 3rd إلى كل Att Trans وDef Trans.',
          )
        : trainingAdvice(facts),
      withoutSide > 0
        ? pick(
            'Stamp Att or Def on every set piece, GK and Goal.',
            'أضِف Att أو Def إلى كل كرة ثابتة وGK وGoal.',
          )
        : pick(
            'Read Chance For against Chance Against as a balance of chances, not as goals.',
            'اقرأ Chance For مقابل Chance Against كميزان للفرص، لا كأهداف.',
          ),
      pick(
        'Do not mix these buttons with Individual tags (pass, shot): each of them is a phase or a restart.',
        'لا تخلط هذه الأزرار بالتاجات الفردية (تمرير، تسديد): كل زر منها مرحلة أو استئناف للعب.',
      ),
    ],
    insights: insightsOfMode(insights, mode),
    missingInfo: {
      sampleSizeNote:
        pick(`Sample size: ${sampleEvents} phase tags`, `حجم العينة: ${sampleEvents} تاج مرحلة`) +
        (sampleEvents < THIN_SAMPLE ? pick(' (thin)', ' (صغيرة)') : '') +
        '.',
      missingTags:
        gaps.length > 0
          ? gaps
          : [pick('No obligatory Third/Side tagging gaps detected', 'لا نقص في وسوم الثلث والجانب المطلوبة')],
      missingContext: [
        pick('Game state / scoreline / coach instructions', 'حالة المباراة / النتيجة / تعليمات المدرب'),
      ],
      neededClips: phases.slice(0, 3).map(({ label }) => label.en),
      openQuestions: [
        pick(
          'Is a frequent Low Block a choice, or forced by the opponent’s pressure?',
          'هل تكرار Low Block خيار أم يفرضه ضغط الخصم؟',
        ),
        pick(
          'Where do the transitions occur (Att 3rd / Mid 3rd / Def 3rd)?',
          'أين تحدث التحولات (Att 3rd / Mid 3rd / Def 3rd)؟',
        ),
      ],
    },
    mode,
  };
}

/** The most frequent ones, and the weakest among them even when it is rare: that is the one to watch. */
function toldPhases(phases: readonly PhaseShare[]): PhaseShare[] {
  const weakest = weakestPhase(phases);
  const told = phases.slice(0, PHASE_INSIGHTS);
  return weakest && !told.includes(weakest) ? [...told.slice(0, -1), weakest] : told;
}

function phaseInsight(facts: AnalysisFacts, row: PhaseShare, isAr: boolean): AnalysisInsight {
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const { label, count, sharePct, positive, negative, meaning, buttonId } = row;
  return {
    fact: pick(
      `${label.en}: ${count} (${sharePct}% of sample)`,
      `${label.en}: ${count} (${sharePct}% من العينة)`,
    ),
    technicalReasons: [
      pick(
        `Tagged ${count} times = ${sharePct}% of ${facts.sampleEvents} phase tags`,
        `مرات التسجيل: ${count} = ${sharePct}% من ${facts.sampleEvents} تاج مرحلة`,
      ),
      positive + negative > 0
        ? pick(
            `Quality signals from tags: ${positive} positive · ${negative} negative`,
            `إشارات الجودة من التاجات: إيجابي ${positive} · سلبي ${negative}`,
          )
        : pick(
            'Insufficient Decision/Outcome tags on this phase button',
            'تاجات القرار والنتيجة غير كافية لهذه المرحلة',
          ),
      meaning
        ? pick(`Button definition: ${meaning.en}`, `تعريف الزر: ${meaning.ar}`)
        : pick(`Phase: ${label.en}`, `المرحلة: ${label.en}`),
    ],
    interpretation: pick((meaning ?? label).en, (meaning ?? label).ar),
    insight: pick(
      'A count tells how often a phase was tagged, not how good it was: watch its clips before you plan training.',
      'العدد يبيّن تكرار المرحلة لا جودتها: شاهد مقاطعها قبل التخطيط للتدريب.',
    ),
    subject: { type: 'phase', name: label.en },
    clipIndexes: facts.videoClips
      .flatMap((clip, index) => (clip.buttonId === buttonId ? [index] : []))
      .slice(0, CLIPS_OF_INSIGHT),
  };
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
      `Chance For ${chanceFor} مقابل Chance Against ${chanceAgainst}`,
    ),
    technicalReasons: [
      pick(
        `Chance For = ${chanceFor} tags (clear chances for tagged team)`,
        `Chance For = ${chanceFor} تاج (فرص واضحة للفريق)`,
      ),
      pick(
        `Chance Against = ${chanceAgainst} tags (clear chances for opponent)`,
        `Chance Against = ${chanceAgainst} تاج (فرص واضحة للخصم)`,
      ),
      pick(
        `Delta = ${chanceFor - chanceAgainst} — not registered goals`,
        `الفارق = \u2066${chanceFor - chanceAgainst}\u2069 — وليست أهدافاً مسجلة`,
      ),
    ],
    interpretation: pick(
      'This is the balance of clear chances of the tagged team against the opponent, not of goals.',
      'هذا ميزان الفرص الواضحة للفريق مقابل الخصم، وليس ميزان الأهداف.',
    ),
    insight:
      chanceAgainst > chanceFor
        ? pick(
            'The opponent had more chances: review High Press / Low Block and Box Def.',
            'كانت فرص الخصم أكثر: راجِع High Press وLow Block وBox Def.',
          )
        : pick(
            'The team has the edge in chances: link Final Third and Box Att to how each Chance For was finished.',
            'الأفضلية في الفرص للفريق: اربط Final Third وBox Att بكيفية إنهاء كل Chance For.',
          ),
    subject: { type: 'team', name: teamLabel },
  };
}

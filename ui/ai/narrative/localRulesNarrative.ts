import { counted } from '../../core/texts/counted';
import { isolated } from '../../core/texts/direction';
import { ANALYSIS_PHASES } from '../../model/aiFacts/analysisPhases';
import type {
  AnalysisFacts,
  AnalysisInsight,
  AnalysisNarrative,
  BriefMode,
  CriticalDecision,
  PositionBriefRef,
  RulesPlayerRating,
} from '../../model/aiFacts/analysisResult';
import { phaseLabelOf } from '../../model/aiFacts/phaseBreakdown';
import { phaseExtremes } from '../../model/aiFacts/phaseExtremes';
import { isWellRated, standoutOf } from '../../model/aiFacts/playerRatings';
import { THIN_SAMPLE } from '../../model/aiFacts/summaries';
import { scoreText, tenthText } from '../../model/format';
import { HANDBALL_PANEL_NAMES } from '../../model/knownBoards';
import { localGamePhasesNarrative } from './localGamePhasesNarrative';
import { insightsOfMode, phaseInsight, phaseNarrativeOf, sampleSizeNote, trainingAdvice } from './wording';

const DECISIONS_TOLD = 3;
const POSITIONS_TOLD = 4;
const CLIPS_OF_PLAYER = 2;
/** Who is rated lower than this may just have another task. */
const LOW_RATING = 5.5;

/** What the facts mean, written by rules: for when no model writes. */
export function localRulesNarrative(
  facts: AnalysisFacts,
  mode: BriefMode = 'coach-brief',
): AnalysisNarrative {
  const isAr = facts.lang === 'ar';
  if (facts.source === 'Game Phases') return localGamePhasesNarrative(facts, mode, isAr);
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const { lang, scope, players, sampleEvents, positionBriefs } = facts;
  const poor = facts.criticalDecisions.filter(({ verdict }) => verdict === 'poor');
  const player = scope === 'player' ? players[0] : standoutOf(players);
  // More tags are missing than anything else.
  const isThin = sampleEvents < THIN_SAMPLE;
  const { weakest } = phaseExtremes(facts.phases);
  const insights = [
    ...(weakest ? [phaseInsight(facts, weakest)] : []),
    ...poor.slice(0, DECISIONS_TOLD).map((decision) => decisionInsight(facts, decision, isAr)),
    ...(player && poor.length === 0 ? playerInsight(facts, player, isAr) : []),
  ];
  return {
    executiveSummary: facts.rulesSummary[lang],
    phaseNarrative: phaseNarrativeOf(facts),
    positionInsights: positionInsightsOf(positionBriefs, isAr),
    recommendations: [
      ...trainingAdvice(facts),
      ...reviewAdvice(facts, poor, isAr),
      ...dutiesAdvice(facts, isAr),
      ...taggingAdvice(facts, isAr),
    ],
    insights: insightsOfMode(insights, mode),
    missingInfo: {
      sampleSizeNote: facts.documentText ? '' : sampleSizeNote(facts, pick('events', 'الأحداث')),
      missingTags: [],
      missingContext: isThin
        ? []
        : [
            pick(
              'Game state / opponent press / coach instructions',
              'حالة المباراة / ضغط الخصم / تعليمات المدرب',
            ),
          ],
      neededClips: [],
      openQuestions:
        isThin || players.length === 0
          ? []
          : [
              pick(
                'Do the numbers come from the role, or from the quality of the player?',
                'هل تعود الأرقام إلى الدور أم إلى جودة اللاعب؟',
              ),
            ],
    },
    mode,
  };
}

/** In handball several groups have the same role. */
function positionInsightsOf(briefs: readonly PositionBriefRef[], isAr: boolean): string {
  const lines = briefs.map(({ label, duties, commonErrors }) =>
    isAr
      ? `${label.ar}: ${duties.ar}. الأخطاء الشائعة: ${commonErrors.ar}`
      : `${label.en}: ${duties.en}. Common errors: ${commonErrors.en}`,
  );
  return [...new Set(lines)].slice(0, POSITIONS_TOLD).join('\n');
}

/** Who has to see which clips: once, however many they are. */
function reviewAdvice({ source }: AnalysisFacts, poor: readonly CriticalDecision[], isAr: boolean): string[] {
  const counts = new Map<string, number>();
  for (const { playerName, phase } of poor) {
    const label = phaseLabelOf(phase, source.startsWith('Handball'));
    const where = label === ANALYSIS_PHASES.other ? '' : isAr ? ` في «${label.ar}»` : ` in “${label.en}”`;
    const about = isAr
      ? `راجِع مع ${isolated(playerName)} القرارات الضعيفة${where}`
      : `Go through the weak decisions${where} with ${playerName}`;
    counts.set(about, (counts.get(about) ?? 0) + 1);
  }
  return [...counts]
    .sort(([, a], [, b]) => b - a)
    .slice(0, DECISIONS_TOLD)
    .map(([about, count]) => `${about} (${count}).`);
}

function dutiesAdvice({ players, positionBriefs }: AnalysisFacts, isAr: boolean): string[] {
  const lowest = players.findLast((player) => isWellRated(player) && player.overall! < LOW_RATING);
  const brief = positionBriefs.find(({ group }) => group === lowest?.positionGroup);
  if (!lowest || !brief) return [];
  const score = `${scoreText(lowest.overall)}/10`;
  return [
    isAr
      ? `قبل الحكم على ${isolated(lowest.name)} (${score})، قارِن أداءه بمهام مركزه: ${brief.duties.ar}.`
      : `Before you judge ${lowest.name} (${score}), compare with the duties of the position: ${brief.duties.en}.`,
  ];
}

/** The live board asks for results alone, and a report from elsewhere is as it is. */
const WITHOUT_GRADES: readonly string[] = [HANDBALL_PANEL_NAMES.live, 'import'];

function taggingAdvice({ players, source, sampleEvents }: AnalysisFacts, isAr: boolean): string[] {
  const isJudged = players.some((player) => player.decisionAvg ?? player.executionAvg ?? player.impactAvg);
  if (isJudged || sampleEvents === 0 || WITHOUT_GRADES.includes(source)) return [];
  return [
    isAr
      ? 'سجّل أيضاً القرار والتنفيذ والتأثير: فهي تبيّن القرارات التي كلّفت الفريق.'
      : 'Tag Decision, Execution and Impact too: they show which decisions cost the team.',
  ];
}

function decisionInsight(facts: AnalysisFacts, decision: CriticalDecision, isAr: boolean): AnalysisInsight {
  const { lang } = facts;
  const { playerName, eventLabel, eventId } = decision;
  const clip = facts.videoClips.findIndex((one) => one.eventId === eventId);
  return {
    fact: `${isAr ? isolated(playerName) : playerName}: ${eventLabel}`,
    // The last tells of the role, as the note does.
    technicalReasons: decision.technicalReasons.slice(0, -1).map((reason) => reason[lang]),
    interpretation: decision.note[lang],
    insight: '',
    subject: { type: 'event', name: eventLabel },
    clipIndexes: clip >= 0 ? [clip] : [],
    eventIds: [eventId],
  };
}

function playerInsight(
  { videoClips }: AnalysisFacts,
  player: RulesPlayerRating,
  isAr: boolean,
): AnalysisInsight[] {
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const { name, events, overall, decisionAvg, strengths, weaknesses, roleHint } = player;
  const listed = (title: string, items: readonly string[]) =>
    items.length > 0 ? [`${title}: ${items.join(pick(', ', '، '))}`] : [];
  const rating = overall === undefined ? '' : ` · ${pick('rating', 'التقييم')} ${scoreText(overall)}/10`;
  const technicalReasons = [
    ...listed(pick('Strengths', 'نقاط القوة'), strengths),
    ...listed(pick('Weaknesses', 'نقاط الضعف'), weaknesses),
    ...(decisionAvg === undefined
      ? []
      : [`${pick('Decision avg', 'متوسط القرار')} ${tenthText(decisionAvg)}`]),
  ];
  // His rating alone stands in the summary.
  if (technicalReasons.length === 0) return [];
  return [
    {
      fact: pick(
        `${name} (${roleHint.en}): ${counted(events, 'event')}${rating}`,
        `${isolated(name)} (${roleHint.ar}): الأحداث ${events}${rating}`,
      ),
      technicalReasons,
      interpretation: '',
      insight: '',
      subject: { type: 'player', name },
      clipIndexes: videoClips
        .flatMap(({ playerName }, index) => (playerName === name ? [index] : []))
        .slice(0, CLIPS_OF_PLAYER),
    },
  ];
}

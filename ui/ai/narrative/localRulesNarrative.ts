import { isolated } from '../../core/texts/direction';
import type {
  AnalysisFacts,
  AnalysisInsight,
  AnalysisNarrative,
  BilingualText,
  BriefMode,
  CriticalDecision,
  PlayerFocus,
  PositionBriefRef,
  RulesPlayerRating,
} from '../../model/aiFacts/analysisResult';
import { THIN_SAMPLE } from '../../model/aiFacts/summaries';
import { scoreText, tenthText } from '../../model/format';
import { localGamePhasesNarrative } from './localGamePhasesNarrative';
import { insightsOfMode, trainingAdvice } from './wording';

const DECISIONS_TOLD = 3;
const POSITIONS_TOLD = 4;

/** What the facts mean, written by rules: for when no model writes. */
export function localRulesNarrative(
  facts: AnalysisFacts,
  mode: BriefMode = 'coach-brief',
): AnalysisNarrative {
  const isAr = facts.lang === 'ar';
  if (facts.source === 'Game Phases') return localGamePhasesNarrative(facts, mode, isAr);
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const { lang, scope, players, sampleEvents, positionBriefs } = facts;
  const focus = scope === 'player' ? facts.playerFocus : undefined;
  const top = focus ? players[0] : players.find(({ overall }) => overall !== undefined);
  const poor = facts.criticalDecisions.filter(({ verdict }) => verdict === 'poor').slice(0, DECISIONS_TOLD);

  const standout =
    top &&
    pick(
      ` Standout: ${top.name} (${scoreText(top.overall)}/10).`,
      ` الأبرز: ${isolated(top.name)} (${scoreText(top.overall)}/10).`,
    );
  return {
    executiveSummary:
      facts.rulesSummary[lang] + (focus ? ` ${focus.technicalProfile[lang]}` : (standout ?? '')),
    phaseNarrative: phaseNarrativeOf(facts, focus, isAr),
    positionInsights: positionInsightsOf(positionBriefs, isAr),
    recommendations: [
      ...(poor.length > 0
        ? poor.map(({ note }) => note[lang])
        : [
            pick(
              'Keep tagging Decision, Execution and Impact: they show which decisions cost the team.',
              'واصِل تسجيل القرار والتنفيذ والتأثير: فهي تبيّن القرارات التي كلّفت الفريق.',
            ),
          ]),
      trainingAdvice(facts),
      pick(
        'Before a final verdict, hold players with low ratings against the duties of their position.',
        'قبل الحكم النهائي، قارِن أصحاب التقييم المنخفض بمهام مراكزهم.',
      ),
    ],
    insights: insightsOfMode(insightsOf(facts, poor, focus, top, isAr), mode),
    missingInfo: {
      sampleSizeNote:
        pick(`Sample size: ${sampleEvents} events`, `حجم العينة: ${sampleEvents} حدث`) +
        (sampleEvents < THIN_SAMPLE ? pick(' (thin)', ' (صغيرة)') : '') +
        '.',
      missingTags: [
        pick('Decision / Execution / Impact on more events', 'القرار والتنفيذ والتأثير على أحداث أكثر'),
      ],
      missingContext: [
        pick(
          'Game state / opponent press / coach instructions',
          'حالة المباراة / ضغط الخصم / تعليمات المدرب',
        ),
      ],
      neededClips: poor.map(({ eventLabel, playerName }) => `${eventLabel} — ${playerName}`),
      openQuestions: [
        pick(
          'Do the numbers come from the role, or from the quality of the player?',
          'هل تعود الأرقام إلى الدور أم إلى جودة اللاعب؟',
        ),
        pick('Is the sample large enough to judge?', 'هل العينة كافية للحكم؟'),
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

function phaseNarrativeOf(facts: AnalysisFacts, focus: PlayerFocus | undefined, isAr: boolean): string {
  const [top] = facts.phases;
  if (!top) return isAr ? 'بيانات المراحل غير كافية.' : 'Not enough phase data.';
  const label = ({ en, ar }: BilingualText) => (isAr ? ar : en);
  if (focus) {
    const rows = focus.phaseBreakdown.map((row) => `${label(row.label)} ${row.count} (${row.sharePct}%)`);
    const head = isAr ? `توزيع مراحل ${isolated(focus.name)}: ` : `${focus.name} phase profile: `;
    return `${head}${rows.join(' · ')}.`;
  }
  const count = isAr ? `الأحداث: ${top.count}` : `${top.count} events`;
  return `${isAr ? 'المرحلة الأبرز' : 'Dominant phase'} «${label(top.label)}» ${top.sharePct}% (${count}).`;
}

function insightsOf(
  facts: AnalysisFacts,
  poor: readonly CriticalDecision[],
  focus: PlayerFocus | undefined,
  top: RulesPlayerRating | undefined,
  isAr: boolean,
): AnalysisInsight[] {
  if (poor.length > 0) return poor.map((decision) => decisionInsight(facts, decision, isAr));
  if (focus) return [playerInsight(facts, focus.name, focusEvidence(focus, top, isAr), top, isAr)];
  return top ? [playerInsight(facts, top.name, ratingEvidence(top, isAr), top, isAr)] : [];
}

function decisionInsight(facts: AnalysisFacts, decision: CriticalDecision, isAr: boolean): AnalysisInsight {
  const { lang } = facts;
  const { playerName, eventLabel, eventId } = decision;
  const words = isAr
    ? { decision: 'القرار', execution: 'التنفيذ', outcome: 'النتيجة' }
    : { decision: 'Decision', execution: 'Execution', outcome: 'Outcome' };
  const values = (['decision', 'execution', 'outcome'] as const).map(
    (one) => `${words[one]}=${decision[one] || '—'}`,
  );
  const clip = facts.videoClips.findIndex((one) => one.eventId === eventId);
  return {
    fact: `${isAr ? isolated(playerName) : playerName}: ${[eventLabel, ...values].join(' · ')}`,
    technicalReasons: decision.technicalReasons.map((reason) => reason[lang]),
    interpretation: decision.note[lang],
    insight: isAr
      ? 'راجِع المقطع وقارِن القرار بالتنفيذ قبل الحكم النهائي.'
      : 'Review the clip, and weigh the decision against its execution before a final judgement.',
    subject: { type: 'event', name: eventLabel },
    clipIndexes: clip >= 0 ? [clip] : [],
    eventIds: [eventId],
  };
}

interface Evidence {
  fact: string;
  technicalReasons: string[];
}

function playerInsight(
  { videoClips, lang }: AnalysisFacts,
  name: string,
  evidence: Evidence,
  top: RulesPlayerRating | undefined,
  isAr: boolean,
): AnalysisInsight {
  return {
    ...evidence,
    interpretation: top?.roleHint[lang] ?? '',
    insight: isAr
      ? 'اربط التقييم بالدور وبحجم العينة قبل أي توصية تدريبية.'
      : 'Tie the rating to the role and to the size of the sample before you recommend anything.',
    subject: { type: 'player', name },
    clipIndexes: videoClips
      .flatMap(({ playerName }, index) => (playerName === name ? [index] : []))
      .slice(0, 2),
  };
}

function focusEvidence(focus: PlayerFocus, top: RulesPlayerRating | undefined, isAr: boolean): Evidence {
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const [phase] = focus.phaseBreakdown;
  const average = (value: number | undefined, known: string, unknown: string) =>
    value === undefined ? unknown : `${known} ${tenthText(value)}/10`;
  const summary = focus.eventTypeSummary.slice(0, 2).map(({ label, count }) => `${label}: ${count}`);
  return {
    fact: pick(focus.technicalProfile.en, focus.technicalProfile.ar),
    technicalReasons: [
      phase
        ? pick(
            `Dominant phase: ${phase.label.en} (${phase.count} events, ${phase.sharePct}%)`,
            `المرحلة الأبرز: ${phase.label.ar} (الأحداث ${phase.count}، ${phase.sharePct}%)`,
          )
        : pick('No phase distribution', 'لا توزيع للمراحل'),
      average(
        top?.decisionAvg,
        pick('Decision avg =', 'متوسط القرار ='),
        pick('Decision sparsely tagged', 'القرار مسجّل نادراً'),
      ),
      average(
        top?.executionAvg,
        pick('Execution avg =', 'متوسط التنفيذ ='),
        pick('Execution sparsely tagged', 'التنفيذ مسجّل نادراً'),
      ),
      summary.join(' · ') || pick('No event summary', 'لا ملخص للأحداث'),
    ],
  };
}

function ratingEvidence(player: RulesPlayerRating, isAr: boolean): Evidence {
  const pick = (en: string, ar: string) => (isAr ? ar : en);
  const { name, events, overall, decisionAvg, strengths, weaknesses } = player;
  const [technical, tactical, physical, mental] = [
    player.technical,
    player.tactical,
    player.physical,
    player.mental,
  ].map(scoreText);
  const listed = (title: string, items: readonly string[], none: string) =>
    items.length > 0 ? `${title}: ${items.join(pick(', ', '، '))}` : none;
  return {
    fact: pick(
      `${name}: ${events} events · rating ${scoreText(overall)}/10`,
      `${isolated(name)}: الأحداث ${events} · التقييم ${scoreText(overall)}/10`,
    ),
    technicalReasons: [
      pick(
        `Tec ${technical} · Tac ${tactical} · Phy ${physical} · Ment ${mental}`,
        `فني ${technical} · تكتيكي ${tactical} · بدني ${physical} · ذهني ${mental}`,
      ),
      decisionAvg === undefined
        ? pick('Decision not tagged', 'القرار غير مسجّل')
        : `${pick('Decision avg', 'متوسط القرار')} ${tenthText(decisionAvg)}`,
      listed(pick('Strengths', 'نقاط القوة'), strengths, pick('No standout strengths', 'لا نقاط قوة بارزة')),
      listed(
        pick('Weaknesses', 'نقاط الضعف'),
        weaknesses,
        pick('No standout weaknesses', 'لا نقاط ضعف بارزة'),
      ),
    ],
  };
}

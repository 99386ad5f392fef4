import type { Language, MatchEvent } from '../../core/data/records';
import { isolated } from '../../core/texts/direction';
import { scoreText } from '../format';
import type { GamePhaseCounts } from '../gamePhaseLexicon';
import type {
  AnalysisKpi,
  AnalysisSource,
  BilingualText,
  PhaseShare,
  RulesPlayerRating,
} from './analysisResult';
import type { HandballHeadlineCounts } from './handballClasses';
import { aiSourceDisplayName } from './labels';
import type { LiveBoardFacts } from './liveBoard';
import { HANDBALL_PHASES_SOURCE } from './phaseBreakdown';

/** What was counted, for the headline numbers and the summary. */
export interface CountedSample {
  events: readonly MatchEvent[];
  source: AnalysisSource;
  lang: Language;
  phases: readonly PhaseShare[];
  ratings: readonly RulesPlayerRating[];
  gamePhases?: GamePhaseCounts;
  handball?: HandballHeadlineCounts;
  /** What only the live board knows. */
  live?: LiveBoardFacts;
}

/** Fewer events than this say little. */
export const THIN_SAMPLE = 8;

const kpi = (key: string, en: string, ar: string, value: string | number): AnalysisKpi => ({
  key,
  label: { en, ar },
  value: String(value),
});

const countOf = (events: readonly MatchEvent[], ...types: string[]) =>
  events.filter(({ type }) => types.includes(type)).length;

const isRated = ({ overall }: RulesPlayerRating) => overall !== undefined;

export function headlineNumbers(sample: CountedSample): AnalysisKpi[] {
  const { events, source, lang, phases, ratings, gamePhases, handball } = sample;
  const top = phases[0]?.label[lang] ?? (lang === 'ar' ? '—' : 'n/a');
  if (source === HANDBALL_PHASES_SOURCE && phases.length > 0) {
    return [
      kpi('events', 'Phase tags', 'تاجات المراحل', events.length),
      kpi('phase', 'Top phase button', 'أبرز مرحلة', top),
    ];
  }
  if (handball) {
    return [
      kpi('events', 'Events', 'الأحداث', events.length),
      kpi('goals', 'Goals', 'الأهداف', handball.goals),
      kpi('shots', 'Shots', 'التسديدات', handball.shots),
      kpi('saves', 'Saves', 'التصديات', handball.saves),
      kpi('turnovers', 'Turnovers', 'الكرات المفقودة', handball.turnovers),
    ];
  }
  if (gamePhases) {
    const { attackCount, defenseCount, setPieceCount, gkGoalCount, chanceFor, chanceAgainst } = gamePhases;
    return [
      kpi('events', 'Phase tags', 'تاجات المراحل', events.length),
      kpi('attack', 'In possession', 'مع الكرة', attackCount),
      kpi('defense', 'Out of possession', 'بدون الكرة', defenseCount),
      kpi('set', 'Set pieces / GK / Goal', 'كرات ثابتة / ركلة مرمى / هدف', setPieceCount + gkGoalCount),
      kpi('chances', 'Chance For / Against', 'فرص للفريق / عليه', `${chanceFor} / ${chanceAgainst}`),
      kpi('phase', 'Top phase button', 'أبرز مرحلة', top),
    ];
  }
  return [
    kpi('events', 'Events', 'الأحداث', events.length),
    kpi('players', 'Players rated', 'اللاعبون المقيَّمون', ratings.filter(isRated).length),
    kpi(
      'shots',
      'Shots / goals tagged',
      'التسديدات / الأهداف',
      countOf(events, 'shot', 'goal-for', 'phase-goal'),
    ),
    kpi(
      'press',
      'Press actions',
      'أفعال الضغط',
      countOf(events, 'pressure', 'ind-press', 'phase-high-press', 'phase-mid-press'),
    ),
    kpi('phase', 'Top phase', 'أبرز مرحلة', top),
  ];
}

export function rulesSummaryOf(sample: CountedSample): BilingualText {
  const { events, source, phases, ratings, gamePhases, handball, live } = sample;
  const n = events.length;
  const [phase] = phases;
  const top = { en: phase?.label.en ?? 'n/a', ar: phase?.label.ar ?? '—' };
  const share = phase?.sharePct ?? 0;
  const best = ratings.find(isRated);
  const player = {
    en: best ? `${best.name} ${scoreText(best.overall)}/10` : 'n/a',
    ar: best ? `${isolated(best.name)} ${scoreText(best.overall)}/10` : '—',
  };
  const board = { en: aiSourceDisplayName(source, 'en'), ar: aiSourceDisplayName(source, 'ar') };
  if (source === HANDBALL_PHASES_SOURCE) {
    return {
      en: `Handball phases sample ${n} tags. Dominant button: ${top.en} (${share}%).`,
      ar: `عينة مراحل كرة اليد: ${n} تاج. المرحلة الأبرز: ${top.ar} (${share}%).`,
    };
  }
  if (handball) {
    const { goals, shots, saves, turnovers } = handball;
    if (live?.topScorer) {
      const { name, goals: scored, shots: thrown } = live.topScorer;
      return {
        en: `Handball sample ${n} tags (${board.en}). Goals ${goals} · Shots ${shots} · Turnovers ${turnovers}. Top scorer: ${name} ${scored}/${thrown}. Goalkeeper saves: ${saves} of ${live.faced}.`,
        ar: `عينة كرة اليد: ${n} تاج (${board.ar}). الأهداف ${goals} · التسديدات ${shots} · الكرات المفقودة ${turnovers}. الهداف: ${isolated(name)}، ${scored} من ${thrown}. تصديات الحارس: ${saves} من ${live.faced}.`,
      };
    }
    return {
      en: `Handball sample ${n} tags (${board.en}). Goals ${goals} · Shots ${shots} · Saves ${saves} · Turnovers ${turnovers}. Top rated: ${player.en}.`,
      ar: `عينة كرة اليد: ${n} تاج (${board.ar}). الأهداف ${goals} · التسديدات ${shots} · التصديات ${saves} · الكرات المفقودة ${turnovers}. الأعلى تقييماً: ${player.ar}.`,
    };
  }
  if (gamePhases) {
    const { attackCount, defenseCount, setPieceCount, gkGoalCount, chanceFor, chanceAgainst } = gamePhases;
    const { transitions, transitionsWithThird, setPieceEvents, setPiecesWithSide } = gamePhases;
    const setPieces = setPieceCount + gkGoalCount;
    return {
      en:
        `Game Phases sample ${n} tags. Dominant button: ${top.en} (${share}%). ` +
        `In-possession ${attackCount} · out-of-possession ${defenseCount} · set pieces ${setPieces}. ` +
        `Chance For ${chanceFor} vs Chance Against ${chanceAgainst}. ` +
        `Transitions with Third ${transitionsWithThird}/${transitions}; set pieces with Side ${setPiecesWithSide}/${setPieceEvents}.`,
      ar:
        `عينة مراحل اللعب: ${n} تاج. المرحلة الأبرز: ${top.ar} (${share}%). ` +
        `مع الكرة ${attackCount} · بدون الكرة ${defenseCount} · كرات ثابتة ${setPieces}. ` +
        `فرص للفريق ${chanceFor} مقابل ${chanceAgainst} عليه. ` +
        `تحولات محددة الثلث: ${transitionsWithThird} من ${transitions}؛ كرات ثابتة محددة الجانب: ${setPiecesWithSide} من ${setPieceEvents}.`,
    };
  }
  return {
    en: `Sample ${n} tagged events (${board.en}). Dominant phase: ${top.en}. Top rated: ${player.en}.`,
    ar: `العينة: ${n} حدث (${board.ar}). المرحلة الأبرز: ${top.ar}. الأعلى تقييماً: ${player.ar}.`,
  };
}

/** What is missing in the tagging, in the language of the facts. */
export function taggingWarnings({ events, lang, gamePhases }: CountedSample): string[] {
  const pick = (en: string, ar: string) => (lang === 'ar' ? ar : en);
  const warnings: string[] = [];
  if (events.length < THIN_SAMPLE) {
    warnings.push(
      pick(
        'Thin sample — tag more events for stronger recommendations.',
        'عينة صغيرة — سجّل أحداثاً أكثر للحصول على توصيات أقوى.',
      ),
    );
  }
  if (!gamePhases) return warnings;
  const { transitions, transitionsWithThird, setPieceEvents, setPiecesWithSide } = gamePhases;
  const withoutThird = transitions - transitionsWithThird;
  const withoutSide = setPieceEvents - setPiecesWithSide;
  if (withoutThird > 0) {
    warnings.push(
      pick(
        `Transitions missing Third: ${withoutThird} of ${transitions} (tag Att 3rd / Mid 3rd / Def 3rd).`,
        `تحولات بلا ثلث: ${withoutThird} من ${transitions} (أضِف Att 3rd أو Mid 3rd أو Def 3rd).`,
      ),
    );
  }
  if (withoutSide > 0) {
    warnings.push(
      pick(
        `Set pieces missing Side Att/Def: ${withoutSide} of ${setPieceEvents}.`,
        `كرات ثابتة بلا جانب (Att أو Def): ${withoutSide} من ${setPieceEvents}.`,
      ),
    );
  }
  return warnings;
}

import type { Language, MatchEvent } from '../../core/data/records';
import { isolated } from '../../core/texts/direction';
import { ofSport, PRESSURE_TYPES, SHOT_TYPES } from '../data/eventTypeSets';
import { scoreText } from '../format';
import type { GamePhaseCounts } from '../gamePhaseLexicon';
import { hbSavesOfFaced } from '../handballLive/figures';
import type {
  AnalysisKpi,
  AnalysisSource,
  BilingualText,
  PhaseShare,
  RulesPlayerRating,
} from './analysisResult';
import type { HandballHeadlineCounts } from './handballClasses';
import type { LiveBoardFacts } from './liveBoard';
import { HANDBALL_PHASES_SOURCE } from './phaseBreakdown';
import { isWellJudged, judgedIn, phaseExtremes } from './phaseExtremes';
import { isWellRated, standoutOf } from './playerRatings';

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
  isOnePlayer: boolean;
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

export function headlineNumbers({
  events,
  source,
  ratings,
  gamePhases,
  handball,
}: CountedSample): AnalysisKpi[] {
  const n = events.length;
  if (source === HANDBALL_PHASES_SOURCE) return [kpi('events', 'Phase tags', 'تاجات المراحل', n)];
  if (gamePhases) {
    const { attackCount, defenseCount, setPieceCount, gkGoalCount, chanceFor, chanceAgainst } = gamePhases;
    return [
      kpi('chances', 'Chance For / Against', 'فرص للفريق / عليه', `${chanceFor} / ${chanceAgainst}`),
      kpi('attack', 'In possession', 'مع الكرة', attackCount),
      kpi('defense', 'Out of possession', 'بدون الكرة', defenseCount),
      kpi('set', 'Set pieces / GK / Goal', 'كرات ثابتة / ركلة مرمى / هدف', setPieceCount + gkGoalCount),
      kpi('events', 'Phase tags', 'تاجات المراحل', n),
    ];
  }
  if (handball) {
    return [
      kpi('goals', 'Goals', 'الأهداف', handball.goals),
      kpi('shots', 'Shots', 'التسديدات', handball.shots),
      kpi('saves', 'Saves', 'التصديات', handball.saves),
      kpi('turnovers', 'Turnovers', 'الكرات المفقودة', handball.turnovers),
      kpi('events', 'Events', 'الأحداث', n),
    ];
  }
  const rated = ratings.filter(({ overall }) => overall !== undefined);
  return [
    kpi(
      'shots',
      'Shots / goals tagged',
      'التسديدات / الأهداف',
      countOf(
        events.filter(({ repeatsShot }) => !repeatsShot),
        ...ofSport('football', SHOT_TYPES),
        'phase-goal',
      ),
    ),
    kpi(
      'press',
      'Press actions',
      'أفعال الضغط',
      countOf(events, ...PRESSURE_TYPES, 'phase-high-press', 'phase-mid-press'),
    ),
    kpi('players', 'Players rated', 'اللاعبون المقيَّمون', rated.length),
    kpi('events', 'Events', 'الأحداث', n),
  ];
}

/** What a coach asks first: what went well, what didn't, and who stood out. */
export function rulesSummaryOf(sample: CountedSample): BilingualText {
  if (sample.events.length === 0) return { en: 'No events were tagged.', ar: 'لا أحداث مسجّلة.' };
  const [ofPhases, ofPlayers] = [phaseSentences(sample), playerSentences(sample)];
  const sentences = sample.isOnePlayer ? [...ofPlayers, ...ofPhases] : [...ofPhases, ...ofPlayers];
  return {
    en: sentences.map(({ en }) => en).join(' '),
    ar: sentences.map(({ ar }) => ar).join(' '),
  };
}

function phaseSentences({ phases, gamePhases }: CountedSample): BilingualText[] {
  const { strongest, weakest } = phaseExtremes(phases);
  const sentences: BilingualText[] = [];
  if (strongest) {
    const { label, judged } = strongest;
    const count = judgedIn(strongest);
    sentences.push({
      en: `Strongest phase: ${label.en} (${judged.positive} of ${count} positive).`,
      ar: `أقوى مرحلة: ${label.ar} (الإيجابي ${judged.positive} من ${count}).`,
    });
  }
  if (weakest) {
    const { label, judged } = weakest;
    const count = judgedIn(weakest);
    sentences.push({
      en: `Weakest phase: ${label.en} (${judged.negative} of ${count} negative).`,
      ar: `أضعف مرحلة: ${label.ar} (السلبي ${judged.negative} من ${count}).`,
    });
  }
  if (sentences.length === 0) {
    sentences.push(
      phases.some(isWellJudged)
        ? { en: 'No phase stands out as strong or weak.', ar: 'لا تبرز مرحلة قوية أو ضعيفة.' }
        : {
            en: 'Too few outcomes were tagged to tell strong phases from weak ones.',
            ar: 'النتائج المسجّلة أقل من أن تميّز المراحل القوية من الضعيفة.',
          },
    );
  }
  if (gamePhases && gamePhases.chanceFor + gamePhases.chanceAgainst > 0) {
    const { chanceFor, chanceAgainst } = gamePhases;
    sentences.push({
      en: `Chance For ${chanceFor} vs Chance Against ${chanceAgainst}.`,
      ar: `فرص للفريق ${chanceFor} مقابل ${chanceAgainst} عليه.`,
    });
  }
  return sentences;
}

function playerSentences({ ratings, live, isOnePlayer }: CountedSample): BilingualText[] {
  const sentences: BilingualText[] = [];
  const best = isOnePlayer ? ratings.find(isWellRated) : standoutOf(ratings);
  if (live?.topScorer) {
    const { name, goals, shots } = live.topScorer;
    sentences.push({
      en: `Top scorer: ${name} ${goals}/${shots}.`,
      ar: `الهداف: ${isolated(name)}، ${goals} من ${shots}.`,
    });
  } else if (best) {
    const score = `${scoreText(best.overall)}/10`;
    sentences.push(
      isOnePlayer
        ? { en: `${best.name}: ${score}.`, ar: `${isolated(best.name)}: ${score}.` }
        : { en: `Standout: ${best.name} (${score}).`, ar: `الأبرز: ${isolated(best.name)} (${score}).` },
    );
  }
  if (live && live.faced > 0) {
    const { en, ar } = hbSavesOfFaced({ gkSaves: live.counts.saves, gkFaced: live.faced });
    sentences.push({ en: `Goalkeeper saves: ${en}.`, ar: `تصديات الحارس: ${ar}.` });
  }
  return sentences;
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
        `تحولات بلا ثلث: ${withoutThird} من ${transitions} (أضِف «ثلث هجومي» أو «ثلث أوسط» أو «ثلث دفاعي»).`,
      ),
    );
  }
  if (withoutSide > 0) {
    warnings.push(
      pick(
        `Set pieces missing Side Att/Def: ${withoutSide} of ${setPieceEvents}.`,
        `كرات ثابتة بلا جانب (هجوم أو دفاع): ${withoutSide} من ${setPieceEvents}.`,
      ),
    );
  }
  return warnings;
}

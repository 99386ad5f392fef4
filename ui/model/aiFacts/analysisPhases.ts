import type { SubTag } from '../../core/data/records';
import { ofSport, PRESSURE_TYPES, typesIn, typesOf, without } from '../data/eventTypeSets';
import type { AnalysisPhaseKey } from '../data/gamePhaseMeanings';
import { gamePhaseCoarsePhase } from '../gamePhaseLexicon';
import { asText } from '../stats/subTagText';
import type { BilingualText } from './analysisResult';

export const ANALYSIS_PHASES: Readonly<Record<AnalysisPhaseKey, BilingualText>> = {
  'build-up': { en: 'Build-up', ar: 'بناء اللعب' },
  progression: { en: 'Progression', ar: 'التقدم باللعب' },
  creation: { en: 'Chance creation', ar: 'صناعة الفرص' },
  finishing: { en: 'Finishing', ar: 'الإنهاء' },
  'defensive-org': { en: 'Defensive organisation', ar: 'التنظيم الدفاعي' },
  press: { en: 'Press / counter-press', ar: 'الضغط / الضغط المضاد' },
  transition: { en: 'Transition', ar: 'التحول' },
  'set-piece': { en: 'Set piece', ar: 'الكرات الثابتة' },
  other: { en: 'Other', ar: 'أخرى' },
};

interface PhaseRule {
  phase: AnalysisPhaseKey;
  types?: readonly string[];
  /** Found in the sub-tags, which are in lower case. */
  words?: RegExp;
}

/** The first that fits decides: a pass from a corner is a set piece, a progressive one progression. */
const PHASE_RULES: readonly PhaseRule[] = [
  {
    phase: 'set-piece',
    types: ['corner', 'free-kick', 'penalty'],
    words: /set.?piece|corner|free.?kick|penalty|ركني|ركلة جزاء|ركلة حرة/,
  },
  {
    phase: 'finishing',
    types: ['shot', 'goal-for', 'goal-against', 'offside', 'gk-conceded-goal', 'gk-saved-shot'],
    // The general buttons for goalkeepers say in words what came on the goal.
    words: /shot saved|shot faced|goal conceded/,
  },
  { phase: 'press', types: [...PRESSURE_TYPES, 'fifty-fifty'], words: /press|ضغط/ },
  {
    phase: 'transition',
    types: ofSport('football', typesOf('loss', 'recovery')),
    words: /transition|تحول/,
  },
  {
    phase: 'defensive-org',
    // A foul or an error can happen at any time.
    types: without(ofSport('football', typesIn('defending')), ['foul-committed', 'def-error']),
  },
  {
    phase: 'creation',
    types: ['cross', 'off-ball-run', 'touch-in-box'],
    words: /key pass|assist|chance|صناع/,
  },
  { phase: 'progression', types: ['carry', 'dribble'], words: /progressive|line-breaking|through|تقدم/ },
];

const BUILD_UP_TYPE = /^gk-|^pass$|-pass$/;

/** The phase of a football event: by its button on the Game Phases board, else by its type and sub-tags. */
export function analysisPhaseOf(
  type: string,
  subTags: readonly SubTag[] = [],
  eventLabel?: string,
): AnalysisPhaseKey {
  const ofBoard = gamePhaseCoarsePhase({ type, eventLabel });
  if (ofBoard) return ofBoard;
  const name = asText(type).toLowerCase();
  const text = subTags
    // How hard the opponent pressed the player: his pass is no press.
    .filter((tag) => !/^press(ure)?$/i.test(asText(tag?.category)))
    .map((tag) => `${asText(tag?.category)} ${asText(tag?.value)}`)
    .join(' ')
    .toLowerCase();
  const rule = PHASE_RULES.find(({ types, words }) => types?.includes(name) || words?.test(text));
  return rule?.phase ?? (BUILD_UP_TYPE.test(name) ? 'build-up' : 'other');
}

/*
 * Sorts handball events into five classes and derives from them a phase, a polarity and the
 * headline numbers. An event's type is trusted before its label, and the label's words decide only
 * where no rule knows the type. The rule lists are read from the top and the first match wins, so
 * their order is part of the result. Headline counts follow the same idea: known types go through
 * the shared statistics, unknown ones are counted by name.
 */
import type { MatchEvent } from '../../core/data/records';
import { ofSport, typesIn } from '../data/eventTypeSets';
import type { EventGroup } from '../data/eventTypes';
import type { AnalysisPhaseKey } from '../data/gamePhaseMeanings';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import { keepingOf } from '../stats/saves';
import { shotOutcomeCounts } from '../stats/shots';
import type { BilingualText } from './analysisResult';
import { type Polarity, polarityOf } from './quality';

type HandballClass = 'attack' | 'defense' | 'transition' | 'set-piece' | 'goalkeeper';

export const HANDBALL_CLASS_LABELS: Readonly<Record<HandballClass, BilingualText>> = {
  attack: { en: 'Attack', ar: 'الهجوم' },
  defense: { en: 'Defence', ar: 'الدفاع' },
  transition: { en: 'Fast break / transition', ar: 'الهجمة المرتدة / التحول' },
  'set-piece': { en: 'Set piece / throw-in', ar: 'الكرات الثابتة / الرميات' },
  goalkeeper: { en: 'Goalkeeper', ar: 'حراسة المرمى' },
};

/**
 * Each class has a phase of its own. The phase breakdown turns this round to find a label by
 * phase, so two classes with one phase would lose a label there.
 */
const PHASE_OF_CLASS: Readonly<Record<HandballClass, AnalysisPhaseKey>> = {
  attack: 'creation',
  defense: 'defensive-org',
  transition: 'transition',
  'set-piece': 'set-piece',
  goalkeeper: 'other',
};

/**
 * Keeps the order in which the labels are written above; the class breakdown uses it to order rows
 * of equal count.
 */
export const HANDBALL_CLASSES = Object.keys(HANDBALL_CLASS_LABELS) as HandballClass[];

export const handballClassPhase = (ofClass: HandballClass): AnalysisPhaseKey => PHASE_OF_CLASS[ofClass];

const handballTypesIn = (...groups: EventGroup[]) => ofSport('handball', typesIn(...groups));

/**
 * Set-piece types are in here as well, yet they are classed as set pieces because that rule stands
 * before the attack rule.
 */
export const HANDBALL_ATTACK_TYPES: ReadonlySet<string> = new Set(handballTypesIn('attacking', 'set-piece'));
export const HANDBALL_DEFENCE_TYPES: ReadonlySet<string> = new Set(handballTypesIn('defending'));
export const HANDBALL_GOALKEEPER_TYPES: ReadonlySet<string> = new Set(handballTypesIn('goalkeeper'));
/** The game stands still in a timeout, too. */
export const HANDBALL_SET_PIECE_TYPES: ReadonlySet<string> = new Set([
  ...handballTypesIn('set-piece'),
  'hb-timeout',
]);

interface ClassRule {
  is: HandballClass;
  /**
   * Without types a rule can match by label only, as on the phases board.
   */
  types?: ReadonlySet<string>;
  /**
   * Must not have the g flag: these expressions are shared between calls, and test() would then
   * remember where it stopped.
   */
  label: RegExp;
}

/** "Outside 9m" is where an organised attack ends. */
const SET_PIECE_WORDS = /7m|(?<!outside )9m|throw|timeout|suspension/i;

/** The first that knows the type decides, else the first whose words are in the label. */
const CLASS_RULES: readonly ClassRule[] = [
  { is: 'goalkeeper', types: HANDBALL_GOALKEEPER_TYPES, label: /save|gk|goal.?conceded/i },
  { is: 'set-piece', types: HANDBALL_SET_PIECE_TYPES, label: SET_PIECE_WORDS },
  { is: 'transition', types: new Set(['hb-fast-break']), label: /fast.?break|transition/i },
  {
    is: 'defense',
    types: HANDBALL_DEFENCE_TYPES,
    label: /steal|block|tackle|foul|press|defen[cs]e/i,
  },
  { is: 'attack', types: HANDBALL_ATTACK_TYPES, label: /goal|shot|pass|assist|breakthrough|pick/i },
];

/** Of the phases board, whose buttons are known by what they say. */
const PHASE_RULES: readonly ClassRule[] = [
  { is: 'defense', label: /defen[cs]e|press|6-0|5-1|possession.opp|against/i },
  { is: 'transition', label: /fast.?break/i },
  { is: 'set-piece', label: SET_PIECE_WORDS },
];

/** By this label the live board's shots say that they ended a fast break, for which they have no type. */
export const FAST_BREAK_LABEL = 'Fast Break';

type ClassFields = Pick<MatchEvent, 'type' | 'eventLabel'>;

export function handballAnalysisClass({ type, eventLabel = '' }: ClassFields): HandballClass {
  // Has to come before the rules, since such an event keeps its ordinary shot or goal type, by
  // which the rules would decide. The comparison is exact, including case.
  if (eventLabel === FAST_BREAK_LABEL) return 'transition';
  // Two full passes, so a type match in a late rule beats a label match in an early one. For
  // unknown types, "Goal conceded" goes to the goalkeeper before attack can see "goal", "Shot 9m"
  // is a set piece, and "Outside 9m shot" falls through to attack.
  const byButton =
    CLASS_RULES.find(({ types }) => types?.has(type)) ??
    CLASS_RULES.find(({ label }) => label.test(eventLabel));
  if (byButton) return byButton.is;
  if (!type.startsWith('hb-phase-')) return 'attack';
  // Reached only by phase buttons whose label matched none of the words above, such as "6-0",
  // which gives defense. Without a label the type itself is searched for the words.
  return PHASE_RULES.find(({ label }) => label.test(eventLabel || type))?.is ?? 'attack';
}

const GOOD_TYPES = ['hb-goal', 'hb-save', 'hb-steal'];
const BAD_TYPES = [
  ...['hb-turnover', 'hb-gk-conceded', 'hb-offensive-foul'],
  ...['hb-foul', 'hb-yellow', 'hb-2min', 'hb-red'],
];

/** How it ended, if anybody said; else what the button itself says. */
export function handballPolarity(event: MatchEvent): Polarity | undefined {
  // No polarity at all, so an event that repeats a shot is not judged a second time.
  if (event.repeatsShot) return undefined;
  const told = polarityOf(event);
  if (told) return told;
  if (GOOD_TYPES.includes(event.type)) return 'positive';
  return BAD_TYPES.includes(event.type) ? 'negative' : undefined;
}

export interface HandballHeadlineCounts {
  goals: number;
  shots: number;
  saves: number;
  turnovers: number;
  suspensions: number;
  fastBreaks: number;
}

export function handballHeadlineCounts(events: readonly MatchEvent[]): HandballHeadlineCounts {
  const shots = shotOutcomeCounts(events);
  // Buttons of users' own boards have types that no statistic knows: only their names tell.
  const labels = events
    .filter(({ type }) => !EVENT_TYPE_LABELS.has(type))
    .map((event) => event.eventLabel || event.type);
  // One label can count under several headings: "Goal" is a goal and a shot, "Shot saved" a shot
  // and a save. "Goal against" is neither goal nor shot, because the goal pattern must fit the
  // whole label.
  const called = (name: RegExp) => labels.filter((label) => name.test(label)).length;
  const ofType = (type: string) => events.filter((event) => event.type === type).length;
  return {
    goals: shots.Goal + called(/^goal$/i),
    shots: shots.total + called(/shot|^goal$/i),
    saves: keepingOf(events, 'handball').saves.length + called(/save/i),
    turnovers: ofType('hb-turnover') + called(/turnover/i),
    suspensions: ofType('hb-2min') + called(/2min|suspension/i),
    fastBreaks: ofType('hb-fast-break') + called(/fast.?break/i),
  };
}

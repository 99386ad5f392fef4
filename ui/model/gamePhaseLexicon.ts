/*
 * Holds the buttons of the Game Phases board in one table and reads events against it. Three maps
 * are built from the table when the module loads, and resolveGamePhaseEntry looks an event up in
 * them by type, id or label. The coarse phase and the counts rest on the entry it finds, while
 * sub-tags tell the third and the side. countGamePhases brings all of this together in one pass
 * over the events.
 */
import type { MatchEvent } from '../core/data/records';
import type { InBothLanguages } from '../core/texts/lang';
import { type AnalysisPhaseKey, GAME_PHASE_MEANINGS } from './data/gamePhaseMeanings';
import { stripSequenceSuffix } from './eventSequence';
import { asText, categoryKey, valueText } from './stats/subTagText';
import { translateLabel } from './uiLabels';

/** Labels that say where a transition was, or whose attack a set piece is. */
type PhaseLabelCategory = 'Third' | 'Side';
type PhaseFamily = 'attack' | 'defense' | 'set-piece' | 'gk-goal';

/** A button of the Game Phases board: one that makes an event, or one that only labels events. */
export type GamePhaseEntry = {
  id: string;
  eventType: string;
  label: string;
  labelAr: string;
  meaning: InBothLanguages;
  /** "other" for those that only label. */
  coarsePhase: AnalysisPhaseKey;
} & (
  | { kind: 'event'; family: PhaseFamily; accepts?: PhaseLabelCategory }
  | { kind: 'label'; family: 'label'; labelCategory: PhaseLabelCategory }
);

/**
 * An id without a meaning makes the destructuring throw, and as the table is built on loading, the
 * whole module then fails to load. A new button needs its entry in GAME_PHASE_MEANINGS first.
 */
function common(id: string, eventType: string, label: string) {
  const { coarsePhase, en, ar } = GAME_PHASE_MEANINGS.get(id)!;
  // Elsewhere "GK" is the goalkeeper; here it is his kick.
  const labelAr = id === 'gk' ? 'ركلة مرمى' : translateLabel(label, 'ar');
  return { id, eventType, label, labelAr, coarsePhase, meaning: { en, ar } };
}

const phase = (
  id: string,
  label: string,
  family: PhaseFamily,
  accepts?: PhaseLabelCategory,
): GamePhaseEntry => ({ ...common(id, `phase-${id}`, label), kind: 'event', family, accepts });

/**
 * The type is passed in, not derived from the id, because the two can differ: "side-att" has the
 * type "phase-att".
 */
const phaseLabel = (
  id: string,
  eventType: string,
  label: string,
  labelCategory: PhaseLabelCategory,
): GamePhaseEntry => ({ ...common(id, eventType, label), kind: 'label', family: 'label', labelCategory });

/**
 * Types, ids and lower-case labels must each stay unique, because the lookup maps keep only the
 * last entry for a repeated key. The catalogue for facts is given out in this order.
 */
export const GAME_PHASE_LEXICON: readonly GamePhaseEntry[] = [
  phase('build-up', 'Build Up', 'attack'),
  phase('progression', 'Progression', 'attack'),
  phase('final-third', 'Final Third', 'attack'),
  phase('att-wingplay', 'Att Wingplay', 'attack'),
  phase('box-att', 'Box Att', 'attack'),
  phase('chance-for', 'Chance For', 'attack'),
  phase('att-trans', 'Att Trans', 'attack', 'Third'),
  phase('high-press', 'High Press', 'defense'),
  phase('mid-press', 'Mid Press', 'defense'),
  phase('low-block', 'Low Block', 'defense'),
  phase('def-wingplay', 'Def Wingplay', 'defense'),
  phase('box-def', 'Box Def', 'defense'),
  phase('chance-against', 'Chance Against', 'defense'),
  phase('def-trans', 'Def Trans', 'defense', 'Third'),
  phaseLabel('att-3rd', 'phase-att-3rd', 'Att 3rd', 'Third'),
  phaseLabel('mid-3rd', 'phase-mid-3rd', 'Mid 3rd', 'Third'),
  phaseLabel('def-3rd', 'phase-def-3rd', 'Def 3rd', 'Third'),
  phase('corner-kick', 'Corner Kick', 'set-piece', 'Side'),
  phase('direct-fk', 'Direct FK', 'set-piece', 'Side'),
  phase('throw-in', 'Throw-in', 'set-piece', 'Side'),
  phase('indirect-fk', 'Indirect FK', 'set-piece', 'Side'),
  phase('long-gk', 'Long GK', 'set-piece', 'Side'),
  phase('kick-off', 'Kick Off', 'set-piece', 'Side'),
  phase('gk', 'GK', 'gk-goal', 'Side'),
  phase('goal', 'Goal', 'gk-goal', 'Side'),
  phaseLabel('side-att', 'phase-att', 'Att', 'Side'),
  phaseLabel('side-def', 'phase-def', 'Def', 'Side'),
];

export interface GamePhaseCounts {
  attackCount: number;
  defenseCount: number;
  setPieceCount: number;
  gkGoalCount: number;
  chanceFor: number;
  chanceAgainst: number;
  /**
   * Events whose button accepts a third: "att-trans" and "def-trans".
   */
  transitions: number;
  transitionsWithThird: number;
  /**
   * Events whose button accepts a side. That takes in the goal kick and the goal, so it can exceed
   * setPieceCount, which counts the family alone.
   */
  setPieceEvents: number;
  setPiecesWithSide: number;
  /**
   * Counts events of other boards and mere label buttons too, so the sum can exceed the number of
   * phase events.
   */
  third: { att3rd: number; mid3rd: number; def3rd: number };
  /**
   * Counts a phase event with a side tag even where its button does not accept a side, such as a
   * low block tagged "Def".
   */
  side: { att: number; def: number };
}

export type GamePhaseThird = 'Att 3rd' | 'Mid 3rd' | 'Def 3rd';
type GamePhaseSide = 'Att' | 'Def';

const entriesBy = (keyOf: (entry: GamePhaseEntry) => string): ReadonlyMap<string, GamePhaseEntry> =>
  new Map(GAME_PHASE_LEXICON.map((entry) => [keyOf(entry), entry]));

const BY_TYPE = entriesBy(({ eventType }) => eventType);
const BY_ID = entriesBy(({ id }) => id);
const BY_LABEL = entriesBy(({ label }) => label.toLowerCase());
const TYPE_PREFIX = 'phase-';

/** What readers of counts have to know of the board. */
export type GamePhaseCatalogEntry = Pick<GamePhaseEntry, 'id' | 'label' | 'family' | 'kind' | 'meaning'>;

export const gamePhaseCatalogForFacts = (): GamePhaseCatalogEntry[] =>
  GAME_PHASE_LEXICON.map(({ id, label, family, kind, meaning }) => ({ id, label, family, kind, meaning }));

type PhaseFields = Pick<MatchEvent, 'type' | 'eventLabel' | 'subTags'>;

/** The button of the Game Phases board that made the event, by its type, else by its label. */
export function resolveGamePhaseEntry(
  event: Pick<PhaseFields, 'type' | 'eventLabel'>,
): GamePhaseEntry | undefined {
  const type = asText(event.type).trim();
  const ofBoard = type.startsWith(TYPE_PREFIX);
  // The second lookup serves types made from an id: "phase-side-att" is no button's type, but
  // without the prefix it is the id "side-att".
  const known = BY_TYPE.get(type) ?? (ofBoard ? BY_ID.get(type.slice(TYPE_PREFIX.length)) : undefined);
  // Other boards have labels of the same name: a shot labelled "Goal" is no phase.
  if (known || (type && !ofBoard)) return known;
  // Reached only with an empty type or an unknown one that starts with "phase-". "Chance For 03"
  // loses its number and is found as "chance for".
  return BY_LABEL.get(stripSequenceSuffix(event.eventLabel).toLowerCase());
}

/** Undefined for other boards' events, and for what only labels. */
export function gamePhaseCoarsePhase(
  event: Pick<PhaseFields, 'type' | 'eventLabel'>,
): AnalysisPhaseKey | undefined {
  const entry = resolveGamePhaseEntry(event);
  return entry?.kind === 'event' ? entry.coarsePhase : undefined;
}

/**
 * The category is compared in lower case, and values come back without their sequence number.
 * Missing sub-tags give an empty list.
 */
export const subTagValuesByCategory = (
  { subTags }: Pick<PhaseFields, 'subTags'>,
  category: string,
): string[] =>
  (subTags ?? [])
    .filter((tag) => categoryKey(tag) === category.toLowerCase())
    .map((tag) => stripSequenceSuffix(valueText(tag)));

/** "mid" first: a value can name two thirds. */
const THIRD_OF_WORD: readonly [word: string, third: GamePhaseThird][] = [
  ['mid', 'Mid 3rd'],
  ['att', 'Att 3rd'],
  ['def', 'Def 3rd'],
];

/**
 * Looks for the word anywhere in the text, in the order of the list: "Mid-Att" holds both "mid"
 * and "att" and gives "Mid 3rd".
 */
const thirdNamedIn = (text: string) => THIRD_OF_WORD.find(([word]) => text.toLowerCase().includes(word))?.[1];

/**
 * A tag on the event goes before the event's own button, and the first value that names a third
 * decides.
 */
export function gamePhaseThirdOf(event: PhaseFields): GamePhaseThird | undefined {
  for (const value of subTagValuesByCategory(event, 'Third')) {
    const third = thirdNamedIn(value);
    if (third) return third;
  }
  const entry = resolveGamePhaseEntry(event);
  // Only buttons that label a third may be read by their id. Without this check "att-trans" would
  // count as the attacking third just because its id contains "att".
  return entry?.kind === 'label' && entry.labelCategory === 'Third' ? thirdNamedIn(entry.id) : undefined;
}

const ATTACK_WORDS = ['att', 'attack', 'هجوم'];
const DEFENCE_WORDS = ['def', 'defence', 'defense', 'دفاع'];

/**
 * Here the whole value must match a word, unlike for thirds, so "attacking" names no side. Attack
 * wins if both sides are tagged.
 */
export function gamePhaseSideOf(event: Pick<PhaseFields, 'subTags'>): GamePhaseSide | undefined {
  const values = subTagValuesByCategory(event, 'Side').map((value) => value.toLowerCase());
  if (values.some((value) => ATTACK_WORDS.includes(value))) return 'Att';
  return values.some((value) => DEFENCE_WORDS.includes(value)) ? 'Def' : undefined;
}

const COUNT_OF_FAMILY = {
  attack: 'attackCount',
  defense: 'defenseCount',
  'set-piece': 'setPieceCount',
  'gk-goal': 'gkGoalCount',
} as const;
const COUNT_OF_THIRD = { 'Att 3rd': 'att3rd', 'Mid 3rd': 'mid3rd', 'Def 3rd': 'def3rd' } as const;
const COUNT_OF_SIDE = { Att: 'att', Def: 'def' } as const;

export function countGamePhases(events: readonly PhaseFields[]): GamePhaseCounts {
  const counts: GamePhaseCounts = {
    ...{ attackCount: 0, defenseCount: 0, setPieceCount: 0, gkGoalCount: 0 },
    ...{ chanceFor: 0, chanceAgainst: 0, transitions: 0, transitionsWithThird: 0 },
    ...{ setPieceEvents: 0, setPiecesWithSide: 0 },
    third: { att3rd: 0, mid3rd: 0, def3rd: 0 },
    side: { att: 0, def: 0 },
  };
  for (const event of events) {
    const third = gamePhaseThirdOf(event);
    // Must come before the check of the kind below, or thirds marked by a label button or on
    // another board's event would be lost.
    if (third) counts.third[COUNT_OF_THIRD[third]] += 1;
    const entry = resolveGamePhaseEntry(event);
    // What only labels belongs to no family, and COUNT_OF_FAMILY has no key for it.
    if (entry?.kind !== 'event') continue;
    counts[COUNT_OF_FAMILY[entry.family]] += 1;
    if (entry.id === 'chance-for') counts.chanceFor += 1;
    if (entry.id === 'chance-against') counts.chanceAgainst += 1;
    if (entry.accepts === 'Third') {
      counts.transitions += 1;
      if (third) counts.transitionsWithThird += 1;
    }
    const side = gamePhaseSideOf(event);
    if (side) counts.side[COUNT_OF_SIDE[side]] += 1;
    if (entry.accepts === 'Side') {
      counts.setPieceEvents += 1;
      if (side) counts.setPiecesWithSide += 1;
    }
  }
  return counts;
}

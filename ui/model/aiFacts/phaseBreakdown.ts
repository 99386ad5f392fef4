/*
 * Groups events into phase rows with counts, shares and positive or negative signals. One generic
 * grouping does the counting, and each kind of board supplies its own key, row fields, signals and
 * row order. The source name selects the board at the end, and the button lookup uses the same
 * keys as the rows, so an event can be matched to the row that counts it.
 */
import type { MatchEvent } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import type { AnalysisPhaseKey } from '../data/gamePhaseMeanings';
import { GAME_PHASE_LEXICON, type GamePhaseEntry, resolveGamePhaseEntry } from '../gamePhaseLexicon';
import { HANDBALL_PANEL_NAMES } from '../knownBoards';
import { ANALYSIS_PHASES, analysisPhaseOf } from './analysisPhases';
import type { AnalysisSource, BilingualText, PhaseShare } from './analysisResult';
import {
  HANDBALL_CLASS_LABELS,
  HANDBALL_CLASSES,
  handballAnalysisClass,
  handballClassPhase,
  handballPolarity,
} from './handballClasses';
import { localizedEventLabel } from './labels';
import { type Polarity, qualitySignals } from './quality';

type Events = readonly MatchEvent[];

/** A handball event's phase is that of its class. */
export const analysisPhaseOfEvent = (event: MatchEvent, isHandball = false): AnalysisPhaseKey =>
  isHandball
    ? handballClassPhase(handballAnalysisClass(event))
    : analysisPhaseOf(event.type, Array.isArray(event.subTags) ? event.subTags : [], event.eventLabel);

/**
 * Relies on each class having its own phase; with a shared one the later label would replace the
 * earlier.
 */
const HANDBALL_PHASE_LABELS = new Map(
  HANDBALL_CLASSES.map((one) => [handballClassPhase(one), HANDBALL_CLASS_LABELS[one]]),
);

/**
 * A phase that no handball class maps to falls back to the general label.
 */
export const phaseLabelOf = (phase: AnalysisPhaseKey, isHandball: boolean): BilingualText =>
  (isHandball && HANDBALL_PHASE_LABELS.get(phase)) || ANALYSIS_PHASES[phase];

/**
 * The lower bound of 1 turns 0 of 0 into 0 instead of NaN. Each share is rounded alone, so three
 * rows of 1 in 3 show 33 each and add up to 99.
 */
export const sharePercent = (part: number, whole: number) => Math.round((part / Math.max(1, whole)) * 100);

type RowFields = Omit<PhaseShare, 'count' | 'sharePct' | 'positive' | 'negative' | 'judged'>;

/** Rows in their order, the largest first. Events without a key are in no row, yet in the sample. */
function breakdown<Key>(
  events: Events,
  keyOf: (event: MatchEvent) => Key | undefined,
  rowOf: (key: Key, first: MatchEvent) => RowFields,
  signalsOf: (event: MatchEvent) => Polarity[],
  order: readonly Key[] = [],
): PhaseShare[] {
  // Seeding the map fixes the order of the listed keys; others follow as they first appear.
  // Objects are compared by identity, so an entry takes its listed place only if it is the very
  // object from the list.
  const groups = new Map<Key, MatchEvent[]>(order.map((key) => [key, []]));
  for (const event of events) {
    const key = keyOf(event);
    if (key === undefined) continue;
    const group = groups.get(key);
    if (group) group.push(event);
    else groups.set(key, [event]);
  }
  const rows = [...groups].flatMap(([key, own]): PhaseShare[] => {
    const [first] = own;
    // Seeded keys that no event used give no row.
    if (!first) return [];
    const signals = own.map(signalsOf);
    // Used for two tallies: over all signals, and over the first signal of each event, which
    // counts an event once at most. Signals of [positive, negative], [positive] and [] give 2
    // positive and 1 negative, but 2 and 0 as judged.
    const countsOf = (told: readonly (Polarity | undefined)[]) => ({
      positive: told.filter((signal) => signal === 'positive').length,
      negative: told.filter((signal) => signal === 'negative').length,
    });
    return [
      {
        ...rowOf(key, first),
        count: own.length,
        sharePct: sharePercent(own.length, events.length),
        ...countsOf(signals.flat()),
        judged: countsOf(signals.map(([signal]) => signal)),
      },
    ];
  });
  // Being stable, the sort leaves rows of equal count in the order of the map.
  return rows.sort((a, b) => b.count - a.count);
}

const coarseBreakdown = (events: Events) =>
  breakdown(
    events,
    (event) => analysisPhaseOfEvent(event),
    (phase) => ({ phase, label: ANALYSIS_PHASES[phase] }),
    qualitySignals,
    Object.keys(ANALYSIS_PHASES) as AnalysisPhaseKey[],
  );

/**
 * Entries of another kind give no key, so their events get no row but still lower the shares of
 * the others.
 */
function phaseEntryOf(event: MatchEvent): GamePhaseEntry | undefined {
  const entry = resolveGamePhaseEntry(event);
  return entry?.kind === 'event' ? entry : undefined;
}

export const gamePhasesBreakdown = (events: Events): PhaseShare[] =>
  breakdown(
    events,
    phaseEntryOf,
    ({ coarsePhase, id, family, meaning, label, labelAr }) => ({
      phase: coarsePhase,
      buttonId: id,
      family,
      meaning,
      label: { en: label, ar: labelAr },
    }),
    qualitySignals,
    GAME_PHASE_LEXICON,
  );

const handballSignals = (event: MatchEvent): Polarity[] => {
  const polarity = handballPolarity(event);
  return polarity ? [polarity] : [];
};

/**
 * There is a key for every event, so none is left out of the rows. The type comes first, so
 * differently labelled events of one type share a row.
 */
const handballButtonOf = ({ type, eventLabel }: MatchEvent) => type || cleanLabel(eventLabel) || 'Event';

export const handballPhasesBreakdown = (events: Events): PhaseShare[] =>
  breakdown(
    events,
    handballButtonOf,
    (buttonId, first) => {
      // The row is named after its first event; later labels of the same button do not show.
      const en = cleanLabel(first.eventLabel || first.type || 'Event');
      return {
        phase: analysisPhaseOfEvent(first, true),
        buttonId,
        label: { en, ar: localizedEventLabel(buttonId, en, 'ar') },
      };
    },
    handballSignals,
  );

export const handballClassBreakdown = (events: Events): PhaseShare[] =>
  breakdown(
    events,
    handballAnalysisClass,
    (ofClass) => ({ phase: handballClassPhase(ofClass), label: HANDBALL_CLASS_LABELS[ofClass] }),
    handballSignals,
    HANDBALL_CLASSES,
  );

export const GAME_PHASES_SOURCE = 'Game Phases';
export const HANDBALL_PHASES_SOURCE = HANDBALL_PANEL_NAMES.phases;

export function phaseBreakdownFor(events: Events, source: AnalysisSource): PhaseShare[] {
  if (source === GAME_PHASES_SOURCE) return gamePhasesBreakdown(events);
  // Any source other than the two phase boards gets the coarse phases, which are worked out
  // without the handball classes.
  return source === HANDBALL_PHASES_SOURCE ? handballPhasesBreakdown(events) : coarseBreakdown(events);
}

/** The button that an event's phase row counts, on boards where each button is a phase. */
export function phaseButtonOf(event: MatchEvent, source: AnalysisSource): string | undefined {
  if (source === GAME_PHASES_SOURCE) return phaseEntryOf(event)?.id;
  return source === HANDBALL_PHASES_SOURCE ? handballButtonOf(event) : undefined;
}

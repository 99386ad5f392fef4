/*
 * Chooses the colour of an event's marker. One table from colour to phases is turned round into
 * two maps, by event type and by label, and eventMarkerColor tries them after the handball
 * buttons. Events that are no game phase take the colour of their type.
 */
import type { MatchEvent } from '../core/data/records';
import { HANDBALL_PHASES_ROWS } from './data/handballBoards';
import { eventBaseLabel } from './eventSequence';
import { eventTypeHsl } from './eventTypes';
import { isKnownAs } from './knownBoards';

/**
 * The names are event types without "phase-", so the side labels stand here as "att" and "def",
 * not under their lexicon ids.
 */
const TYPES_BY_COLOR: Record<string, string[]> = {
  '#16a34a': ['build-up', 'progression', 'final-third', 'att-trans', 'att'],
  '#ea580c': ['def-trans'],
  '#064e3b': ['att-wingplay', 'box-att'],
  '#7c3aed': ['chance-for'],
  '#7f1d1d': ['def-wingplay', 'box-def', 'chance-against'],
  '#dc2626': ['high-press', 'mid-press', 'low-block', 'def'],
  '#0284c7': ['corner-kick', 'direct-fk', 'throw-in', 'indirect-fk', 'long-gk', 'kick-off'],
  '#1e3a8a': ['gk'],
  '#334155': ['goal'],
  '#0f172a': ['att-3rd', 'mid-3rd', 'def-3rd'],
};

const phaseColors = (keyOf: (phase: string) => string): ReadonlyMap<string, string> =>
  new Map(
    Object.entries(TYPES_BY_COLOR).flatMap(([color, phases]) =>
      phases.map((phase) => [keyOf(phase), color] as const),
    ),
  );

/** Marker colours of the Game Phases event types. */
export const GAME_PHASE_MARKERS = phaseColors((phase) => `phase-${phase}`);
const COLOR_BY_LABEL = phaseColors((phase) => phase.replaceAll('-', ' '));
/** Handball phases look like the buttons that they came with. */
const HANDBALL_PHASE_COLORS = new Map(HANDBALL_PHASES_ROWS.map(([, , type, , color]) => [type, color]));
const OTHER_PHASE_COLOR = '#4f46e5';

/**
 * Any one sign is enough: the kind of the panel, the prefix of the type, or a panel known as the
 * Game Phases board.
 */
export function isGamePhaseEvent(
  event: Pick<MatchEvent, 'type' | 'panelId' | 'panelName' | 'panelKind'>,
): boolean {
  return (
    event.panelKind === 'phases' ||
    event.type?.startsWith('phase-') ||
    isKnownAs({ id: event.panelId, name: event.panelName?.trim() }, 'panel-game-phases')
  );
}

export function eventMarkerColor(
  event: Pick<MatchEvent, 'type' | 'eventLabel' | 'panelId' | 'panelName' | 'panelKind'>,
): string {
  // Goes first because a handball phase on a phases panel would otherwise pass the check below and
  // could end with the general phase colour.
  const handballPhase = HANDBALL_PHASE_COLORS.get(event.type);
  if (handballPhase) return handballPhase;
  if (!isGamePhaseEvent(event)) return `hsl(${eventTypeHsl(event.type)})`;
  return (
    GAME_PHASE_MARKERS.get(event.type) ??
    COLOR_BY_LABEL.get(eventBaseLabel(event).toLowerCase()) ??
    OTHER_PHASE_COLOR
  );
}

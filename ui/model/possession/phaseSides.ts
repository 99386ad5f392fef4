import type { MatchEvent } from '../../core/data/records';
import { asText } from '../stats/subTagText';

export type PressHeight = 'high' | 'mid' | 'low';
export const PRESS_HEIGHTS: readonly PressHeight[] = ['high', 'mid', 'low'];

/** Whether a team has the ball; "neutral" tells nothing of it. */
export type PossessionSide = 'possession' | 'out' | 'neutral';

/** They only say where or on which side another event was. */
export const PHASE_LABEL_TYPES: ReadonlySet<string> = new Set([
  'phase-att-3rd',
  'phase-mid-3rd',
  'phase-def-3rd',
  'phase-att',
  'phase-def',
]);

export const ATTACK_PHASE_TYPES: ReadonlySet<string> = new Set([
  'phase-build-up',
  'phase-progression',
  'phase-final-third',
  'phase-att-wingplay',
  'phase-box-att',
  'phase-chance-for',
  'phase-att-trans',
  'phase-kick-off',
  'phase-goal',
  'hb-phase-possession-own',
  'hb-phase-positional-attack',
  'hb-phase-fast-break',
  'hb-phase-quick-center',
  'hb-phase-organized-attack',
  'hb-phase-breakthrough',
  'hb-phase-outside-9m',
  'hb-phase-outside-6m',
  'hb-phase-7m-throw',
  'hb-phase-9m-throw',
]);

export const DEFENCE_PHASE_TYPES: ReadonlySet<string> = new Set([
  'phase-high-press',
  'phase-mid-press',
  'phase-low-block',
  'phase-def-trans',
  'phase-def-wingplay',
  'phase-box-def',
  'phase-chance-against',
  'hb-phase-high-press',
  'hb-phase-5-1-defence',
  'hb-phase-6-0-defence',
  'hb-phase-possession-opp',
  'hb-phase-attack-to-defence',
]);

const SET_PIECE = /corner|throw-in|fk|free-kick|kick-off|long-gk|goal-throw|7m|9m/i;
/** The team's own, unless a sub-tag says that it defended. */
const OF_EITHER_TEAM: readonly string[] = ['phase-goal', 'phase-kick-off'];
const ATTACK_SIDE = /^att$|attack|هجوم/;
const DEFENCE_SIDE = /^def$|defen|دفاع/;

/** Two words count written together, or with one sign of any kind between them. */
const DEFENCE_WORDS = /press|ضغط|دفاع|low.?block|def.?trans|box.?def|chance.?against|wingplay.?def/s;
const ATTACK_WORDS =
  /build|progress|هجوم|بناء|تقدم|final.?third|att.?trans|box.?att|chance.?for|wingplay.?att/s;

type PhaseFields = Pick<MatchEvent, 'type' | 'eventLabel' | 'subTags'>;

/** Label and type as one text, in lower case. */
export const phaseWords = ({ type, eventLabel }: Pick<MatchEvent, 'type' | 'eventLabel'>): string =>
  `${asText(eventLabel)} ${asText(type)}`.toLowerCase();

export const subTagWords = ({ subTags }: Pick<MatchEvent, 'subTags'>): string[] =>
  (subTags ?? []).map((tag) => asText(tag?.value).toLowerCase());

/** Set pieces are tagged by either team: a sub-tag says whose attack they are. */
function setPieceMarkerSide(event: PhaseFields): PossessionSide {
  const words = subTagWords(event);
  if (words.some((word) => ATTACK_SIDE.test(word))) return 'possession';
  return words.some((word) => DEFENCE_SIDE.test(word)) ? 'out' : 'neutral';
}

/** What a marker of the phases boards says of its team. */
export function phaseMarkerSide(event: PhaseFields): PossessionSide {
  const type = asText(event.type);
  if (PHASE_LABEL_TYPES.has(type)) return 'neutral';
  if (OF_EITHER_TEAM.includes(type) && setPieceMarkerSide(event) === 'out') return 'out';
  if (ATTACK_PHASE_TYPES.has(type)) return 'possession';
  if (DEFENCE_PHASE_TYPES.has(type)) return 'out';
  if (SET_PIECE.test(type)) return setPieceMarkerSide(event);
  const words = phaseWords(event);
  if (DEFENCE_WORDS.test(words)) return 'out';
  return ATTACK_WORDS.test(words) ? 'possession' : 'neutral';
}

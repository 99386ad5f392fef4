import type { Sport } from '../../core/data/records';
import { EVENT_KINDS, EVENT_TYPE_ROWS, type EventGroup, type EventKind, type EventType } from './eventTypes';

// What the table of event types says, as lists. A type that one of them treats unlike its kind is named there.

type Types = readonly string[];

const typesWhere = (counts: (kind: EventKind) => boolean): Types =>
  EVENT_TYPE_ROWS.filter(([, , , kind]) => counts(kind)).map(([type]) => type);

export const typesOf = (...kinds: EventKind[]): Types => typesWhere((kind) => kinds.includes(kind));

export const typesIn = (...groups: EventGroup[]): Types =>
  typesWhere((kind) => groups.includes(EVENT_KINDS[kind]));

export const without = (types: Types, exceptions: readonly EventType[]): Types =>
  types.filter((type) => !exceptions.some((exception) => exception === type));

export const ofSport = (sport: Sport, types: Types): Types =>
  types.filter((type) => type.startsWith('hb-') === (sport === 'handball'));

/** For tables with an order of their own: what it does not name follows, so that no new type is missing. */
export const inOrder = (order: readonly EventType[], types: Types): Types => [
  ...order,
  ...without(types, order),
];

export const PASS_TYPES = typesOf('pass');
export const SHOT_TYPES = typesOf('shot', 'goal', 'set-shot');
/** Goals of the own team by their type alone. */
export const GOAL_TYPES = typesOf('goal');
/** Tagged by the side that let the goal in. */
export const CONCEDED_TYPES = typesOf('conceded', 'goal-against');
export const POSSESSION_LOSS_TYPES = typesOf('loss');
export const TACKLE_TYPES = typesOf('tackle');
export const PRESSURE_TYPES = typesOf('pressure');
/** "foul-conceded" is the type of the Individual board's "Foul Won" button. */
export const FOUL_WON_TYPES = typesOf('foul-won');
export const CHALLENGE_TYPES = typesOf('tackle', 'duel', 'beaten');
export const DEFENSIVE_TYPES = typesOf('tackle', 'duel', 'interception', 'recovery', 'stop');

/** Events with a start and an end point when their button does not say otherwise. */
export const DOUBLE_LOCATION_TYPES = [...PASS_TYPES, 'carry', ...PRESSURE_TYPES];

/** Events with a point in the goal mouth when their button does not say otherwise. */
export const GOAL_MOUTH_TYPES = [
  // The shot itself is an event of its own, which has the point.
  ...without(SHOT_TYPES, ['goal-for']),
  // These keep out what was no shot.
  ...without(typesOf('save', 'conceded'), ['gk-cross-saved', 'gk-smother', 'gk-prevented-own-goal']),
  // Their sub-tags can tell of a shot.
  'gk-primary',
  'gk-additional',
];

/** Boards of single players sort by football's types. Those of goalkeepers they know by name. */
export const QUICK_ATTACK_TYPES = ofSport('football', typesIn('attacking'));
export const QUICK_DEFENCE_TYPES = ofSport('football', typesIn('defending'));

export const REPORT_DEFENCE_TYPES = [
  // To reports it is attack, as everything that is neither defence nor goalkeeping.
  ...without(typesIn('defending'), ['ind-press']),
  // Its button stands among those of the defence.
  'hb-timeout',
];
export const REPORT_GK_TYPES = typesIn('goalkeeper');

export type SideOfPlay = 'attack' | 'defense' | 'gk';

/** The side of the game on which an event type is played, where no button says it. */
export function sideOfPlay(type: string): SideOfPlay {
  if (REPORT_DEFENCE_TYPES.includes(type)) return 'defense';
  return REPORT_GK_TYPES.includes(type) ? 'gk' : 'attack';
}

import {
  CHALLENGE_TYPES,
  DEFENSIVE_TYPES,
  DOUBLE_LOCATION_TYPES,
  FOUL_WON_TYPES,
  GOAL_MOUTH_TYPES,
  GOAL_TYPES,
  PASS_TYPES,
  POSSESSION_LOSS_TYPES,
  PRESSURE_TYPES,
  SHOT_TYPES,
  TACKLE_TYPES,
} from './data/eventTypeSets';
import {
  EVENT_KINDS,
  EVENT_TYPE_HSL_ROWS,
  EVENT_TYPE_ROWS,
  EVENT_TYPE_SUB_TAGS,
  type EventGroup,
} from './data/eventTypes';
import { HB_LIVE_TYPE_LABELS } from './handballLive/liveEvents';

export interface EventTypeEntry {
  type: string;
  label: string;
  /** One upper-case letter, or empty. */
  shortcut: string;
  /** Class of the background colour; eventColors.css defines it. */
  color: string;
  textColor: string;
  group: EventGroup;
  subTags: Record<string, string[]>;
}

/**
 * The known event types, football before handball. Events may carry others (phases, substitutions): every
 * look-up here answers nothing, or its stated default, for those.
 */
export const EVENT_TYPES: readonly EventTypeEntry[] = EVENT_TYPE_ROWS.map(
  ([type, label, , kind, shortcut = '', colorOf = type]) => ({
    type,
    label,
    shortcut,
    color: `bg-event-${colorOf}`,
    textColor: `text-event-${colorOf}`,
    group: EVENT_KINDS[kind],
    subTags: EVENT_TYPE_SUB_TAGS[type] ?? {},
  }),
);

const ENTRIES = new Map(EVENT_TYPES.map((entry) => [entry.type, entry]));

export const eventTypeEntry = (type: string): EventTypeEntry | undefined => ENTRIES.get(type);

// Maps, not plain objects: types are free text, and "constructor" must find nothing.
const byType = (pick: (entry: EventTypeEntry) => string): ReadonlyMap<string, string> =>
  new Map(EVENT_TYPES.map((entry) => [entry.type, pick(entry)]));

export const EVENT_TYPE_LABELS: ReadonlyMap<string, string> = new Map([
  ...byType((entry) => entry.label),
  ...HB_LIVE_TYPE_LABELS.map(([type, { en }]) => [type, en] as const),
]);
export const EVENT_TYPE_COLOR_CLASSES = byType((entry) => entry.color);
export const EVENT_TYPE_TEXT_CLASSES = byType((entry) => entry.textColor);

const HSL_BY_TYPE = new Map(EVENT_TYPE_HSL_ROWS.flatMap(([hsl, types]) => types.map((type) => [type, hsl])));

/** The inside of a CSS `hsl(...)`. A type without a colour of its own takes that of its class in the catalogue. */
export const eventTypeHsl = (type: string): string =>
  HSL_BY_TYPE.get(type) ??
  HSL_BY_TYPE.get(ENTRIES.get(type)?.color.slice('bg-event-'.length) ?? '') ??
  '217, 91%, 60%';

/** Ratings offered after an event's own sub-tags. */
export const DESCRIPTOR_SCALES: Readonly<Record<string, readonly string[]>> = {
  Decision: ['Excellent', 'Good', 'Poor'],
  Execution: ['Excellent', 'Good', 'Poor'],
  Impact: ['High', 'Medium', 'Low'],
};

export const SUB_CATEGORIES: readonly string[] = ['Type', 'Outcome', 'Direction', 'Attribute', 'Body-Part'];

/** Seconds of video before the press that a new button's clip starts with. */
export const DEFAULT_PRE_DURATION = 3;

export const PRESSURE_EVENT_TYPES: ReadonlySet<string> = new Set(PRESSURE_TYPES);
export const DEFENSIVE_EVENT_TYPES: ReadonlySet<string> = new Set(DEFENSIVE_TYPES);

const oneOf = (types: Iterable<string>) => {
  const known = new Set(types);
  return (type: string) => known.has(type);
};

export const isPassType = oneOf(PASS_TYPES);
export const isShotType = oneOf(SHOT_TYPES);
export const isGoalType = oneOf(GOAL_TYPES);
export const isPossessionLossType = oneOf(POSSESSION_LOSS_TYPES);
export const isTackleType = oneOf(TACKLE_TYPES);
export const isPressureType = oneOf(PRESSURE_TYPES);
export const isFoulWonType = oneOf(FOUL_WON_TYPES);
export const isChallengeType = oneOf(CHALLENGE_TYPES);
export const isDefensiveActionType = oneOf(DEFENSIVE_TYPES);
export const isGoalkeeperSaveType = (type: string) => ENTRIES.get(type)?.group === 'goalkeeper';

/** Whether a button that does not say so itself asks for the receiving player. */
export const needsReceiverByDefault = isPassType;

const isDoubleLocationType = oneOf(DOUBLE_LOCATION_TYPES);
const isGoalMouthType = oneOf(GOAL_MOUTH_TYPES);

export const defaultLocationMode = (eventType: string): 'single' | 'double' =>
  isDoubleLocationType(eventType.toLowerCase()) ? 'double' : 'single';

/** `explicit` is what the button itself says, if anything. */
export const needsGoalMouth = (eventType: string, explicit?: boolean | null): boolean =>
  explicit ?? isGoalMouthType(eventType.trim().toLowerCase());

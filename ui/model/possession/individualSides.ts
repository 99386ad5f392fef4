import type { MatchEvent } from '../../core/data/records';
import { FOUL_WON_TYPES, PASS_TYPES, SHOT_TYPES, typesOf } from '../data/eventTypeSets';
import { DEFENSIVE_EVENT_TYPES, isPossessionLossType, PRESSURE_EVENT_TYPES } from '../eventTypes';
import type { TagButtonConfig } from '../tagPanel';
import type { PossessionSide } from './phaseSides';

/** Actions of a player whose team has the ball. */
export const POSSESSION_ACTION_TYPES: ReadonlySet<string> = new Set([
  ...PASS_TYPES,
  ...SHOT_TYPES,
  ...FOUL_WON_TYPES,
  ...typesOf('play'),
]);

/** Where a defender was beaten or booked, the ball can be anybody's. */
export const OUT_OF_POSSESSION_TYPES: ReadonlySet<string> = new Set([
  ...PRESSURE_EVENT_TYPES,
  ...DEFENSIVE_EVENT_TYPES,
  ...typesOf('mistake', 'goal-against'),
]);

/** Defensive actions that win the ball: possession begins with them. */
export const REGAIN_TYPES: ReadonlySet<string> = new Set(typesOf('interception', 'recovery'));

export type TypedButton = Partial<Pick<TagButtonConfig, 'eventType' | 'disabled'>>;
export type AllowedTypes = ReadonlySet<string> | null;

/** The event types that a board's buttons make; null where they limit nothing. */
export function allowedTypesOfButtons(buttons?: readonly TypedButton[] | null): AllowedTypes {
  const types = new Set<string>();
  for (const { eventType, disabled } of buttons ?? []) {
    const type = eventType?.trim();
    if (type && !disabled) types.add(type);
  }
  return types.size > 0 ? types : null;
}

export const isAllowed = (type: string, allowed?: AllowedTypes): boolean => !allowed || allowed.has(type);

/** Whether a player's action says that his team had the ball. */
export function individualPossessionSide(
  { type }: Pick<MatchEvent, 'type'>,
  allowedTypes?: AllowedTypes,
): PossessionSide {
  if (!isAllowed(type, allowedTypes)) return 'neutral';
  if (REGAIN_TYPES.has(type)) return 'possession';
  if (isPossessionLossType(type) || OUT_OF_POSSESSION_TYPES.has(type)) return 'out';
  return POSSESSION_ACTION_TYPES.has(type) ? 'possession' : 'neutral';
}

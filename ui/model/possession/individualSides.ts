import type { MatchEvent } from '../../core/data/records';
import { DEFENSIVE_EVENT_TYPES, isPassType, isPossessionLossType, PRESSURE_EVENT_TYPES } from '../eventTypes';
import type { TagButtonConfig } from '../tagPanel';
import type { PossessionSide } from './phaseSides';

/** Actions of a player whose team has the ball. */
export const POSSESSION_ACTION_TYPES: ReadonlySet<string> = new Set([
  'pass',
  'ground-pass',
  'low-pass',
  'high-pass',
  'shot',
  'dribble',
  'carry',
  'cross',
  'off-ball-run',
  'won-foul',
  'foul-conceded',
  'goal-for',
  'offside',
  'hb-pass',
  'hb-shot',
  'hb-goal',
  'hb-assist',
  'hb-breakthrough',
  'hb-fast-break',
  'hb-7m',
  'hb-pick-roll',
]);

export const OUT_OF_POSSESSION_TYPES: ReadonlySet<string> = new Set([
  ...PRESSURE_EVENT_TYPES,
  ...DEFENSIVE_EVENT_TYPES,
  'goal-against',
  'def-error',
]);

/** Defensive actions that win the ball: possession begins with them. */
export const REGAIN_TYPES: ReadonlySet<string> = new Set([
  'ball-recovery',
  'second-ball',
  'interception',
  'hb-steal',
  'hb-interception',
]);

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
  return POSSESSION_ACTION_TYPES.has(type) || isPassType(type) ? 'possession' : 'neutral';
}

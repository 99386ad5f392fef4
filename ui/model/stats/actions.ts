import type { MatchEvent } from '../../core/data/records';
import { isHalfStartMarker } from './halfMarkers';

/** What happens to the match, not in it. A substitution names the player who goes off: he did nothing. */
const NO_ACTION_TYPES: readonly string[] = ['match-start', 'substitution', 'stoppage'];

/** Whether somebody did it: only that counts in figures. */
export const isAction = (event: Parameters<typeof isHalfStartMarker>[0] & {}): boolean =>
  !NO_ACTION_TYPES.includes(event.type) && !isHalfStartMarker(event);

export const actionsOf = (events: readonly MatchEvent[]): MatchEvent[] => events.filter(isAction);

import type { MatchEvent } from '../core/data/records';
import { useMatchPart } from './MatchContext';

/** All events of the open match, from which figures take where each half begins. */
export const useHalfScope = (): readonly MatchEvent[] => useMatchPart('events');

import type { MatchEvent } from '../core/data/records';
import { buildEventSequences, type EventSequences } from '../model/eventSequence';
import { useMatchPart } from './MatchContext';

const counted = new WeakMap<readonly MatchEvent[], EventSequences>();

/** The numbers of the match's events among their like. Player, lists and timeline ask for them: one counts for all. */
export function useEventSequences(): EventSequences {
  const events = useMatchPart('events');
  const sequences = counted.get(events) ?? buildEventSequences(events);
  counted.set(events, sequences);
  return sequences;
}

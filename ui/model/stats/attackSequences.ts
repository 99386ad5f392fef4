import type { MatchEvent, TeamSide } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import { EVENT_TYPE_LABELS, isShotType } from '../eventTypes';

/** What led to a shot or cross. */
export interface AttackSequence {
  end: MatchEvent;
  /** In the order of time, the end last. */
  chain: MatchEvent[];
  label: string;
}

const isEnd = (type: string) => isShotType(type) || type === 'cross';
const EVENTS_BEFORE = 4;

/** The earliest ones. Events without a team count for both. */
export function findAttackSequences(
  events: readonly MatchEvent[],
  teamId: TeamSide,
  windowSeconds = 12,
  maxSequences = 8,
): AttackSequence[] {
  const played = events
    .filter((event) => (event.teamId === teamId || !event.teamId) && Number.isFinite(event.timestamp))
    .sort((a, b) => a.timestamp - b.timestamp);
  const sequences: AttackSequence[] = [];
  for (const end of played) {
    if (sequences.length >= maxSequences) break;
    if (!isEnd(end.type)) continue;
    const before = played.filter(
      ({ id, timestamp, videoId }) =>
        id !== end.id &&
        videoId === end.videoId &&
        timestamp >= end.timestamp - windowSeconds &&
        timestamp <= end.timestamp,
    );
    if (before.length === 0) continue;
    sequences.push({
      end,
      chain: [...before.slice(-EVENTS_BEFORE), end],
      label: cleanLabel(EVENT_TYPE_LABELS.get(end.type) ?? end.type),
    });
  }
  return sequences;
}

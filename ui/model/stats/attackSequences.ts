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
    .filter(({ repeatsShot }) => !repeatsShot)
    .sort((a, b) => a.timestamp - b.timestamp);
  const sequences: AttackSequence[] = [];
  let [from, to] = [0, 0];
  for (const end of played) {
    if (sequences.length >= maxSequences) break;
    if (!isEnd(end.type)) continue;
    while (played[from]!.timestamp < end.timestamp - windowSeconds) from += 1;
    while (to < played.length && played[to]!.timestamp <= end.timestamp) to += 1;
    const before = played
      .slice(from, to)
      .filter(({ id, videoId }) => id !== end.id && videoId === end.videoId);
    if (before.length === 0) continue;
    sequences.push({
      end,
      chain: [...before.slice(-EVENTS_BEFORE), end],
      label: cleanLabel(EVENT_TYPE_LABELS.get(end.type) ?? end.type),
    });
  }
  return sequences;
}

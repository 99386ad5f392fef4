import type { MatchEvent, TeamSide } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import { matchSecondsOf, type TimedVideo, videoStarts } from './matchVideos';

/** What led to a shot or cross. */
export interface AttackSequence {
  end: MatchEvent;
  /** In the order of time, the end last. */
  chain: MatchEvent[];
  label: string;
}

const ENDS = ['shot', 'goal-for', 'cross'];
const EVENTS_BEFORE = 4;

/** The earliest ones. Events without a team count for both. `videos` tell which half was first when each has its own. */
export function findAttackSequences(
  events: readonly MatchEvent[],
  teamId: TeamSide,
  windowSeconds = 12,
  maxSequences = 8,
  videos?: readonly TimedVideo[],
): AttackSequence[] {
  const starts = videoStarts(events, videos);
  const played = events
    .filter((event) => (event.teamId === teamId || !event.teamId) && Number.isFinite(event.timestamp))
    .sort((a, b) => matchSecondsOf(a, starts) - matchSecondsOf(b, starts));
  const sequences: AttackSequence[] = [];
  for (const end of played) {
    if (sequences.length >= maxSequences) break;
    if (!ENDS.includes(end.type)) continue;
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

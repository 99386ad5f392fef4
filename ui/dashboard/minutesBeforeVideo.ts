import { useMemo } from 'react';
import type { MatchEvent } from '../core/data/records';
import { normalizeSport } from '../model/matchSport';
import { halfBoundaries } from '../model/stats/halves';
import { useMatchPart } from '../session/MatchContext';
import { useHalfScope } from '../session/useHalfScope';

export const HALF_MINUTES = { football: 45, handball: 30 };

/**
 * Minutes that were played before the video of these events, which may begin with a later half. `halfScope` brings the
 * markers of the match.
 */
export function minutesBeforeVideo(
  events: readonly MatchEvent[],
  halfScope: readonly MatchEvent[],
  sport: string | null | undefined,
): number {
  const videoId = events.find((event) => event.videoId)?.videoId;
  const first = halfBoundaries(halfScope).find((boundary) => boundary.videoId === videoId);
  const half = HALF_MINUTES[normalizeSport(sport)];
  // In a video of the whole match the second half starts late, whether or not the first was tagged.
  if (!videoId || !first || first.half === '1st' || first.t >= half * 60) return 0;
  return first.half === '2nd' ? half : 2 * half;
}

export function useMinutesBeforeVideo(events: readonly MatchEvent[]): number {
  const { sport } = useMatchPart('match');
  const halfScope = useHalfScope();
  return useMemo(() => minutesBeforeVideo(events, halfScope, sport), [events, halfScope, sport]);
}

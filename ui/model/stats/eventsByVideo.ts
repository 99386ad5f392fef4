import type { MatchEvent } from '../../core/data/records';

/** A video of a match, which stands in a list in the order of the match. */
export interface TimedVideo {
  id: string;
  /** Seconds; without them the video lasts until its last event. */
  duration?: number | null;
}

type Moment = Pick<MatchEvent, 'timestamp' | 'videoId' | 'matchTime'>;

/**
 * The seconds of each video begin anew: events are compared by them within one list only. With match time all of them make
 * one film.
 */
export function eventsByVideo<E extends Moment>(events: readonly E[]): E[][] {
  if (events[0]?.matchTime) return [[...events]];
  // One without a video was tagged before the match had any.
  const first = events.find(({ videoId }) => videoId)?.videoId;
  const groups = new Map<string | null | undefined, E[]>();
  for (const event of events) {
    const videoId = event.videoId || first;
    const group = groups.get(videoId);
    if (group) group.push(event);
    else groups.set(videoId, [event]);
  }
  return [...groups.values()];
}

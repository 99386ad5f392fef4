import type { MatchEvent } from '../../core/data/records';

/** A video of a match, which stands in a list in the order of the match. */
export interface TimedVideo {
  id: string;
  /** Seconds; without them the video lasts until its last event. */
  duration?: number | null;
}

type Moment = Pick<MatchEvent, 'timestamp' | 'videoId'>;

/** The seconds of each video begin anew: events are compared by them within one list only. */
export function eventsByVideo<E extends Moment>(events: readonly E[]): E[][] {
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

/** Seconds of the match at which each video begins, counted from the first one with events. */
export function videoStarts(
  events: readonly Moment[],
  videos: readonly TimedVideo[] = [],
): ReadonlyMap<string, number> {
  const lastEvents = new Map<string, number>();
  for (const { timestamp, videoId } of events) {
    if (videoId && Number.isFinite(timestamp)) {
      lastEvents.set(videoId, Math.max(timestamp, lastEvents.get(videoId) ?? 0));
    }
  }
  const starts = new Map<string, number>();
  let start = 0;
  for (const { id, duration } of videos) {
    if (starts.size === 0 && !lastEvents.has(id)) continue;
    starts.set(id, start);
    start += duration || (lastEvents.get(id) ?? 0);
  }
  return starts;
}

/** When it happened, in seconds of the match. */
export const matchSecondsOf = (
  { timestamp, videoId }: Moment,
  starts: ReturnType<typeof videoStarts>,
): number => timestamp + ((videoId && starts.get(videoId)) || 0);

/** The events as if these videos were one. */
export const joinVideos = <E extends Moment>(
  events: readonly E[],
  starts: ReturnType<typeof videoStarts>,
): E[] =>
  events.map((event) =>
    event.videoId && starts.has(event.videoId)
      ? { ...event, timestamp: matchSecondsOf(event, starts), videoId: null }
      : event,
  );

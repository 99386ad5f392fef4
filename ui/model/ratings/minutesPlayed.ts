import type { MatchEvent } from '../../core/data/records';
import { isHalfStartMarker } from '../stats/halves';
import { eventsByVideo, joinVideos, type TimedVideo, videoStarts } from '../stats/matchVideos';
import { clampScore } from './scoreTools';

type TimeSpan = readonly [start: number, end: number];

export const limitMinutes = (minutes: number): number => clampScore(minutes, 1, 120);

function timeSpan(events: readonly Pick<MatchEvent, 'timestamp'>[]): TimeSpan | null {
  let start = Number.POSITIVE_INFINITY;
  let end = Number.NEGATIVE_INFINITY;
  for (const { timestamp } of events) {
    if (!Number.isFinite(timestamp)) continue;
    start = Math.min(start, timestamp);
    end = Math.max(end, timestamp);
  }
  return end < start ? null : [start, end];
}

/** Whole minutes of the seconds in all videos, the first and the last both counted. */
function minutesOf(spans: readonly TimeSpan[]): number {
  const seconds = spans.reduce((sum, [start, end]) => sum + Math.max(0, end - start), 0);
  return limitMinutes(Math.round(seconds / 60) + 1);
}

/** `videos` count what lies between the last event of one and the first of the next, too. */
export function matchSpanMinutes(
  events: readonly Pick<MatchEvent, 'timestamp' | 'videoId'>[],
  videos?: readonly TimedVideo[],
): number {
  const spans = eventsByVideo(joinVideos(events, videoStarts(events, videos))).flatMap((ofVideo) => {
    const span = timeSpan(ofVideo);
    return span ? [span] : [];
  });
  return spans.length > 0 ? minutesOf(spans) : 90;
}

/** `allEvents` are asked for substitutions only. Null when no event of the player tells. */
export function estimateMinutesPlayed(
  playerId: string,
  playerEvents: readonly MatchEvent[],
  allEvents: readonly MatchEvent[],
  videos?: readonly TimedVideo[],
): number | null {
  const starts = videoStarts([...playerEvents, ...allEvents], videos);
  const id = playerId.toLowerCase();
  const textOf = ({ notes, eventLabel }: MatchEvent) => `${notes ?? ''} ${eventLabel ?? ''}`.toLowerCase();
  const changes = allEvents.filter(
    (event) =>
      event.type === 'substitution' &&
      Number.isFinite(event.timestamp) &&
      (event.playerId === playerId || textOf(event).includes(id)),
  );
  const substitutions = joinVideos(changes, starts);
  const played = playerEvents.filter((event) => event.type !== 'stoppage' && !isHalfStartMarker(event));
  const spans = eventsByVideo(joinVideos(played, starts)).flatMap((ofVideo): TimeSpan[] => {
    const span = timeSpan(ofVideo);
    if (!span) return [];
    let [start, end] = span;
    for (const change of substitutions) {
      if (!ofVideo.some(({ videoId }) => videoId === change.videoId)) continue;
      const text = textOf(change);
      if (/\bout\b|خروج|خارج/.test(text)) end = Math.min(end, change.timestamp);
      if (change.playerId === playerId || /\bin\b|دخول|داخل/.test(text)) {
        start = Math.min(start, change.timestamp);
      }
    }
    return [[start, end]];
  });
  return spans.length > 0 ? minutesOf(spans) : null;
}

/** What is typed counts when it is a time on the pitch; else the estimate does. */
export function playedMinutes(typed: string, estimate: number | null): number | null {
  const minutes = Number(typed);
  return Number.isFinite(minutes) && minutes > 0 ? minutes : estimate;
}

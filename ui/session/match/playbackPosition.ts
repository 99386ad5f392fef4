import type { MatchEvent } from '../../core/data/records';
import { readStored, writeStored } from '../../core/page/storage';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';

type Id = string | null | undefined;

const keyOf = (matchId: string, videoId: string) => `zv_playback_${matchId}_${videoId}`;

const isPosition = (seconds: number) => Number.isFinite(seconds) && seconds >= 0;

export function savePlaybackPosition(matchId: Id, videoId: Id, seconds: number): void {
  if (matchId && videoId && isPosition(seconds)) writeStored(keyOf(matchId, videoId), String(seconds));
}

export function readPlaybackPosition(matchId: Id, videoId: Id): number | null {
  const stored = matchId && videoId ? readStored(keyOf(matchId, videoId)) : null;
  const seconds = Number(stored);
  return stored && isPosition(seconds) ? seconds : null;
}

/** Where the last tagged clip of the video ends. Events without a video count where it is the only one. */
export function lastTagEnd(
  events: readonly MatchEvent[],
  videoId: Id,
  { singleVideo }: { singleVideo: boolean },
): number | null {
  let last = -1;
  for (const event of events) {
    if (videoId && (event.videoId ? event.videoId !== videoId : !singleVideo)) continue;
    const end = Number.isFinite(event.endClip) ? event.endClip! : event.timestamp;
    if (Number.isFinite(end) && end > last && !isHalfStartMarker(event)) last = end;
  }
  return last < 0 ? null : last;
}

interface ResumeRequest {
  matchId: Id;
  videoId: Id;
  events: readonly MatchEvent[];
  singleVideo: boolean;
}

/** Seconds at which the video goes on: nobody wants to tag again what is tagged already. */
export const resumeTimeForVideo = ({ matchId, videoId, events, singleVideo }: ResumeRequest): number =>
  Math.max(readPlaybackPosition(matchId, videoId) ?? 0, lastTagEnd(events, videoId, { singleVideo }) ?? 0);

import type { MatchEvent } from '../core/data/records';

const CLIP_MARGIN_SECONDS = 5;
const SHORTEST_CLIP_SECONDS = 0.4;

/** Times in seconds of video. */
export interface ClipWindow {
  start: number;
  end: number;
}

/** What playback shows of an event: its stored bounds, else the seconds around its moment. */
export function eventClipWindow({
  timestamp,
  startClip,
  endClip,
}: Pick<MatchEvent, 'timestamp' | 'startClip' | 'endClip'>): ClipWindow {
  const start = startClip ?? Math.max(0, timestamp - CLIP_MARGIN_SECONDS);
  const end = endClip ?? timestamp + CLIP_MARGIN_SECONDS;
  return { start, end: Math.max(end, start + SHORTEST_CLIP_SECONDS) };
}

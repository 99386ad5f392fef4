/*
 * Works out what changes when the second half was started too early in one video. It drops that
 * video's second-half marks and starts, then reads the clock again for the live events tagged as
 * second half. It changes nothing itself: the caller gets the marks left, the events that were
 * mistaken starts, and new sub-tags by event id.
 */
import type { MatchEvent } from '../../core/data/records';
import { decodeHbLiveEvent } from './liveEvents';
import { type HbClockMark, hbClockAt, hbHalfStarts, hbMatchClock, marksThatHold } from './matchClock';

interface SecondHalf {
  events: readonly MatchEvent[];
  marks: readonly HbClockMark[];
  videoId: string;
}

/**
 * The first half was not over yet: without what made it end in this video its clock has run on, and what was tagged since
 * then counts for it.
 */
export function firstHalfAgain({ events, marks, videoId }: SecondHalf) {
  const starts = hbHalfStarts(events, videoId);
  const isMistaken = (one: HbClockMark) => one.videoId === videoId && one.half === 2;
  const mistakenIds = new Set(starts.filter(isMistaken).map(({ eventId }) => eventId));
  const left = marks.filter((mark) => !isMistaken(mark));
  const leftStarts = starts.filter((start) => !isMistaken(start));
  const corrected = events.flatMap((event) => {
    // An event without a video counts as one of this video.
    if ((event.videoId || videoId) !== videoId || decodeHbLiveEvent(event)?.half !== 2) return [];
    // The clock is read from the remaining marks and starts only; with the mistaken ones it would
    // still give the second half. Without a reading the event gets no patch.
    const reading = hbClockAt({ videoId, at: event.timestamp }, marksThatHold(left, events), leftStarts);
    if (!reading) return [];
    const clock = Math.round(hbMatchClock(reading.half, reading.seconds));
    const values: Record<string, string> = { HbHalf: String(reading.half), HbClock: String(clock) };
    // Only the values of HbHalf and HbClock are replaced; other tags keep theirs.
    const subTags = event.subTags!.map((tag) => ({ ...tag, value: values[tag.category] ?? tag.value }));
    return [[event.id, { subTags }] as const];
  });
  return {
    marks: left,
    mistakenStarts: events.filter(({ id }) => mistakenIds.has(id)),
    patches: new Map(corrected),
  };
}

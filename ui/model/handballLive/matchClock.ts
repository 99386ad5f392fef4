import type { MatchEvent } from '../../core/data/records';
import { halfAt, isHalfStarted, isOnFilm, type MatchFilm, videoBefore } from '../stats/matchFilm';
import { decodeHbLiveEvent, type HbHalf, hbSubTagValue, liveEventsInOrder } from './liveEvents';

/*
 * The match clock belongs to the picture: at any place of a video it follows from the last mark before it. So it stands
 * when the video stands, and a clip that is watched in between changes nothing.
 */

export const HB_HALF_LENGTH_SEC = 1800;

const twoDigits = (value: number) => String(value).padStart(2, '0');

export function formatHbClockShort(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds)) || 0;
  return `${Math.floor(whole / 60)}:${twoDigits(whole % 60)}`;
}

export const formatHbClock = (seconds: number): string => formatHbClockShort(seconds).padStart(5, '0');

export const hbMatchClock = (half: number, secondsInHalf: number): number =>
  (half === 2 ? HB_HALF_LENGTH_SEC : 0) + Math.max(0, secondsInHalf);

export interface HbClockReading {
  half: HbHalf;
  /** Of the half. */
  seconds: number;
  runs: boolean;
}

/** At this second of the video the clock was stopped, or went on. */
export interface HbClockMark extends HbClockReading {
  videoId: string;
  at: number;
  /** The half goes on from another video, with this reading. */
  isCarried?: boolean;
  /** The timeout for which the clock was paused. */
  timeoutId?: string;
}

interface VideoMoment {
  videoId: string;
  at: number;
}

export const HALF_NAMES: Readonly<Record<HbHalf, string>> = { 1: '1st Half', 2: '2nd Half' };

/** Without its timeout, the clock was never paused. */
export const marksThatHold = (
  marks: readonly HbClockMark[],
  events: readonly Pick<MatchEvent, 'id'>[],
): readonly HbClockMark[] =>
  marks.filter(({ timeoutId }) => !timeoutId || events.some(({ id }) => id === timeoutId));

/** A half whose start was noted for longer than this in another video has begun there. */
const SURELY_STARTED_SEC = 30;

/**
 * The clock runs from the start of its half, whichever board has marked it, and stands between the marks of a pause. Null
 * where nobody has started the half.
 */
export function hbClockAt(
  { videoId, at }: VideoMoment,
  marks: readonly HbClockMark[],
  film: MatchFilm,
): HbClockReading | null {
  const video = film.videos.get(videoId);
  const played = video && halfAt(video, at);
  if (!played || played.half > 2 || film.isUnmarked) return null;
  const half = played.half as HbHalf;
  // A pause stays one when its half turns out to be another. What was carried or has waited for a start is of its half only.
  const isOfHalf = (mark: HbClockMark) =>
    halfAt(video, mark.at).half === half && (mark.half === half || (!mark.isCarried && mark.seconds > 0));
  const own = marks.filter((mark) => mark.videoId === videoId && isOfHalf(mark));
  const isMarked = video.markers.some((marker) => marker.half === half);
  // In the second file of a half it can be named again, which starts it no second time.
  const carried = own.find((mark) => mark.isCarried && (!isMarked || mark.seconds > SURELY_STARTED_SEC));
  const isGoingOn = played.kickOff < 0 && isHalfStarted(film, half);
  if (!carried && !isGoingOn && !isMarked) return null;
  // As the file before has left it: paused, or waiting for its start.
  const before = isGoingOn && videoBefore([...film.videos.values()], video);
  const left = before && hbClockAt({ videoId: before.id, at: before.end }, marks, film);
  let last: Pick<HbClockMark, 'at' | 'seconds' | 'runs'> =
    carried ?? (left ? { ...left, at: 0 } : { at: played.kickOff, seconds: 0, runs: true });
  const secondsAt = (second: number) => last.seconds + (last.runs ? second - last.at : 0);
  for (const mark of own.toSorted((a, b) => a.at - b.at)) {
    if (mark.at > at || mark.at < last.at || mark.isCarried) continue;
    last = { at: mark.at, seconds: secondsAt(mark.at), runs: mark.runs };
  }
  const seconds = secondsAt(at);
  const isOver = seconds >= HB_HALF_LENGTH_SEC;
  return {
    half,
    seconds: isOver ? HB_HALF_LENGTH_SEC : Math.max(0, seconds),
    runs: last.runs && !isOver && seconds >= 0,
  };
}

/** A new mark holds from its place on: what was marked later in that half was mistaken. */
export const withClockMark = (marks: readonly HbClockMark[], mark: HbClockMark): HbClockMark[] => [
  ...marks.filter(
    (known) => known.videoId !== mark.videoId || known.half !== mark.half || known.at < mark.at,
  ),
  mark,
];

/** Whichever has got further in the match. */
export const laterHbClock = (one: HbClockReading, other: HbClockReading): HbClockReading =>
  hbMatchClock(other.half, other.seconds) >= hbMatchClock(one.half, one.seconds) ? other : one;

/** How far the match has got, for a video in which nobody has marked anything yet. */
export function latestHbClock(
  events: readonly MatchEvent[],
  marks: readonly HbClockMark[],
  film: MatchFilm,
): HbClockReading {
  const last = liveEventsInOrder(events.filter((event) => isOnFilm(film, event))).at(-1)?.meta;
  // The start of a half can have been taken back, with what was marked in it.
  const holding = marks.filter((mark) => isOnFilm(film, mark) && isHalfStarted(film, mark.half));
  const readings: HbClockReading[] = [
    { half: 1, seconds: 0, runs: false },
    ...holding.map(({ half, seconds }) => ({ half, seconds, runs: false })),
  ];
  if (last) {
    const before = last.half === 2 ? HB_HALF_LENGTH_SEC : 0;
    readings.push({ half: last.half, seconds: Math.max(0, last.clockSec - before), runs: false });
  }
  return readings.reduce(laterHbClock);
}

/** The half and the clock that the live board noted with an event. */
export function liveStamp(event: MatchEvent): { half: HbHalf; seconds: number } | null {
  const meta = hbSubTagValue(event, 'HbClock') ? decodeHbLiveEvent(event) : null;
  return meta && { half: meta.half, seconds: meta.clockSec - hbMatchClock(meta.half, 0) };
}

/**
 * Pauses stay on the computer where they were pressed. Elsewhere the actions tagged before and after this place tell the
 * clock, as each carries it.
 */
export function withTaggedClock(
  reading: HbClockReading,
  { videoId, at }: VideoMoment,
  events: readonly MatchEvent[],
): HbClockReading {
  /** At 0:00 the clock was waiting for its start, at 30:00 it had stopped by itself. */
  const clockOf = (event: MatchEvent | undefined) => {
    const stamp = event?.videoId === videoId ? liveStamp(event) : null;
    const isRunning = stamp?.half === reading.half && stamp.seconds > 0 && stamp.seconds < HB_HALF_LENGTH_SEC;
    return event && isRunning ? { at: event.timestamp, seconds: stamp.seconds } : null;
  };
  const before = clockOf(events.findLast((event) => event.timestamp <= at && clockOf(event)));
  const after = clockOf(events.find((event) => event.timestamp > at && clockOf(event)));
  const seconds = Math.min(
    reading.seconds,
    before ? before.seconds + at - before.at : HB_HALF_LENGTH_SEC,
    after ? Math.max(before?.seconds ?? 0, after.seconds - (after.at - at)) : HB_HALF_LENGTH_SEC,
  );
  // They carry whole seconds.
  if (reading.seconds - seconds <= 1) return reading;
  return { ...reading, seconds, runs: seconds < HB_HALF_LENGTH_SEC };
}

/** The match clock at this place. */
export function readHbClock(
  place: VideoMoment,
  known: readonly HbClockMark[],
  events: readonly MatchEvent[],
  film: MatchFilm,
): HbClockReading {
  const marks = marksThatHold(known, events);
  const reading = hbClockAt(place, marks, film);
  const hasPauses = marks.some(({ isCarried }) => !isCarried);
  if (reading) return hasPauses ? reading : withTaggedClock(reading, place, events);
  const latest = latestHbClock(events, marks, film);
  const video = film.videos.get(place.videoId);
  if (!video || !(isHalfStarted(film, 1) || isHalfStarted(film, 2))) return latest;
  const half = halfAt(video, place.at).half === 1 ? 1 : 2;
  // It waits for its start.
  return latest.half === half ? latest : { half, seconds: 0, runs: false };
}

import type { MatchEvent } from '../../core/data/records';
import { HANDBALL_LIVE_PANEL_ID, type HbHalf, hbSubTagValue, liveEventsInOrder } from './liveEvents';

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

/** From `at` on, in seconds of the video, the clock went on from this reading. */
export interface HbClockMark extends HbClockReading {
  videoId: string;
  at: number;
  /** The half before is over: this one waits for its start. */
  isHalfEnd?: boolean;
  /** The half goes on from another video. */
  isCarried?: boolean;
  /** The timeout for which the clock was paused. */
  timeoutId?: string;
}

interface VideoMoment {
  videoId: string;
  at: number;
}

export const HALF_NAMES: Readonly<Record<HbHalf, string>> = { 1: '1st Half', 2: '2nd Half' };

const halfNamed = (name: string | undefined): HbHalf | null =>
  name === HALF_NAMES[1] ? 1 : name === HALF_NAMES[2] ? 2 : null;

interface HbHalfStart extends HbClockMark {
  eventId: string;
}

/** Starting a half, here or in the match bar, is an event: undo takes it back, and other computers know it. */
export const hbHalfStarts = (events: readonly MatchEvent[], firstVideoId: string): HbHalfStart[] =>
  events.flatMap((event) => {
    if (event.type !== 'match-start' || event.panelId !== HANDBALL_LIVE_PANEL_ID) return [];
    const half = halfNamed(hbSubTagValue(event, 'Half'));
    if (!half) return [];
    const videoId = event.videoId || firstVideoId;
    return [{ eventId: event.id, videoId, at: event.timestamp, half, seconds: 0, runs: true }];
  });

function readingFrom(mark: HbClockMark, at: number): HbClockReading {
  const seconds = mark.runs ? mark.seconds + at - mark.at : mark.seconds;
  const isOver = seconds >= HB_HALF_LENGTH_SEC;
  return {
    half: mark.half,
    seconds: isOver ? HB_HALF_LENGTH_SEC : Math.max(0, seconds),
    runs: mark.runs && !isOver && seconds >= 0,
  };
}

/** Without its timeout, the clock was never paused. */
export const marksThatHold = (
  marks: readonly HbClockMark[],
  events: readonly Pick<MatchEvent, 'id'>[],
): readonly HbClockMark[] =>
  marks.filter(({ timeoutId }) => !timeoutId || events.some(({ id }) => id === timeoutId));

/** The clock was running or paused in a half whose start was taken back. */
const isWithoutHalf = (mark: HbClockMark, starts: readonly HbHalfStart[]) =>
  !mark.isHalfEnd && !starts.some(({ half }) => half === mark.half);

/** A half whose start was noted for longer than this in another video has begun there. */
const SURELY_STARTED_SEC = 30;

/** A half that a second file goes on with is named there too, which starts it no second time. */
const isGoingOn = (start: HbHalfStart, marks: readonly HbClockMark[]) =>
  marks.some(
    ({ isCarried, half, seconds }) => isCarried && half === start.half && seconds > SURELY_STARTED_SEC,
  );

/** In the order of the match: at the same place, what was before comes before the start of the next half. */
function marksOf(videoId: string, marks: readonly HbClockMark[], starts: readonly HbHalfStart[]) {
  const own = marks.filter((mark) => mark.videoId === videoId && !isWithoutHalf(mark, starts));
  const isFromBefore = ({ isHalfEnd, isCarried }: HbClockMark) => isHalfEnd || isCarried;
  return [
    ...own.filter(isFromBefore),
    ...starts.filter((start) => start.videoId === videoId && !isGoingOn(start, own)),
    ...own.filter((mark) => !isFromBefore(mark)),
  ].sort((a, b) => a.at - b.at);
}

/** Null in a video without marks. */
export function hbClockAt(
  { videoId, at }: VideoMoment,
  marks: readonly HbClockMark[],
  starts: readonly HbHalfStart[],
): HbClockReading | null {
  const known = marksOf(videoId, marks, starts);
  const last = known.findLast((mark) => mark.at <= at) ?? known[0];
  return last ? readingFrom(last, at) : null;
}

/** With so much of the first half played, a new video is that of the second one. */
const NEARLY_OVER_SEC = 25 * 60;

/** What another video begins with. A file for each half rarely ends at 30:00: then the second half waits for its start. */
export const hbClockInNextVideo = (reading: HbClockReading): Omit<HbClockMark, 'videoId' | 'at'> =>
  reading.half === 1 && reading.seconds >= NEARLY_OVER_SEC
    ? { half: 2, seconds: 0, runs: false, isHalfEnd: true }
    : { ...reading, isCarried: true };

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
export function latestHbClock(events: readonly MatchEvent[], marks: readonly HbClockMark[]): HbClockReading {
  const last = liveEventsInOrder(events).at(-1)?.meta;
  const readings: HbClockReading[] = [
    { half: 1, seconds: 0, runs: false },
    ...marks.map(({ half, seconds }) => ({ half, seconds, runs: false })),
  ];
  if (last) {
    const before = last.half === 2 ? HB_HALF_LENGTH_SEC : 0;
    readings.push({ half: last.half, seconds: Math.max(0, last.clockSec - before), runs: false });
  }
  return readings.reduce(laterHbClock);
}

import type { MatchEvent } from '../../core/data/records';
import { matchSecondsOf, type TimedVideo, videoStarts } from './matchVideos';
import { categoryKey, valueText } from './subTagText';

/** The halves an analyst can start, in the order of the match. */
export const HALF_OPTIONS = ['1st Half', '2nd Half', 'Extra 1', 'Extra 2'] as const;

export type Half = '1st' | '2nd' | 'extra';

interface HalfBoundary {
  /** Seconds of video. */
  t: number;
  half: Half;
  videoId?: string | null;
}

export interface HalfSplit<E> {
  h1: E[];
  h2: E[];
  extra: E[];
  boundaries: HalfBoundary[];
  /** Where the second half is taken to start when no marker tells, in seconds of the match. */
  mid: number;
}

type MarkerFields = Pick<MatchEvent, 'type' | 'notes' | 'eventLabel' | 'playerId' | 'x' | 'y'>;
type HalfFields = Pick<MatchEvent, 'timestamp' | 'subTags' | 'videoId'>;
type SplitFields = MarkerFields & HalfFields;

const FULL_HALF_SECONDS = 45 * 60;
/** A video this long holds a whole match, whatever else is tagged in it. */
const WHOLE_MATCH_SECONDS = 70 * 60;
/** The press that starts a half and the first event after it can carry the same moment. */
const BOUNDARY_SLACK_SECONDS = 0.05;

const HALF_NAME = String.raw`(?:1st\s*half|2nd\s*half|extra\s*1|extra\s*2|extra\s*time)`;
const START_NOTES = /^half started\s*:/i;
const START_LABEL = new RegExp(String.raw`^start\s*[·•\-:–]\s*${HALF_NAME}`, 'i');
const BARE_HALF_LABEL = new RegExp(`^${HALF_NAME}$`, 'i');

/** Markers say that a half begins; no statistic counts them as events. */
export function isHalfStartMarker(event: MarkerFields | null | undefined): boolean {
  if (!event) return false;
  if (event.type === 'match-start') return true;
  if (event.notes && START_NOTES.test(event.notes.trim())) return true;
  const label = event.eventLabel?.trim();
  if (!label) return false;
  if (START_LABEL.test(label)) return true;
  return !event.playerId && event.x == null && event.y == null && BARE_HALF_LABEL.test(label);
}

export const withoutHalfMarkers = <E extends MarkerFields>(events: readonly E[]): E[] =>
  events.filter((event) => !isHalfStartMarker(event));

function halfNamedIn(text: string): Half | undefined {
  const lower = text.toLowerCase();
  return (['1st', '2nd', 'extra'] as const).find((half) => lower.includes(half));
}

function markedHalf({ subTags, notes, eventLabel }: SplitFields): Half | undefined {
  const tag = subTags?.find((one) => categoryKey(one) === 'half' || halfNamedIn(valueText(one)));
  return halfNamedIn((tag && valueText(tag)) || notes || eventLabel || '');
}

export function halfBoundaries(events: readonly SplitFields[]): HalfBoundary[] {
  const boundaries: HalfBoundary[] = [];
  for (const event of events) {
    const half = Number.isFinite(event.timestamp) && isHalfStartMarker(event) && markedHalf(event);
    if (half) boundaries.push({ t: event.timestamp, half, videoId: event.videoId });
  }
  return boundaries.sort((a, b) => a.t - b.t);
}

/** The video in which a half begins, when that is not this one. */
export function otherVideoOfHalf(
  half: Half,
  videoId: string | null,
  events: readonly SplitFields[],
): string | undefined {
  const starts = halfBoundaries(events).filter((boundary) => boundary.half === half);
  const isHere = starts.some((start) => !start.videoId || start.videoId === videoId);
  return isHere ? undefined : (starts[0]?.videoId ?? undefined);
}

/** Seconds of video at which the second half is taken to start when nothing marks it. */
export function matchMidpoint(events: readonly Pick<MatchEvent, 'timestamp'>[]): number {
  let earliest = Number.POSITIVE_INFINITY;
  let latest = Number.NEGATIVE_INFINITY;
  for (const { timestamp } of events) {
    if (!Number.isFinite(timestamp)) continue;
    earliest = Math.min(earliest, timestamp);
    latest = Math.max(latest, timestamp);
  }
  if (latest < earliest || latest >= WHOLE_MATCH_SECONDS) return FULL_HALF_SECONDS;
  return earliest + (latest - earliest) / 2;
}

/**
 * An event's own "Half" sub-tag decides, then the marker before it, then the midpoint. Each half can have a video of its
 * own, whose seconds begin anew: markers of the event's video come before those of another one.
 */
export function halfOfEvent(event: HalfFields, boundaries: readonly HalfBoundary[], midpoint: number): Half {
  for (const tag of event.subTags ?? []) {
    const own = categoryKey(tag) === 'half' && halfNamedIn(valueText(tag));
    if (own) return own;
  }
  const ofVideo = boundaries.filter(({ videoId }) => videoId === event.videoId);
  const told = ofVideo.length > 0 ? ofVideo : boundaries;
  const first = told[0];
  if (!first) return event.timestamp >= midpoint ? '2nd' : '1st';
  const last = told.findLast(({ t }) => event.timestamp >= t - BOUNDARY_SLACK_SECONDS);
  return (last ?? first).half;
}

/** Where the second half is taken to start: mostly a half begins with a video, if the match has several. */
function secondHalfStart(events: readonly HalfFields[], starts: ReadonlyMap<string, number>): number {
  const middle = matchMidpoint(events.map((event) => ({ timestamp: matchSecondsOf(event, starts) })));
  const [nearest = middle] = [...starts.values()].sort((a, b) => Math.abs(a - middle) - Math.abs(b - middle));
  return Math.abs(nearest - middle) <= middle / 4 ? nearest : middle;
}

const HALF_OF_VIDEO = HALF_OPTIONS.slice(0, 2);

const startOf = (half: string, timestamp: number, videoId: string): MatchEvent => ({
  id: `start-of-${half}`,
  type: 'match-start',
  notes: `Half started: ${half}`,
  timestamp,
  videoId,
  playerId: '',
  teamId: 'home',
});

/** Where the halves begin as far as the videos tell; empty when they don't. */
function halvesToldByVideos(events: readonly MatchEvent[], videos: readonly TimedVideo[]): MatchEvent[] {
  const [first, ...others] = videos;
  if (first && others.length === 0) {
    // The first minutes of a whole match are no match of their own, to be cut in the middle.
    if (!first.duration || first.duration < WHOLE_MATCH_SECONDS) return [];
    return HALF_OF_VIDEO.map((half, index) => startOf(half, index * FULL_HALF_SECONDS, first.id));
  }
  if (videos.length !== HALF_OF_VIDEO.length) return [];
  const lengths = videos.map(({ id, duration }) => {
    const times = events.filter(({ videoId }) => videoId === id).map(({ timestamp }) => timestamp);
    return duration || times.reduce((latest, time) => Math.max(latest, time), 0);
  });
  const [shorter = 0, longer = 0] = lengths.sort((a, b) => a - b);
  // Beside a whole match, or beside something much shorter, a video is no half.
  if (longer >= WHOLE_MATCH_SECONDS || (shorter > 0 && shorter < longer / 2)) return [];
  return videos.map(({ id }, index) => startOf(HALF_OF_VIDEO[index]!, 0, id));
}

/**
 * All of a match, with the markers that nobody set where its videos tell the halves: two of them are one half each, and a long
 * one is the whole match.
 */
export function withHalvesOfVideos(
  events: readonly MatchEvent[],
  videos: readonly TimedVideo[],
): readonly MatchEvent[] {
  const markers = halfBoundaries(events).length > 0 ? [] : halvesToldByVideos(events, videos);
  return markers.length > 0 ? [...markers, ...events] : events;
}

const LIST_OF_HALF = { '1st': 'h1', '2nd': 'h2', extra: 'extra' } as const;

/**
 * `allMatchEvents` brings the match's markers when `events` is only a part of it, such as one player's; `videos` tell which
 * half was first when each has its own and nothing marks it.
 */
export function splitByHalf<E extends SplitFields>(
  events: readonly E[],
  allMatchEvents: readonly SplitFields[] = events,
  videos?: readonly TimedVideo[],
): HalfSplit<E> {
  const starts = videoStarts(allMatchEvents, videos);
  const boundaries = halfBoundaries(allMatchEvents);
  const inMatch = boundaries
    .map((boundary) => ({ ...boundary, t: matchSecondsOf({ ...boundary, timestamp: boundary.t }, starts) }))
    .sort((a, b) => a.t - b.t);
  const mid = secondHalfStart(withoutHalfMarkers(allMatchEvents), starts);
  const split: HalfSplit<E> = { h1: [], h2: [], extra: [], boundaries, mid };
  for (const event of withoutHalfMarkers(events)) {
    const { subTags, videoId } = event;
    const moment = { subTags, videoId, timestamp: matchSecondsOf(event, starts) };
    split[LIST_OF_HALF[halfOfEvent(moment, inMatch, mid)]].push(event);
  }
  return split;
}

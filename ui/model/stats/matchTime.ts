import type { MatchEvent, MatchTime, Sport } from '../../core/data/records';
import { formatClock } from '../format';
import { isKnownAs } from '../knownBoards';
import type { TimedVideo } from './eventsByVideo';
import {
  type MatchFilm,
  matchFilm,
  matchTimeOf,
  minutesBeforeHalf,
  minutesOfHalf,
  videoStart,
} from './matchFilm';
import { goalsToldByShots } from './repeatedGoals';

type Events = readonly MatchEvent[];

/** Each opening of a screen with figures asks for the same ones. */
const timedEvents = new WeakMap<MatchFilm, MatchEvent[]>();

/**
 * Copies of all events of a match as figures count them: with the minute of the match, and with the seconds of one film that
 * goes on through all videos. Clips are played from the stored event of the same id.
 */
export function withMatchTime(events: Events, videos: readonly TimedVideo[], sport: Sport): MatchEvent[] {
  const film = matchFilm(events, videos, sport);
  const known = timedEvents.get(film);
  if (known) return known;
  const repeats = goalsToldByShots(events);
  const timed = inOrder(events, film).map((event) =>
    timedCopy(event, videoStart(film, event.videoId), timeOf(film, event), repeats.has(event)),
  );
  timedEvents.set(film, timed);
  return timed;
}

/** A half of live handball starts its clock, which the events after it tell. */
function timeOf(film: MatchFilm, event: MatchEvent): MatchTime {
  const time = matchTimeOf(film, event);
  if (event.type !== 'match-start' || !isKnownAs({ id: event.panelId }, 'panel-handball-live')) return time;
  return { ...time, clock: minutesBeforeHalf(time.half, 'handball') * 60 };
}

/** A new event leaves the copies of the others as they are, and with them what was drawn of them. */
const copies = new WeakMap<MatchEvent, MatchEvent>();

const isSameTime = (one: MatchTime, other: MatchTime) =>
  one.half === other.half &&
  one.minute === other.minute &&
  one.added === other.added &&
  one.clock === other.clock;

function timedCopy(event: MatchEvent, start: number, matchTime: MatchTime, repeatsShot: boolean): MatchEvent {
  const known = copies.get(event);
  const { startClip, endClip } = event;
  const timestamp = event.timestamp + start;
  const isSame = known?.timestamp === timestamp && (known.repeatsShot ?? false) === repeatsShot;
  if (isSame && isSameTime(known.matchTime!, matchTime)) return known;
  const copy = {
    ...event,
    timestamp,
    startClip: startClip == null ? startClip : startClip + start,
    endClip: endClip == null ? endClip : endClip + start,
    matchTime,
    ...(repeatsShot && { repeatsShot }),
  };
  copies.set(event, copy);
  return copy;
}

/** One video has its events in order; the second half of several can have been tagged first. */
const inOrder = (events: Events, film: MatchFilm): Events =>
  film.videos.size < 2
    ? events
    : events.toSorted(
        (a, b) => videoStart(film, a.videoId) - videoStart(film, b.videoId) || a.timestamp - b.timestamp,
      );

/** `53'`, `45+2'`. It reads from left to right in every language. */
const minuteText = ({ minute, added }: Pick<MatchTime, 'minute' | 'added'>): string =>
  `${minute}${added ? `+${added}` : ''}'`;

/** When an event happened, for a reader: the match clock or the minute, else the time of its video. */
export function eventTimeText({ timestamp, matchTime }: Pick<MatchEvent, 'timestamp' | 'matchTime'>): string {
  if (!matchTime) return formatClock(timestamp);
  return matchTime.clock === undefined ? minuteText(matchTime) : formatClock(matchTime.clock);
}

const NOTED_MINUTE = /@ \d+'/;

/** The notes of an event: a minute in them was typed or proposed when it was tagged, and its time knows better. */
export function notesInMatch({ notes, matchTime }: Pick<MatchEvent, 'notes' | 'matchTime'>): string {
  const text = notes ?? '';
  return matchTime ? text.replace(NOTED_MINUTE, `@ ${minuteText(matchTime)}`) : text;
}

interface LineMinute {
  label: string;
  /** A half ends with it. */
  endsHalf: boolean;
  /** One of those that people count by: the first, and each quarter of an hour. */
  isTick: boolean;
}

export interface MinuteLine {
  minutes: LineMinute[];
  /** The index of an event's minute. */
  indexOf: (event: MatchEvent) => number;
}

const SHORTEST_LINE = 45;
const LONGEST_LINE = 130;
const TICK_MINUTES = 15;

/** Without match time, minutes are those of the video, from 0. */
function videoMinutes(events: Events): MinuteLine {
  const minuteOf = ({ timestamp }: MatchEvent) => Math.max(0, Math.floor(timestamp / 60));
  const latest = events.reduce((minute, event) => Math.max(minute, minuteOf(event)), SHORTEST_LINE);
  const last = Math.min(LONGEST_LINE, latest);
  const minutes = Array.from({ length: last + 1 }, (_, minute) => ({
    label: `${minute}'`,
    endsHalf: false,
    isTick: minute % TICK_MINUTES === 0,
  }));
  return { minutes, indexOf: (event) => Math.min(last, minuteOf(event)) };
}

/** The minutes of these events side by side, with room for added time: `45+3'` stands before `46'`. */
export function minuteLine(events: Events, sport: Sport): MinuteLine {
  const times = events.flatMap(({ matchTime }) => matchTime ?? []);
  if (times.length < events.length || times.length === 0) return videoMinutes(events);
  const added = new Map<number, number>();
  let firstHalf = 4;
  let [earliest, latest] = [Number.POSITIVE_INFINITY, 0];
  for (const time of times) {
    firstHalf = Math.min(firstHalf, time.half);
    earliest = Math.min(earliest, time.minute);
    latest = Math.max(latest, time.minute);
    added.set(time.minute, Math.max(time.added, added.get(time.minute) ?? 0));
  }
  const halfEnds = [1, 2, 3, 4].map((half) => minutesBeforeHalf(half, sport) + minutesOfHalf(half, sport));
  const before = minutesBeforeHalf(firstHalf, sport);
  const last = Math.max(latest, before + minutesOfHalf(firstHalf, sport));
  const minutes: LineMinute[] = [];
  const places = new Map<number, number>();
  for (let minute = earliest > before ? before + 1 : 1; minute <= last; minute += 1) {
    places.set(minute, minutes.length);
    const more = added.get(minute) ?? 0;
    for (let extra = 0; extra <= more; extra += 1) {
      minutes.push({
        label: minuteText({ minute, added: extra }),
        endsHalf: extra === more && halfEnds.includes(minute),
        isTick: extra === 0 && (minutes.length === 0 || minute % TICK_MINUTES === 0),
      });
    }
  }
  // Of events that are not among these, some lie outside.
  const placeOf = ({ minute, added: extra }: MatchTime) =>
    Math.min(minutes.length - 1, (places.get(minute) ?? (minute > last ? minutes.length : 0)) + extra);
  return { minutes, indexOf: ({ matchTime }) => placeOf(matchTime!) };
}

import type { MatchEvent, MatchTime, Sport } from '../../core/data/records';
import type { TimedVideo } from './eventsByVideo';
import { isHalfStartMarker, markedHalf, ownHalf } from './halfMarkers';
import { categoryKey, valueText } from './subTagText';

/*
 * Each video knows its own seconds, people the minute of the match. Here all videos of a match make one film, in the order of
 * its halves. It tells where in that film something happened, and in which minute.
 */

export type MatchHalf = MatchTime['half'];

/** What tells the time of an event. */
export type TimedFields = Pick<
  MatchEvent,
  'type' | 'timestamp' | 'videoId' | 'subTags' | 'notes' | 'eventLabel' | 'playerId' | 'x' | 'y' | 'panelId'
>;

/** Minutes of each half. */
const HALF_MINUTES: Readonly<Record<Sport, readonly number[]>> = {
  football: [45, 45, 15, 15],
  handball: [30, 30, 5, 5],
};

export const minutesOfHalf = (half: number, sport: Sport): number => HALF_MINUTES[sport][half - 1]!;

export const minutesBeforeHalf = (half: number, sport: Sport): number =>
  HALF_MINUTES[sport].slice(0, half - 1).reduce((sum, minutes) => sum + minutes, 0);

/** A video this long holds a whole match. */
const WHOLE_MATCH_SECONDS = 70 * 60;
/** With so much of a half played, another video is that of the next one. */
const NEARLY_OVER = 5 / 6;
/** With the pauses that its film shows; cameras cut it into files. */
const LONGEST_HALF = 5 / 3;
/** Between two videos: no possession, press or attack reaches across. */
const BREAK_SECONDS = 15 * 60;
/** The press that starts a half and the first event after it can carry the same moment. */
const SLACK_SECONDS = 0.05;
/** No half has so long a pause: what comes after it was tagged in the break. */
const LONG_PAUSE_SECONDS = 5 * 60;

interface HalfInVideo {
  half: MatchHalf;
  /** Second of the video from which events belong to it. */
  from: number;
  /** Second of the video at which it began: below zero when that was in the video before. */
  kickOff: number;
}

interface VideoOfMatch {
  id: string;
  /** Its film was taken out of the match. What was tagged on it goes on counting, but decides nothing elsewhere. */
  isRemoved: boolean;
  /** Null while nobody knows it. */
  duration: number | null;
  /** Its length, as far as its duration or its events tell. */
  end: number;
  /** When something was tagged, in order. */
  times: number[];
  markers: { half: MatchHalf; at: number; board: string | undefined }[];
}

interface PlacedVideo extends VideoOfMatch {
  halves: HalfInVideo[];
  /** Second of the film at which it begins. */
  start: number;
}

export interface MatchFilm {
  sport: Sport;
  videos: ReadonlyMap<string, PlacedVideo>;
  /** Where events without a video belong: they were tagged before the match had any. */
  firstVideoId: string;
  /** Nobody marked the halves of the only video: minutes are those of the video. */
  isUnmarked: boolean;
  /** The clock of handball stops while the film runs on: how much of each half's film was played. */
  played: readonly number[];
}

/** Each tag makes a new list of the same events. */
const begunHalves = new WeakMap<TimedFields, { half: MatchHalf | undefined } | 'none'>();

function halfBegunBy(event: TimedFields) {
  const known = begunHalves.get(event);
  if (known) return known;
  const begun = isHalfStartMarker(event) ? { half: markedHalf(event) } : 'none';
  begunHalves.set(event, begun);
  return begun;
}

function videosOf(events: readonly TimedFields[], known: readonly TimedVideo[], firstId: string) {
  const videos = new Map<string, VideoOfMatch>();
  const add = (id: string, duration: number | null = null, isRemoved = false) => {
    const video = { id, isRemoved, duration, end: duration ?? 0, times: [], markers: [] };
    videos.set(id, video);
    return video;
  };
  for (const { id, duration } of known) add(id, duration);
  for (const event of events) {
    const { timestamp, videoId } = event;
    if (!Number.isFinite(timestamp)) continue;
    const id = videoId || firstId;
    const video = videos.get(id) ?? add(id, null, known.length > 0);
    video.end = Math.max(video.end, timestamp);
    const begun = halfBegunBy(event);
    if (begun === 'none') video.times.push(timestamp);
    else if (begun.half) video.markers.push({ half: begun.half, at: timestamp, board: event.panelId });
  }
  const tagged = [...videos.values()].filter(({ times, markers }) => times.length + markers.length > 0);
  for (const { times, markers } of tagged) {
    times.sort((a, b) => a - b);
    markers.sort((a, b) => a.at - b.at);
  }
  return tagged;
}

/**
 * Each board marks halves of its own. A half begins at the last of its markers before its first event, and never again once a
 * later one has begun. A later one that the same board took back before anything was tagged was a slip.
 */
function markedHalves({ markers, times }: VideoOfMatch): HalfInVideo[] {
  const isSlip = ({ half, at, board }: (typeof markers)[number], index: number) =>
    markers.some(
      (next, place) =>
        place > index &&
        next.half < half &&
        next.board === board &&
        !times.some((time) => time >= at && time <= next.at),
    );
  const marks = new Map<MatchHalf, number[]>();
  let latest = 0;
  for (const [index, marker] of markers.entries()) {
    const { half, at } = marker;
    if (half < latest || isSlip(marker, index)) continue;
    latest = half;
    marks.set(half, [...(marks.get(half) ?? []), at]);
  }
  return [...marks].map(([half, starts], index) => {
    const earliest = index === 0 ? Number.NEGATIVE_INFINITY : starts[0]! - SLACK_SECONDS;
    const firstEvent = times.find((time) => time >= earliest) ?? Number.POSITIVE_INFINITY;
    const kickOff = starts.findLast((at) => at <= firstEvent + SLACK_SECONDS) ?? starts[0]!;
    return { half, from: kickOff, kickOff };
  });
}

/** Nobody marked the second half of a whole match: it began after the longest pause around half-time. */
function secondHalfAfter(first: HalfInVideo, { times }: VideoOfMatch, sport: Sport): HalfInVideo[] {
  const regular = minutesOfHalf(1, sport) * 60;
  const played = times.filter((time) => time >= first.kickOff);
  if ((played.at(-1) ?? 0) - first.kickOff < WHOLE_MATCH_SECONDS) return [];
  let longest = 0;
  let kickOff = first.kickOff + regular;
  for (const [index, time] of played.entries()) {
    const before = played[index - 1] ?? first.kickOff;
    const isAroundBreak = time >= first.kickOff + regular && before <= first.kickOff + 1.5 * regular;
    if (isAroundBreak && time - before > longest) {
      longest = time - before;
      kickOff = time;
    }
  }
  return [{ half: 2, from: kickOff, kickOff }];
}

const isNearlyOver = ({ half, kickOff }: HalfInVideo, { end }: VideoOfMatch, sport: Sport) =>
  end - kickOff >= NEARLY_OVER * 60 * minutesOfHalf(half, sport);

/** Whether the half that was played last in a video goes on in the next one, up to this second. */
const goesOn = (last: HalfInVideo, video: VideoOfMatch, until: number, sport: Sport) =>
  !isNearlyOver(last, video, sport) ||
  video.end - last.kickOff + until <= LONGEST_HALF * 60 * minutesOfHalf(last.half, sport);

/** Two files of about one length are a half each, whatever their length. */
export function areHalfEach(videos: readonly TimedVideo[]): boolean {
  const [shorter = 0, longer = 0, ...others] = videos
    .map(({ duration }) => duration ?? 0)
    .sort((a, b) => a - b);
  return others.length === 0 && shorter > 0 && shorter >= longer / 2 && longer < WHOLE_MATCH_SECONDS;
}

export const isMarkedIn = ({ isRemoved, markers }: VideoOfMatch, half: number): boolean =>
  !isRemoved && markers.some((marker) => marker.half === half);

/** The halves in each video: as they were marked, else what follows from the video before. */
function halvesOfVideos(videos: readonly VideoOfMatch[], sport: Sport): HalfInVideo[][] {
  const all: HalfInVideo[][] = [];
  const isUnmarked = videos.every(({ markers }) => markers.length === 0);
  for (const [index, video] of videos.entries()) {
    const marked = markedHalves(video);
    const [first] = marked;
    const last = all[index - 1]?.at(-1);
    if (first) {
      // The first half of a film that was removed stays the first, unless this one has tags of its own before its marker.
      const [earliest = first.kickOff] = video.times;
      const isFirstMarkedElsewhere = videos.some(
        ({ isRemoved, markers }) =>
          !(isRemoved && earliest < first.kickOff) && markers.some(({ half }) => half === 1),
      );
      // What lies before the only marker of a film of both halves is the first.
      const isOfBoth = first.half === 2 && first.kickOff >= (minutesOfHalf(1, sport) / 2) * 60;
      if (isOfBoth && !last && !isFirstMarkedElsewhere) marked.unshift({ half: 1, from: 0, kickOff: 0 });
      // The half of a film that was cut goes on until the next one starts.
      const before = videos[index - 1]!;
      const isCut =
        last && last.half < first.half && !isNearlyOver(last, before, sport) && !areHalfEach(videos);
      if (isCut) marked.unshift({ ...last, from: 0, kickOff: 0 });
    } else {
      const isOver =
        last && (isNearlyOver(last, videos[index - 1]!, sport) || (isUnmarked && areHalfEach(videos)));
      // Marked in a later video, the second half has not begun here.
      const isStillFirst = videos.slice(index + 1).some((one) => isMarkedIn(one, 2));
      const half = isOver && last.half === 1 && !isStillFirst ? 2 : (last?.half ?? 1);
      marked.push({ half, from: 0, kickOff: 0 });
    }
    const isOnlyFirst = marked.length === 1 && marked[0]!.half === 1;
    const isSecondMarked = videos.some((one) => isMarkedIn(one, 2));
    all.push(
      isOnlyFirst && !isSecondMarked ? [...marked, ...secondHalfAfter(marked[0]!, video, sport)] : marked,
    );
  }
  return all;
}

/** Nobody marked the halves of the only video: its middle divides it, unless it holds a whole football match. */
function middleOf({ times, duration }: VideoOfMatch, sport: Sport): number {
  const [earliest = 0] = times;
  const latest = times.at(-1) ?? 0;
  const isWhole = sport === 'football' && Math.max(latest, duration ?? 0) >= WHOLE_MATCH_SECONDS;
  return isWhole ? 45 * 60 : earliest + (latest - earliest) / 2;
}

const NO_VIDEOS: readonly TimedVideo[] = [];
const films = new WeakMap<readonly TimedFields[], { known: readonly TimedVideo[]; film: MatchFilm }>();
const openedFilms = new WeakMap<MatchFilm, { videoId: string; film: MatchFilm }>();

/** `known` are the videos of the match in their order; those that it lacks come last. Each list of events is read once. */
export function matchFilm(
  events: readonly TimedFields[],
  known: readonly TimedVideo[] = NO_VIDEOS,
  sport: Sport = 'football',
): MatchFilm {
  const before = films.get(events);
  if (before?.known === known && before.film.sport === sport) return before.film;
  const film = makeFilm(events, known, sport);
  films.set(events, { known, film });
  return film;
}

/** The same with a video in which nothing is tagged yet: its first event gives it its place. */
export function matchFilmWith(
  videoId: string | null,
  events: readonly TimedFields[],
  known: readonly TimedVideo[],
  sport: Sport,
): MatchFilm {
  const film = matchFilm(events, known, sport);
  if (!videoId || film.videos.has(videoId)) return film;
  const opened = openedFilms.get(film);
  if (opened?.videoId === videoId) return opened.film;
  const first = { type: 'stoppage', timestamp: 0, playerId: '', videoId };
  const withVideo = makeFilm([...events, first], known, sport);
  openedFilms.set(film, { videoId, film: withVideo });
  return withVideo;
}

/** From which one its half can go on: a film that was removed stands between no two others. */
export function videoBefore(inOrder: readonly PlacedVideo[], video: PlacedVideo): PlacedVideo | undefined {
  const earlier = inOrder.slice(0, inOrder.indexOf(video));
  return (!video.isRemoved && earlier.findLast(({ isRemoved }) => !isRemoved)) || earlier.at(-1);
}

function makeFilm(events: readonly TimedFields[], known: readonly TimedVideo[], sport: Sport): MatchFilm {
  const firstVideoId = known[0]?.id ?? events.find(({ videoId }) => videoId)?.videoId ?? '';
  const found = videosOf(events, known, firstVideoId);
  const [only, ...others] = found;
  const isUnmarked = only !== undefined && others.length === 0 && only.markers.length === 0;
  const halves: HalfInVideo[][] = isUnmarked
    ? [
        [
          { half: 1, from: 0, kickOff: 0 },
          { half: 2, from: middleOf(only, sport), kickOff: 0 },
        ],
      ]
    : halvesOfVideos(found, sport);
  const inOrder = found
    .map((video, index): PlacedVideo => ({ ...video, halves: halves[index]!, start: 0 }))
    .sort((a, b) => a.halves[0]!.half - b.halves[0]!.half);
  for (const [index, video] of inOrder.entries()) {
    const previous = inOrder[index - 1];
    const before = videoBefore(inOrder, video);
    if (!previous || !before) continue;
    video.start = previous.start + previous.end + BREAK_SECONDS;
    const last = before.halves.at(-1)!;
    const [first] = video.halves;
    // Cut off within a half, which goes on here. Marked again before anything was tagged, it begins here. At 0:00 of the
    // camera's next file such a mark only tells what the file shows.
    const isNextFile = before.times.length > 0 && !areHalfEach(known);
    const hasBegun =
      before.times.some((time) => time >= last.from) ||
      !video.markers.some(({ half, at }) => half === last.half && (at > 0 || !isNextFile));
    const until = video.halves[1]?.from ?? video.end;
    if (first!.half === last.half && hasBegun && goesOn(last, before, until, sport)) {
      video.halves[0] = { half: last.half, from: 0, kickOff: last.kickOff - before.end };
    }
  }
  const film = {
    sport,
    firstVideoId,
    isUnmarked,
    videos: new Map(inOrder.map((video) => [video.id, video])),
  };
  return {
    ...film,
    played: sport === 'handball' && !isUnmarked ? playedShares(inOrder, sport) : [1, 1, 1, 1],
  };
}

/** Its film is still one of the match. */
export const isOnFilm = ({ videos }: MatchFilm, { videoId }: Pick<MatchEvent, 'videoId'>): boolean =>
  !videos.get(videoId ?? '')?.isRemoved;

export const isHalfStarted = ({ videos }: MatchFilm, half: number): boolean =>
  [...videos.values()].some((video) => isMarkedIn(video, half));

export const halfAt = ({ halves }: PlacedVideo, second: number): HalfInVideo =>
  halves.findLast(({ from }) => second >= from - SLACK_SECONDS) ?? halves[0]!;

function playedShares(videos: readonly PlacedVideo[], sport: Sport): number[] {
  return HALF_MINUTES[sport].map((minutes, index) => {
    const regular = minutes * 60;
    let last = 0;
    for (const video of videos) {
      for (const time of video.times) {
        const { half, kickOff } = halfAt(video, time);
        const second = time - kickOff;
        const isInBreak = last > regular && second - last > LONG_PAUSE_SECONDS;
        if (half === index + 1 && second > last && !isInBreak) last = second;
      }
    }
    return last > regular ? regular / last : 1;
  });
}

/** Where the video of an event begins in the film. */
export const videoStart = (film: MatchFilm, videoId: string | null | undefined): number =>
  film.videos.get(videoId || film.firstVideoId)?.start ?? 0;

/** The minute of a half's second. */
function timeInHalf(half: MatchHalf, second: number, sport: Sport): MatchTime {
  const minute = Math.floor(Math.max(0, second) / 60) + 1;
  const regular = minutesOfHalf(half, sport);
  const added = sport === 'football' ? Math.max(0, minute - regular) : 0;
  return { half, minute: minutesBeforeHalf(half, sport) + Math.min(minute, regular), added };
}

/** The minute of a moment in a video. `own` is the half for which it counts, whatever its time. */
export function matchTimeAt(
  film: MatchFilm,
  { videoId, second, own }: { videoId: string | null | undefined; second: number; own?: MatchHalf },
): MatchTime {
  const { sport } = film;
  const video = film.videos.get(videoId || film.firstVideoId);
  const at = Number.isFinite(second) ? second : 0;
  if (!video || film.isUnmarked) {
    const half = own ?? (video ? halfAt(video, at).half : 1);
    return { half, minute: Math.floor(Math.max(0, at) / 60) + 1, added: 0 };
  }
  const found = halfAt(video, at);
  const { half, kickOff } = (own && video.halves.find((one) => one.half === own)) || found;
  if (own && own !== half) return timeInHalf(own, own > half ? 0 : minutesOfHalf(own, sport) * 60 - 1, sport);
  return timeInHalf(half, (at - kickOff) * film.played[half - 1]!, sport);
}

/** The second at which a minute of the match begins, if the video has it up to `until`. 93 can also mean 90+3. */
export function secondOfMinute(film: MatchFilm, videoId: string, minute: number, until: number) {
  const first = Math.max(0, Math.ceil(film.videos.get(videoId)?.halves[0]?.kickOff ?? 0));
  let inAddedTime: number | undefined;
  for (let second = first; second <= until; second += 1) {
    const time = matchTimeAt(film, { videoId, second });
    if (time.minute === minute) return second;
    if (time.half > 1 && time.minute + time.added === minute) inAddedTime ??= second;
  }
  return inAddedTime;
}

/** What a board with a clock of its own noted, in seconds of the match. */
function notedClock(subTags: MatchEvent['subTags']): { clock: number; half: MatchHalf } | null {
  const value = (category: string) => {
    const tag = subTags?.find((one) => categoryKey(one) === category);
    return tag && valueText(tag);
  };
  const clock = value('hbclock');
  if (!clock || !Number.isFinite(Number(clock))) return null;
  return { clock: Number(clock), half: value('hbhalf') === '2' ? 2 : 1 };
}

export function matchTimeOf(film: MatchFilm, event: TimedFields): MatchTime {
  const noted = notedClock(event.subTags);
  if (noted) {
    const { clock, half } = noted;
    return { ...timeInHalf(half, clock - minutesBeforeHalf(half, 'handball') * 60, 'handball'), clock };
  }
  // A marker's half is the one that it begins.
  const own = isHalfStartMarker(event) ? undefined : ownHalf(event);
  return matchTimeAt(film, { videoId: event.videoId, second: event.timestamp, own });
}

import type { MatchEvent, Sport } from '../../core/data/records';
import { liveStamp } from '../../model/handballLive/matchClock';
import type { TimedVideo } from '../../model/stats/eventsByVideo';
import { HALF_OPTIONS, isHalfStartMarker, markedHalf, ownHalf } from '../../model/stats/halfMarkers';
import {
  areHalfEach,
  halfAt,
  isHalfStarted,
  type MatchFilm,
  type MatchHalf,
  matchFilmWith,
  minutesOfHalf,
} from '../../model/stats/matchFilm';
import type { EventPatches } from '../../session/match/eventPatch';
import { halfFields } from './periodEvents';
import { restamped } from './restamped';

/** Changes of events, which are one step. */
export interface HalfChange {
  /** The board gets a start of its own. */
  start?: { half: MatchHalf; at: number };
  patches: EventPatches;
}

interface Choice {
  now?: HalfChange;
  /** It gives tagged events another half or clock: only for who says so. What was tagged until then goes along. */
  offered?: (events: readonly MatchEvent[]) => HalfChange;
  /** The half stays, and begins at the playhead. */
  isMove?: boolean;
}

interface Place {
  boardId: string;
  videoId: string;
  second: number;
}

const NOTHING: EventPatches = new Map();
/** Without a tag for so long, it can have been half-time. */
const BREAK_SECONDS = 8 * 60;

export function withHalfChange(
  events: readonly MatchEvent[],
  { start, patches }: HalfChange,
  place: Place,
): MatchEvent[] {
  const kept = events.flatMap((event) => {
    const patch = patches.get(event.id);
    return patch === null ? [] : [{ ...event, ...patch }];
  });
  if (!start) return kept;
  const { boardId: panelId, videoId } = place;
  const fields = { id: '', type: 'match-start', playerId: '', teamId: 'home', panelId, videoId } as const;
  return [...kept, { ...fields, ...halfFields(HALF_OPTIONS[start.half - 1]!), timestamp: start.at }];
}

/** It stays in the half that it notes, wherever halves start. */
const notesHalf = (event: MatchEvent) => Boolean(ownHalf(event) || liveStamp(event));

interface StartChange extends HalfChange {
  /** Nobody has started the half yet. */
  isFirst?: boolean;
  /** Its start goes to the playhead. */
  isMove?: boolean;
  /** Only this board has started it: the minutes of what is tagged there follow. */
  isOwn?: boolean;
}

/** Which starts make the playhead lie in the chosen half; null where none can, or need to. */
function changeOfStarts(
  events: readonly MatchEvent[],
  videos: readonly TimedVideo[],
  film: MatchFilm,
  { boardId, videoId, second }: Place,
  half: MatchHalf,
): StartChange | null {
  const video = film.videos.get(videoId)!;
  const played = halfAt(video, second);
  const next = video.halves[video.halves.indexOf(played) + 1]?.from ?? Number.POSITIVE_INFINITY;
  const isIn = (id: string) => (event: MatchEvent) => (event.videoId || film.firstVideoId) === id;
  const startsIn = (id: string, one: MatchHalf) =>
    events.filter(isIn(id)).filter((event) => isHalfStartMarker(event) && markedHalf(event) === one);
  /** What the live board noted while its clock waited for the start lies before it. */
  const isTagged = (from: number, to: number) =>
    events
      .filter(isIn(videoId))
      .some(
        (event) =>
          event.timestamp >= from &&
          event.timestamp < to &&
          !isHalfStartMarker(event) &&
          liveStamp(event)?.seconds !== 0,
      );
  const isOfBoard = ({ panelId }: MatchEvent) => panelId === boardId;
  const starts = startsIn(videoId, half);
  const known = video.halves.find((one) => one.half === half);
  const isFirst = !isHalfStarted(film, half);
  // No earlier half begins after it.
  const outdated = ([1, 2, 3] as const)
    .filter((one) => one < half)
    .flatMap((one) => startsIn(videoId, one))
    .filter(({ timestamp }) => timestamp > second);
  const startHere = {
    start: { half, at: second },
    patches: new Map(outdated.map(({ id }) => [id, null])),
    isFirst,
  };
  const moveHere = () => ({
    patches: new Map(starts.map(({ id }) => [id, { timestamp: second }])),
    isMove: true,
    isOwn: starts.every(isOfBoard),
  });

  if (played.half === half) {
    if (starts.length === 0) {
      // The longest pause has told where it began, and what lies there stays in it, unless another pause ends here.
      const sincePause = Math.max(played.from, second - BREAK_SECONDS);
      const isInferred = !film.isUnmarked && played !== video.halves[0] && isTagged(sincePause, second);
      return { ...startHere, start: { half, at: isInferred ? played.from : second }, isFirst: true };
    }
    if (!starts.some(isOfBoard)) {
      // It waits for its kick-off as long as nothing is tagged in it, whichever board tells that.
      const isWaiting = played.kickOff >= 0 && second > played.kickOff && !isTagged(played.kickOff, next);
      const start = { half, at: isWaiting ? second : Math.max(0, played.kickOff) };
      return { start, patches: isWaiting ? moveHere().patches : NOTHING };
    }
    if (played.kickOff < 0 || isTagged(played.kickOff, second)) return null;
    // What is tagged at this very moment lies under the old start, too.
    const move = moveHere();
    return { ...move, isOwn: move.isOwn && !isTagged(second, second + 0.001) };
  }
  if (starts.some(isOfBoard) && known && known.from > second) return moveHere();

  // Another half is played here. Its start can lie in an earlier file of the camera.
  const startedIn = [...film.videos.values()].filter(({ markers }) =>
    markers.some((start) => start.half === played.half),
  );
  // Videos of a half each can be chosen in any order.
  const isWhole = played.kickOff >= 0 || (isFirst && areHalfEach(videos));
  const home = startedIn.includes(video) || isWhole || half > played.half ? video : startedIn.at(-1);
  const wrong = home ? startsIn(home.id, played.half) : [];
  const passed = wrong.filter(
    ({ timestamp }) => home !== video || timestamp <= Math.max(second, played.from),
  );
  const isNear = Math.abs(second - played.from) < (minutesOfHalf(1, film.sport) * 60) / 3;
  const isSlip = () => {
    if (half < played.half) return home !== video || second >= played.from || isNear;
    if (!isNear) return false;
    if (played.kickOff >= 0 && startedIn.some((one) => one !== video)) return true;
    // Nothing would be left in the half that is played: not its end, but its name is meant.
    return isFirst && !isTagged(played.from, second) && isTagged(second, next);
  };
  if (home && passed.length > 0 && isSlip()) {
    const right = startsIn(home.id, half);
    const kickOff = right.length > 0 ? home.halves.find((one) => one.half === half)?.kickOff : undefined;
    const at = kickOff ?? (home === video ? Math.min(second, played.from) : passed[0]!.timestamp);
    const patch = { ...halfFields(HALF_OPTIONS[half - 1]!), timestamp: Math.max(0, at) };
    const isDouble = ({ panelId }: MatchEvent) => right.some((start) => start.panelId === panelId);
    return { patches: new Map(passed.map((start) => [start.id, isDouble(start) ? null : patch])) };
  }
  return isFirst || wrong.length === 0 || second < played.from ? startHere : null;
}

/** What choosing a half changes. No tagged event gets another half by it, unless nobody has started the chosen one yet. */
export function chosenHalf(
  events: readonly MatchEvent[],
  videos: readonly TimedVideo[],
  sport: Sport,
  place: Place,
  half: MatchHalf,
): Choice {
  const { boardId, videoId, second } = place;
  const filmOf = (list: readonly MatchEvent[]) => matchFilmWith(videoId, list, videos, sport);
  const playedIn = (film: MatchFilm) => halfAt(film.videos.get(videoId)!, second);
  const before = filmOf(events);
  const change = changeOfStarts(events, videos, before, place, half);
  const after = change ? filmOf(withHalfChange(events, change, place)) : before;
  const isPlayed = playedIn(after).half === half;
  const stampsOf = (list: readonly MatchEvent[]) => restamped(list, before, after, half);
  const hasOldStamps = isPlayed && stampsOf(events).size > 0;
  if (change?.isFirst)
    return { now: change, offered: hasOldStamps ? (list) => ({ patches: stampsOf(list) }) : undefined };

  const staysInTime = (event: MatchEvent) => {
    const [was, is] = [before, after].map((film) => {
      const video = film.videos.get(event.videoId || film.firstVideoId);
      return video && halfAt(video, event.timestamp);
    });
    if (change?.isOwn) return was?.half === is?.half || notesHalf(event);
    return was?.half === is?.half && was?.kickOff === is?.kickOff;
  };
  const isHarmless = !hasOldStamps && events.every((event) => isHalfStartMarker(event) || staysInTime(event));
  const now = isPlayed && isHarmless && change ? change : undefined;
  const offered = (list: readonly MatchEvent[]) => ({
    ...change,
    patches: new Map([...(change?.patches ?? []), ...stampsOf(list)]),
  });
  const choice = { now, offered: isPlayed && !isHarmless ? offered : undefined, isMove: change?.isMove };
  // A board that nobody has started yet goes by what is played here.
  if (now?.start || events.some((event) => event.panelId === boardId && isHalfStartMarker(event)))
    return choice;
  const played = playedIn(now ? after : before);
  const start = { half: played.half, at: Math.max(0, played.from) };
  return { ...choice, now: { start, patches: now?.patches ?? NOTHING } };
}

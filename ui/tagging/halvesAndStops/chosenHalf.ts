import type { MatchEvent, Sport } from '../../core/data/records';
import { liveStamp } from '../../model/handballLive/matchClock';
import type { TimedVideo } from '../../model/stats/eventsByVideo';
import { HALF_OPTIONS, isHalfStartMarker, markedHalf } from '../../model/stats/halfMarkers';
import {
  areHalfEach,
  halfAt,
  isHalfStarted,
  isOnFilm,
  type MatchFilm,
  type MatchHalf,
  matchFilmWith,
} from '../../model/stats/matchFilm';
import type { EventPatch, EventPatches } from '../../session/match/eventPatch';
import { halfFields } from './periodEvents';
import { isSameMoment, restamped } from './restamped';

/** Changes of events, which are one step. */
export interface HalfChange {
  /** The board gets a start of its own. */
  start?: { half: MatchHalf; at: number };
  patches: EventPatches;
}

interface Choice {
  /** What happens at once. */
  now?: HalfChange;
  /** It gives tagged events another half or clock: only for who says so. */
  offered?: (events: readonly MatchEvent[]) => HalfChange;
  /** The half stays, and begins at the playhead. */
  isMove?: boolean;
}

interface Place {
  boardId: string;
  videoId: string;
  second: number;
  /** The half is known to begin there. */
  isKickOff?: boolean;
  /** The same was chosen there just before. */
  isAgain?: boolean;
}

const NOTHING: EventPatches = new Map();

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

/** The match as it stands where somebody chooses a half. */
function sceneAt(events: readonly MatchEvent[], videos: readonly TimedVideo[], sport: Sport, place: Place) {
  const { boardId, videoId, second } = place;
  const filmOf = (list: readonly MatchEvent[]) => matchFilmWith(videoId, list, videos, sport);
  const film = filmOf(events);
  const ids = [...videos.map(({ id }) => id), ...film.videos.keys()];
  /** How many videos after that of the playhead. */
  const videosAhead = (event: MatchEvent) =>
    ids.indexOf(event.videoId || film.firstVideoId) - ids.indexOf(videoId);
  const isPast = (event: MatchEvent) =>
    videosAhead(event) < 0 || (videosAhead(event) === 0 && event.timestamp <= second);
  const startsIn = (list: readonly MatchEvent[]) =>
    list.filter(isHalfStartMarker).map((event) => ({
      event,
      half: markedHalf(event)!,
      isOwn: event.panelId === boardId,
      videos: videosAhead(event),
      isPast: isPast(event),
    }));
  return {
    place,
    film,
    filmOf,
    videosAhead,
    isPast,
    startsIn,
    starts: startsIn(events),
    // What the live board noted while its clock waited for the start lies before it.
    tags: events.filter((event) => !isHalfStartMarker(event) && liveStamp(event)?.seconds !== 0),
    /** The half that counts at the playhead. */
    playedIn: (one: MatchFilm) => halfAt(one.videos.get(videoId)!, second),
    isKickOff: place.isKickOff || areHalfEach(videos),
  };
}

type Scene = ReturnType<typeof sceneAt>;
type Start = Scene['starts'][number];

function timeIn(film: MatchFilm, event: MatchEvent) {
  const video = film.videos.get(event.videoId || film.firstVideoId);
  return video && halfAt(video, event.timestamp);
}

/** It has begun in a video before, and goes on in this one. */
const isGoingOn = ({ starts }: Scene, half: MatchHalf) =>
  starts.some((start) => start.half === half && start.videos < 0);

/** Something that was tagged until here counts for it. */
const hasBegunTags = ({ tags, isPast, film }: Scene, half: MatchHalf) =>
  tags.some((event) => isPast(event) && timeIn(film, event)?.half === half);

/** The half begins at the playhead, for each board that has started it, and no earlier one after it. */
function begun(starts: readonly Start[], { videoId, second }: Place, half: MatchHalf): HalfChange {
  const patches = new Map<string, EventPatch | null>();
  for (const start of starts) {
    // Videos of a half each can be in any order.
    const isOver = start.videos === 0 || starts.some((one) => one.half === start.half && one.videos < 0);
    if (start.half < half && !start.isPast && isOver) patches.set(start.event.id, null);
    // In the next files of the camera it goes on.
    if (start.half === half)
      patches.set(start.event.id, start.videos > 0 ? { timestamp: 0 } : { videoId, timestamp: second });
  }
  const hasOwn = starts.some((start) => start.half === half && start.videos <= 0 && start.isOwn);
  return { start: hasOwn ? undefined : { half, at: second }, patches };
}

/** No later half has begun yet. Whoever had started one meant this one, unless he has started that, too. */
function takenBack(starts: readonly Start[], half: MatchHalf): EventPatches {
  const wrong = starts.filter((start) => start.isPast && start.half > half);
  return new Map(
    wrong.map(({ event, videos }) => {
      const right = starts.filter((start) => start.isPast && start.half === half && start.videos === videos);
      const isDouble = right.some((start) => start.event.panelId === event.panelId);
      const { timestamp } = right[0]?.event ?? event;
      return [event.id, isDouble ? null : { ...halfFields(HALF_OPTIONS[half - 1]!), timestamp }];
    }),
  );
}

/** The half goes on at the playhead: later ones had not begun yet. */
function goneOn(scene: Scene, starts: readonly Start[], half: MatchHalf, isFromBefore: boolean): HalfChange {
  const isMarked = starts.some((start) => start.half >= half && start.videos === 0 && start.isPast);
  const hasTags = scene.tags.some((event) => scene.isPast(event) && scene.videosAhead(event) === 0);
  const at = isGoingOn(scene, half) || hasTags ? 0 : scene.place.second;
  // The later one can have begun in a file before.
  const wrong = starts.filter((start) => start.videos === 0 || isFromBefore);
  return { start: isMarked ? undefined : { half, at }, patches: takenBack(wrong, half) };
}

/** The choice carried out: a later half than the played one begins here, an earlier one goes on. */
function carriedOut(scene: Scene, events: readonly MatchEvent[], half: MatchHalf) {
  const { film, filmOf, playedIn, startsIn, place } = scene;
  const played = playedIn(filmOf(events));
  const starts = startsIn(events);
  // Before the only start of a video its half is shown, too.
  const hasBegun = played.from <= place.second || isGoingOn(scene, half);
  const change =
    half < played.half && !film.isUnmarked && hasBegun
      ? goneOn(scene, starts, half, played.kickOff < 0)
      : begun(starts, place, half);
  const after = filmOf(withHalfChange(events, change, place));
  const isPlayed = playedIn(after).half === half;
  return { change, after, isPlayed, stamps: isPlayed ? restamped(events, film, after, half) : NOTHING };
}

type Outcome = ReturnType<typeof carriedOut>;

/** Only this board has started it, and only here: the minutes of what is tagged there follow. */
const isOwnHalf = ({ starts, film, playedIn }: Scene, half: MatchHalf) =>
  half >= playedIn(film).half &&
  starts.every((start) => start.half !== half || (start.isOwn && start.videos === 0));

/** No tag gets another half, or another minute on another board. */
function isHarmless(scene: Scene, { after, stamps }: Outcome, half: MatchHalf): boolean {
  const isOwn = isOwnHalf(scene, half);
  return (
    stamps.size === 0 &&
    scene.tags.every((event) => {
      const [was, is] = [timeIn(scene.film, event), timeIn(after, event)];
      return was?.half === is?.half && (isOwn || isSameMoment(was?.kickOff, is?.kickOff));
    })
  );
}

/** Nothing would be left in a half that was started: not its end, but its name is meant. */
function isRenaming({ film, tags, starts, videosAhead, playedIn }: Scene, { after }: Outcome): boolean {
  const isGone = (list: readonly MatchEvent[], half: number) =>
    isHalfStarted(film, half) &&
    list.some((event) => timeIn(film, event)?.half === half) &&
    !list.some((event) => timeIn(after, event)?.half === half);
  const { half, kickOff } = playedIn(film);
  const isStartedHere = kickOff >= 0 && starts.some((start) => start.half === half && start.videos === 0);
  const tagsHere = tags.filter((event) => videosAhead(event) === 0);
  return (isStartedHere && isGone(tagsHere, half)) || [1, 2, 3, 4].some((one) => isGone(tags, one));
}

/** Nobody has started the half yet, and here it starts. */
function isFirstStart(scene: Scene, outcome: Outcome, half: MatchHalf): boolean {
  const { film, playedIn, place } = scene;
  if (isHalfStarted(film, half) || isRenaming(scene, outcome)) return false;
  return film.isUnmarked || playedIn(film).half === half || outcome.change.start?.at === place.second;
}

/** The half is played here already, and its start is known: it begins anew only for who says so. */
function hasBegunBefore(scene: Scene, half: MatchHalf): boolean {
  const { film, playedIn, place, isKickOff } = scene;
  const played = playedIn(film);
  if (half !== played.half || film.isUnmarked) return false;
  if (isGoingOn(scene, half) && !isKickOff) return true;
  const isJustStarted = isSameMoment(place.second, played.kickOff) && !isOwnHalf(scene, half);
  return (hasBegunTags(scene, half) || isJustStarted) && place.second !== played.kickOff;
}

/** Whether "It starts here" is offered. Nobody means to begin a half anew amid its tags, unless he insists. */
function mayMove(scene: Scene, half: MatchHalf, isStarted: boolean): boolean {
  const { starts, place, film } = scene;
  // Until somebody starts it, nobody knows where it begins: what was tagged before can be of the break.
  if (place.isAgain || !isHalfStarted(film, half)) return true;
  const hasTags = hasBegunTags(scene, half);
  if (starts.some((start) => start.half === half && start.videos === 0)) return isStarted && !hasTags;
  // Whoever joins in, or tells which half another video shows, has not seen it begin.
  const hasAnswered = starts.some((start) => start.isOwn) && starts.some((start) => start.videos === 0);
  return hasAnswered || !hasTags;
}

/**
 * What choosing a half does. A later half than the played one begins at the playhead, an earlier one goes on there. At once
 * happens what gives no tagged event another half, or starts one that nobody has started yet; all else is offered.
 */
export function chosenHalf(
  stored: readonly MatchEvent[],
  videos: readonly TimedVideo[],
  sport: Sport,
  place: Place,
  half: MatchHalf,
): Choice {
  const film = matchFilmWith(place.videoId, stored, videos, sport);
  // What was tagged on a film that was removed since stands in nobody's way.
  const onFilms = (list: readonly MatchEvent[]) => list.filter((event) => isOnFilm(film, event));
  const events = onFilms(stored);
  const scene = sceneAt(events, videos, sport, place);
  const outcome = carriedOut(scene, events, half);
  const { change, after, isPlayed, stamps } = outcome;
  const offered = (list: readonly MatchEvent[]) => {
    const now = carriedOut(scene, onFilms(list), half);
    return { ...now.change, patches: new Map([...now.change.patches, ...now.stamps]) };
  };
  const isSafe = isHarmless(scene, outcome, half);
  if (isPlayed && !hasBegunBefore(scene, half) && (isSafe || isFirstStart(scene, outcome, half))) {
    const { kickOff } = scene.playedIn(after);
    const isMove = !hasBegunTags(scene, half) && !isSameMoment(place.second, kickOff);
    return { now: change, offered: isMove || stamps.size > 0 ? offered : undefined, isMove };
  }

  const played = scene.playedIn(scene.film);
  const isSame = half === played.half;
  const isMove = isSame && (isGoingOn(scene, half) || !isSameMoment(place.second, played.kickOff));
  const isStarted = scene.starts.some(
    (start) => start.isOwn && (!isSame || (start.half === half && start.videos === 0)),
  );
  const isOffered =
    isPlayed && (isMove ? mayMove(scene, half, isStarted) : !isSafe && (isStarted || !isSame));
  // A board that has not started yet goes by what is played here.
  const start = { half: played.half, at: Math.max(0, played.kickOff) };
  return {
    now: isStarted ? undefined : { start, patches: NOTHING },
    offered: isOffered ? offered : undefined,
    isMove,
  };
}

import type { MatchEvent } from '../../core/data/records';
import {
  HB_HALF_LENGTH_SEC,
  hbMatchClock,
  liveStamp,
  withTaggedClock,
} from '../../model/handballLive/matchClock';
import { HALF_OPTIONS } from '../../model/stats/halfMarkers';
import { halfAt, type MatchFilm, matchTimeAt } from '../../model/stats/matchFilm';
import { categoryKey } from '../../model/stats/subTagText';

/**
 * Some events name their half and their minute. At another time these are what the film says there. `moved` is the event at its
 * new time, `from` the second that it leaves, `events` are all of the match.
 */
export function notedTime(
  moved: MatchEvent,
  from: number,
  film: MatchFilm,
  events: readonly MatchEvent[],
): Pick<MatchEvent, 'subTags' | 'notes'> {
  const { videoId, timestamp, subTags, notes } = moved;
  const { half, minute } = matchTimeAt(film, { videoId, second: timestamp });
  const namesMinute = Boolean(subTags?.some(({ category }) => category === 'Minute'));
  // Who has put another event into a half by hand meant it, until the event itself goes over to the next one.
  const changesHalf = namesMinute || half !== matchTimeAt(film, { videoId, second: from }).half;
  const live = liveTimeInOtherHalf(moved, film, events);
  return {
    subTags: subTags?.map((tag) => {
      if (tag.category === 'Minute') return { ...tag, value: String(minute) };
      if (changesHalf && categoryKey(tag) === 'half') return { ...tag, value: HALF_OPTIONS[half - 1]! };
      return { ...tag, value: live[tag.category] ?? tag.value };
    }),
    notes: namesMinute ? notes?.replace(/@ \d+'/, `@ ${minute}'`) : notes,
  };
}

/** What the live board notes of an event that has gone over to the other half: its clock there, as those around it tell it. */
function liveTimeInOtherHalf(
  event: MatchEvent,
  film: MatchFilm,
  events: readonly MatchEvent[],
): Readonly<Record<string, string>> {
  const stamp = liveStamp(event);
  const videoId = event.videoId || film.firstVideoId;
  const video = film.videos.get(videoId);
  if (!stamp || !video || film.isUnmarked) return {};
  const { half, kickOff } = halfAt(video, event.timestamp);
  if ((half !== 1 && half !== 2) || half === stamp.half) return {};
  const { seconds } = withTaggedClock(
    { half, seconds: Math.min(HB_HALF_LENGTH_SEC, event.timestamp - kickOff), runs: true },
    { videoId, at: event.timestamp },
    events.filter(({ id }) => id !== event.id),
  );
  return { HbHalf: String(half), HbClock: String(Math.round(hbMatchClock(half, seconds))) };
}

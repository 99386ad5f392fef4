import type { MatchEvent } from '../../core/data/records';
import { HALF_OPTIONS } from '../../model/stats/halfMarkers';
import { type MatchFilm, matchTimeAt } from '../../model/stats/matchFilm';
import { categoryKey } from '../../model/stats/subTagText';

/**
 * Some events name their half and their minute. At another time these are what the film says there. `moved` is the event at its
 * new time, `from` the second that it leaves.
 */
export function notedTime(
  { videoId, timestamp, subTags, notes }: MatchEvent,
  from: number,
  film: MatchFilm,
): Pick<MatchEvent, 'subTags' | 'notes'> {
  const { half, minute } = matchTimeAt(film, { videoId, second: timestamp });
  const namesMinute = Boolean(subTags?.some(({ category }) => category === 'Minute'));
  // Who has put another event into a half by hand meant it, until the event itself goes over to the next one.
  const changesHalf = namesMinute || half !== matchTimeAt(film, { videoId, second: from }).half;
  return {
    subTags: subTags?.map((tag) => {
      if (tag.category === 'Minute') return { ...tag, value: String(minute) };
      return changesHalf && categoryKey(tag) === 'half' ? { ...tag, value: HALF_OPTIONS[half - 1]! } : tag;
    }),
    notes: namesMinute ? notes?.replace(/@ \d+'/, `@ ${minute}'`) : notes,
  };
}

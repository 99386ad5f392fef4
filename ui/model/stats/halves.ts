import type { MatchEvent, MatchTime } from '../../core/data/records';
import { withoutHalfMarkers } from './halfMarkers';
import { matchFilm, matchTimeOf, type TimedFields } from './matchFilm';

export type Half = '1st' | '2nd' | 'extra';

export interface HalfSplit<E> {
  h1: E[];
  h2: E[];
  extra: E[];
}

type SplitFields = TimedFields & Pick<MatchEvent, 'matchTime'>;

const halfName = (half: MatchTime['half']): Half => (half === 1 ? '1st' : half === 2 ? '2nd' : 'extra');

const LIST_OF_HALF = { '1st': 'h1', '2nd': 'h2', extra: 'extra' } as const;

/** `allEvents` bring the match's markers when `events` is only a part of it, such as one player's, and has no match time. */
export function splitByHalf<E extends SplitFields>(
  events: readonly E[],
  allEvents: readonly SplitFields[] = events,
): HalfSplit<E> {
  const split: HalfSplit<E> = { h1: [], h2: [], extra: [] };
  const played = withoutHalfMarkers(events);
  const film = played.every(({ matchTime }) => matchTime) ? null : matchFilm(allEvents);
  for (const event of played) {
    const { half } = event.matchTime ?? matchTimeOf(film!, event);
    split[LIST_OF_HALF[halfName(half)]].push(event);
  }
  return split;
}

/** The video in which a half lies, when that is not this one. */
export function otherVideoOfHalf(
  half: Half,
  videoId: string | null,
  allEvents: readonly SplitFields[],
): string | undefined {
  const ofHalf = allEvents.filter(({ matchTime }) => matchTime && halfName(matchTime.half) === half);
  const isHere = ofHalf.some((event) => !event.videoId || event.videoId === videoId);
  return isHere ? undefined : (ofHalf[0]?.videoId ?? undefined);
}

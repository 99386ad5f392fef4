/*
 * Picks the events that the half filter asks for and counts those of each choice, from lists that
 * are already split by half.
 */
import type { HalfFilterValue } from '../../figures/HalfFilter';
import type { HalfSplit } from '../../model/stats/halves';

type Lists<E> = Pick<HalfSplit<E>, 'h1' | 'h2' | 'extra'>;

export function eventsOfHalf<E>(all: readonly E[], halves: Lists<E>, half: HalfFilterValue): readonly E[] {
  if (half === 'all') return all;
  return { '1st': halves.h1, '2nd': halves.h2, extra: halves.extra }[half];
}

export const halfCounts = <E>(all: readonly E[], { h1, h2, extra }: Lists<E>) => ({
  all: all.length,
  h1: h1.length,
  h2: h2.length,
  et: extra.length,
});

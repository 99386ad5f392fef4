import { useMemo } from 'react';
import type { Match, MatchEvent } from '../core/data/records';
import { resultOf } from '../model/matchResult';

/** The match with how it stands, for readers. It stays the same while tags change nothing in that. */
export function useMatchWithResult<M extends Match | undefined>(match: M, events: readonly MatchEvent[]): M {
  const result = useMemo(() => match && resultOf(match, events), [match, events]);
  const { home = null, away = null } = result ?? {};
  return useMemo(
    () => match && { ...match, result: home === null || away === null ? null : { home, away } },
    [match, home, away],
  );
}

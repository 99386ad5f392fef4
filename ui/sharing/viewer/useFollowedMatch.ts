/*
 * Ties one following of a match to the life of a component: what it reports becomes state, and
 * sent clips make their query stale. A new match closes the old following before the next opens.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { backendClient } from '../../core/data/backendClient';
import { clipsSentOf } from '../shareQueries';
import { type FollowedMatch, followMatch, NOTHING_YET } from './followMatch';

export function useFollowedMatch(matchId: string): FollowedMatch & { retry: () => void } {
  const [followed, setFollowed] = useState(NOTHING_YET);
  const following = useRef<ReturnType<typeof followMatch>>(undefined);
  const queries = useQueryClient();
  useEffect(() => {
    // Otherwise the previous match would stay on screen until the new one reports.
    setFollowed(NOTHING_YET);
    const opened = followMatch({
      matchId,
      client: backendClient,
      onChange: setFollowed,
      onClips: () => void queries.invalidateQueries(clipsSentOf(matchId)),
    });
    following.current = opened;
    return opened.close;
  }, [matchId, queries]);
  // Through the ref a retry reaches the following that is open now.
  return { ...followed, retry: () => following.current?.retry() };
}

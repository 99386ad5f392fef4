import { useEffect, useRef, useState } from 'react';
import { backendClient } from '../../core/data/backendClient';
import { type FollowedMatch, followMatch, NOTHING_YET } from './followMatch';

export function useFollowedMatch(matchId: string): FollowedMatch & { retry: () => void } {
  const [followed, setFollowed] = useState(NOTHING_YET);
  const following = useRef<ReturnType<typeof followMatch>>(undefined);
  useEffect(() => {
    setFollowed(NOTHING_YET);
    const opened = followMatch({ matchId, client: backendClient, onChange: setFollowed });
    following.current = opened;
    return opened.close;
  }, [matchId]);
  return { ...followed, retry: () => following.current?.retry() };
}

import { useQuery } from '@tanstack/react-query';
import { desktopBridge } from '../page/desktop';
import { useIsFollowed } from './backgroundSync';

const LOOK_EVERY_MS = 2000;
/** What is younger is on its way. */
const LATE_MS = 5000;

const LATE_WORK = ['match_events WHERE match_id', 'matches WHERE id']
  .map((rows) => `SELECT 1 FROM ${rows} = ? AND _dirty = 1 AND updated_at < ?`)
  .join(' UNION ALL ');

/** While others follow the match: something of it has not left this computer, though it should have. */
export function useUnsentWork(matchId: string): boolean {
  const isFollowed = useIsFollowed();
  const { data = false } = useQuery({
    queryKey: ['unsentWork', matchId],
    async queryFn() {
      const writtenBefore = Date.now() - LATE_MS;
      const late = await desktopBridge()?.db.get(LATE_WORK, [matchId, writtenBefore, matchId, writtenBefore]);
      return Boolean(late);
    },
    refetchInterval: LOOK_EVERY_MS,
    enabled: isFollowed,
  });
  return isFollowed && data;
}

import { queryOptions, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { sendSoon } from '../core/data/backgroundSync';
import { getDataAdapter } from '../core/data/getDataAdapter';
import type { MatchRow, ProjectRow } from '../core/data/records';
import { isDesktop } from '../core/page/desktop';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { listShares } from './shareApi';
import { listSharedClips } from './sharedClips';

/** While somebody looks who is watching. */
const STATUS_MS = 30_000;
/** Another computer of the user may have shared the match; without a line the first question fails. */
const ASK_AGAIN_MS = 180_000;

export const sharesOf = (matchId: string | undefined, projectId: string | null) =>
  queryOptions({
    queryKey: ['shares', matchId ?? null, projectId],
    queryFn: () => listShares({ matchId, projectId }),
    refetchInterval: STATUS_MS,
  });

export const clipsSentOf = (matchId: string) =>
  queryOptions({ queryKey: ['sharedClips', matchId], queryFn: () => listSharedClips(matchId) });

/** The project of a match, null for none. */
export const projectIdOf = (matchId: string) =>
  queryOptions({
    queryKey: ['projectOfMatch', matchId],
    async queryFn() {
      const [match] = await getDataAdapter().select<MatchRow>('matches', { id: matchId }, ['project_id']);
      return match?.project_id || null;
    },
  });

export const projectNameOf = (projectId: string) =>
  queryOptions({
    queryKey: ['projectName', projectId],
    async queryFn() {
      const [project] = await getDataAdapter().select<ProjectRow>('projects', { id: projectId }, ['name']);
      return project?.name ?? '';
    },
  });

/** While somebody may follow the open match, its tags leave this computer at once. */
export function useSendSoonWhileShared(matchId: string) {
  const enabled = useFeatureVisibility().visible('liveShare') && isDesktop();
  const { data: projectId, isSuccess } = useQuery({ ...projectIdOf(matchId), enabled });
  const { data: shares } = useQuery({
    ...sharesOf(matchId, projectId ?? null),
    refetchInterval: ASK_AGAIN_MS,
    enabled: enabled && isSuccess,
  });
  const isShared = enabled && Boolean(shares?.length);
  useEffect(() => (isShared ? sendSoon() : undefined), [isShared]);
}

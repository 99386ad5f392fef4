import { useEffect } from 'react';
import { importWithChunkReload } from '../core/page/chunkReload';
import { readStored, writeStored } from '../core/page/storage';

/** Holds how many accounts the administrator's start on this device gave boards to. */
const BOARDS_SHARED_KEY = 'tag-admin-panels-server-push-v20260312';

const loadPanelCloud = () => importWithChunkReload(() => import('../boards/panelCloud'));

/** Gives what the account lacks: the boards of the user are never replaced. */
async function seedDefaults(userId: string) {
  const { tagPanelCloudModule } = await loadPanelCloud();
  await tagPanelCloudModule.pullAndApplyAdminConfig(userId, { tagPanelsMode: 'seed-if-empty' });
}

/** Once per device, an administrator's start fills what the platform and its accounts lack. */
async function shareBoards(adminId: string) {
  if (readStored(BOARDS_SHARED_KEY) !== null) return;
  const { tagPanelCloudModule } = await loadPanelCloud();
  const accounts = await tagPanelCloudModule.fillMissingFootballDefaults(adminId);
  writeStored(BOARDS_SHARED_KEY, String(accounts));
}

interface AdminState {
  isAdmin: boolean;
  loading: boolean;
}

/** Brings the platform's defaults to a signed-in user. What fails is tried again at the next start. */
export function usePlatformDefaults(userId: string | undefined, { isAdmin, loading }: AdminState) {
  useEffect(() => {
    if (!userId || loading) return;
    seedDefaults(userId).catch((error) => console.warn('platform defaults skipped', error));
  }, [userId, loading]);

  useEffect(() => {
    if (!userId || loading || !isAdmin) return;
    shareBoards(userId).catch((error) => console.warn('sharing of the football boards skipped', error));
  }, [userId, loading, isAdmin]);
}

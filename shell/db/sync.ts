import type { Handlers, SyncConfig, SyncReport, SyncTableError } from '../../bridge/channels';
import { SYNCED_TABLES } from '../../bridge/syncedTables';
import { pullTable } from './pull';
import { pushTable } from './push';
import type { LocalStore } from './sqlite';
import { setSetting } from './storeSettings';

/** The shell keeps no credentials: the page hands them over with each pass. */
export function syncHandlers(store: LocalStore): Pick<Handlers, 'sync:now'> {
  let inFlight = false;

  return {
    async 'sync:now'(config, userId): Promise<SyncReport> {
      if (inFlight) return { skipped: true, reason: 'already running' };
      if (!config?.url || !config.accessToken || !userId)
        return { skipped: true, reason: 'missing credentials' };
      inFlight = true;
      try {
        return await syncNow(store, config, userId);
      } finally {
        inFlight = false;
      }
    },
  };
}

/** Local changes go out before the backend's come in, so that they win. A table that fails stops no other. */
async function syncNow(store: LocalStore, config: SyncConfig, userId: string): Promise<SyncReport> {
  const startedAt = Date.now();
  const errors: SyncTableError[] = [];
  let pushed = 0;
  let pulled = 0;
  for (const table of SYNCED_TABLES) {
    try {
      const push = await pushTable(store, table, config, userId);
      errors.push(...push.refused.map((message) => ({ table, message })));
      pulled += await pullTable(store, table, config, userId);
      pushed += push.pushed;
    } catch (error) {
      errors.push({ table, message: (error as Error).message });
    }
  }
  setSetting(store, 'last_sync_ts', String(Date.now()));
  return { pushed, pulled, errors, durationMs: Date.now() - startedAt };
}

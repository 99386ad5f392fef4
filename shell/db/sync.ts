import type { Handlers, SyncReport, SyncTableError } from '../../bridge/channels';
import { SYNCED_TABLES, type SyncedTable } from '../../bridge/syncedTables';
import type { BackendAccess } from './backendRequest';
import { pullDeletions, sendWholesInUse } from './deletions';
import { joinTagPanels, noteCleanBoards } from './joinTagPanels';
import { closedProjects, leaveMovedProjects, rowsOfProjects } from './movedProjects';
import { hasEdits, pullTable } from './pull';
import { pushTable } from './push';
import type { LocalStore } from './sqlite';
import { setSetting } from './storeSettings';

/** The shell keeps no credentials: the page hands them over with each pass. */
export function syncHandlers(store: LocalStore): Pick<Handlers, 'sync:now'> {
  let running: { end: AbortController; done: Promise<SyncReport> } | undefined;

  return {
    async 'sync:now'(
      config,
      userId,
      { restart = false, openMatch, isAwaited = false } = {},
    ): Promise<SyncReport> {
      while (running && restart) {
        running.end.abort(new Error('The pass has started anew'));
        await running.done.catch(() => {});
      }
      if (running) return { skipped: true, reason: 'already running' };
      if (!config?.url || !config.accessToken || !userId)
        return { skipped: true, reason: 'missing credentials' };
      const end = new AbortController();
      const done = syncNow(store, { ...config, isAwaited, signal: end.signal }, userId, openMatch).finally(
        () => {
          running = undefined;
        },
      );
      running = { end, done };
      return done;
    },
  };
}

/**
 * Local changes go out before the backend's come in: they win, and whoever follows them waits for nothing else. A table that
 * fails stops no other.
 */
async function syncNow(
  store: LocalStore,
  backend: BackendAccess,
  userId: string,
  openMatch?: string,
): Promise<SyncReport> {
  const startedAt = Date.now();
  const errors: SyncTableError[] = [];
  const deletedEvents: string[] = [];
  let closed: string[] = [];
  let leftProjects: string[] = [];
  let pushed = 0;
  let pulled = 0;
  async function step(table: string, work: (refuse: (messages: string[]) => void) => Promise<void>) {
    try {
      await work((messages) =>
        errors.push(...messages.map((message) => ({ table, message, isRefusal: true as const }))),
      );
      return true;
    } catch (error) {
      errors.push({ table, message: (error as Error).message });
      return false;
    }
  }
  // What was deleted elsewhere must not go out again. A dead line, too, shows here, and not once for each table.
  const isReachable = await step('deleted_rows', async () => {
    await pullDeletions(store, backend, userId, (table, id) => {
      pulled += 1;
      if (table === 'match_events') deletedEvents.push(id);
    });
  });
  if (isReachable) {
    await step('projects', async (refuse) => {
      closed = await closedProjects(store, backend, userId);
      refuse(closed.map((id) => `row ${id}: The project was moved to another account`));
    });
    await step('matches', async (refuse) => refuse(await sendWholesInUse(store, backend, userId)));
  }
  const sent: SyncedTable[] = [];
  for (const table of isReachable ? SYNCED_TABLES : []) {
    await step(table, async (refuse) => {
      if (table === 'user_tag_panels') pulled += await joinTagPanels(store, backend, userId);
      // Sent as it is, an edited row would undo what another computer has changed in its other columns.
      if (hasEdits(store, table, userId)) pulled += await pullTable(store, table, backend, userId);
      const push = await pushTable(store, table, backend, userId, rowsOfProjects(store, table, closed));
      refuse(push.refused);
      pushed += push.pushed;
      sent.push(table);
    });
  }
  // Side by side: one after the other they would take a second or more on their way to a distant backend.
  const pulls = sent
    .filter((table) => table !== 'matches')
    .map((table) =>
      step(table, async () => {
        const count = await pullTable(store, table, backend, userId);
        pulled += count;
        if (table === 'user_tag_panels') noteCleanBoards(store, userId);
      }),
    );
  await Promise.all(pulls);
  // Last: whoever opens a match that is listed already must find its events in it.
  if (isReachable) {
    await step('matches', async () => {
      pulled += await pullTable(store, 'matches', backend, userId);
    });
    await step('projects', async () => {
      leftProjects = await leaveMovedProjects(store, backend, userId, openMatch);
    });
  }
  setSetting(store, 'last_sync_ts', String(Date.now()));
  return { pushed, pulled, errors, deletedEvents, leftProjects, durationMs: Date.now() - startedAt };
}

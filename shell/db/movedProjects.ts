import { MATCH_CONTENTS, type SyncedTable } from '../../bridge/syncedTables';
import { type BackendAccess, supabaseRequest } from './backendRequest';
import type { LocalStore } from './sqlite';
import { getSetting, setSetting } from './storeSettings';

/** The name under which the backend notes that an operator has moved a project to another account. */
export const MOVED_PROJECTS = 'moved_projects';

const settingOf = (userId: string) => `${MOVED_PROJECTS}_${userId}`;

const notedProjects = (store: LocalStore, userId: string): string[] =>
  JSON.parse(getSetting(store, settingOf(userId)) ?? '[]');

export function noteMovedProject(store: LocalStore, userId: string, id: string) {
  const noted = new Set([...notedProjects(store, userId), id]);
  setSetting(store, settingOf(userId), JSON.stringify([...noted]));
}

/**
 * Moved projects with work that comes too late for their new owner. It stays here, where the user can export it, until
 * he deletes the project or gets it back.
 */
export async function closedProjects(
  store: LocalStore,
  backend: BackendAccess,
  userId: string,
): Promise<string[]> {
  const closed: string[] = [];
  for (const id of notedProjects(store, userId)) {
    if (!hasUnsentWork(store, userId, id)) continue;
    const { data: isClosed } = await askAbout(backend, 'is_project_closed', id);
    if (!isClosed) continue;
    if (store.get('SELECT 1 FROM projects WHERE id = ?', [id])) closed.push(id);
    else giveUp(store, userId, id);
  }
  return closed;
}

/** The ids of what a table holds of these projects. */
export function rowsOfProjects(store: LocalStore, table: SyncedTable, projectIds: string[]): Set<string> {
  const where = ROWS.find((rows) => rows.table === table)?.where;
  const rows = where
    ? projectIds.flatMap((id) => store.all(`SELECT id FROM ${table} WHERE ${where}`, [id]))
    : [];
  return new Set(rows.map(({ id }) => String(id)));
}

/**
 * What is still sent to a moved project goes to its new owner, until this computer says that it has learned of the
 * move. So it first finishes: the match that is open is left, and all its work sent. Answers the names of the projects
 * that are gone from the user's lists now.
 */
export async function leaveMovedProjects(
  store: LocalStore,
  backend: BackendAccess,
  userId: string,
  openMatch: string | undefined,
): Promise<string[]> {
  const left: string[] = [];
  for (const id of notedProjects(store, userId)) {
    if (await isStillMoved(backend, userId, id)) {
      const isOpen = store.get(`${MATCHES} AND id = ?`, [id, openMatch ?? '']);
      if (isOpen || hasUnsentWork(store, userId, id)) continue;
      const project = store.get('SELECT name FROM projects WHERE id = ? AND user_id = ?', [id, userId]);
      if (project) left.push(String(project.name));
      // What the page had under way may arrive behind this: only a pass that finds nothing more is the last one.
      if (giveUp(store, userId, id)) continue;
      await askAbout(backend, 'leave_moved_project', id);
    }
    const others = notedProjects(store, userId).filter((noted) => noted !== id);
    setSetting(store, settingOf(userId), JSON.stringify(others));
  }
  return left;
}

const askAbout = (backend: BackendAccess, name: string, projectId: string) =>
  supabaseRequest(backend, 'POST', `/rest/v1/rpc/${name}`, JSON.stringify({ p_project_id: projectId }));

/** It may have come back meanwhile. */
async function isStillMoved(backend: BackendAccess, userId: string, id: string): Promise<boolean> {
  const filter = `user_id=eq.${userId}&table_name=eq.${MOVED_PROJECTS}&row_id=eq.${encodeURIComponent(id)}`;
  const { data } = await supabaseRequest(backend, 'GET', `/rest/v1/deleted_rows?select=id&${filter}`);
  return Array.isArray(data) && data.length > 0;
}

const MATCHES = 'SELECT id FROM matches WHERE project_id = ?';
const CONTENTS = MATCH_CONTENTS.map((table) => ({ table, where: `match_id IN (${MATCHES})` }));
const ROWS = [{ table: 'matches', where: 'project_id = ?' }, ...CONTENTS];

function hasUnsentWork(store: LocalStore, userId: string, id: string): boolean {
  return ROWS.some(({ table, where }) =>
    store.get(`SELECT 1 FROM ${table} WHERE _dirty = 1 AND user_id = ? AND ${where}`, [userId, id]),
  );
}

/**
 * The rows stay, but are nobody's: if the new owner signs in on this computer, his matches find their video files.
 * Answers whether there were any.
 */
function giveUp(store: LocalStore, userId: string, id: string): boolean {
  const changes = [...ROWS, { table: 'projects', where: 'id = ?' }].map(
    ({ table, where }) =>
      store.run(`UPDATE OR REPLACE ${table} SET user_id = '', _dirty = 0 WHERE user_id = ? AND ${where}`, [
        userId,
        id,
      ]).changes,
  );
  return changes.some((count) => count > 0);
}

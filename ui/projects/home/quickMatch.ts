import { isAccountHere } from '../../core/data/accountArrival';
import { isOffline } from '../../core/data/backgroundSync';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { ProjectRow, Sport } from '../../core/data/records';
import { webAdapter } from '../../core/data/webAdapter';
import { readStored, writeStored } from '../../core/page/storage';
import { setInitialWorkspaceTab } from '../../core/settings/workspaceTab';
import { localDate } from '../../core/texts/localDate';
import { newUuid } from '../../core/uuid';
import { wait } from '../../core/wait';
import { createMatch } from '../../session/match/createMatch';
import { QUICK_COMPETITION } from '../matches/competitionText';

export type QuickView = 'tag' | 'analysis';

/** Matches that are started without a project lie in this one. */
export const QUICK_PROJECT_NAME = 'Quick Analyses';

/** Nobody waits longer for a match of his own. */
const LONGEST_ASK_MS = 5000;

export async function ensureQuickProject(userId: string): Promise<string> {
  const storageKey = `zv_quick_project_${userId}`;
  const remembered = readStored(storageKey);
  // By its id first: the user may have renamed it.
  const quickOne = (projects: ProjectRow[]) =>
    projects.find(({ id }) => id === remembered) ?? projects.find(({ name }) => name === QUICK_PROJECT_NAME);
  const known =
    quickOne(await getDataAdapter().select<ProjectRow>('projects', { user_id: userId })) ??
    quickOne(await projectsOnTheirWay(userId));
  const id = known?.id ?? newUuid();
  if (!known) {
    await getDataAdapter().insert<ProjectRow>('projects', {
      id,
      name: QUICK_PROJECT_NAME,
      description: 'Matches started directly from the home screen',
      user_id: userId,
    });
  }
  writeStored(storageKey, id);
  return id;
}

/** A new computer does not have them yet: the account would get a second project for quick matches. */
async function projectsOnTheirWay(userId: string): Promise<ProjectRow[]> {
  if (isAccountHere() || isOffline()) return [];
  const found = webAdapter.select<ProjectRow>('projects', { user_id: userId }).catch(() => []);
  return Promise.race([found, wait(LONGEST_ASK_MS).then(() => [])]);
}

/** Answers the new match's id; the caller opens it. */
export async function startQuickMatch(userId: string, sport: Sport, view: QuickView): Promise<string> {
  const id = newUuid();
  await createMatch({
    id,
    project_id: await ensureQuickProject(userId),
    user_id: userId,
    home_team_name: 'Home',
    away_team_name: 'Away',
    competition: QUICK_COMPETITION[view].en,
    match_date: localDate(),
    status: 'active',
    sport,
  });
  setInitialWorkspaceTab(view);
  return id;
}

import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { Language, ProjectRow, Sport } from '../../core/data/records';
import { readStored, writeStored } from '../../core/page/storage';
import { setInitialWorkspaceTab } from '../../core/settings/workspaceTab';
import { localDate } from '../../core/texts/localDate';
import { newUuid } from '../../core/uuid';
import { createMatch } from '../../session/match/createMatch';

export type QuickView = 'tag' | 'analysis';

/** Matches that are started without a project lie in this one. */
export const QUICK_PROJECT_NAME = 'Quick Analyses';

export async function ensureQuickProject(userId: string): Promise<string> {
  const storageKey = `zv_quick_project_${userId}`;
  const projects = await getDataAdapter().select<ProjectRow>('projects', { user_id: userId });
  // By its id first: the user may have renamed it.
  const remembered = readStored(storageKey);
  const known =
    projects.find(({ id }) => id === remembered) ?? projects.find(({ name }) => name === QUICK_PROJECT_NAME);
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

/** What quick matches are stored with as their competition. */
const QUICK_COMPETITION: Record<QuickView, { en: string; ar: string }> = {
  tag: { en: 'Quick tag', ar: 'تاج سريع' },
  analysis: { en: 'Quick analysis', ar: 'تحليل سريع' },
};

export const competitionText = (competition: string | null | undefined, lang: Language) =>
  Object.values(QUICK_COMPETITION).find(({ en }) => en === competition)?.[lang] ?? competition;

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

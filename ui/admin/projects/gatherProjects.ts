/*
 * Builds one list of the projects of all accounts, each joined with its owner's id, email and
 * name, and searches that list by text. The accounts come first, then the workspaces of those with
 * at least one project, and the joined result is sorted in memory. One failed read fails the whole
 * gathering.
 */
import {
  type AdminAccountRow,
  type AdminProjectItem,
  type AdminWorkspace,
  fetchUserWorkspace,
  listEveryAccount,
} from '../adminApi';

export interface OwnedProject extends AdminProjectItem {
  user_id: string;
  email: string;
  display_name: string;
}

const READS_AT_ONCE = 4;

/** Fails with the first read that fails. */
async function readWorkspaces(accounts: readonly AdminAccountRow[]): Promise<AdminWorkspace[]> {
  // The four loops share this one iterator, so each account is taken once. `at` puts a workspace
  // at its account's place, whichever answer comes first.
  const waiting = accounts.entries();
  const workspaces: AdminWorkspace[] = [];
  async function readNext() {
    for (const [at, { user_id }] of waiting) workspaces[at] = await fetchUserWorkspace(user_id);
  }
  await Promise.all(Array.from({ length: READS_AT_ONCE }, readNext));
  return workspaces;
}

/** The projects of all accounts, the newest first. */
export async function gatherProjects(): Promise<OwnedProject[]> {
  const accounts = await listEveryAccount();
  const workspaces = await readWorkspaces(accounts.filter(({ project_count }) => project_count > 0));
  return workspaces
    .flatMap(({ user_id, email, display_name, projects }) =>
      projects.map((project) => ({ ...project, user_id, email, display_name })),
    )
    .sort((one, other) =>
      one.created_at < other.created_at ? 1 : one.created_at > other.created_at ? -1 : 0,
    );
}

export function findProjects(projects: readonly OwnedProject[], search: string): OwnedProject[] {
  const wanted = search.trim().toLowerCase();
  return projects.filter((project) =>
    [project.name, project.email, project.display_name, project.description].some((text) =>
      text?.toLowerCase().includes(wanted),
    ),
  );
}

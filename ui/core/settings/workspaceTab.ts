import { readStored, removeStored, writeStored } from '../page/storage';

const WORKSPACE_VIEWS = ['tag', 'analysis', 'dashboard'] as const;
export type WorkspaceView = (typeof WORKSPACE_VIEWS)[number];

const STORAGE_KEY = 'zvp-initial-tab';

/** The view in which the next match opens. */
export const setInitialWorkspaceTab = (view: WorkspaceView) => void writeStored(STORAGE_KEY, view, 'session');

/** Holds for one opening only. */
export function takeInitialWorkspaceTab(): WorkspaceView | null {
  const stored = readStored(STORAGE_KEY, 'session');
  removeStored(STORAGE_KEY, 'session');
  return WORKSPACE_VIEWS.find((view) => view === stored) ?? null;
}

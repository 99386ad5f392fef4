import { readStored, removeStored, writeStored } from '../page/storage';

const WORKSPACE_VIEWS = ['tag', 'analysis', 'dashboard'] as const;
export type WorkspaceView = (typeof WORKSPACE_VIEWS)[number];

const STORAGE_KEY = 'zvp-initial-tab';

/** The view in which the next match opens. */
export const setInitialWorkspaceTab = (view: WorkspaceView) => void writeStored(STORAGE_KEY, view, 'session');

/** The view in which this match was asked to open. */
export const initialWorkspaceTab = (): WorkspaceView | null =>
  WORKSPACE_VIEWS.find((view) => view === readStored(STORAGE_KEY, 'session')) ?? null;

/** Holds for one opening only. */
export function takeInitialWorkspaceTab(): WorkspaceView | null {
  const view = initialWorkspaceTab();
  removeStored(STORAGE_KEY, 'session');
  return view;
}

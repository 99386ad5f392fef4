import { backendClient } from './backendClient';

/** Whether an operator has moved the project to another account while this page worked in it. */
export async function wasMovedAway(projectId: string): Promise<boolean> {
  const { data, error } = await backendClient
    .from('deleted_rows')
    .select('id')
    .match({ table_name: 'moved_projects', row_id: projectId });
  // Other failures are those of a backend from before there were such notes.
  if (error?.code === '') throw error;
  return Boolean(data?.length);
}

/** The user's work has arrived at the new owner's. From now on he is a stranger there. */
export async function leaveMovedProject(projectId: string): Promise<void> {
  await backendClient.rpc('leave_moved_project', { p_project_id: projectId });
}

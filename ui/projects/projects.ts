import { queryOptions } from '@tanstack/react-query';
import { buttonCountersModule } from '../boards/buttonCounters';
import { getDataAdapter } from '../core/data/getDataAdapter';
import type { ProjectRow } from '../core/data/records';
import { sortNewestFirst } from '../core/data/sortRows';
import { saveEdits } from './saveEdits';

export type ProjectDetails = Pick<ProjectRow, 'name' | 'description'>;

export const projectList = (userId: string) =>
  queryOptions({
    queryKey: ['projects', userId],
    queryFn: async () =>
      sortNewestFirst(await getDataAdapter().select<ProjectRow>('projects', { user_id: userId })),
    // Even after hours in a match the way back leads to the place where the list was left.
    gcTime: Number.POSITIVE_INFINITY,
  });

/** Trying again with the same id goes on with the same project. */
export const createProject = (userId: string, id: string, details: ProjectDetails) =>
  getDataAdapter().upsert<ProjectRow>('projects', { id, user_id: userId, ...details });

export const updateProject = (opened: ProjectRow, details: ProjectDetails) =>
  saveEdits<ProjectDetails>('projects', opened.id, opened, details, opened);

/** Its matches stay. The row first: a project that can't be deleted keeps its counters. */
export async function deleteProject(id: string): Promise<void> {
  await getDataAdapter().remove('projects', { id });
  buttonCountersModule.clearProjectButtonCounters(id);
}

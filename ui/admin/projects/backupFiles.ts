import { saveFileToDevice } from '../../core/files/saveToDevice';
import { exportProjectBackup } from '../adminApi';
import { type AdminProjectBackup, backupFileNamePart, isProjectBackup } from '../projectBackup';

/** The date in UTC: the same backup has one name all over the world. */
const today = () => new Date().toISOString().slice(0, 10);

export const projectFileName = (project: string, owner?: string) =>
  `${owner === undefined ? '' : `${backupFileNamePart(owner)}__`}${backupFileNamePart(project)}-${today()}.json`;

export const accountFileName = (emailOrId: string) =>
  `${backupFileNamePart(emailOrId)}-all-projects-${today()}.json`;

export const allProjectsFileName = () => `brellik-projects-backup-${today()}.json`;

export const saveBackup = (backup: AdminProjectBackup | AdminProjectBackup[], name: string) =>
  saveFileToDevice(new Blob([JSON.stringify(backup)], { type: 'application/json' }), name, {
    mimeType: 'application/json',
    extensions: ['.json'],
  });

/** One after the other: each can be large, and the backend serves customers meanwhile. */
export async function exportProjects(ids: readonly string[]): Promise<AdminProjectBackup[]> {
  const backups: AdminProjectBackup[] = [];
  for (const id of ids) backups.push(await exportProjectBackup(id));
  return backups;
}

/** What a file holds of backups; it may hold other things beside them. */
export function readBackups(text: string): AdminProjectBackup[] {
  const backups = [JSON.parse(text)].flat().filter(isProjectBackup);
  if (backups.length === 0) throw new Error('Not a Brellik project backup');
  return backups;
}

export interface Restored {
  projects: number;
  matches: number;
  /** The backup at which it ended, and why. */
  failed?: { name: string; error: unknown };
}

/** Those before one that fails are in the account: whoever tries again has to know. */
export async function restoreBackups(
  backups: readonly AdminProjectBackup[],
  restore: (backup: AdminProjectBackup) => Promise<{ counts: Record<string, number> }>,
): Promise<Restored> {
  const restored: Restored = { projects: 0, matches: 0 };
  for (const backup of backups) {
    try {
      const { counts } = await restore(backup);
      restored.projects += 1;
      restored.matches += Number(counts.matches) || 0;
    } catch (error) {
      return { ...restored, failed: { name: String(backup.project.name ?? ''), error } };
    }
  }
  return restored;
}

import { saveFileToDevice } from '../../core/files/saveToDevice';
import { exportProjectBackup } from '../adminApi';
import { type AdminProjectBackup, backupFileNamePart, isProjectBackup } from '../projectBackup';
import { inInterfaceLanguage } from '../refusals';

/** The date in UTC: the same backup has one name all over the world. */
const today = () => new Date().toISOString().slice(0, 10);

export const projectFileName = (project: string, owner?: string) =>
  `${owner === undefined ? '' : `${backupFileNamePart(owner)}__`}${backupFileNamePart(project)}-${today()}.json`;

export const accountFileName = (emailOrId: string) =>
  `${backupFileNamePart(emailOrId)}-all-projects-${today()}.json`;

export const allProjectsFileName = () => `brellik-projects-backup-${today()}.json`;

const TYPE = 'application/json';

export const backupOfProject = async (id: string): Promise<Blob> =>
  new Blob([JSON.stringify(await exportProjectBackup(id))], { type: TYPE });

/**
 * One after the other: each can be large, and the backend serves customers meanwhile. Together they can be longer than
 * any text may be.
 */
export async function backupsOfProjects(ids: readonly string[]): Promise<Blob> {
  const parts: (Blob | string)[] = [];
  for (const id of ids) parts.push(parts.length > 0 ? ',' : '', await backupOfProject(id));
  return new Blob(['[', ...parts, ']'], { type: TYPE });
}

export const saveBackup = (backup: Blob, name: string) =>
  saveFileToDevice(backup, name, { mimeType: TYPE, extensions: ['.json'] });

/** What a file holds of backups; it may hold other things beside them. */
export function readBackups(text: string): AdminProjectBackup[] {
  const backups = [parsed(text)].flat().filter(isProjectBackup);
  if (backups.length === 0)
    throw inInterfaceLanguage({
      message:
        'Not a Brellik project backup. Choose one that “Export” has saved here. Project files of customers are imported by the customer: Projects → File.',
      hint: 'no_backup',
    });
  return backups;
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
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

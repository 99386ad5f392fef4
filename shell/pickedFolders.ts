import { mkdirSync } from 'node:fs';
import { open, rm } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { safeFileName } from '../bridge/fileNames';

/** Only Windows and macOS take "Clips" and "clips" for one folder. */
const foldCase = process.platform === 'win32' || process.platform === 'darwin';

/** The folders that the user picked since the start. Nothing is written into any other. */
export function createPickedFolders() {
  const approved = new Set<string>();
  const keyOf = (folder: string) => (foldCase ? resolve(folder).toLowerCase() : resolve(folder));
  return {
    approveFolder: (folder: string) => void approved.add(keyOf(folder)),
    isApprovedFolder: (folder: string) => approved.has(keyOf(folder)),
  };
}

/** Writes a new file. A name that is taken gets a number: no file is ever replaced, also when two writes race. */
export async function writeNewFile(folder: string, name: string, bytes: Uint8Array): Promise<string> {
  mkdirSync(folder, { recursive: true });
  const { stem, extension } = safeFileName(lastPart(name));
  for (let count = 0; ; count += 1) {
    const path = join(folder, `${stem}${count > 0 ? ` (${count})` : ''}${extension}`);
    const file = await open(path, 'wx').catch((error: NodeJS.ErrnoException) => {
      if (error.code === 'EEXIST') return null;
      throw error;
    });
    if (!file) continue;
    try {
      await file.writeFile(bytes).finally(() => file.close());
    } catch (error) {
      // Half a clip on a full disk helps nobody, and takes the room for the next one.
      await rm(path, { force: true }).catch(() => {});
      throw error;
    }
    return path;
  }
}

/** Of a path the name alone, or nothing. */
const lastPart = (path: string) => path.split(/[\\/]/).findLast((part) => !/^\.*$/.test(part)) ?? '';

import { copyFileSync, existsSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { whenReleased } from '../bridge/heldFiles';
import { journalOf } from './db/journal';

/**
 * The database file to open. Data of the application's former name is taken over once, by a copy that gets its
 * name only when complete; the former file stays.
 */
export async function localStoreFile(userData: string): Promise<string> {
  const file = join(userData, 'brellik.db');
  const legacy = join(userData, 'zorvane.db');
  if (existsSync(file) || !existsSync(legacy)) return file;
  const copy = `${file}.copy`;
  try {
    // An earlier copy may have failed: then the former file was in use, and may lack its last changes.
    if (existsSync(journalOf(legacy))) copyFileSync(journalOf(legacy), journalOf(file));
    copyFileSync(legacy, copy);
    await whenReleased(() => renameSync(copy, file));
    console.log(`Data taken over from ${legacy}`);
    return file;
  } catch (error) {
    console.warn(`Data of ${legacy} could not be copied, so that file stays in use:`, error);
    for (const half of [copy, journalOf(file)]) rmSync(half, { force: true });
    return legacy;
  }
}

import { randomUUID } from 'node:crypto';
import { chmod, realpath, rename, rm, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { whenReleased } from '../bridge/heldFiles';

/** Writes a file that may be there already: until the new one is complete, the old one stays whole. */
export async function replaceFile(path: string, bytes: Uint8Array) {
  // A link goes on leading to its file.
  const target = await realpath(path).catch(() => path);
  const beside = join(dirname(target), `.${randomUUID()}.part`);
  try {
    await writeFile(beside, bytes, { flush: true });
    const old = await stat(target).catch(() => null);
    if (old) await chmod(beside, old.mode).catch(() => {});
    await whenReleased(() => rename(beside, target));
  } catch (error) {
    await rm(beside, { force: true }).catch(() => {});
    throw error;
  }
}

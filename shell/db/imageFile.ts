import { closeSync, fsyncSync, openSync, readdirSync, renameSync, rmSync, writeSync } from 'node:fs';
import { open } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { whenReleased, whenReleasedNow } from '../../bridge/heldFiles';

/** Writes that keep coming put the save off, but never beyond this; the rest of 30 s is for the save itself. */
const LATEST_SAVE_MS = 28_000;

/** Taking the image blocks the shell for a moment, so bursts of writes are saved less often. */
export function saveDelayMs(writesSinceSave: number): number {
  if (writesSinceSave > 40) return 4200;
  if (writesSinceSave > 12) return 2800;
  return 1800;
}

interface ImageOwner {
  takeImage: () => { image: Uint8Array; id: number };
  /** The file holds the image of this id, also after a power cut. */
  onSaved: (id: number) => void;
  onFailure: (error: unknown) => void;
}

/**
 * Keeps a file equal to an image held in memory. Each save writes the whole image to a name of its own and moves
 * it over the file, so that the file is a complete image at every moment, whatever fails.
 */
export function createImageFile(path: string, { takeImage, onSaved, onFailure }: ImageOwner) {
  let dirty = false;
  let saving: Promise<void> | null = null;
  let writesSinceSave = 0;
  let unsavedSince: number | null = null;
  let saveTimer: ReturnType<typeof setTimeout> | undefined;
  let imagesTaken = 0;
  let imageOnDisk = 0;

  removeAbandonedImages(path);

  function scheduleSave() {
    dirty = true;
    writesSinceSave += 1;
    unsavedSince ??= Date.now();
    const latest = unsavedSince + LATEST_SAVE_MS - Date.now();
    clearTimeout(saveTimer);
    const delay = Math.max(0, Math.min(saveDelayMs(writesSinceSave), latest));
    // A failure has been logged, and the next attempt is planned.
    saveTimer = setTimeout(() => flushSaveAsync().catch(() => {}), delay);
  }

  function nextImage() {
    clearTimeout(saveTimer);
    writesSinceSave = 0;
    unsavedSince = null;
    const taken = takeImage();
    dirty = false;
    imagesTaken += 1;
    return { ...taken, number: imagesTaken, temporary: `${path}.${process.pid}-${imagesTaken}.tmp` };
  }

  /**
   * A synchronous save may have overtaken an asynchronous one, whose older image then stays away. Look, move and note
   * are one step: a move that the system makes beside this process could come after that of a newer image.
   */
  function moveIntoPlace(temporary: string, number: number) {
    if (number < imageOnDisk) return;
    renameSync(temporary, path);
    imageOnDisk = number;
  }

  /** The current image is on disk when this completes; otherwise it fails and the next save tries again. */
  async function flushSaveAsync(): Promise<void> {
    // One under way may have taken its image too early. After its failure, or later writes, another is due.
    while (saving) await saving.catch(() => {});
    if (!dirty) return;
    saving = writeImage().finally(() => {
      saving = null;
    });
    await saving;
  }

  async function writeImage() {
    let step = 'export';
    let temporary = '';
    try {
      const next = nextImage();
      temporary = next.temporary;
      step = 'write';
      await writeSynced(temporary, next.image);
      step = 'rename';
      await whenReleased(() => moveIntoPlace(temporary, next.number));
      await syncFolder(path);
      onSaved(next.id);
    } catch (error) {
      console.error(`sqlite ${step} failed`, error);
      onFailure(error);
      scheduleSave();
      throw error;
    } finally {
      discard(temporary);
    }
  }

  /** The same at once, for the moments in which nothing else may happen: the shell stands still meanwhile. */
  function flushSave() {
    if (!dirty && !saving) return;
    let temporary = '';
    try {
      const next = nextImage();
      temporary = next.temporary;
      writeSyncedNow(temporary, next.image);
      whenReleasedNow(() => moveIntoPlace(temporary, next.number));
      syncFolderNow(path);
      onSaved(next.id);
    } catch (error) {
      onFailure(error);
      scheduleSave();
      throw error;
    } finally {
      discard(temporary);
    }
  }

  return { scheduleSave, flushSave, flushSaveAsync, cancel: () => clearTimeout(saveTimer) };
}

/** Without the sync a power cut can leave the new name with the old disk's content. */
async function writeSynced(path: string, bytes: Uint8Array) {
  const file = await open(path, 'w');
  try {
    await file.writeFile(bytes);
    await file.sync();
  } finally {
    await file.close();
  }
}

function writeSyncedNow(path: string, bytes: Uint8Array) {
  const file = openSync(path, 'w');
  try {
    for (let written = 0; written < bytes.length; ) written += writeSync(file, bytes, written);
    fsyncSync(file);
  } finally {
    closeSync(file);
  }
}

/** Until then a power cut can bring the file's former content back. Windows offers nothing of the kind. */
async function syncFolder(path: string) {
  if (process.platform === 'win32') return;
  const folder = await open(dirname(path));
  await folder.sync().finally(() => folder.close());
}

function syncFolderNow(path: string) {
  if (process.platform === 'win32') return;
  const folder = openSync(dirname(path), 'r');
  try {
    fsyncSync(folder);
  } finally {
    closeSync(folder);
  }
}

/** A process that died while saving leaves a file as large as the database. */
function removeAbandonedImages(path: string) {
  const name = basename(path);
  for (const entry of readdirSync(dirname(path))) {
    if (entry.startsWith(`${name}.`) && entry.endsWith('.tmp')) {
      discard(join(dirname(path), entry));
    }
  }
}

/** One that cannot be removed now, because another program reads it, goes with the next start. */
function discard(image: string) {
  try {
    if (image) rmSync(image, { force: true });
  } catch {}
}

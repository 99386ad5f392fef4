import { setTimeout as wait } from 'node:timers/promises';

const PAUSE_MS = 50;
/** Two seconds. */
const MOST_PAUSES = 40;

/**
 * Windows refuses to move a file, or a folder, while a virus scanner or a backup reads it or what it replaces. They
 * soon let go: there a refused move is tried again for a while before it fails. Other work goes on between the
 * attempts, so `move` has to look each time whether it is still wanted.
 */
export async function whenReleased(move: () => void | Promise<void>): Promise<void> {
  for (let pauses = 0; ; pauses += 1) {
    try {
      return await move();
    } catch (error) {
      if (!isHeld(error) || pauses === MOST_PAUSES) throw error;
    }
    await wait(PAUSE_MS);
  }
}

/** The same at once: the whole process stands still meanwhile. */
export function whenReleasedNow(move: () => void) {
  for (let pauses = 0; ; pauses += 1) {
    try {
      return move();
    } catch (error) {
      if (!isHeld(error) || pauses === MOST_PAUSES) throw error;
    }
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, PAUSE_MS);
  }
}

/** On other systems these errors have reasons that stay. */
export const isHeld = (error: unknown) =>
  process.platform === 'win32' &&
  ['EPERM', 'EACCES', 'EBUSY'].includes((error as NodeJS.ErrnoException).code ?? '');

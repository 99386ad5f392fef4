import { wait } from '../wait';
import { deviceRecords } from './deviceRecords';
import { readStored, removeStored, writeStored } from './storage';

/*
 * `localStorage` reaches the disk up to a minute late. What a power cut must not take has a copy that is there at once,
 * and the next start puts back what is newer than `localStorage`.
 */

interface Copy {
  /** Null once removed. */
  value: string | null;
  /** Counted, since clocks can be set back. */
  version: number;
}

/** The start must not wait long for a browser that has trouble with its database. */
const READ_LIMIT_MS = 2000;

const transact = deviceRecords('zv-stored-copies', 'copies', { durability: 'strict' });
const versionKey = (key: string) => `${key}:version`;
const versionOf = (key: string) => Number(readStored(versionKey(key))) || 0;

const waiting = new Map<string, Copy>();
let isWriting = false;

/** What changes while the disk is written goes there together afterwards. */
async function writeCopies() {
  if (isWriting) return;
  isWriting = true;
  try {
    while (waiting.size > 0) {
      const copies = [...waiting];
      waiting.clear();
      await transact('readwrite', (records) => copies.map(([key, copy]) => records.put(copy, key)).at(-1)!);
    }
  } catch {
    // The browser may have no database for this page; `localStorage` has it all the same.
  } finally {
    isWriting = false;
  }
}

/** False when the browser refuses; the next start then tries again. */
export function writeStoredSafely(key: string, value: string): boolean {
  const version = versionOf(key) + 1;
  waiting.set(key, { value, version });
  void writeCopies();
  return writeStored(key, value) && writeStored(versionKey(key), String(version));
}

export function removeStoredSafely(key: string) {
  const version = versionOf(key) + 1;
  waiting.set(key, { value: null, version });
  void writeCopies();
  removeStored(key);
  writeStored(versionKey(key), String(version));
}

/** Puts back into `localStorage` what a power cut took from it. */
export async function restoreStoredCopies(): Promise<void> {
  async function restore() {
    const keys = await transact('readonly', (records) => records.getAllKeys());
    const copies = await transact<Copy[]>('readonly', (records) => records.getAll());
    copies.forEach(({ value, version }, at) => {
      const key = String(keys[at]);
      if (version <= versionOf(key)) return;
      if (value === null) removeStored(key);
      else writeStored(key, value);
      writeStored(versionKey(key), String(version));
    });
  }
  await Promise.race([restore().catch(() => {}), wait(READ_LIMIT_MS)]);
}

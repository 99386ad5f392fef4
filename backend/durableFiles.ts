import { fsyncSync } from 'node:fs';
import { open, readdir } from 'node:fs/promises';
import path from 'node:path';
import { PGlite } from '@electric-sql/pglite';
import { NodeFS } from '@electric-sql/pglite/nodefs';

/** What the engine's types leave out. */
interface DiskFiles {
  stream_ops: { fsync?: (file: { nfd: number; node: { mode: number } }) => number };
  tryFSOperation: (work: () => void) => void;
}

/**
 * Left to itself the engine brings nothing to the disk: after a power cut, changes that it has confirmed are gone,
 * or the whole database is. These options make it wait for the disk as a hosted one does.
 */
export function durableFiles(folder: string) {
  const files = new NodeFS(folder);
  const init = files.init.bind(files);
  files.init = async (database, options) => {
    const { emscriptenOpts } = await init(database, options);
    const preRun = [emscriptenOpts.preRun ?? []].flat();
    return { emscriptenOpts: { ...emscriptenOpts, preRun: [...preRun, bringFilesToDisk] } };
  };
  const unsynced = '-F';
  const startParams = PGlite.defaultStartParams.filter((param) => param !== unsynced);
  // The engine's default way is one that its file system takes for done.
  return { fs: files, startParams: [...startParams, '-c', 'wal_sync_method=fsync'] };
}

function bringFilesToDisk({ FS }: PGlite['Module']) {
  const { stream_ops, tryFSOperation } = FS.filesystems.NODEFS as unknown as DiskFiles;
  stream_ops.fsync = ({ nfd, node }) => {
    // Some systems can't do it for a folder, and need not.
    if (!FS.isDir(node.mode)) tryFSOperation(() => fsyncSync(nfd));
    return 0;
  };
}

/** A process may have few files open; one at a time, each would wait for the disk's next turn. */
const FILES_AT_ONCE = 50;

/** The program that makes a new database does not wait for the disk either. */
export async function syncFolder(folder: string) {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true });
  const files = entries
    .filter((entry) => entry.isFile())
    .map((entry) => path.join(entry.parentPath, entry.name));
  while (files.length > 0) await Promise.all(files.splice(0, FILES_AT_ONCE).map(syncFile));
}

async function syncFile(file: string) {
  const handle = await open(file, 'r+');
  try {
    await handle.sync();
  } finally {
    await handle.close();
  }
}

/*
 * Compares the server's manifest with the interface that would run next, and builds a new bundle
 * from files on this disk and downloads. Check and update each fetch the manifest anew, so neither
 * relies on the other's result. An update fills a staging folder, renames it and only then writes
 * the active record; a failure before that leaves the record as it was. Updates of the same build
 * share one staging folder and must not overlap.
 */
import { mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { basename, dirname, join, sep } from 'node:path';
import type { UpdateCheck, UpdateProgress, UpdateResult } from '../../bridge/channels';
import { whenReleased } from '../../bridge/heldFiles';
import { needsShell, resolveActiveDist, SHELL_API, type UiFolders, writeActiveBundle } from './activeUi';
import { isOlder, MANIFEST_NAME, type ManifestFile, readManifest, safePath, sizeOf } from './manifest';
import { downloadFile, fetchRemoteManifest, sha256Of, type UpdateServer } from './updateServer';

/** The number of files on their way at the same time. */
const PARALLEL = 6;

export async function checkForUpdate(
  folders: UiFolders,
  server: UpdateServer,
  shellVersion: string,
): Promise<UpdateCheck> {
  const remote = await fetchRemoteManifest(server);
  const local = readManifest(resolveActiveDist(folders));
  // Files that only the local manifest lists are not counted, as nothing has to be fetched for
  // them.
  const changed = Object.entries(remote.files).filter(
    ([name, { sha256 }]) => local?.files[name]?.sha256 !== sha256,
  );
  return {
    // One that is older than the installed interface would be installed, and never run.
    available: local?.build !== remote.build && !isOlder(remote, readManifest(folders.installed)),
    shellOk: needsShell(remote) <= SHELL_API,
    currentVersion: local?.version ?? shellVersion,
    currentBuild: local?.build ?? null,
    remoteVersion: remote.version ?? null,
    remoteBuild: remote.build,
    remoteBuiltAt: remote.builtAt ?? null,
    changedFiles: changed.length,
    downloadBytes: changed.reduce((sum, [, file]) => sum + sizeOf(file), 0),
  };
}

interface UpdateOptions {
  folders: UiFolders;
  server: UpdateServer;
  /** The folder that the open page still loads its parts from. */
  running: string;
  /**
   * Called after each written file with a copy of the counts; an error thrown in it is swallowed
   * and does not stop the update.
   */
  onProgress: (progress: UpdateProgress) => void;
}

/** Puts the new interface together beside the one in use, and makes it the next to run. */
export async function applyUpdate(options: UpdateOptions): Promise<UpdateResult & { ok: true }> {
  const { folders, server, running } = options;
  const manifest = await fetchRemoteManifest(server);
  if (needsShell(manifest) > SHELL_API) {
    throw Object.assign(new Error('SHELL_TOO_OLD'), { code: 'SHELL_TOO_OLD' });
  }
  // All names are checked before the staging folder is made, so one bad path refuses the release
  // before any download.
  const files = Object.entries(manifest.files).map(([name, file]) => ({ ...file, path: safePath(name) }));
  const source = resolveActiveDist(folders);
  const dir = `ui-${manifest.build}`;
  const target = join(folders.bundles, dir);
  const staging = `${target}.partial`;
  try {
    // Clears what an interrupted attempt may have left; stray files would otherwise move into the
    // new bundle.
    await rm(staging, { recursive: true, force: true });
    await mkdir(staging, { recursive: true });
    const done = await collectFiles(options, files, source, staging);
    await writeFile(join(staging, MANIFEST_NAME), JSON.stringify(manifest));
    // A rename does not replace a filled folder. If this build is also the source, its files have
    // been copied by now.
    await rm(target, { recursive: true, force: true });
    await whenReleased(() => rename(staging, target));
    await writeActiveBundle(folders, dir, manifest);
    // The previous bundle and the one on screen stay. The update is already active here, so a
    // failed cleanup does not count as a failed update.
    await prune(folders.bundles, [dir, basename(source), basename(running)]).catch(() => {});
    const { downloaded, reused, totalBytes } = done;
    return {
      ok: true,
      version: manifest.version ?? '',
      build: manifest.build,
      downloaded,
      reused,
      totalBytes,
    };
  } catch (error) {
    // A full disk needs the room, and the next attempt begins afresh anyway.
    await rm(staging, { recursive: true, force: true }).catch(() => {});
    throw error;
  }
}

type ListedFile = ManifestFile & { path: string };

async function collectFiles(
  { server, onProgress }: UpdateOptions,
  files: ListedFile[],
  source: string,
  staging: string,
) {
  const present = readManifest(source)?.files ?? {};
  const totalBytes = files.reduce((sum, file) => sum + sizeOf(file), 0);
  const done = { doneBytes: 0, totalBytes, downloaded: 0, reused: 0 };
  const stop = new AbortController();
  // One iterator, not an array: a file taken by one worker is gone for the others.
  const waiting = files.values();

  async function work() {
    // The workers share one list: each takes the next file from it.
    for (const file of waiting) {
      const { path, sha256 } = file;
      const destination = join(staging, ...path.split('/'));
      if (!destination.startsWith(staging + sep)) throw new Error(`Unsafe path: ${path}`);
      await mkdir(dirname(destination), { recursive: true });
      // The matching manifest entry only makes the file a candidate. Its bytes are hashed again
      // below, and a missing or altered file is downloaded instead.
      const own =
        present[path]?.sha256 === sha256 ? await readFile(join(source, path)).catch(() => null) : null;
      const isReused = own !== null && sha256Of(own) === sha256;
      const bytes = isReused ? own : await downloadFile(server, path, file, stop.signal);
      // Reading a local file does not heed the signal, so a worker could otherwise still write
      // after another has failed.
      stop.signal.throwIfAborted();
      await writeFile(destination, bytes);
      // A file without a listed size adds nothing to totalBytes but its real length here, so
      // doneBytes can end above the total.
      done.doneBytes += sizeOf(file) || bytes.length;
      done[isReused ? 'reused' : 'downloaded'] += 1;
      try {
        onProgress({ ...done, file: path });
      } catch {}
    }
  }

  let failure: unknown;
  const workers = Array.from({ length: Math.min(PARALLEL, files.length) }, () =>
    work().catch((error) => {
      // Keeps the first error; those that the abort then causes in other workers would hide the
      // reason.
      failure ??= error;
      stop.abort();
    }),
  );
  // None may still write when the next attempt begins.
  await Promise.all(workers);
  if (failure) throw failure;
  return done;
}

async function prune(bundles: string, kept: string[]) {
  for (const name of await readdir(bundles)) {
    // Staging folders of other builds are not on the list either, and go too.
    if (name === 'active.json' || kept.includes(name)) continue;
    // One that is still in use goes with a later update.
    await rm(join(bundles, name), { recursive: true, force: true }).catch(() => {});
  }
}

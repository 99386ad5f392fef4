import { readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { ShellInfo } from '../../bridge/channels';
import { whenReleased } from '../../bridge/heldFiles';
import { type AppManifest, isOlder, readManifest, safePath, sizeOf } from './manifest';

/** The level of the bridge: a user interface that asks for more does not run in this shell. */
export const SHELL_API = 3;

export interface UiFolders {
  /** The interface that came with the shell. */
  installed: string;
  /** Holds the downloaded ones, and the record that names the active one. */
  bundles: string;
}

const recordFile = ({ bundles }: UiFolders) => join(bundles, 'active.json');

/** The interface to run: the downloaded one if it is whole, fits this shell and is not older than the installed one. */
export function resolveActiveDist(folders: UiFolders): string {
  const candidate = activeBundle(folders);
  const manifest = candidate && readManifest(candidate);
  const mayRun =
    manifest &&
    needsShell(manifest) <= SHELL_API &&
    !isOlder(manifest, readManifest(folders.installed)) &&
    isComplete(candidate, manifest);
  return mayRun ? candidate : folders.installed;
}

export const needsShell = ({ shellApi }: AppManifest) => Number(shellApi) || 0;

function activeBundle(folders: UiFolders): string | null {
  try {
    const { dir } = JSON.parse(readFileSync(recordFile(folders), 'utf8'));
    return dir ? join(folders.bundles, basename(String(dir))) : null;
  } catch {
    return null;
  }
}

/** A page that lacks one of its scripts loads without an error, and stays empty. */
function isComplete(dist: string, { files }: AppManifest): boolean {
  try {
    return ['index.html', ...Object.keys(files)].every((name) => {
      const size = sizeOf(files[name] ?? {});
      const stat = statSync(join(dist, safePath(name)));
      return stat.isFile() && (!size || stat.size === size);
    });
  } catch {
    return false;
  }
}

/** Written beside itself first: a power cut leaves the old record or the new one. */
export async function writeActiveBundle(
  folders: UiFolders,
  dir: string,
  { build, version, builtAt }: AppManifest,
) {
  const file = recordFile(folders);
  const record = { dir, build, version, builtAt, installedAt: new Date().toISOString() };
  writeFileSync(`${file}.tmp`, JSON.stringify(record));
  await whenReleased(() => renameSync(`${file}.tmp`, file));
}

/** From the next load on the installed interface runs. */
export function clearActiveBundle(folders: UiFolders) {
  try {
    rmSync(recordFile(folders), { force: true });
  } catch (error) {
    console.warn('The downloaded interface could not be dropped:', (error as Error).message);
  }
}

type UiInfo = Pick<ShellInfo, 'uiVersion' | 'uiBuild' | 'uiBuiltAt' | 'uiSource' | 'shellApi'>;

/** Speaks of the interface that is on screen, which changes only when the page is loaded anew. */
export function currentInfo(running: string, folders: UiFolders, shellVersion: string): UiInfo {
  const manifest = readManifest(running);
  return {
    uiVersion: manifest?.version ?? shellVersion,
    uiBuild: manifest?.build ?? null,
    uiBuiltAt: manifest?.builtAt ?? null,
    uiSource: running === folders.installed ? 'installed' : 'downloaded',
    shellApi: SHELL_API,
  };
}

import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { ShellInfo } from '../bridge/channels';

/** The level of the bridge: a user interface that asks for more does not run in this shell. */
export const SHELL_API = 3;

/** The interface installed beside the shell's own scripts. */
export const packagedDist = join(import.meta.dirname, '..', 'dist');

interface AppManifest {
  version?: string;
  build?: string;
  builtAt?: string;
}

function readManifest(dist: string): AppManifest {
  const file = join(dist, 'app-manifest.json');
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
}

type UiInfo = Pick<ShellInfo, 'uiVersion' | 'uiBuild' | 'uiBuiltAt' | 'uiSource' | 'shellApi'>;

export function currentInfo(shellVersion: string): UiInfo {
  const { version, build, builtAt } = readManifest(packagedDist);
  return {
    uiVersion: version ?? shellVersion,
    uiBuild: build ?? null,
    uiBuiltAt: builtAt ?? null,
    uiSource: 'installed',
    shellApi: SHELL_API,
  };
}

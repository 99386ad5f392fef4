import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseEnv } from 'node:util';

export type Environment = Record<string, string | undefined>;

/** An empty variable counts as not set. */
export const settingIn = (env: Environment, name: string) => env[name]?.trim() || undefined;

/**
 * Adds what `settings.env` in the program's folder says, one "NAME=value" a line. What the environment has set already
 * stays. A file that is there and can't be read is an error: without its settings another backend would open.
 */
export function addSettingsFile(env: Environment, folder: string) {
  let text: string;
  try {
    text = readFileSync(join(folder, 'settings.env'), 'utf8');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return;
    throw error;
  }
  // Windows' editor puts a mark before the first line, which would become part of its name.
  for (const [name, value] of Object.entries(parseEnv(text.replace(/^\uFEFF/, '')))) {
    if (!settingIn(env, name)) env[name] = value;
  }
}

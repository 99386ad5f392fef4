/*
 * Starts the web origin from the settings in the environment and runs it until a signal ends it.
 * Missing settings are collected first and reported together, before a port is opened. Once the
 * server listens, problems of the hosted project are only warned about, while an error thrown on
 * the way ends the process with code 1.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { publishableKey } from '../bridge/publishableKey.mjs';
import { originOf } from '../bridge/secureAddress';
import { addSettingsFile, settingIn } from '../bridge/settingsFile';
import { languageModelIn, supportIn } from './deployment';
import { problemsOf } from './hostedProject';
import { startWebOrigin } from './startWebOrigin';

/** The web origin of a hosted project as a program of its own; docs/hosting.md has its settings. */
const program = join(import.meta.dirname, '..');
const { env } = process;

function fail(...problems: string[]): never {
  for (const problem of problems) console.error(`[web origin] ${problem}`);
  process.exit(1);
}

function readOptions() {
  // Has to come before the first `settingIn`, so that what it adds to `env` counts.
  addSettingsFile(env, program);
  const missing: string[] = [];
  // Returns an empty text for a missing setting so that reading goes on and later gaps are found
  // too. `fail` below ends the process before that text is used.
  const needed = (name: string, why: string) => {
    const value = settingIn(env, name);
    if (!value) missing.push(`${name} is missing: ${why}`);
    return value ?? '';
  };
  const backendUrl = needed('ZV_BACKEND_URL', 'the address of the hosted project');
  const key = needed('ZV_BACKEND_KEY', 'its publishable key');
  const desktopKey = needed('DESKTOP_AUTH_SECRET', 'the key of the desktop applications');
  const humanCheckKey = settingIn(env, 'ZV_HUMAN_CHECK_KEY');
  // With a human check key the secret key becomes compulsory; without one it may stay undefined.
  const secretKey = humanCheckKey
    ? needed('ZV_BACKEND_SECRET_KEY', 'with the human check on, desktops sign in by it')
    : settingIn(env, 'ZV_BACKEND_SECRET_KEY');
  const uiDir = settingIn(env, 'ZV_UI_DIR') ?? join(program, 'dist');
  if (!existsSync(join(uiDir, 'index.html'))) missing.push(`${uiDir} holds no built interface`);
  const port = Number(settingIn(env, 'ZV_WEB_PORT') ?? 8080);
  // Text that is no number becomes NaN and is refused here; 0 passes and takes a free port.
  if (!(Number.isInteger(port) && port >= 0 && port < 65_536)) missing.push('ZV_WEB_PORT is no port');
  if (missing.length > 0) fail(...missing, 'docs/hosting.md tells where each setting comes from.');
  return {
    port,
    project: { url: originOf('ZV_BACKEND_URL', backendUrl), key: publishableKey(key), secretKey },
    desktopKey,
    uiDir,
    languageModel: languageModelIn(env),
    pageSettings: { humanCheckKey, ...supportIn(env) },
  };
}

try {
  const options = readOptions();
  const server = await startWebOrigin(options);
  // A handler for these signals replaces the default of ending at once, so the process has to exit
  // by itself after closing.
  const end = async () => {
    await server.close();
    process.exit(0);
  };
  process.on('SIGINT', end);
  process.on('SIGTERM', end);
  console.log(`[web origin] ${server.url} serves ${options.project.url}`);
  // It may be away for a moment only.
  for (const problem of await problemsOf(options.project)) console.warn(`[web origin] ${problem}`);
} catch (error) {
  fail((error as Error).message);
}

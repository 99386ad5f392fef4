import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { publishableKey } from '../bridge/publishableKey.mjs';
import { originOf } from '../bridge/secureAddress';
import { type Environment, settingIn } from '../bridge/settingsFile';

export const APP_NAME = 'Brellik System';

/** What the environment decides about a start of the shell. */
export function readSettings(env: Environment, platform = process.platform) {
  const text = (name: string) => settingIn(env, name);
  return {
    userData: resolve(text('ZV_USER_DATA') ?? userDataFolder(env, platform)),
    /** Set: the window shows this address, a development server, in place of the built UI. */
    devUrl: text('ZV_DEV_URL'),
    devTools: text('ZV_DEVTOOLS') === '1',
    browser: text('ZV_BROWSER'),
    /** For tests: the browser listens for a debugger on a port that it notes in its profile folder. */
    debuggingPort: text('ZV_DEBUGGING_PORT') === '1',
    cloudSync: text('ZV_CLOUD_SYNC') === '1',
    backgroundNetworking: text('ZV_CLOUD_SYNC') === '1' && text('ZV_OFFLINE_STRICT') !== '1',
    backendUrl: text('ZV_BACKEND_URL'),
    backendKey: text('ZV_BACKEND_KEY'),
    webOrigin: text('ZV_WEB_ORIGIN'),
    /** Where updates of the interface come from, if not from the web origin. */
    updateOrigin: text('ZV_UPDATE_ORIGIN'),
    /** Set: only releases signed with the other half of this key are taken. */
    updateKey: text('ZV_UPDATE_KEY'),
    /** Proves to the web origin that it is the shell that asks. */
    desktopAuthGate: text('DESKTOP_AUTH_SECRET'),
    supportEmail: text('ZV_SUPPORT_EMAIL'),
    supportWhatsapp: text('ZV_SUPPORT_WHATSAPP'),
    whatsappShare: text('ZV_WHATSAPP_SHARE'),
    /** The account from which no administrator can take rights. */
    ownerEmail: text('ZV_OWNER_EMAIL'),
    ffmpegUrl: text('ZV_FFMPEG_URL'),
  };
}

export type Settings = ReturnType<typeof readSettings>;

/**
 * The hosted backend, or undefined where none is meant. With a part of its settings only, the application would open a
 * backend of its own, and what is tagged there reaches nobody: that is an error, which names what is missing.
 */
export function hostedBackendIn({ backendUrl, backendKey, webOrigin, desktopAuthGate }: Settings) {
  if (!backendUrl && !backendKey && !webOrigin) return undefined;
  if (!backendUrl || !backendKey || !webOrigin || !desktopAuthGate) {
    const needed = {
      ZV_BACKEND_URL: backendUrl,
      ZV_BACKEND_KEY: backendKey,
      ZV_WEB_ORIGIN: webOrigin,
      DESKTOP_AUTH_SECRET: desktopAuthGate,
    };
    const missing = Object.entries(needed).flatMap(([name, value]) => (value ? [] : [name]));
    throw new Error(`Settings of the hosted backend are missing: ${missing.join(', ')}`);
  }
  return {
    url: originOf('ZV_BACKEND_URL', backendUrl),
    key: publishableKey(backendKey),
    webOrigin: originOf('ZV_WEB_ORIGIN', webOrigin),
    gateKey: desktopAuthGate,
  };
}

function userDataFolder(env: Environment, platform: NodeJS.Platform): string {
  const home = homedir();
  if (platform === 'win32') return join(env.APPDATA || join(home, 'AppData', 'Roaming'), APP_NAME);
  if (platform === 'darwin') return join(home, 'Library', 'Application Support', APP_NAME);
  return join(env.XDG_CONFIG_HOME || join(home, '.config'), APP_NAME);
}

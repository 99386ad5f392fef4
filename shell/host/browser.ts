import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import { connectDevtools } from './devtools';

const PROGRAMS = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'microsoft-edge',
  'microsoft-edge-stable',
];

const MAC_PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
];

const WINDOWS_PLACES = [
  'Google\\Chrome\\Application\\chrome.exe',
  'Chromium\\Application\\chrome.exe',
  'Microsoft\\Edge\\Application\\msedge.exe',
];

/** The installed browser of the Chromium family, or undefined. */
export function findBrowser(): string | undefined {
  const { PATH = '', LOCALAPPDATA, ProgramFiles, 'ProgramFiles(x86)': programFilesX86 } = process.env;
  if (process.platform === 'win32') {
    const roots = [ProgramFiles, programFilesX86, LOCALAPPDATA].filter((root) => root !== undefined);
    return WINDOWS_PLACES.flatMap((place) => roots.map((root) => join(root, place))).find(existsSync);
  }
  const onPath = PROGRAMS.flatMap((name) => PATH.split(delimiter).map((folder) => join(folder, name)));
  return [...(process.platform === 'darwin' ? MAC_PLACES : []), ...onPath].find(existsSync);
}

const ALWAYS = [
  '--remote-debugging-pipe',
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-sync',
  '--disable-extensions',
  '--disable-component-update',
  '--disable-default-apps',
  '--password-store=basic',
  '--use-mock-keychain',
  // Started with an administrator's rights, or in a compatibility mode, Chrome and Edge start themselves anew without
  // them and end. The debugging pipe does not reach the new process.
  ...(process.platform === 'win32' ? ['--do-not-de-elevate', '--edge-skip-compat-layer-relaunch'] : []),
];

/** On Windows the browser never says why. */
const WITHOUT_A_WORD =
  'It gave no reason. Please start the application as an ordinary user, not as administrator. If that does not help, ' +
  'install another browser (Chrome, Edge or Chromium) and name it in ZV_BROWSER.';

/**
 * For root the browser starts without its sandbox or not at all; "test-type" spares the user its warning bar.
 * Root mostly means a container, whose shared memory is too small for a browser.
 */
function rootArguments(): string[] {
  if (process.getuid?.() !== 0) return [];
  console.warn('Running as root: the browser works without its sandbox.');
  return ['--no-sandbox', '--test-type', '--disable-dev-shm-usage'];
}

/** Starts a browser of its own on `profile`, with a debugging pipe in place of an open port. */
export function startBrowser(program: string, profile: string, args: string[]) {
  const child = spawn(program, [...ALWAYS, `--user-data-dir=${profile}`, ...rootArguments(), ...args], {
    stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
    // In a group of its own: Ctrl+C in a terminal is for the shell, which closes the browser in its turn.
    detached: process.platform !== 'win32',
    // On Linux the window takes its first colour from here, long before it has a page.
    env: { ...process.env, GTK_THEME: 'Adwaita:dark' },
  });
  let lastWords = '';
  child.stderr?.on('data', (text) => {
    lastWords = (lastWords + text).slice(-2000);
  });
  const ended = new Promise<void>((done) => {
    child.once('error', (error) => {
      lastWords = error.message;
      done();
    });
    child.once('exit', () => done());
  });
  const devtools = connectDevtools(child.stdio[3] as Writable, child.stdio[4] as Readable);

  return {
    devtools,
    ended,
    lastWords: () => lastWords.trim() || WITHOUT_A_WORD,
    async close() {
      const timer = setTimeout(() => child.kill('SIGKILL'), 3000);
      devtools.send('Browser.close').catch(() => {});
      await ended;
      clearTimeout(timer);
    },
  };
}

export type Browser = ReturnType<typeof startBrowser>;

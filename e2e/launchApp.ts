import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { chmodSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { type Browser, chromium, type Page } from 'playwright-core';

const PROJECT = join(import.meta.dirname, '..');
/** New local backends begin as a copy of this one's image, which saves each test seconds. */
const BACKEND_IMAGES = join(import.meta.dirname, '..', 'node_modules', '.cache', 'backend');
/** For what a test waits for on the screen: a busy machine may take several times as long as a free one. */
export const PATIENCE_MS = 60_000;
const START_LIMIT_MS = 60_000;
const END_LIMIT_MS = 15_000;

export interface StartOptions {
  /** The folder of the program; without it the one that was built here. */
  program?: string;
  /** A folder from an earlier start; without it the application starts for the first time. */
  userData?: string;
  /** More environment variables of the shell. */
  env?: Record<string, string>;
}

/**
 * Starts the built application on the present display.
 *
 * Only what lies outside the application is faked, by programs that come first on the PATH: the system's dialogs
 * (`answerDialog`) and whatever opens links (`openedLinks`).
 */
export async function launchApp({ program = PROJECT, userData, env = {} }: StartOptions = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'zv-e2e-'));
  const data = userData ?? join(folder, 'user data');
  const outside = fakeOutside(folder);
  let running = await launch();

  async function launch() {
    const devtoolsPort = join(data, 'browser', 'DevToolsActivePort');
    rmSync(devtoolsPort, { force: true });
    const startedAt = Date.now();
    const shell = spawn(process.execPath, [join(program, 'dist-shell', 'main.js')], {
      env: {
        ...process.env,
        PATH: outside.folder + delimiter + process.env.PATH,
        ZV_USER_DATA: data,
        ZV_DEBUGGING_PORT: '1',
        ZV_BACKEND_IMAGES: BACKEND_IMAGES,
        ...env,
      },
    });
    const log = collectOutput(shell);
    try {
      return { shell, log, startedAt, ...(await attach(shell, devtoolsPort)) };
    } catch (error) {
      shell.kill('SIGKILL');
      throw new Error(`${(error as Error).message}\nThe shell wrote:\n${log()}`);
    }
  }

  async function end(signal: NodeJS.Signals) {
    const { shell, browser } = running;
    await browser.close().catch(() => {});
    if (shell.exitCode !== null || shell.signalCode !== null) return;
    const exit = once(shell, 'exit');
    shell.kill(signal);
    const limit = new AbortController();
    const late = wait(END_LIMIT_MS, null, { signal: limit.signal }).then(
      () => shell.kill('SIGKILL'),
      () => {},
    );
    await exit;
    limit.abort();
    await late;
  }

  const app = {
    /** The application's page, driven by Playwright. */
    get page(): Page {
      return running.page;
    },
    /** Everything that the shell has written since its start. */
    log: () => running.log(),
    /** The id of the shell's process. */
    get pid(): number {
      return running.shell.pid!;
    },
    /** When that process was started, in Unix milliseconds. */
    get startedAt(): number {
      return running.startedAt;
    },
    userData: data,
    /** Ends the application as a user does and starts it again on the same data. */
    async restart(meanwhile?: () => void | Promise<void>) {
      await end('SIGTERM');
      await meanwhile?.();
      running = await launch();
    },
    /** Ends the shell's process at once, as a power cut would. */
    kill: () => end('SIGKILL'),
    /** Starts it again after `kill`. */
    async start() {
      running = await launch();
    },
    /** Ends it for good. Data of its own is thrown away, so nothing has to be saved first. */
    async close() {
      await end(userData ? 'SIGTERM' : 'SIGKILL');
      // Browser and backend follow the shell a moment later, and write until then.
      await rm(folder, { recursive: true, force: true, maxRetries: 20, retryDelay: 50 }).catch(() => {});
    },
    ...outside.controls,
  };
  return app;
}

export type App = Awaited<ReturnType<typeof launchApp>>;

function collectOutput(shell: ChildProcess) {
  let text = '';
  const add = (chunk: unknown) => {
    text += chunk;
  };
  shell.stdout?.on('data', add);
  shell.stderr?.on('data', add);
  return () => text;
}

/** Playwright attaches to the very window that the shell has opened. */
async function attach(shell: ChildProcess, devtoolsPort: string): Promise<{ browser: Browser; page: Page }> {
  const giveUpAt = Date.now() + START_LIMIT_MS;
  const patience = () => {
    if (shell.exitCode !== null) throw new Error(`The shell ended with ${shell.exitCode}`);
    if (Date.now() > giveUpAt) throw new Error('The window did not open in time');
    return wait(50);
  };
  const readPort = () => (existsSync(devtoolsPort) ? readFileSync(devtoolsPort, 'utf8').split('\n')[0] : '');
  let port = readPort();
  for (; !port; port = readPort()) await patience();

  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
  while (true) {
    const page = browser.contexts()[0]?.pages().find(isApplicationPage);
    if (page) {
      page.context().setDefaultTimeout(PATIENCE_MS);
      await page.waitForLoadState('domcontentloaded');
      return { browser, page };
    }
    await patience();
  }
}

const isApplicationPage = (page: Page) =>
  page.url().startsWith('http://127.0.0.1:') && !page.url().endsWith('/zv-start');

/** Programs that stand for the system's own and note how they were called. */
function fakeOutside(folder: string) {
  const programs = join(folder, 'programs');
  const answer = join(folder, 'dialog-answer');
  const calls = { zenity: join(folder, 'dialogs'), 'xdg-open': join(folder, 'links') };
  mkdirSync(programs);
  const write = (name: keyof typeof calls, rest: string) => {
    const file = join(programs, name);
    writeFileSync(file, `#!/bin/sh\nprintf '%s\\n' "$*" >> '${calls[name]}'\n${rest}\n`);
    chmodSync(file, 0o755);
  };
  write('zenity', `[ -s '${answer}' ] && cat '${answer}' || exit 1`);
  write('xdg-open', '');
  const linesOf = (file: string) =>
    existsSync(file) ? readFileSync(file, 'utf8').trimEnd().split('\n') : [];

  return {
    folder: programs,
    controls: {
      /** What the user chooses in every following file dialog; null cancels it. */
      answerDialog: (path: string | null) => writeFileSync(answer, path ?? ''),
      /** The dialogs shown so far, each as the call that opened it. */
      openedDialogs: () => linesOf(calls.zenity),
      /** The addresses handed to the system's own browser or mail program. */
      openedLinks: () => linesOf(calls['xdg-open']),
    },
  };
}

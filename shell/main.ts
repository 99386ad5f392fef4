/*
 * Starts the desktop shell, keeps it going while its window is open, and ends it in order. The
 * data folder is claimed first; then `run` opens the page server, the backend, the window, the
 * store, the printer and the bridge. What needs closing goes to the front of `closing`, so that
 * the last one opened is closed first, also when a start fails half-way. `mainWindow` stays
 * undefined until the window is there, so the handlers reach it through functions.
 */
import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { addSettingsFile } from '../bridge/settingsFile';
import { version } from '../package.json';
import { isAppUrl, isSafeExternalUrl } from './appAddress';
import { serveBridge } from './bridgeServer';
import { type LocalStore, openLocalStore } from './db/sqlite';
import { findBrowser } from './host/browser';
import { closeDialog, showError } from './host/dialogs';
import { openExternal } from './host/externalLinks';
import { utf8Locale } from './host/locale';
import { type MainWindow, openMainWindow } from './host/mainWindow';
import { createPrinter } from './host/printer';
import { hasLocalBackend, openLocalBackend } from './localBackend';
import { localStoreFile } from './localStoreFile';
import { type OwnAddresses, readOwnAddresses, saveOwnAddresses } from './ownAddresses';
import type { PageSetup } from './page/pageChannels';
import { APP_NAME, hostedBackendIn, readSettings } from './settings';
import { shellHandlers } from './shellHandlers';
import { claimFolder } from './singleCopy';
import { START_PATH, startUiServer } from './uiServer';
import { resolveActiveDist } from './update/activeUi';
import { dropBlankUi } from './update/updateHandlers';

const HEARTBEAT_MS = 60_000;

// Into the environment: the local backend reads its own settings there.
addSettingsFile(process.env, join(import.meta.dirname, '..'));
/**
 * Read only after the settings file has been added, because both use the same environment.
 */
const settings = readSettings(process.env);
const { userData } = settings;
const uiFolders = {
  installed: join(import.meta.dirname, '..', 'dist'),
  bundles: join(userData, 'ui-bundles'),
};
let mainWindow: MainWindow | undefined;
let isEnding = false;

// Inherited by the browser and the dialogs.
if (process.platform === 'linux') Object.assign(process.env, utf8Locale(process.env));

// One failed answer must not take a match in progress with it.
process.on('uncaughtException', (error) => console.error('Unexpected failure', error));

/**
 * Before the window is there, nothing gets the focus, but the answer is still true. It turns false
 * once the window has closed and the shell is ending.
 */
function bringToFront() {
  mainWindow?.focus().catch(() => {});
  return !isEnding;
}
/**
 * There are three outcomes: a function that releases the folder, nothing when another copy holds
 * it, or an error, which is shown before the process ends with 1.
 */
const releaseFolder = await claimFolder(userData, bringToFront).catch(async (error) => {
  await showError(APP_NAME, `The data folder cannot be used.\n\n${error.message}`);
  process.exit(1);
});
if (releaseFolder) {
  process.exitCode = await run();
  // Only after `run` has closed the store, so that no second copy claims the folder while this one
  // still writes.
  releaseFolder();
} else console.log(`${APP_NAME} is already running; its window comes to the front.`);
// Ends the process even if a socket or timer is still open. Without an argument it keeps the exit
// code set above.
process.exit();

/** From the first file to the last: whatever this opens is closed again when it ends. */
async function run(): Promise<number> {
  // If the store fails to open, for example, the backend is closed and then the page server. After
  // a full start, the printer and the store come before these two.
  const closing: (() => unknown)[] = [];
  try {
    const program = settings.browser ?? findBrowser();
    if (!program) throw new Error('No Chromium, Chrome or Edge was found. Please install one of them.');
    const { DISPLAY, WAYLAND_DISPLAY } = process.env;
    if (process.platform === 'linux' && !DISPLAY && !WAYLAND_DISPLAY) {
      throw new Error('There is no screen to open a window on. Please start it from a desktop session.');
    }
    const activeUi = resolveActiveDist(uiFolders);
    const page = join(activeUi, 'index.html');
    if (!settings.devUrl && !existsSync(page)) {
      throw new Error(`Build not found:\n${page}\n\n"npm start" builds it.`);
    }

    const addresses = readOwnAddresses(userData);
    const devOrigin = settings.devUrl && new URL(settings.devUrl).origin;
    const videoSecret = newSecret();
    const uiServer = await startUiServer({ port: addresses.uiPort, videoSecret, devOrigin });
    closing.unshift(uiServer.close);
    uiServer.serve(activeUi);
    const backend = await openBackend(addresses);
    closing.unshift(backend.close);

    // As at every start, also when another program holds the port: the page's storage belongs to this address.
    const uiOrigin = `http://127.0.0.1:${addresses.uiPort}`;
    // With a development server the page comes from there, but the bridge and the videos keep the
    // address of `uiOrigin`.
    const appOrigin = devOrigin ?? uiOrigin;
    const bridgeSecret = newSecret();
    // The browser takes most of the time of a start: what follows is done beside it. It ends with this process.
    const opening = openMainWindow({
      browser: program,
      profile: join(userData, 'browser'),
      startUrl: uiOrigin + START_PATH,
      answeringPort: uiServer.port,
      appOrigin,
      pageScript: pageScript({
        appOrigin,
        bridgeUrl: uiOrigin.replace('http', 'ws'),
        bridgeSecret,
        videoBase: `${uiOrigin}/zv-video/${videoSecret}/`,
        isDev: Boolean(devOrigin),
        settings: {
          backendUrl: backend.url,
          backendKey: backend.key,
          webOrigin: backend.webOrigin,
          supportEmail: settings.supportEmail,
          supportWhatsapp: settings.supportWhatsapp,
          whatsappShare: settings.whatsappShare,
          ffmpegUrl: settings.ffmpegUrl,
          ownerEmail: settings.ownerEmail,
          mailFolder: backend.mailFolder,
        },
      }),
      isAppUrl: (address) => isAppUrl(address, appOrigin),
      onLeave: openLink,
      backgroundNetworking: settings.backgroundNetworking,
      devTools: settings.devTools,
      debuggingPort: settings.debuggingPort,
    });

    await saveOwnAddresses(userData, addresses);
    const store = await openStore();
    closing.unshift(store.close);
    const printer = createPrinter(program);
    closing.unshift(printer.close);
    const handlers = shellHandlers({
      store,
      print: printer.print,
      // Read at each call: the handlers are made before `mainWindow` has its value.
      mainWindow: () => mainWindow,
      openLink,
      openMailFolder: () => backend.mailFolder && openExternal(backend.mailFolder),
      auth: { webOrigin: backend.webOrigin, gateKey: backend.gateKey },
      info: { version, userData, isPackaged: !settings.devUrl },
      updates: {
        folders: uiFolders,
        server: { origin: settings.updateOrigin ?? backend.webOrigin, updateKey: settings.updateKey },
        shellVersion: version,
        uiServer,
        mainWindow: () => (settings.devUrl ? undefined : mainWindow),
        // `bridge` is declared further down, since it needs these handlers. The callback may
        // therefore run only after `serveBridge` has answered; an earlier call would throw.
        onProgress: (progress) => bridge.broadcast('app:updateProgress', progress),
      },
    });
    const bridge = await serveBridge({ server: uiServer.server, appOrigin, secret: bridgeSecret, handlers });
    store.onStatus((status) => bridge.broadcast('db:status', status));

    // The window has been opening beside the steps above. Waiting for it only here means that the
    // store and the bridge are ready before the shell goes on with it.
    mainWindow = await opening;
    if (!settings.devUrl) dropBlankUi({ folders: uiFolders, uiServer, mainWindow });
    uiServer.showPage(settings.devUrl ?? '/');
    // A handler replaces the default end of the process. The signal only closes the window, and
    // the shell then saves and closes along the same path as when the user closes it.
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, mainWindow.close);
    backend.start();
    if (!settings.backendUrl) console.log(`Also in a browser on this computer: ${backend.url}`);
    if (settings.cloudSync) {
      // `unref` keeps this timer from holding the process open.
      setInterval(() => bridge.broadcast('sync:heartbeat', { ts: Date.now() }), HEARTBEAT_MS).unref();
    }

    // The shell rests here for as long as the window is open. The order afterwards matters: the
    // store is flushed only when `bridge.finish` has settled, so that what calls have written up
    // to then is part of the save.
    await mainWindow.closed;
    isEnding = true;
    closeDialog();
    await bridge.finish();
    await saveOrTell(store);
    return 0;
  } catch (error) {
    // The message is awaited, so what was opened is closed only after the user has dismissed it.
    await showError(APP_NAME, (error as Error).message);
    return 1;
  } finally {
    // One after the other, so that nothing is closed while something opened later is still
    // closing.
    for (const close of closing) await close();
  }
}

/**
 * The whole error goes to the console; the one thrown instead carries a text for the message that
 * `run` shows.
 */
async function openStore(): Promise<LocalStore> {
  try {
    return await openLocalStore(await localStoreFile(userData));
  } catch (error) {
    console.error('SQLite init failed', error);
    throw new Error(`Local database failed to start.\n\n${(error as Error).message}`);
  }
}

/** The store saves once more when it closes: until then the user can make room for it. */
async function saveOrTell(store: LocalStore) {
  // A failure is told but not thrown, so `run` still answers 0 and goes on to `store.close`.
  try {
    store.flushSave();
  } catch (error) {
    const reason = (error as Error).message;
    const advice = 'Free some disk space if that is the reason. Closing this message tries again.';
    await showError(APP_NAME, `Your latest changes could not be saved.\n\n${reason}\n\n${advice}`);
  }
}

/** The configured hosted backend, or the local one. */
async function openBackend({ backendPort, backendKey }: OwnAddresses) {
  // Both branches answer with the same members, so `run` needs no distinction. For a hosted
  // backend `start` and `close` do nothing, and without a `mailFolder` the call to open it has no
  // effect.
  const hosted = hostedBackendIn(settings);
  if (hosted) {
    const nothing = () => {};
    return { ...hosted, mailFolder: undefined, start: nothing, close: nothing };
  }
  if (!hasLocalBackend()) {
    const file = join(import.meta.dirname, '..', 'settings.env');
    throw new Error(
      `The settings of the backend are missing:\n${file}\n\nAsk your administrator for a new folder of the application.`,
    );
  }
  // Without a configured key, each start makes a new one. The backend process and the shell's
  // handlers have to get the same value, so it is made once here and handed to both.
  const gateKey = settings.desktopAuthGate ?? newSecret();
  const local = await openLocalBackend({
    folder: join(userData, 'backend'),
    port: backendPort,
    anonKey: backendKey,
    desktopKey: gateKey,
    uiDir: uiFolders.installed,
  });
  const mailFolder = join(userData, 'backend', 'outbox');
  return { ...local, mailFolder, key: backendKey, webOrigin: local.url, gateKey };
}

/** The built script as a function of its set-up, so that no other script of the page can read the secrets. */
function pageScript(setup: PageSetup): string {
  const script = readFileSync(join(import.meta.dirname, 'page.js'), 'utf8');
  // The line break before the closing brace matters: if the script ended in a line comment, the
  // brace would become part of it. The set-up is written in as JSON, which the page reads as a
  // plain object.
  return `((zvSetup) => {${script}\n})(${JSON.stringify(setup)})`;
}

/**
 * An address that `isSafeExternalUrl` turns down is dropped without a message.
 */
function openLink(address: string) {
  if (isSafeExternalUrl(address)) openExternal(address);
}

/**
 * 32 random bytes give 64 hexadecimal digits, which can stand in an address as they are, as
 * `videoSecret` does.
 */
function newSecret() {
  return randomBytes(32).toString('hex');
}

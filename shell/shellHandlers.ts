import type { Handlers } from '../bridge/channels';
import { databaseHandlers, type LocalStore } from './db/sqlite';
import { syncHandlers } from './db/sync';
import { type DesktopAuthSettings, desktopAuthHandlers } from './desktopAuth';
import { fileHandlers } from './fileHandlers';
import type { MainWindow } from './host/mainWindow';
import type { PageHandlers } from './page/pageChannels';
import { type Print, pdfHandlers } from './pdfHandlers';
import { currentInfo } from './update/activeUi';
import { type UpdateParts, updateHandlers } from './update/updateHandlers';

interface ShellParts {
  store: LocalStore;
  print: Print;
  /** Undefined before the window is there. */
  mainWindow: () => MainWindow | undefined;
  openLink: (address: string) => void;
  openMailFolder: () => void;
  auth: DesktopAuthSettings;
  info: { version: string; userData: string; isPackaged: boolean };
  updates: UpdateParts;
}

/** Every channel that the page can call. */
export function shellHandlers({
  store,
  print,
  mainWindow,
  openLink,
  openMailFolder,
  auth,
  info,
  updates,
}: ShellParts): Handlers & PageHandlers {
  const setFullScreen = async (on: boolean) => (await mainWindow()?.setFullScreen(on)) ?? false;
  const isFullScreen = async () => (await mainWindow()?.isFullScreen()) ?? false;
  const sync = syncHandlers(store);

  return {
    ...databaseHandlers(store),
    ...fileHandlers(mainWindow),
    ...desktopAuthHandlers(auth),
    ...pdfHandlers(print),
    ...updateHandlers(updates),
    'app:info': () => ({
      ...info,
      platform: process.platform,
      isDesktop: true,
      ...currentInfo(updates.uiServer.folder(), updates.folders, info.version),
    }),
    'window:isFullScreen': isFullScreen,
    'window:setFullScreen': (on) => setFullScreen(Boolean(on)),
    'window:toggleFullScreen': async () => setFullScreen(!(await isFullScreen())),
    // An argument that the page leaves out arrives as null.
    'sync:now': (config, userId, options) =>
      config?.url && config.accessToken
        ? sync['sync:now'](config, userId, options ?? {})
        : { pushed: 0, pulled: 0, errors: [] },
    'mails:openFolder': openMailFolder,
    'page:openExternal': openLink,
    'page:close': () => void mainWindow()?.close(),
    'page:filePath': (name) => mainWindow()?.filePath(name) ?? null,
  };
}

import type { Handlers, UpdateProgress, UpdateResult } from '../../bridge/channels';
import type { MainWindow } from '../host/mainWindow';
import type { UiServer } from '../uiServer';
import { clearActiveBundle, resolveActiveDist, type UiFolders } from './activeUi';
import { applyUpdate, checkForUpdate } from './applyUpdate';
import type { UpdateServer } from './updateServer';

export interface UpdateParts {
  folders: UiFolders;
  server: UpdateServer;
  shellVersion: string;
  uiServer: Pick<UiServer, 'folder' | 'serve'>;
  /** Undefined before the window is there, and with a development server. */
  mainWindow: () => Pick<MainWindow, 'reload'> | undefined;
  onProgress: (progress: UpdateProgress) => void;
}

export function updateHandlers({
  folders,
  server,
  shellVersion,
  uiServer,
  mainWindow,
  onProgress,
}: UpdateParts): Pick<Handlers, 'app:checkUpdate' | 'app:applyUpdate' | 'app:reloadUi'> {
  let running: Promise<UpdateResult> | undefined;

  return {
    'app:checkUpdate': () => checkForUpdate(folders, server, shellVersion),
    'app:applyUpdate'() {
      running ??= applyUpdate({ folders, server, running: uiServer.folder(), onProgress })
        .catch(({ code, message }): UpdateResult => ({ ok: false, code, error: message }))
        .finally(() => {
          running = undefined;
        });
      return running;
    },
    async 'app:reloadUi'() {
      const window = mainWindow();
      if (!window) return false;
      // The address stays as it is: the page's storage, and with it the sign-in, belongs to it.
      uiServer.serve(resolveActiveDist(folders));
      return window.reload().then(
        () => true,
        () => false,
      );
    },
  };
}

const DRAWING_LIMIT_MS = 10_000;

interface WatchParts {
  folders: UiFolders;
  uiServer: Pick<UiServer, 'folder' | 'serve'>;
  mainWindow: Pick<MainWindow, 'onLoad' | 'hasDrawn' | 'reload'>;
}

/** Whatever is wrong with a downloaded interface, the user gets one that works: the installed one. */
export function dropBlankUi({ folders, uiServer, mainWindow }: WatchParts) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  mainWindow.onLoad(() => {
    clearTimeout(timer);
    if (uiServer.folder() === folders.installed) return;
    timer = setTimeout(async () => {
      // A page that gives no answer is being closed, or has crashed.
      if (await mainWindow.hasDrawn().catch(() => true)) return;
      console.warn('The downloaded interface stays blank; the installed one takes its place.');
      clearActiveBundle(folders);
      uiServer.serve(folders.installed);
      await mainWindow.reload().catch(() => {});
    }, DRAWING_LIMIT_MS);
  });
}

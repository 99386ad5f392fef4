import { createBridge, type DesktopBridge } from '../../bridge/channels';
import { connectBridge } from './bridgeConnection';
import { holdBrowserKeys } from './browserKeys';
import { saveBeforeClosing } from './lastWords';
import { keepPageHere } from './links';
import type { AnyCall, PageSetup } from './pageChannels';
import { playVideoAddresses } from './videoAddresses';

/** The shell wraps this script in a function that has the set-up as its parameter. */
declare const zvSetup: PageSetup;

// The script runs in every frame before its page. Frames of other origins, and those without one, get nothing.
if (location.origin === zvSetup.appOrigin) {
  const { call, listen, isIdle } = connectBridge(zvSetup);
  const bridge: DesktopBridge = { ...createBridge(call, listen), filePath: (file) => diskPath(call, file) };
  Object.defineProperty(window, 'zvDesktop', { value: bridge });
  Object.defineProperty(window, 'zvSettings', { value: zvSetup.settings });

  playVideoAddresses(zvSetup.videoBase, zvSetup.isDev);
  keepPageHere(zvSetup.appOrigin, (address) => void call('page:openExternal', address));
  saveBeforeClosing(call, isIdle);
  if (!zvSetup.isDev) holdBrowserKeys();
}

/** Only the browser knows the path, and it tells it for an object that it finds under a global name. */
async function diskPath(call: AnyCall, file: File): Promise<string | null> {
  const name = `zvFile${crypto.randomUUID().replaceAll('-', '')}`;
  Object.defineProperty(window, name, { value: file, configurable: true });
  try {
    return await call('page:filePath', name);
  } finally {
    Reflect.deleteProperty(window, name);
  }
}

import { existsSync } from 'node:fs';
import { startBrowser } from './browser';
import { type Devtools, type PageSession, pageSession } from './devtools';
import { expectDownload } from './downloads';
import { handOnOutsideLink } from './externalLinks';
import { isSqueezed, prepareProfile } from './profile';

const MINIMUM = { width: 1024, height: 640 };
const BACKGROUND = { r: 0x0b, g: 0x12, b: 0x20, a: 1 };

/** Granting these refuses everything else that a page can ask for. */
const PERMISSIONS = ['videoCapture', 'audioCapture', 'clipboardSanitizedWrite', 'durableStorage'];

const TAKEOVER_LIMIT_MS = 5000;

interface WindowOptions {
  browser: string;
  profile: string;
  /** Leads on to the page, but only once this window and the rest of the shell are ready. */
  startUrl: string;
  /** Where requests to the port of `startUrl` really go: another program may hold that one. */
  answeringPort: number;
  appOrigin: string;
  pageScript: string;
  isAppUrl: (address: string) => boolean;
  /** The page wanted to leave the application for this address. */
  onLeave: (address: string) => void;
  backgroundNetworking: boolean;
  devTools: boolean;
  debuggingPort: boolean;
}

/** Opens the application's one window: an installed Chromium in application mode. */
export async function openMainWindow(options: WindowOptions) {
  const place = prepareProfile(options.profile, options.startUrl);
  const { browser, targetId } = await openFirstPage(options);
  const { devtools } = browser;
  const { sessionId } = await devtools.send('Target.attachToTarget', { targetId, flatten: true });
  const page = pageSession(devtools, sessionId);
  const { windowId, bounds } = await devtools.send('Browser.getWindowForTarget', { targetId });
  const setWindowState = (windowState: string) =>
    devtools.send('Browser.setWindowBounds', { windowId, bounds: { windowState } });
  if (isSqueezed(place, bounds)) setWindowState('maximized').catch(() => {});
  const closed = Promise.race([browser.ended, targetEnds(devtools, targetId)]).then(() => browser.close());

  refuseOtherWindows(devtools, targetId, options.browser);
  holdClosingPage(page, options);
  await Promise.all([
    page.send('Page.enable'),
    page.send('Page.addScriptToEvaluateOnNewDocument', { source: options.pageScript }),
    page.send('Emulation.setDefaultBackgroundColorOverride', { color: BACKGROUND }),
    keepNavigation(page, targetId, options),
    devtools
      .send('Browser.grantPermissions', { origin: options.appOrigin, permissions: PERMISSIONS })
      .catch((error) => console.warn('permissions not set:', error.message)),
  ]);
  keepMinimumSize(devtools, page, windowId);
  reloadAfterCrash(devtools, page, targetId);
  page.send('Page.bringToFront').catch(() => {});

  const windowState = async (): Promise<string> =>
    (await devtools.send('Browser.getWindowBounds', { windowId })).bounds.windowState;
  let stateBeforeFullScreen = 'normal';

  return {
    /** Completes when the user has closed the window, or `close` has. */
    closed,
    /** Closes the window as the user does, so that the page can still save; a page that hangs gets no say. */
    async close() {
      const timer = setTimeout(browser.close, CLOSE_LIMIT_MS);
      page.send('Page.close').catch(() => {});
      await closed;
      clearTimeout(timer);
    },
    isFullScreen: async () => (await windowState()) === 'fullscreen',
    async setFullScreen(on: boolean) {
      const state = await windowState();
      if (on && state !== 'fullscreen') {
        stateBeforeFullScreen = state === 'maximized' ? state : 'normal';
        await setWindowState('fullscreen');
      } else if (!on && state === 'fullscreen') {
        await setWindowState('normal');
        if (stateBeforeFullScreen !== 'normal') await setWindowState(stateBeforeFullScreen);
      }
      return (await windowState()) === 'fullscreen';
    },
    /** Calls back whenever the page has loaded, with all its scripts. */
    onLoad: (callback: () => void) => page.on('Page.loadEventFired', callback),
    async hasDrawn(): Promise<boolean> {
      const expression = "Boolean(document.getElementById('root')?.hasChildNodes())";
      return (await page.send('Runtime.evaluate', { expression })).result.value;
    },
    /** As the page itself does it: a reload from outside counts as the user's wish to close the window. */
    async reload() {
      await page.send('Runtime.evaluate', { expression: 'location.reload()' });
    },
    async focus() {
      if ((await windowState()) === 'minimized') await setWindowState('normal');
      await page.send('Page.bringToFront');
    },
    expectDownload: (path: string) => expectDownload(devtools, path),
    /** The disk path of the file that the page holds under a global name; null for one that it made itself. */
    async filePath(globalName: string): Promise<string | null> {
      const { result } = await page.send('Runtime.evaluate', {
        expression: `globalThis[${JSON.stringify(globalName)}]`,
      });
      if (!result.objectId) return null;
      const { path } = await page.send('DOM.getFileInfo', { objectId: result.objectId });
      await page.send('Runtime.releaseObject', { objectId: result.objectId });
      return path || null;
    },
  };
}

export type MainWindow = Awaited<ReturnType<typeof openMainWindow>>;

function browserArguments(options: WindowOptions): string[] {
  return [
    `--app=${options.startUrl}`,
    ...leadToAnsweringPort(options),
    '--class=brellik-system',
    // The browser's own frame is there before the page, and would be white.
    '--force-dark-mode',
    '--enable-gpu-rasterization',
    '--enable-zero-copy',
    '--ignore-gpu-blocklist',
    ...(hasGraphicsCard() ? [] : ['--disable-gpu']),
    '--disable-features=CalculateNativeWinOcclusion,HardwareMediaKeyHandling,Translate',
    '--hide-crash-restore-bubble',
    ...(options.backgroundNetworking ? [] : ['--disable-background-networking']),
    ...(options.devTools ? ['--auto-open-devtools-for-tabs'] : []),
    ...(options.debuggingPort ? ['--remote-debugging-port=0'] : []),
  ];
}

/** "test-type" spares the user the warning bar about the rule. */
function leadToAnsweringPort({ startUrl, answeringPort }: WindowOptions): string[] {
  const { host, hostname } = new URL(startUrl);
  const answering = `${hostname}:${answeringPort}`;
  return host === answering ? [] : [`--host-resolver-rules=MAP ${host} ${answering}`, '--test-type'];
}

/**
 * Virtual machines often have none. The browser would then imitate one on the processor, which draws each change of
 * a screen several times slower than plain software drawing does.
 */
const hasGraphicsCard = () =>
  process.platform !== 'linux' || ['/dev/dri', '/dev/nvidiactl', '/dev/dxg'].some(existsSync);

/**
 * After a crash of the shell its browser lives on for a moment. A new one on the same profile then leaves the page
 * to it and ends, so it has to try again.
 */
async function openFirstPage(options: WindowOptions) {
  const giveUpAt = Date.now() + TAKEOVER_LIMIT_MS;
  while (true) {
    const browser = startBrowser(options.browser, options.profile, browserArguments(options));
    const opened = openPage(browser.devtools, options.startUrl);
    const targetId = await Promise.race([opened, browser.ended.then(() => null)]);
    if (targetId) return { browser, targetId };
    if (Date.now() > giveUpAt) throw new Error(`The browser ended at once: ${browser.lastWords()}`);
    await new Promise((done) => setTimeout(done, 500));
  }
}

function openPage(devtools: Devtools, url: string): Promise<string> {
  return new Promise((resolve) => {
    const look = ({ targetInfo }: { targetInfo: { type: string; url: string; targetId: string } }) => {
      if (targetInfo.type === 'page' && targetInfo.url === url) resolve(targetInfo.targetId);
    };
    devtools.on('Target.targetCreated', look);
    devtools.on('Target.targetInfoChanged', look);
    // It fails when the browser ends, which the caller sees for itself.
    devtools.send('Target.setDiscoverTargets', { discover: true }).catch(() => {});
  });
}

const targetEnds = (devtools: Devtools, wanted: string) =>
  new Promise<void>((done) => {
    devtools.on('Target.targetDestroyed', ({ targetId }) => targetId === wanted && done());
  });

/** The page script refuses new windows before they open; this closes what still gets through. */
function refuseOtherWindows(devtools: Devtools, mainTarget: string, program: string) {
  devtools.on('Target.targetCreated', ({ targetInfo }) => {
    const { type, url, targetId } = targetInfo;
    if (type !== 'page' || targetId === mainTarget || url.startsWith('devtools://')) return;
    handOnOutsideLink(program, targetInfo);
    devtools.send('Target.closeTarget', { targetId }).catch(() => {});
  });
}

/** Documents of the main frame come from the application alone; frames inside the page load what they like. */
async function keepNavigation(page: PageSession, mainFrame: string, { isAppUrl, onLeave }: WindowOptions) {
  page.on('Fetch.requestPaused', ({ requestId, frameId, request }) => {
    if (frameId !== mainFrame || isAppUrl(request.url)) {
      return page.send('Fetch.continueRequest', { requestId }).catch(() => {});
    }
    onLeave(request.url);
    page.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' }).catch(() => {});
  });
  await page.send('Fetch.enable', { patterns: [{ resourceType: 'Document' }] });
}

/** A debugger that reloads the page gets the same question, and answers it itself. */
const DEBUGGER_FIRST_MS = 2000;
const CLOSE_LIMIT_MS = 8000;

/** The page asks to be held while it saves (see lastWords.ts); the user never sees the browser's question. */
function holdClosingPage(page: PageSession, { debuggingPort }: WindowOptions) {
  page.on('Page.javascriptDialogOpening', ({ type }) => {
    if (type !== 'beforeunload') return;
    const stay = () => page.send('Page.handleJavaScriptDialog', { accept: false }).catch(() => {});
    setTimeout(stay, debuggingPort ? DEBUGGER_FIRST_MS : 0);
  });
}

const CRASH_REST_MS = 10_000;

/** Everything saved is still there, and nobody has time for the browser's crash page during a match. */
function reloadAfterCrash(devtools: Devtools, page: PageSession, wanted: string) {
  let lastCrash = Number.NEGATIVE_INFINITY;
  devtools.on('Target.targetCrashed', ({ targetId, status }) => {
    if (targetId !== wanted) return;
    console.warn('The page has crashed:', status);
    // A page that crashes again at once stays as it is, with the browser's own button to reload it.
    if (performance.now() - lastCrash > CRASH_REST_MS) page.send('Page.reload').catch(() => {});
    lastCrash = performance.now();
  });
}

const RESIZE_REST_MS = 300;

/** The browser knows no smallest size: a window that was made smaller grows back once it rests. */
function keepMinimumSize(devtools: Devtools, page: PageSession, windowId: number) {
  async function grow() {
    const { bounds } = await devtools.send('Browser.getWindowBounds', { windowId });
    const { width, height, windowState } = bounds;
    if (windowState !== 'normal' || (width >= MINIMUM.width && height >= MINIMUM.height)) return;
    const size = { width: Math.max(width, MINIMUM.width), height: Math.max(height, MINIMUM.height) };
    await devtools.send('Browser.setWindowBounds', { windowId, bounds: size });
  }
  let timer: ReturnType<typeof setTimeout>;
  page.on('Page.frameResized', () => {
    clearTimeout(timer);
    // A window that has just closed needs no size.
    timer = setTimeout(() => grow().catch(() => {}), RESIZE_REST_MS);
  });
}

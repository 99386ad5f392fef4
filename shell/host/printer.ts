/*
 * Turns a document file into the bytes of a PDF through a headless browser that is started on
 * demand and shared. `print` gets the running browser or starts one with a temporary profile, and
 * `printPage` opens a tab for the document and closes it again, also after a failure. The last
 * print to finish starts the idle timer, and the next one stops it. Both `close` and the browser's
 * own end clear `running`, so that a later print starts a new browser.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, startBrowser } from './browser';
import { type PageSession, pageSession } from './devtools';
import { handOnOutsideLink } from './externalLinks';

/** Images and fonts settle after the load. */
const SETTLE_MS = 350;
const LOAD_LIMIT_MS = 60_000;
/** A series of reports shares one browser; a rest longer than this ends it. */
const IDLE_MS = 60_000;

const A4_INCHES = { paperWidth: 210 / 25.4, paperHeight: 297 / 25.4 };

/** Prints documents in a browser without a window, which starts with the first one. */
export function createPrinter(program: string) {
  let running: { browser: Browser; profile: string } | undefined;
  // Prints in progress. The idle timer starts only at zero, so a long print is not cut off when a
  // shorter one beside it finishes.
  let documents = 0;
  let idleTimer: ReturnType<typeof setTimeout> | undefined;

  function browser(): Browser {
    if (running) return running.browser;
    const profile = mkdtempSync(join(tmpdir(), 'zv-print-'));
    const started = startBrowser(program, profile, ['--headless=new', '--disable-background-networking']);
    running = { browser: started, profile };
    refuseOutsideLinks(program, started);
    started.ended.then(() => {
      // After `close`, a newer browser may already stand in `running` when the old one ends; the
      // comparison keeps that one.
      if (running?.browser === started) running = undefined;
      // The profile goes only after the browser has ended, since files still in use can resist
      // removal for a moment.
      rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
    });
    return started;
  }

  async function close() {
    clearTimeout(idleTimer);
    const last = running;
    // A document that comes while this one ends needs a new one.
    running = undefined;
    await last?.browser.close();
  }

  return {
    close,
    /** `address` is a file that holds the whole document. Its own page rule decides before `landscape` does. */
    async print(address: string, landscape: boolean): Promise<Uint8Array<ArrayBuffer>> {
      clearTimeout(idleTimer);
      documents += 1;
      try {
        return await printPage(browser(), address, landscape);
      } finally {
        documents -= 1;
        if (documents === 0) {
          idleTimer = setTimeout(close, IDLE_MS);
          idleTimer.unref();
        }
      }
    },
  };
}

function refuseOutsideLinks(program: string, { devtools }: Browser) {
  devtools.on('Target.targetCreated', ({ targetInfo }) => {
    if (!handOnOutsideLink(program, targetInfo)) return;
    devtools.send('Target.closeTarget', { targetId: targetInfo.targetId }).catch(() => {});
  });
  devtools.send('Target.setDiscoverTargets', { discover: true }).catch(() => {});
}

async function printPage({ devtools, ended, lastWords }: Browser, address: string, landscape: boolean) {
  const fail = ended.then(() => {
    throw new Error(`The browser ended: ${lastWords()}`);
  });
  // `ended` also settles after a print that went well. Without this handler the late error would
  // count as an unhandled rejection.
  fail.catch(() => {});
  const { targetId } = await Promise.race([
    devtools.send('Target.createTarget', { url: 'about:blank' }),
    fail,
  ]);
  try {
    const { sessionId } = await devtools.send('Target.attachToTarget', { targetId, flatten: true });
    const page = pageSession(devtools, sessionId);
    await page.send('Page.enable');
    // Has to come before the document is loaded, or its scripts could already have run.
    await page.send('Emulation.setScriptExecutionDisabled', { value: true });
    await loadOnly(page, address);
    await new Promise((done) => setTimeout(done, SETTLE_MS));
    const { data } = await page.send('Page.printToPDF', {
      landscape,
      printBackground: true,
      preferCSSPageSize: true,
      marginTop: 0,
      marginBottom: 0,
      marginLeft: 0,
      marginRight: 0,
      ...A4_INCHES,
    });
    return new Uint8Array(Buffer.from(data, 'base64'));
  } finally {
    await devtools.send('Target.closeTarget', { targetId }).catch(() => {});
  }
}

/** Loads the document, refuses to go anywhere else, and lets it read no other file of this machine. */
async function loadOnly(page: PageSession, address: string) {
  page.on('Fetch.requestPaused', ({ requestId, request }) => {
    const answer =
      request.url === address
        ? page.send('Fetch.continueRequest', { requestId })
        : page.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    answer.catch(() => {});
  });
  // A request that fits either pattern is paused until the handler above answers it, so the
  // handler is registered first.
  await page.send('Fetch.enable', { patterns: [{ urlPattern: 'file://*' }, { resourceType: 'Document' }] });

  // The load can be reported before the answer to `Page.navigate` tells which loader to wait for.
  // So each finished loader is remembered here.
  const loads = new Set<string>();
  let onLoad = () => {};
  page.on('Page.lifecycleEvent', ({ name, loaderId }) => {
    if (name === 'load') loads.add(loaderId);
    onLoad();
  });
  await page.send('Page.setLifecycleEventsEnabled', { enabled: true });
  const { errorText, loaderId } = await page.send('Page.navigate', { url: address });
  if (errorText) throw new Error(errorText);
  await new Promise<void>((done, fail) => {
    const timer = setTimeout(() => fail(new Error('The document did not load')), LOAD_LIMIT_MS);
    onLoad = () => {
      if (!loads.has(loaderId)) return;
      clearTimeout(timer);
      done();
    };
    // Catches a load that was over before `onLoad` was set; no further event might come to report
    // it.
    onLoad();
  });
}

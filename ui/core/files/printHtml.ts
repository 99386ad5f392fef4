import { flushAllPersist } from '../page/persistFlush';
import { wait } from '../wait';
import { openHiddenFrame } from './hiddenFrame';
import { type SaveResult, saveFileToDevice } from './saveToDevice';

const SETTLE_MS = 250;
const LOAD_LIMIT_MS = 1200;
const SAVE_LIMIT_MS = 2000;
/** The system still reads the document after its dialog has closed. */
const FRAME_LIFE_MS = 60_000;

function hasLoaded(frame: HTMLIFrameElement, printed: Document): Promise<void> {
  if (printed.readyState === 'complete') return wait(SETTLE_MS);
  const loaded = new Promise<void>((done) => frame.addEventListener('load', () => done(), { once: true }));
  return Promise.race([loaded.then(() => wait(SETTLE_MS)), wait(LOAD_LIMIT_MS)]);
}

/** Opens the system's print dialog for a document; where there is none, the document is saved. */
export async function printOrSaveHtml(
  html: string,
  fallbackName = 'report.html',
): Promise<SaveResult | 'printed'> {
  try {
    const printed = openHiddenFrame(html, { right: '0', bottom: '0', width: '0', height: '0' });
    try {
      await hasLoaded(printed.frame, printed.document);
      // The open dialog holds up every script of the page.
      await Promise.race([flushAllPersist(), wait(SAVE_LIMIT_MS)]);
      printed.window.focus();
      printed.window.print();
    } finally {
      setTimeout(() => printed.frame.remove(), FRAME_LIFE_MS);
    }
    return 'printed';
  } catch (error) {
    console.warn('printHtmlDocument fallback', error);
    return saveFileToDevice(new Blob([html], { type: 'text/html;charset=utf-8' }), fallbackName, {
      mimeType: 'text/html',
      extensions: ['.html'],
    });
  }
}

export async function printHtmlDocument(html: string, fallbackName?: string): Promise<true> {
  await printOrSaveHtml(html, fallbackName);
  return true;
}

/*
 * Turns an HTML document into PNG images, one for each sheet, from which a PDF is written. The
 * document is opened in a hidden frame, gets print styles and is left to load its fonts and images
 * before anything is measured. Its sheets are then set to the width of a page, put into shells if
 * the text runs from the right, and captured one after another. Each image carries the rows at
 * which it may be cut, in pixels of the image. Measuring relies on the styles set before it, and
 * the frame is removed even when a step fails.
 */
import { domToPng } from 'modern-screenshot';
import { wait } from '../wait';
import { openHiddenFrame } from './hiddenFrame';
import { PAGE_SCALE, type PageImage, type PdfProgress, pageSizePx } from './pdfPages';

const ASSET_LIMIT_MS = 8000;
/**
 * Images still get this long when waiting for the fonts has used up the time limit.
 */
const LEAST_IMAGE_WAIT_MS = 200;
const SETTLE_MS = 120;
const LAYOUT_MS = 80;
/** Sheets with this class are made for exactly one page. */
const FIXED_SHEET = 'squad-one';
const RIGHT_TO_LEFT_LANGUAGE = /^(ar|he|fa|ur)/i;

export function isRightToLeftDocument(page: Document): boolean {
  const { documentElement: root, body } = page;
  const directions = [root.dir.toLowerCase(), body.dir.toLowerCase()];
  if (directions.includes('rtl') || page.querySelector('[dir="rtl"]')) return true;
  // Only the beginning of the language tag is compared, so "ar-EG" counts as Arabic. An explicit
  // "ltr" on the root or body switches this guess off.
  return !directions.includes('ltr') && RIGHT_TO_LEFT_LANGUAGE.test(root.lang || body.lang);
}

/** Pages without the margins of a screen; joined letters with no space or change of case between them. */
function injectPdfSafeStyle(page: Document, landscape: boolean, joinsLetters: boolean) {
  const style = page.createElement('style');
  style.dataset.zvPdfSafe = '1';
  style.textContent = `
    @page { size: A4 ${landscape ? 'landscape' : 'portrait'}; margin: 0 }
    html, body { margin: 0 !important; max-width: none !important; width: 100% !important; overflow: visible !important }
    * { box-sizing: border-box }
    .sheet.${FIXED_SHEET} { break-after: page }`;
  if (joinsLetters) {
    style.textContent += `
    h1, h2, h3, h4, .brand, .chip, .sub, .meta, .sheet-head { letter-spacing: 0 !important; text-transform: none !important }
    p, li, h1, h2, h3, td, th, .card { overflow-wrap: anywhere }`;
  }
  // Added at the end of the head, so that it wins over equally specific rules in the style sheets
  // before it.
  page.head.append(style);
}

async function waitForReportAssets(page: Document) {
  const deadline = Date.now() + ASSET_LIMIT_MS;
  await page.fonts?.ready.catch(() => {});
  const pending = [...page.images].filter((image) => !image.complete);
  await Promise.all(
    pending.map((image) => {
      const ended = new Promise<void>((done) => {
        image.addEventListener('load', () => done(), { once: true });
        // A broken image ends the wait just as a loaded one does; otherwise it would hold up the
        // report until the limit.
        image.addEventListener('error', () => done(), { once: true });
      });
      // All images share one deadline, which started before the fonts: if those took 3 seconds, 5
      // are left.
      return Promise.race([ended, wait(Math.max(LEAST_IMAGE_WAIT_MS, deadline - Date.now()))]);
    }),
  );
  await wait(SETTLE_MS);
}

/** The whole body as one sheet, for documents that have none. */
function sheetOfBody(page: Document, width: number, rightToLeft: boolean): HTMLElement {
  const sheet = page.createElement('div');
  sheet.className = 'sheet';
  Object.assign(sheet.style, {
    width: `${width}px`,
    boxSizing: 'border-box',
    margin: '0',
    padding: rightToLeft ? '24px 32px' : '16px 20px',
    overflow: 'visible',
    background: 'inherit',
  });
  if (rightToLeft) sheet.dir = 'rtl';
  // Spreading copies the live list of nodes first, so moving them out of the body skips none.
  sheet.append(...page.body.childNodes);
  page.body.append(sheet);
  return sheet;
}

/** Captured from the right a page can lose its left edge: each stands in a shell that runs to the right. */
function shellOf(sheet: HTMLElement, width: number): HTMLElement {
  const shell = sheet.ownerDocument.createElement('div');
  shell.className = 'pdf-rtl-shell';
  shell.dir = 'ltr';
  Object.assign(shell.style, {
    direction: 'ltr',
    width: `${width}px`,
    boxSizing: 'border-box',
    margin: '0',
    padding: '0',
    overflow: 'visible',
    background: 'inherit',
  });
  // The shell takes the sheet's place before taking the sheet in. The other way round, the shell
  // would have to be inserted into itself, which the DOM refuses.
  sheet.replaceWith(shell);
  shell.append(sheet);
  sheet.dir = 'rtl';
  Object.assign(sheet.style, { direction: 'rtl', textAlign: 'right', boxSizing: 'border-box' });
  return shell;
}

function preparePdfPages(page: Document, width: number, rightToLeft: boolean) {
  for (const element of [page.documentElement, page.body]) element.style.width = `${width}px`;
  Object.assign(page.body.style, { margin: '0', maxWidth: 'none', overflow: 'visible' });
  const sheets = [...page.querySelectorAll<HTMLElement>('.sheet')];
  // An empty body yields no pages at all, and renderReportPages turns that into an error.
  if (sheets.length === 0 && page.body.childNodes.length > 0) {
    sheets.push(sheetOfBody(page, width, rightToLeft));
  } else {
    for (const { style, classList } of sheets) {
      Object.assign(style, { maxWidth: 'none', width: '100%', margin: '0', overflow: 'visible' });
      // Fixed sheets keep their own padding, as their content is measured to fill exactly one
      // page.
      if (rightToLeft && !classList.contains(FIXED_SHEET)) style.paddingInline = '28px';
    }
  }
  return sheets.map((sheet) => ({ sheet, root: rightToLeft ? shellOf(sheet, width) : sheet }));
}

/**
 * Where the image of the sheet may be cut: under each line of its tables and each part that the document keeps whole,
 * but not through such a part, as long as it fits on a page.
 */
function cutsOf(sheet: HTMLElement, pageHeight: number): number[] {
  const { top } = sheet.getBoundingClientRect();
  // Parts as high as a page or higher are left out: they have to be cut somewhere, so the rows
  // inside them remain allowed places.
  const whole = [...sheet.querySelectorAll('section, div, article')]
    .filter((part) => getComputedStyle(part).breakInside === 'avoid')
    .map((part) => part.getBoundingClientRect())
    .filter(({ height }) => height > 0 && height < pageHeight);
  const lines = [...sheet.querySelectorAll('tbody tr')].map((row) => row.getBoundingClientRect());
  const ends = new Set([...lines, ...whole].map(({ bottom }) => Math.floor(bottom)));
  // A part from 200 to 400.6 rules out a row ending at 300 but keeps its own end, 400. With the
  // sheet's top at 100, that becomes row (400 − 100) × 2 = 600 of the image. The ascending order
  // is needed by stripEdges, which takes the last cut that fits.
  return [...ends]
    .filter((end) => !whole.some((part) => part.top < end && end < Math.floor(part.bottom)))
    .sort((a, b) => a - b)
    .map((end) => Math.floor((end - top) * PAGE_SCALE));
}

/** Lays a document out and captures its pages. Only sheets made for one page are cut off at its end. */
export async function renderReportPages(
  html: string,
  landscape: boolean,
  onProgress?: PdfProgress,
): Promise<{ images: PageImage[]; title: string; background: string }> {
  const size = pageSizePx(landscape);
  const [width, height] = [`${size.width}px`, `${size.height}px`];
  const opened = openHiddenFrame(html, {
    top: '0',
    left: '0',
    width,
    height: '24000px',
    zIndex: '-1',
    background: '#ffffff',
  });
  try {
    const { frame, document: page } = opened;
    const rightToLeft = isRightToLeftDocument(page);
    // Arabic marked as running from the left still gets the rules for joined letters, though no
    // shells.
    injectPdfSafeStyle(page, landscape, rightToLeft || /^ar/i.test(page.documentElement.lang));
    onProgress?.('Laying out report…', 15);
    await waitForReportAssets(page);
    // A report longer than the first 24000px still fits: 30000px of content makes the frame
    // 30080px high.
    frame.style.height = `${Math.max(page.documentElement.scrollHeight, page.body.scrollHeight, 800) + 80}px`;
    await wait(LAYOUT_MS);
    // A body without a colour gives a transparent one here, which solidColor later lays over
    // white.
    const background = opened.window.getComputedStyle(page.body).backgroundColor || '#ffffff';

    const pages = preparePdfPages(page, size.width, rightToLeft);
    if (pages.length === 0) throw new Error('report has no content');
    const images: PageImage[] = [];
    for (const [index, { sheet, root }] of pages.entries()) {
      // Runs from 20 to just below 80, for three pages 20, 40 and 60; writing the PDF goes on from
      // 82.
      onProgress?.(`Rendering page ${index + 1}/${pages.length}…`, 20 + (index / pages.length) * 60);
      const isFixed = sheet.classList.contains(FIXED_SHEET);
      const fixed = { height, maxHeight: height, overflow: 'hidden' };
      // Without a shell both names stand for the same element, which then simply gets the same
      // styles twice.
      for (const { style } of [sheet, root]) {
        Object.assign(style, {
          width,
          maxWidth: 'none',
          minHeight: height,
          margin: '0',
          boxSizing: 'border-box',
        });
        if (isFixed) Object.assign(style, fixed);
      }
      // Measured after the styles are set, since the new width can wrap lines differently.
      // Rounding up keeps the last, partly filled row of pixels.
      const captured = {
        width: size.width,
        height: isFixed ? size.height : Math.ceil(root.getBoundingClientRect().height),
      };
      const src = await domToPng(root, {
        ...captured,
        scale: PAGE_SCALE,
        backgroundColor: background,
        fetch: { bypassingCache: true },
        style: {
          margin: '0',
          maxWidth: 'none',
          width,
          height: `${captured.height}px`,
          transform: 'none',
        },
      });
      // The cuts are measured on the sheet as it was just captured, so they match the rows of this
      // image.
      images.push({ src, cuts: cutsOf(sheet, size.height) });
    }
    return { images, title: page.title, background };
  } finally {
    opened.frame.remove();
  }
}

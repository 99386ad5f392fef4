import { desktopBridge } from '../page/desktop';
import { escapeHtml } from '../texts/escapeHtml';
import { contentBoxPx, pagesCss } from './printedPages';
import {
  BACKGROUND,
  type ElementPdfOptions,
  heightOf,
  layOutAsPage,
  openForPages,
  pageBlocks,
  type Size,
  selfAndAncestors,
} from './screenCapture';
import { printThroughShell } from './shellPrinter';
import { toDataUrl } from './toDataUrl';

/** Drawn pictures take a tenth of the room as JPEG. What is shorter than this is a sign or a logo, and may be see-through. */
const LONGEST_KEPT_PNG = 60_000;
const JPEG_QUALITY = 0.88;

const pictureAt = async (address: string) => toDataUrl(await (await fetch(address)).blob());

async function smaller(image: HTMLImageElement): Promise<string> {
  await image.decode();
  const canvas = document.createElement('canvas');
  canvas.width = image.naturalWidth;
  canvas.height = image.naturalHeight;
  const context = canvas.getContext('2d', { alpha: false });
  if (!context) return image.src;
  context.drawImage(image, 0, 0);
  return canvas.toDataURL('image/jpeg', JPEG_QUALITY);
}

/** A document that stands alone cannot ask for pictures. Those that several pages share are read once. */
function createPictures() {
  const known = new Map<string, Promise<string>>();
  return (image: HTMLImageElement): Promise<string> => {
    const { src } = image;
    if (src.startsWith('data:')) {
      return src.startsWith('data:image/png') && src.length > LONGEST_KEPT_PNG
        ? smaller(image)
        : Promise.resolve(src);
    }
    const found = known.get(src) ?? pictureAt(src);
    known.set(src, found);
    return found;
  };
}

const shellOf = (element: Element, change: (copy: HTMLElement) => void) => {
  const copy = element.cloneNode(false) as HTMLElement;
  change(copy);
  return copy;
};

/** The block within empty copies of all that surrounds it: they take no room, but pass on their colours and letters. */
function withSurroundings(block: HTMLElement): HTMLElement {
  let whole = block.cloneNode(true) as HTMLElement;
  for (const skipped of whole.querySelectorAll('[data-pdf-skip="1"]')) skipped.remove();
  for (const around of selfAndAncestors(block.parentElement!)) {
    if (around === document.body) break;
    const inner = whole;
    whole = shellOf(around, (copy) => {
      copy.style.cssText = 'display:contents!important';
      copy.append(inner);
    });
  }
  return whole;
}

async function sheetOf(block: HTMLElement, page: Size, pictureOf: ReturnType<typeof createPictures>) {
  const sources = await Promise.all(
    [...block.querySelectorAll<HTMLImageElement>('img[src]')]
      .filter((image) => !image.closest('[data-pdf-skip="1"]'))
      .map(pictureOf),
  );
  const height = heightOf(block);
  const scale = Math.min(1, page.height / height);
  const content = withSurroundings(block);
  for (const [index, image] of content.querySelectorAll<HTMLImageElement>('img[src]').entries()) {
    image.src = sources[index]!;
  }
  // What is higher than a page is made smaller, and stands in its middle.
  const start = (page.width * (1 - scale)) / 2;
  return `<div class="printed-sheet"><div style="left:${start}px;transform:scale(${scale})">${content.outerHTML}</div></div>`;
}

const stylesOfPage = () =>
  [...document.styleSheets]
    .flatMap((sheet) => [...sheet.cssRules])
    .map(({ cssText }) => cssText)
    .join('\n');

function documentOf(sheets: readonly string[], title: string, landscape: boolean): string {
  const { width, height } = contentBoxPx(landscape);
  const root = shellOf(document.documentElement, (copy) => {
    copy.innerHTML = `<head><meta charset="utf-8"><title>${escapeHtml(title)}</title></head>`;
  });
  const body = shellOf(document.body, (copy) => copy.removeAttribute('style'));
  // "contain" keeps the printer from breaking a page that is still too high when it is laid out.
  const style = `${pagesCss({ upright: !landscape, ground: BACKGROUND })}
    html, body { margin: 0; padding: 0; width: auto; height: auto; overflow: visible; background: ${BACKGROUND} }
    * { print-color-adjust: exact }
    .printed-sheet { position: relative; width: ${width}px; height: ${height}px; contain: strict; break-after: page }
    .printed-sheet:last-child { break-after: auto }
    .printed-sheet > div { position: absolute; top: 0; width: ${width}px; transform-origin: 0 0 }`;
  const [open, close] = [root.outerHTML.replace('</head></html>', ''), '</html>'];
  body.textContent = '';
  const [openBody] = body.outerHTML.split('</body>');
  return `<!doctype html>${open}<style>${stylesOfPage()}</style><style>${style}</style></head>${openBody}${sheets.join('')}</body>${close}`;
}

/**
 * The pages of a part of the live screen as a PDF whose texts and lines stay texts and lines. That takes a fraction of
 * the time and room of `captureElementAsPdf`. Null where that fails, or the part has no pages.
 */
export async function printElementAsPdf(
  element: HTMLElement,
  { title = '', landscape = true, pageSelector = '.ind2-pdf-page', preparePage }: ElementPdfOptions = {},
): Promise<Blob | null> {
  if (!desktopBridge()?.pdf?.fromHtml) return null;
  const page = contentBoxPx(landscape);
  const undo = openForPages(element);
  try {
    const blocks = pageBlocks(element, pageSelector);
    const pictureOf = createPictures();
    const sheets: string[] = [];
    for (const [index, block] of blocks.entries()) {
      if (!element.isConnected) throw new Error('the printed part of the screen is gone');
      undo.push(layOutAsPage(block, page));
      await preparePage?.(block, index, blocks.length);
      sheets.push(await sheetOf(block, page, pictureOf));
    }
    return sheets.length > 0
      ? await printThroughShell(documentOf(sheets, title, landscape), landscape)
      : null;
  } catch (error) {
    if (!element.isConnected) throw error;
    console.warn('screen not printed', error);
    return null;
  } finally {
    for (const restore of undo.reverse()) restore();
  }
}

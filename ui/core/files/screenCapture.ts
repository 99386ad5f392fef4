import { domToCanvas } from 'modern-screenshot';
import { wait } from '../wait';
import { CAPTURED_STYLES } from './capturedStyles';
import {
  decodePageImage,
  PAGE_SCALE,
  type PageImage,
  type PdfProgress,
  pageSizePx,
  pdfFileName,
  savePdf,
  slicePageImage,
  writePdfFromImages,
} from './pdfPages';
import { contentBoxPx } from './printedPages';

export interface ElementPdfOptions {
  /** What the document calls itself. */
  title?: string;
  /** Only false gives portrait pages. */
  landscape?: boolean;
  onProgress?: PdfProgress;
  /** Which elements are a page each. */
  pageSelector?: string;
  /** Runs before each page is captured: what it shows may have to be drawn first. */
  preparePage?: (page: HTMLElement, index: number, pageCount: number) => void | Promise<void>;
}

export interface Size {
  width: number;
  height: number;
}

export const BACKGROUND = '#09090b';
const LAYOUT_MS = 220;
const BLOCK_LAYOUT_MS = 40;

/** Gives the way back to what the element had. */
function changeStyle({ style }: HTMLElement, change: Partial<CSSStyleDeclaration>): () => void {
  const names = Object.keys(change) as (keyof CSSStyleDeclaration)[];
  const before = Object.fromEntries(names.map((name) => [name, style[name]]));
  Object.assign(style, change);
  return () => Object.assign(style, before);
}

export function* selfAndAncestors(element: HTMLElement) {
  for (let at: HTMLElement | null = element; at && at !== document.documentElement; at = at.parentElement)
    yield at;
}

function hidesContent(element: Element): boolean {
  const { overflow, overflowY, maxHeight } = getComputedStyle(element);
  const scrolls = [overflow, overflowY].some((value) => value === 'auto' || value === 'scroll');
  return scrolls || (maxHeight !== 'none' && overflowY === 'hidden');
}

/** Shows in full what the screen scrolls. */
function liftScrollLimits(element: HTMLElement): (() => void)[] {
  const inside = [...element.querySelectorAll<HTMLElement>('*')].filter(hidesContent);
  return [...selfAndAncestors(element), ...inside].map((one) =>
    changeStyle(one, { overflow: 'visible', overflowY: 'visible', maxHeight: 'none' }),
  );
}

/** Shows all of an element that becomes a document, until the answers are called. */
export function openForPages(element: HTMLElement): (() => void)[] {
  const undo = liftScrollLimits(element);
  // The style sheet has rules for what only a screen needs.
  element.dataset.captured = '';
  undo.push(() => delete element.dataset.captured);
  return undo;
}

/** Makes a block as wide as the content of a page, and at least as high. */
export const layOutAsPage = (block: HTMLElement, { width, height }: Size) =>
  changeStyle(block, {
    width: `${width}px`,
    maxWidth: `${width}px`,
    minHeight: `${height}px`,
    height: 'auto',
    maxHeight: 'none',
    overflow: 'visible',
    margin: '0',
    // The paper has its own.
    padding: '0',
    boxSizing: 'border-box',
    backgroundColor: BACKGROUND,
  });

export const heightOf = (block: HTMLElement) =>
  Math.ceil(Math.max(block.scrollHeight, block.getBoundingClientRect().height, 1));

/** The innermost of the visible pages. */
export const pageBlocks = (element: HTMLElement, selector: string) =>
  [...element.querySelectorAll<HTMLElement>(selector)].filter(
    (block) =>
      !block.querySelector(selector) && (block.offsetParent !== null || block.getClientRects().length > 0),
  );

const capture = (element: HTMLElement, { width, height }: Size, filter?: (node: Node) => boolean) =>
  domToCanvas(element, {
    width,
    height,
    scale: PAGE_SCALE,
    backgroundColor: BACKGROUND,
    filter,
    // All fonts are installed ones.
    font: false,
    includeStyleProperties: CAPTURED_STYLES,
    style: {
      margin: '0',
      maxWidth: 'none',
      width: `${width}px`,
      height: `${height}px`,
      transform: 'none',
      background: BACKGROUND,
    },
  });

/** A capture in the middle of a page of its own, as large as its margins let it be. */
function centredOnPage(image: HTMLCanvasElement, landscape: boolean): string {
  const page = pageSizePx(landscape);
  const box = contentBoxPx(landscape);
  const canvas = document.createElement('canvas');
  canvas.width = page.width * PAGE_SCALE;
  canvas.height = page.height * PAGE_SCALE;
  const context = canvas.getContext('2d');
  if (!context) return image.toDataURL('image/png');
  const room = { width: box.width * PAGE_SCALE, height: box.height * PAGE_SCALE };
  const scale = Math.min(room.width / Math.max(1, image.width), room.height / Math.max(1, image.height));
  const [width, height] = [Math.round(image.width * scale), Math.round(image.height * scale)];
  context.fillStyle = BACKGROUND;
  context.fillRect(0, 0, canvas.width, canvas.height);
  const x = Math.round(box.x * PAGE_SCALE + (room.width - width) / 2);
  const y = Math.round(box.y * PAGE_SCALE + (room.height - height) / 2);
  context.drawImage(image, x, y, width, height);
  // Reports can have hundreds of pages, and a PNG takes five times the room.
  return canvas.toDataURL('image/jpeg', 0.92);
}

async function captureBlock(block: HTMLElement, width: number, landscape: boolean): Promise<string> {
  await wait(BLOCK_LAYOUT_MS);
  return centredOnPage(await capture(block, { width, height: heightOf(block) }, isWanted), landscape);
}

/** Buttons and the like stay out of documents. */
const isWanted = (node: Node) =>
  !((node instanceof HTMLElement || node instanceof SVGElement) && node.dataset.pdfSkip === '1');

async function captureInStrips(element: HTMLElement, page: Size): Promise<PageImage[]> {
  const width = Math.max(
    page.width,
    Math.ceil(element.scrollWidth),
    Math.ceil(element.getBoundingClientRect().width),
  );
  const height = Math.max(1, Math.ceil(element.scrollHeight));
  const image = await decodePageImage(
    (await capture(element, { width, height }, isWanted)).toDataURL('image/png'),
  );
  return slicePageImage(image, Math.max(1, Math.round((image.naturalWidth * page.height) / page.width)));
}

/**
 * A part of the live screen as a PDF. The screen changes while it is captured, and is put back whatever happens; a
 * failure goes to the caller.
 */
export async function captureElementAsPdf(
  element: HTMLElement,
  {
    title = '',
    landscape = true,
    onProgress,
    pageSelector = '.ind2-pdf-page',
    preparePage,
  }: ElementPdfOptions = {},
): Promise<Blob> {
  const content = contentBoxPx(landscape);
  const undo = openForPages(element);
  try {
    onProgress?.('Capturing dashboard…', 12);
    await wait(LAYOUT_MS);
    const blocks = pageBlocks(element, pageSelector);
    let images: PageImage[] = [];
    for (const [index, block] of blocks.entries()) {
      if (!element.isConnected) throw new Error('the captured part of the screen is gone');
      onProgress?.(`Rendering page ${index + 1}/${blocks.length}…`, 18 + (index / blocks.length) * 60);
      undo.push(layOutAsPage(block, content));
      await preparePage?.(block, index, blocks.length);
      images.push({ src: await captureBlock(block, content.width, landscape) });
    }
    if (blocks.length === 0) {
      onProgress?.('Rendering pages…', 35);
      images = await captureInStrips(element, pageSizePx(landscape));
    }
    onProgress?.('Writing PDF…', 80);
    return await writePdfFromImages(images, { landscape, title, background: BACKGROUND, onProgress });
  } finally {
    for (const restore of undo.reverse()) restore();
  }
}

/** Saves it, and answers true once that has ended, however it ended. */
export async function exportElementAsPdf(
  element: HTMLElement,
  fileName: string,
  options: ElementPdfOptions = {},
): Promise<true> {
  const pdf = await captureElementAsPdf(element, options);
  options.onProgress?.('Saving PDF…', 98);
  await savePdf(pdf, pdfFileName(fileName));
  options.onProgress?.('Done', 100);
  return true;
}

import { finishPdf } from './printedPages';
import { type SaveResult, saveFileToDevice } from './saveToDevice';

/** An A4 page in CSS pixels. */
const LONG_SIDE_PX = 1123;
const SHORT_SIDE_PX = 794;
const POINTS_PER_MM = 72 / 25.4;
const MARGIN = 8 * POINTS_PER_MM;
/** Shapes that differ less than this fill the page, without a margin. */
const SAME_RATIO = 0.08;
/** Something a little too high is made smaller rather than cut. */
const MOST_SHRUNK = 1.45;

/** Pixels of a captured image for each CSS pixel. */
export const PAGE_SCALE = 2;

export const pageSizePx = (landscape: boolean) =>
  landscape ? { width: LONG_SIDE_PX, height: SHORT_SIDE_PX } : { width: SHORT_SIDE_PX, height: LONG_SIDE_PX };

export type PdfProgress = (text: string, percent: number) => void;

export interface PageImage {
  /** PNG data URL. */
  src: string;
  /** Rows of the image at which it may be cut: between the lines of its tables. */
  cuts?: readonly number[];
}

export const pdfFileName = (fileName: string): string => `${fileName.replace(/\.(html?|pdf)$/i, '')}.pdf`;

export const savePdf = (pdf: Blob, fileName: string): Promise<SaveResult> =>
  saveFileToDevice(pdf, fileName, { mimeType: 'application/pdf', extensions: ['.pdf'] });

export async function decodePageImage(src: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = src;
  try {
    await image.decode();
  } catch {
    throw new Error('page image failed to decode');
  }
  return image;
}

/** The places at which an image is cut into strips of at most this height, between table rows where it can be. */
export function stripEdges(height: number, stripHeight: number, cuts: readonly number[] = []): number[] {
  const edges = [0];
  let top = 0;
  while (height - top > stripHeight) {
    const lowest = top + stripHeight;
    top = cuts.findLast((cut) => cut > top && cut <= lowest) ?? lowest;
    edges.push(top);
  }
  return [...edges, height];
}

interface Strip {
  src: string;
  height: number;
}

/** Cuts a high image into strips of its whole width. */
export function slicePageImage(
  image: HTMLImageElement,
  stripHeight: number,
  cuts?: readonly number[],
): Strip[] {
  const whole = [{ src: image.src, height: image.naturalHeight }];
  if (image.naturalHeight <= stripHeight) return whole;
  const edges = stripEdges(image.naturalHeight, stripHeight, cuts);
  const strips: Strip[] = [];
  for (const [index, bottom] of edges.slice(1).entries()) {
    const top = edges[index]!;
    const canvas = document.createElement('canvas');
    canvas.width = image.naturalWidth;
    canvas.height = bottom - top;
    const context = canvas.getContext('2d');
    if (!context) return whole;
    context.drawImage(image, 0, -top);
    strips.push({ src: canvas.toDataURL('image/png'), height: canvas.height });
  }
  return strips;
}

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Where an image stands on its page, in points; null when it has to be cut into several. */
export function placeOnPage(
  image: Pick<Box, 'width' | 'height'>,
  page: Pick<Box, 'width' | 'height'>,
): Box | null {
  const content = { width: page.width - 2 * MARGIN, height: page.height - 2 * MARGIN };
  const ratio = image.width / Math.max(1, image.height);
  const looksLike = ({ width, height }: Pick<Box, 'width' | 'height'>) =>
    Math.abs(ratio - width / height) < SAME_RATIO;
  if (looksLike(content) || looksLike(page)) return { x: 0, y: 0, ...page };
  const tooHigh = (image.height * content.width) / image.width / content.height;
  if (tooHigh <= 1 || tooHigh > MOST_SHRUNK) return null;
  const width = content.height * ratio;
  return { x: (page.width - width) / 2, y: MARGIN, width, height: content.height };
}

/** Any colour of CSS as red, green and blue; what shines through is white. */
function solidColor(color: string): [red: number, green: number, blue: number] {
  const canvas = document.createElement('canvas');
  canvas.width = 1;
  canvas.height = 1;
  const context = canvas.getContext('2d');
  if (!context) return [255, 255, 255];
  for (const fill of ['#ffffff', color]) {
    context.fillStyle = fill;
    context.fillRect(0, 0, 1, 1);
  }
  const [red = 255, green = 255, blue = 255] = context.getImageData(0, 0, 1, 1).data;
  return [red, green, blue];
}

interface PdfOfImages {
  landscape: boolean;
  title: string;
  background?: string;
  onProgress?: PdfProgress;
}

/** An A4 file with each image on a page of its own, or on several when it is much higher than a page. */
export async function writePdfFromImages(
  images: readonly PageImage[],
  { landscape, title, background = '#ffffff', onProgress }: PdfOfImages,
): Promise<Blob> {
  const { jsPDF } = await import('jspdf');
  const pdf = new jsPDF({ unit: 'pt', format: 'a4', orientation: landscape ? 'landscape' : 'portrait' });
  const page = { width: pdf.internal.pageSize.getWidth(), height: pdf.internal.pageSize.getHeight() };
  const content = { width: page.width - 2 * MARGIN, height: page.height - 2 * MARGIN };
  const fill = solidColor(background);
  let isFirst = true;
  const addPage = (src: string, { x, y, width, height }: Box) => {
    if (!isFirst) pdf.addPage();
    isFirst = false;
    pdf.setFillColor(...fill).rect(0, 0, page.width, page.height, 'F');
    pdf.addImage(
      src,
      src.startsWith('data:image/jpeg') ? 'JPEG' : 'PNG',
      x,
      y,
      width,
      height,
      undefined,
      'FAST',
    );
  };

  for (const [index, { src, cuts }] of images.entries()) {
    onProgress?.(`Writing page ${index + 1}/${images.length}…`, 82 + (index / images.length) * 15);
    const image = await decodePageImage(src);
    const size = { width: image.naturalWidth, height: image.naturalHeight };
    const place = placeOnPage(size, page);
    if (place) {
      addPage(src, place);
      continue;
    }
    const scale = content.width / size.width;
    for (const strip of slicePageImage(image, Math.floor(content.height / scale), cuts)) {
      const height = Math.min(content.height, strip.height * scale);
      addPage(strip.src, { x: MARGIN, y: MARGIN, width: content.width, height });
    }
  }
  const isDark = Math.max(...fill) < 128;
  finishPdf(pdf, title, isDark);
  return pdf.output('blob');
}

import { desktopBridge } from '../page/desktop';
import { type PdfProgress, pdfFileName, savePdf, writePdfFromImages } from './pdfPages';
import type { SaveResult } from './saveToDevice';
import { printThroughShell, stripScripts } from './shellPrinter';

export { captureElementAsPdf, exportElementAsPdf } from './screenCapture';
export { printElementAsPdf } from './screenPrint';

export interface PdfExportOptions {
  /** Only false gives portrait pages. */
  landscape?: boolean;
  onProgress?: PdfProgress;
}

async function renderInPage(html: string, landscape: boolean, onProgress?: PdfProgress): Promise<Blob> {
  const { renderReportPages } = await import('./reportFrame');
  const { images, ...look } = await renderReportPages(html, landscape, onProgress);
  return writePdfFromImages(images, { landscape, onProgress, ...look });
}

/**
 * Saves a document as a PDF, and tells how that ended. Each element of class "sheet" begins a page; without one the
 * whole body is printed.
 */
export async function saveHtmlAsPdf(
  html: string,
  fileName: string,
  { landscape = true, onProgress }: PdfExportOptions = {},
): Promise<SaveResult | 'printed'> {
  const name = pdfFileName(fileName);
  const still = stripScripts(html);
  if (desktopBridge()?.pdf?.fromHtml) onProgress?.('Rendering PDF…', 20);
  const printed = await printThroughShell(still, landscape);
  try {
    if (printed) onProgress?.('Saving PDF…', 92);
    const pdf = printed ?? (await renderInPage(still, landscape, onProgress));
    if (!printed) onProgress?.('Saving PDF…', 98);
    const result = await savePdf(pdf, name);
    onProgress?.('Done', 100);
    return result;
  } catch (error) {
    console.error('PDF export failed, opening print dialog', error);
    const { printOrSaveHtml } = await import('./printHtml');
    return printOrSaveHtml(html, name.replace(/\.pdf$/, '.html'));
  }
}

/** True once saving has ended, however it ended. */
export async function exportHtmlAsPdf(
  html: string,
  fileName: string,
  options?: PdfExportOptions,
): Promise<true> {
  await saveHtmlAsPdf(html, fileName, options);
  return true;
}

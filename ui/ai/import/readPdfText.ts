import type { PdfPiece } from './pdfLines';
import { pdfLines } from './pdfLines';

/** The text of a PDF file, line by line. The reader and its worker are loaded with the first file. */
export async function readPdfText(file: File): Promise<string> {
  const { getDocument, GlobalWorkerOptions } = await import('pdfjs-dist');
  GlobalWorkerOptions.workerSrc = (await import('pdfjs-dist/build/pdf.worker.min.mjs?url')).default;
  const task = getDocument({ data: new Uint8Array(await file.arrayBuffer()) });
  try {
    const document = await task.promise;
    const lines: string[] = [];
    for (let number = 1; number <= document.numPages; number += 1) {
      const page = await document.getPage(number);
      const { items } = await page.getTextContent();
      lines.push(...pdfLines(items.filter((item): item is typeof item & PdfPiece => 'str' in item)));
      page.cleanup();
    }
    return lines.join('\n');
  } finally {
    await task.destroy();
  }
}

import type { PDFDocumentLoadingTask, PDFPageProxy } from 'pdfjs-dist';
import { type PdfPiece, pdfLines } from './pdfLines';
import type { PdfTooLarge } from './pdfWorkerLimits';

const LONGEST_READ_MS = 30_000;
/** A page that is full of small letters has some thousand. */
const MOST_PIECES_OF_PAGE = 100_000;

const TOO_LARGE: PdfTooLarge = 'PDF too large';
const tooLarge = () => new RangeError(TOO_LARGE);

/** The text of a PDF file, line by line. The reader is loaded with the first file, and its worker ends with each. */
export async function readPdfText(file: File): Promise<string> {
  const { getDocument, GlobalWorkerOptions } = await import('pdfjs-dist');
  const data = new Uint8Array(await file.arrayBuffer());
  const port = new Worker(new URL('./pdfWorker.ts', import.meta.url), { type: 'module' });
  let limit: ReturnType<typeof setTimeout> | undefined;
  const stopped = new Promise<never>((_, reject) => {
    limit = setTimeout(() => reject(tooLarge()), LONGEST_READ_MS);
    port.addEventListener('message', ({ data: message }) => message === TOO_LARGE && reject(tooLarge()));
    port.addEventListener('error', ({ message }) => reject(new Error(message)));
  });
  try {
    GlobalWorkerOptions.workerPort = port;
    return await Promise.race([textOf(getDocument({ data })), stopped]);
  } finally {
    clearTimeout(limit);
    port.terminate();
  }
}

async function textOf(task: PDFDocumentLoadingTask): Promise<string> {
  const document = await task.promise;
  const lines: string[] = [];
  for (let number = 1; number <= document.numPages; number += 1) {
    const page = await document.getPage(number);
    lines.push(...pdfLines(await piecesOf(page)));
    page.cleanup();
  }
  return lines.join('\n');
}

/** Bit by bit: the worker waits, and a page without end is left. */
async function piecesOf(page: PDFPageProxy): Promise<PdfPiece[]> {
  const reader = page.streamTextContent().getReader();
  const pieces: PdfPiece[] = [];
  for (;;) {
    const { value, done } = await reader.read();
    if (done) return pieces;
    for (const item of value.items) if ('str' in item) pieces.push(item);
    if (pieces.length > MOST_PIECES_OF_PAGE) throw tooLarge();
  }
}

import type { jsPDF } from 'jspdf';
import { assetUrl } from '../../core/page/assetUrl';

/** Font files as base64. */
interface ArabicPdfFonts {
  regular: string;
  bold: string;
}

export const AMIRI = 'Amiri';
export const HELVETICA = 'helvetica';

/** More arguments than this are too many for one call. */
const SLICE_BYTES = 32_768;
/** Their files begin with 0, 1, 0, 0. */
const TRUETYPE_MARK = 1;

const ARABIC = /[\u0600-\u06ff\u0750-\u077f\ufb50-\ufdff\ufe70-\ufeff]/;
/** The built-in fonts have the letters of Windows-1252, and these are the ones outside Latin-1. */
const BEYOND_HELVETICA = /[^\u0020-\u007e\u00a0-\u00ff€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]/;

export const hasArabicText = (value: unknown): boolean => typeof value === 'string' && ARABIC.test(value);

/** Whether the built-in fonts would leave letters out. */
export const needsAmiri = (text: string): boolean => BEYOND_HELVETICA.test(text);

async function readFont(name: string): Promise<string> {
  const answer = await fetch(assetUrl(`fonts/${name}`));
  if (!answer.ok) throw new Error(`font ${answer.status}`);
  const bytes = new Uint8Array(await answer.arrayBuffer());
  // Some servers answer with their first page for a file that is missing.
  if (bytes[1] !== TRUETYPE_MARK) throw new Error('no font file');
  let text = '';
  for (let at = 0; at < bytes.length; at += SLICE_BYTES) {
    text += String.fromCharCode(...bytes.subarray(at, at + SLICE_BYTES));
  }
  return btoa(text);
}

let fonts: Promise<ArabicPdfFonts | null> | null = null;

/** Read once for all documents; null when they can't be had, and the next call tries again. */
export function loadArabicPdfFonts(): Promise<ArabicPdfFonts | null> {
  fonts ??= Promise.all([readFont('Amiri-Regular.ttf'), readFont('Amiri-Bold.ttf')])
    .then(([regular, bold]) => ({ regular, bold }))
    .catch((error) => {
      console.warn('Arabic PDF fonts unavailable', error);
      fonts = null;
      return null;
    });
  return fonts;
}

/** Gives the document letters of all kinds; false when it has to do with the built-in fonts. */
export async function applyArabicPdfFont(pdf: jsPDF): Promise<boolean> {
  const files = await loadArabicPdfFonts();
  if (!files) {
    pdf.setFont(HELVETICA, 'normal');
    return false;
  }
  const styles = [
    ['Amiri-Regular.ttf', files.regular, 'normal'],
    ['Amiri-Bold.ttf', files.bold, 'bold'],
  ] as const;
  for (const [name, data, style] of styles) {
    pdf.addFileToVFS(name, data);
    pdf.addFont(name, AMIRI, style);
  }
  pdf.setFont(AMIRI, 'normal');
  return true;
}

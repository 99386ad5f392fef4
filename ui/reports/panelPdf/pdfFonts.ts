import type { jsPDF } from 'jspdf';
import { assetUrl } from '../../core/page/assetUrl';

export const AMIRI = 'Amiri';
export const NOTO = 'NotoSans';
export const HELVETICA = 'helvetica';

/** More arguments than this are too many for one call. */
const SLICE_BYTES = 32_768;
/** Their files begin with 0, 1, 0, 0. */
const TRUETYPE_MARK = 1;

const ARABIC = /[\u0600-\u06ff\u0750-\u077f\ufb50-\ufdff\ufe70-\ufeff]/;
/** The built-in fonts have the letters of Windows-1252, and these are the ones outside Latin-1. */
const BEYOND_HELVETICA = /[^\u0020-\u007e\u00a0-\u00ff€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]/;

const GREEK_OR_CYRILLIC = /[\u0370-\u03ff\u0400-\u052f\u1f00-\u1fff]/;
/** Parts of a line that are all Greek or Cyrillic, or not at all. */
export const OF_ONE_FONT = new RegExp(
  `${GREEK_OR_CYRILLIC.source}+|${GREEK_OR_CYRILLIC.source.replace('[', '[^')}+`,
  'g',
);

export const hasArabicText = (value: unknown): boolean => typeof value === 'string' && ARABIC.test(value);

/** Whether the built-in fonts have a letter. */
export const isBuiltInLetter = (letter: string): boolean => !BEYOND_HELVETICA.test(letter);

/** Amiri has neither Greek nor Cyrillic letters. */
export const needsNoto = (text: string): boolean => GREEK_OR_CYRILLIC.test(text);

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

/** Regular and bold, as base64. */
type FontFiles = readonly [regular: string, bold: string];

/** Read once for all documents. */
const fonts = new Map<string, Promise<FontFiles | null>>();

/** Null when they can't be had, and the next call tries again. */
function loadFont(font: string): Promise<FontFiles | null> {
  const known = fonts.get(font);
  if (known) return known;
  const files = Promise.all([readFont(`${font}-Regular.ttf`), readFont(`${font}-Bold.ttf`)]).catch(
    (error) => {
      console.warn('PDF fonts unavailable', font, error);
      fonts.delete(font);
      return null;
    },
  );
  fonts.set(font, files);
  return files;
}

/** Gives the document the letters of a font; false when it has to do without. */
export async function addPdfFont(pdf: jsPDF, font: typeof AMIRI | typeof NOTO): Promise<boolean> {
  const files = await loadFont(font);
  if (!files) return false;
  for (const [index, style] of (['normal', 'bold'] as const).entries()) {
    const name = `${font}-${style}.ttf`;
    pdf.addFileToVFS(name, files[index]!);
    pdf.addFont(name, font, style);
  }
  return true;
}

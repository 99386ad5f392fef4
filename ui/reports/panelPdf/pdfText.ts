import { jsPDF } from 'jspdf';
import { hasArabicText } from './pdfFonts';

const MARKS = { ltr: '\u200e', rtl: '\u200f' };
const FIRST_LETTER = /\p{L}/u;
/** Signs that stand between words ("·", "—") belong to neither side. */
const HAS_ORDER = /[\p{L}\p{N}»]/u;

/** Tabs and other control characters would end up as letters of another text; no font here has arrows. */
export const onOneLine = (text: string) =>
  text
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it looks for
    .replace(/[\u0000-\u001f\u007f-\u009f]+/g, ' ')
    .replaceAll('→', '»')
    .trim();

/** Vowel signs keep the writer from joining the letters on their sides; on an alef, which joins nothing, they may stay. */
export const withoutVowelSigns = (text: string) => text.replace(/(?<!\u0627)[\u064b-\u065f\u0670]+/g, '');

interface BidiEngine {
  doBidiReorder: (text: string) => string;
}

/** The writer's own engine, which its types leave out. */
const { __bidiEngine__: Engine } = jsPDF as unknown as {
  __bidiEngine__: new (options: Record<string, boolean>) => BidiEngine;
};
const engineFor = (isInputRtl: boolean) =>
  new Engine({
    isInputVisual: false,
    isOutputVisual: true,
    isInputRtl,
    isOutputRtl: false,
    isSymmetricSwapping: true,
  });
const engines = { ltr: engineFor(false), rtl: engineFor(true) };

/** Keeps the writer from ordering what has its order. */
export const AS_IT_STANDS = {
  isInputVisual: true,
  isOutputVisual: true,
  isInputRtl: false,
  isOutputRtl: false,
};

/**
 * Among Arabic words the engine turns dates ("21-11-2026"), scores, rates and brackets round. Marks beside them prevent
 * it: a number goes with the words before it, or with a Latin name behind it ("9 Omar").
 */
function marked(line: string, isRtl: boolean): string {
  let side: keyof typeof MARKS = isRtl ? 'rtl' : 'ltr';
  const isLatin = (word = '') => FIRST_LETTER.test(word) && !hasArabicText(word);
  return line
    .split(' ')
    .map((word, at, words) => {
      if (hasArabicText(word)) side = 'rtl';
      else if (isLatin(word) || (/\p{N}/u.test(word) && isLatin(words[at + 1]))) side = 'ltr';
      return HAS_ORDER.test(word) && !hasArabicText(word) ? MARKS[side] + word + MARKS[side] : word;
    })
    .join(' ');
}

/** A line with its letters in the order of the page, from left to right. */
export const inPageOrder = (line: string, isRtl: boolean): string =>
  hasArabicText(line)
    ? engines[isRtl ? 'rtl' : 'ltr'].doBidiReorder(marked(line, isRtl)).replace(/[\u200e\u200f]/g, '')
    : line;

/** A text in the letters that a font has: others lose their accents, and those of other scripts become "?". */
export const inLettersOf = (text: string, hasLetter: (letter: string) => boolean) =>
  Array.from(text, (letter) => {
    if (hasLetter(letter)) return letter;
    const [plain = ''] = letter.normalize('NFD');
    return hasLetter(plain) ? plain : FIRST_LETTER.test(letter) ? '?' : '';
  }).join('');

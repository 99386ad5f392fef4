import { jsPDF } from 'jspdf';
import { autoTable, type Styles } from 'jspdf-autotable';
import type { Language } from '../../core/data/records';
import { decodePageImage } from '../../core/files/pdfPages';
import { runsRightToLeft } from '../../core/texts/direction';
import { textFor } from '../../core/texts/lang';
import { newCanvas } from '../../model/images/canvas';
import {
  AMIRI,
  addPdfFont,
  HELVETICA,
  hasArabicText,
  isBuiltInLetter,
  NOTO,
  needsNoto,
  OF_ONE_FONT,
} from './pdfFonts';
import { AS_IT_STANDS, inLettersOf, inPageOrder, onOneLine, withoutVowelSigns } from './pdfText';

export type Rgb = [red: number, green: number, blue: number];

export const INK: Rgb = [15, 23, 42];
export const GREY: Rgb = [71, 85, 105];
export const PALE: Rgb = [148, 163, 184];
export const WHITE: Rgb = [255, 255, 255];

/** In points. */
export const MARGIN = 40;
export const TABLE_TOP = 70;
const TITLE_Y = 50;
/** Between a table and the title below it. */
const TITLE_GAP = 36;
const TABLE_GAP = 16;
const FOOT = 50;
const JPEG_QUALITY = 0.9;

interface TextLook {
  size: number;
  color?: Rgb;
  bold?: boolean;
  /** At the start of a line without one: left in English, right in Arabic. */
  align?: 'left' | 'center' | 'right';
  /** Wraps what is wider. */
  width?: number;
}

export type PaperCell = string | number;

export interface PaperTable {
  y: number;
  head: readonly string[];
  /** In the order of the head; the paper turns them round in Arabic. */
  rows: readonly (readonly PaperCell[])[];
  theme: 'grid' | 'striped';
  headFill: Rgb;
  headColor?: Rgb;
  headSize?: number;
  size: number;
  padding: number;
}

/** About, with its head: a cell may have several lines. */
const tableHeight = ({ rows, size, padding }: Omit<PaperTable, 'y'>) =>
  (rows.length + 1) * (size * 1.15 + 2 * padding);

/** The letters of a font file: the writer leaves out all others. */
function lettersOf(pdf: jsPDF, font: string): (letter: string) => boolean {
  const { metadata } = pdf.setFont(font, 'normal').getFont();
  const codes: Record<number, number> = metadata.cmap.unicode.codeMap;
  return (letter) => letter.length === 1 && letter.charCodeAt(0) in codes;
}

/** A fifth of the size that PNG pictures have in a report. */
async function asJpeg(src: string): Promise<string> {
  const picture = await decodePageImage(src);
  const { canvas, context } = newCanvas(picture.naturalWidth, picture.naturalHeight);
  context?.drawImage(picture, 0, 0);
  return canvas.toDataURL('image/jpeg', JPEG_QUALITY);
}

/** Texts are joined before they are ordered. Joining them again would make one letter of two that only now stand together. */
function stopJoiningLetters({ internal: { events } }: jsPDF) {
  for (const token of Object.keys(events.getTopics().preProcessText ?? {})) events.unsubscribe(token);
}

/** An A4 document that writes in both directions, `withNoto` in Greek and Cyrillic too. Sizes and places are in points. */
export async function createPaper(lang: Language, { withNoto = false } = {}) {
  const pdf = new jsPDF({ orientation: 'portrait', unit: 'pt', format: 'a4', compress: true });
  stopJoiningLetters(pdf);
  const hasAmiri = await addPdfFont(pdf, AMIRI);
  const hasNoto = withNoto && (await addPdfFont(pdf, NOTO));
  const isAr = lang === 'ar';
  // Without them it would be a page of question marks.
  if (isAr && !hasAmiri) throw new Error('The fonts for Arabic could not be loaded');
  if (isAr) pdf.setLanguage('ar');
  const width = pdf.internal.pageSize.getWidth();
  const height = pdf.internal.pageSize.getHeight();
  const start = isAr ? width - MARGIN : MARGIN;
  const startSide = isAr ? 'right' : 'left';
  const fonts = [
    ...(isAr ? [] : [{ font: HELVETICA, hasLetter: isBuiltInLetter }]),
    ...(hasAmiri ? [{ font: AMIRI, hasLetter: lettersOf(pdf, AMIRI) }] : []),
    ...(hasNoto ? [{ font: NOTO, hasLetter: lettersOf(pdf, NOTO) }] : []),
  ];

  /** The first font that has all letters, or most of them. */
  function fontFor(line: string) {
    let best = { ...fonts[0]!, missing: Number.POSITIVE_INFINITY };
    for (const one of fonts) {
      const missing = Array.from(line).filter((letter) => !one.hasLetter(letter)).length;
      if (missing < best.missing) best = { ...one, missing };
      if (missing === 0) break;
    }
    return best;
  }

  const isInNoto = (letter: string) => hasNoto && needsNoto(letter);

  /**
   * A text in letters that can be printed, and their font. Joined already, since joined letters are narrower. `isMixed`
   * keeps the letters that only Noto has, for `drawLine`.
   */
  function written(value: string, isMixed = false) {
    const line = onOneLine(value);
    const { font, hasLetter } = fontFor(line);
    const shown = inLettersOf(line, (letter) => hasLetter(letter) || (isMixed && isInNoto(letter)));
    return {
      line: hasArabicText(shown) ? pdf.processArabic(withoutVowelSigns(shown)) : shown,
      font,
      isRtl: runsRightToLeft(shown),
    };
  }

  /** A line in the order of the page: a Greek name among Arabic words has a font of its own. */
  function drawLine(line: string, x: number, y: number, font: string, { bold, align = startSide }: TextLook) {
    const runs = line.match(OF_ONE_FONT) ?? [];
    const setFont = (run: string) => pdf.setFont(isInNoto(run) ? NOTO : font, bold ? 'bold' : 'normal');
    const widths = runs.map((run) => setFont(run).getTextWidth(run));
    const length = widths.reduce((sum, width) => sum + width, 0);
    let at = x - { left: 0, center: length / 2, right: length }[align];
    for (const [index, run] of runs.entries()) {
      setFont(run).text(run, at, y, AS_IT_STANDS);
      at += widths[index]!;
    }
  }

  function text(value: string, x: number, y: number, look: TextLook) {
    const { line, font, isRtl } = written(value, true);
    pdf.setFont(font, look.bold ? 'bold' : 'normal').setFontSize(look.size);
    pdf.setTextColor(...(look.color ?? INK));
    const lines: string[] = look.width ? pdf.splitTextToSize(line, look.width) : [line];
    const ordered = lines.map((one) => inPageOrder(one, isRtl));
    if (font !== NOTO && isInNoto(line)) {
      for (const [index, one] of ordered.entries()) {
        drawLine(one, x, y + index * look.size * pdf.getLineHeightFactor(), font, look);
      }
      return;
    }
    pdf.text(ordered, x, y, { align: look.align ?? startSide, ...AS_IT_STANDS });
  }

  /** The largest size, up to the wanted one, at which a text fits. */
  function fittingSize(value: string, size: number, space: number): number {
    const { line, font } = written(value);
    pdf.setFont(font, 'bold').setFontSize(size);
    return Math.min(size, (size * space) / Math.max(1, pdf.getTextWidth(line)));
  }

  const title = (value: string, y = TITLE_Y, size = 16) => text(value, start, y, { size, bold: true });

  /** Of the last table, as long as there is nothing below it. */
  let end = Number.POSITIVE_INFINITY;

  function newPage(heading: string, size?: number) {
    pdf.addPage();
    end = Number.POSITIVE_INFINITY;
    title(heading, TITLE_Y, size);
  }

  /** Draws a table, on further pages if it is long, and tells where it ends. */
  function table({ y, head, rows, theme, headFill, headColor = WHITE, headSize, size, padding }: PaperTable) {
    const inOrder = (row: readonly PaperCell[]) => (isAr ? row.toReversed() : [...row]);
    const styles: Partial<Styles> = { halign: startSide, font: isAr ? AMIRI : HELVETICA };
    let logical: string[] = [];
    autoTable(pdf, {
      startY: y,
      theme,
      head: [inOrder(head)],
      body: rows.map(inOrder),
      margin: { left: MARGIN, right: MARGIN },
      styles: { ...styles, fontSize: size, cellPadding: padding },
      headStyles: {
        fillColor: headFill,
        textColor: headColor,
        fontStyle: 'bold',
        fontSize: headSize ?? size,
      },
      didParseCell({ cell }) {
        const { line, font } = written(String(cell.raw ?? ''));
        cell.text = [line];
        cell.styles.font = font;
        cell.styles.textOptions = AS_IT_STANDS;
      },
      // Only now its lines are known. A head is drawn again on each page.
      willDrawCell({ cell }) {
        logical = cell.text;
        cell.text = logical.map((line) => inPageOrder(line, runsRightToLeft(String(cell.raw ?? ''))));
      },
      didDrawCell({ cell }) {
        cell.text = logical;
      },
    });
    end = (pdf as unknown as { lastAutoTable: { finalY: number } }).lastAutoTable.finalY;
    return end;
  }

  return {
    pdf,
    lang,
    width,
    height,
    start,
    pick: (en: string, ar: string) => textFor(lang, en, ar),
    text,
    fittingSize,
    title,
    table,
    newPage,
    /** Tables under a heading, below what is there when all of them have room, else from a new page on. */
    part(heading: string, tables: readonly Omit<PaperTable, 'y'>[]) {
      const top = end + TITLE_GAP + TABLE_TOP - TITLE_Y;
      const needed = tables.reduce((sum, one) => sum + tableHeight(one) + TABLE_GAP, 0);
      const hasRoom = top + needed < height - FOOT;
      if (hasRoom) title(heading, end + TITLE_GAP);
      else newPage(heading);
      let y = hasRoom ? top : TABLE_TOP;
      for (const one of tables) y = table({ y, ...one }) + TABLE_GAP;
    },
    /** Leaves out a picture that could not be drawn. */
    async image(src: string, x: number, y: number, imageWidth: number, imageHeight: number) {
      if (src) pdf.addImage(await asJpeg(src), 'JPEG', x, y, imageWidth, imageHeight);
    },
  };
}

export type Paper = Awaited<ReturnType<typeof createPaper>>;

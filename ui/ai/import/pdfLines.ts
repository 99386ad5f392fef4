/** A piece of text on a page. */
export interface PdfPiece {
  str: string;
  dir: string;
  width: number;
  height: number;
  /** Its last two numbers are the place, from the lower left corner. */
  transform: number[];
}

interface Placed {
  text: string;
  isRtl: boolean;
  start: number;
  end: number;
  base: number;
  size: number;
}

function placed({ str, dir, width, height, transform }: PdfPiece): Placed {
  const [, , , scale = 0, start = 0, base = 0] = transform;
  return {
    text: str,
    isRtl: dir === 'rtl',
    start,
    end: start + width,
    base,
    size: height || Math.abs(scale) || 1,
  };
}

/** Pieces of the same height are one line. */
function linesOf(pieces: readonly Placed[]): Placed[][] {
  const lines: Placed[][] = [];
  for (const piece of pieces.toSorted((a, b) => b.base - a.base)) {
    const line = lines.at(-1);
    if (line && line[0]!.base - piece.base < piece.size / 2) line.push(piece);
    else lines.push([piece]);
  }
  return lines;
}

const letterWidth = ({ text, start, end }: Placed) => (end - start) / text.length;

/** In a typewriter's font, whose letters are all of one width, so is the blank between two words. */
function isTypedBlank(before: Placed, after: Placed): boolean {
  const widths = [letterWidth(before), letterWidth(after), after.start - before.end];
  return Math.max(...widths) - Math.min(...widths) < after.size / 50;
}

/** Elsewhere half a letter's height is more than a blank: it parts two columns. */
const areColumns = (before: Placed, after: Placed) =>
  after.start - before.end > after.size / 2 && !isTypedBlank(before, after);

function columnsOf(line: readonly Placed[]): Placed[][] {
  const columns: Placed[][] = [];
  for (const piece of line.toSorted((a, b) => a.start - b.start)) {
    const column = columns.at(-1);
    if (column && !areColumns(column.at(-1)!, piece)) column.push(piece);
    else columns.push([piece]);
  }
  return columns;
}

/** Word by word in the order in which the column is read. */
function textOf(column: readonly Placed[]): string {
  const isRtl = column.some((piece) => piece.isRtl);
  const pieces = isRtl ? column.toReversed() : column;
  let text = '';
  pieces.forEach((piece, index) => {
    const before = pieces[index - 1];
    const gap = before ? Math.max(piece.start - before.end, before.start - piece.end) : 0;
    text += (gap > piece.size / 6 ? ' ' : '') + piece.text;
  });
  // Arabic comes as the shapes of its letters.
  return text.normalize('NFKC').replace(/\s+/g, ' ').trim();
}

/** The lines of a page in reading order, with tabs between the columns. */
export function pdfLines(pieces: readonly PdfPiece[]): string[] {
  const printed = pieces.filter(({ str }) => str?.trim()).map(placed);
  return linesOf(printed).map((line) => {
    const columns = columnsOf(line);
    const texts = columns.map(textOf);
    // An Arabic table begins on the right.
    const isRtl = line.some((piece) => piece.isRtl) && !/^\d{1,2}$/.test(texts[0]!);
    return (isRtl ? texts.reverse() : texts).join('\t');
  });
}

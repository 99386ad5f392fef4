import { readTable } from '../../core/files/tableFile';
import { latinDigits } from '../../core/latinDigits';

/** A player as found in a file or in a match. */
export interface RosterRow {
  name: string;
  number: number | null;
  position: string | null;
  nationality: string | null;
}

type RosterField = keyof RosterRow;

/** A header cell names its column when it equals one of these, whatever its case. */
const ROSTER_HEADER_ALIASES: Record<RosterField, readonly string[]> = {
  name: ['name', 'player', 'player name', 'full name', 'الاسم', 'اسم', 'اسم اللاعب', 'اللاعب'],
  number: ['number', 'no', 'no.', '#', 'num', 'shirt', 'jersey', 'kit', 'الرقم', 'رقم', 'رقم القميص'],
  position: ['position', 'pos', 'role', 'المركز', 'مركز'],
  nationality: ['nationality', 'nation', 'country', 'الجنسية', 'جنسية', 'البلد'],
};

const FIELDS = Object.keys(ROSTER_HEADER_ALIASES) as RosterField[];

const cellText = (cell: unknown) => String(cell ?? '').trim();

export function rosterHeaderField(cell: unknown): RosterField | null {
  const word = cellText(cell).toLowerCase();
  return FIELDS.find((field) => ROSTER_HEADER_ALIASES[field].includes(word)) ?? null;
}

/** All digits of the text together, so "#10" is 10; null for a text without any. */
export function parseShirtNumber(cell: unknown): number | null {
  const digits = latinDigits(cellText(cell)).replace(/\D/g, '');
  return digits && Number.isSafeInteger(Number(digits)) ? Number(digits) : null;
}

export function rosterRowsFromSheet(sheet: readonly unknown[]): RosterRow[] {
  const rows = sheet.filter((row): row is unknown[] => Array.isArray(row) && row.some(cellText));
  const header = (rows[0] ?? []).map(rosterHeaderField);
  const hasHeader = header.includes('name');
  const columns = hasHeader ? FIELDS.map((field) => header.indexOf(field)) : guessedColumns(rows);
  const [name = -1, number = -1, position = -1, nationality = -1] = columns;
  return (hasHeader ? rows.slice(1) : rows)
    .map((row) => ({
      name: cellText(row[name]),
      number: parseShirtNumber(row[number]),
      position: cellText(row[position]) || null,
      nationality: cellText(row[nationality]) || null,
    }))
    .filter((row) => row.name !== '');
}

/** Without a header the shirt number is the first column of short numbers; the others follow in order. */
function guessedColumns(rows: unknown[][]): number[] {
  const width = Math.max(0, ...rows.map((row) => row.length));
  const columns = Array.from({ length: width }, (_, column) => column);
  const number = columns.findIndex((column) => {
    const cells = rows.map((row) => latinDigits(cellText(row[column])));
    return cells.some(Boolean) && cells.every((cell) => /^\d{0,3}$/.test(cell));
  });
  const [name = -1, position = -1, nationality = -1] = columns.filter((column) => column !== number);
  return [name, number, position, nationality];
}

/** The spreadsheet reader takes any bytes for a table: most of a letter or a picture are no names, though. */
function looksLikeNames(texts: string[]): boolean {
  const names = texts.filter(
    (text) =>
      text.length <= 60 &&
      text.split(/\s+/).length <= 7 &&
      /\p{L}/u.test(text) &&
      !/[\p{Cc}\p{Co}\uFFFD{}<>[\]=;\\|]/u.test(text),
  );
  return names.length * 2 > texts.length;
}

const MOST_TITLE_ROWS = 10;

/** Without the club's name, the season and the like that stand above the names of the columns. */
function withoutTitle(table: readonly unknown[][]): readonly unknown[][] {
  const named = table.slice(0, MOST_TITLE_ROWS).map((row) => {
    const fields = row.map(rosterHeaderField).filter((field) => field !== null);
    return fields.includes('name') ? fields.length : 0;
  });
  const most = Math.max(0, ...named);
  return most > 0 ? table.slice(named.indexOf(most)) : table;
}

const NUMBER_AND_NAME = /^#?\s*(\p{Nd}{1,3})(?:\s*[.,:)\-–]\s*|\s+)(\p{L}.*)$/u;

/** Plain lists say "10. Salah" in one column, most of them in every line. */
function withNumbersApart(rows: RosterRow[]): RosterRow[] {
  const parted = rows.map((row) => {
    const [, number, name] = (row.number === null && NUMBER_AND_NAME.exec(row.name)) || [];
    return name ? { ...row, name, number: parseShirtNumber(number) } : row;
  });
  const count = parted.filter((row, index) => row !== rows[index]).length;
  return count * 2 > rows.length ? parted : rows;
}

/** None when the table is no roster. */
export function rosterOfTable(table: readonly unknown[][]): RosterRow[] {
  const rows = withNumbersApart(rosterRowsFromSheet(withoutTitle(table)));
  return looksLikeNames(rows.map((row) => row.name)) ? rows : [];
}

export const MOST_ROSTER_ROWS = 1000;

/** The players of a CSV, text or Excel file. */
export const parseRosterFile = async (file: File): Promise<RosterRow[]> =>
  rosterOfTable(await readTable(file, MOST_ROSTER_ROWS));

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

/** A squad list has a few kilobytes; a film picked by mistake must not fill the memory. */
const LARGEST_FILE_BYTES = 20 * 1024 * 1024;
/** Nor may a small file that unpacks to gigabytes. */
const LONGEST_READ_MS = 5000;

const cellText = (cell: unknown) => String(cell ?? '').trim();

/** Arabic and Persian digits as 0 to 9. */
export const latinDigits = (text: string) =>
  text.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) & 15));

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

export interface RosterQuestion {
  fileName: string;
  bytes: Uint8Array;
}
/** The first answer is that reading has begun: the worker's code may come over a slow line. */
export type RosterAnswer = { begun: true } | { rows: RosterRow[] } | { error: Error };

/** The players of a CSV, text or Excel file; none when the file is no roster. */
export async function parseRosterFile(file: File): Promise<RosterRow[]> {
  if (file.size > LARGEST_FILE_BYTES) throw new Error('The file is too large for a squad list');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const worker = new Worker(new URL('./rosterWorker.ts', import.meta.url), { type: 'module' });
  let limit: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<RosterAnswer>) => {
        if ('rows' in data) resolve(data.rows);
        else if ('error' in data) reject(data.error);
        else limit = setTimeout(reject, LONGEST_READ_MS, new Error('The file takes too long to read'));
      };
      worker.onerror = ({ message }) => reject(new Error(message));
      worker.postMessage({ fileName: file.name, bytes } satisfies RosterQuestion, [bytes.buffer]);
    });
  } finally {
    clearTimeout(limit);
    worker.terminate();
  }
}

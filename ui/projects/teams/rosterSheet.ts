import { read, utils } from '@e965/xlsx';
import { decodedText } from '../../core/files/csv';
import { type RosterQuestion, type RosterRow, rosterRowsFromSheet } from './rosterFile';

/** A sheet that is formatted to its last cell says that it has a million rows of 16,000 columns. */
const LIMITS = { sheetRows: 1000 };

export function rosterOfSheet({ fileName, bytes }: RosterQuestion): RosterRow[] {
  const workbook = /\.(csv|txt)$/i.test(fileName)
    ? // Raw: or "1-2" becomes a date.
      read(decodedText(bytes), { type: 'string', raw: true, ...LIMITS })
    : read(bytes, { type: 'array', ...LIMITS });
  const sheet = workbook.Sheets[workbook.SheetNames[0] ?? ''];
  if (!sheet) return [];
  const rows = rosterRowsFromSheet(utils.sheet_to_json<unknown[]>(sheet, { header: 1, defval: '' }));
  return looksLikeNames(rows.map((row) => row.name)) ? rows : [];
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

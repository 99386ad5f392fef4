import { read, utils, type WorkSheet } from '@e965/xlsx';
import { decodedText } from './csv';
import type { TableQuestion } from './tableFile';

/** The first sheet of a CSV, text or Excel file, row by row; empty cells are empty texts. */
export function cellsOfTable({ fileName, bytes, mostRows }: TableQuestion): unknown[][] {
  const limits = { sheetRows: mostRows };
  const workbook = /\.(csv|txt)$/i.test(fileName)
    ? // Raw: or "1-2" becomes a date.
      read(decodedText(bytes), { type: 'string', raw: true, ...limits })
    : read(bytes, { type: 'array', ...limits });
  const sheet = workbook.Sheets[workbook.SheetNames[0] ?? ''];
  if (!sheet) return [];
  const filled = { ...withTimesAsTyped(sheet), '!ref': filledRange(sheet) };
  return utils.sheet_to_json<unknown[]>(filled, { header: 1, defval: '' });
}

/** Who types 12:10 gets half a day, which looks like a time. */
const withTimesAsTyped = (sheet: WorkSheet): WorkSheet =>
  Object.fromEntries(
    Object.entries(sheet).map(([address, cell]) => [
      address,
      cell?.t === 'n' && /^\d+:\d\d/.test(cell.w ?? '') ? { t: 's', v: cell.w } : cell,
    ]),
  );

/** A sheet that is formatted to its last cell says that it has a million rows of 16,000 columns. */
function filledRange(sheet: WorkSheet): string {
  const end = { r: 0, c: 0 };
  for (const address of Object.keys(sheet)) {
    if (address.startsWith('!')) continue;
    const { r, c } = utils.decode_cell(address);
    end.r = Math.max(end.r, r);
    end.c = Math.max(end.c, c);
  }
  return utils.encode_range({ s: { r: 0, c: 0 }, e: end });
}

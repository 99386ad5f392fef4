import type { AnalysisImportRow } from '../../model/aiFacts/analysisResult';
import { rowsOfTable } from './importColumns';

/** Where cells are parted by semicolons or tabs, a comma stands before decimals: "54,3". */
function separatorsOf(header: string): string {
  return /[;\t]/.test(header) && !header.includes(',') ? ';\t' : ',;\t';
}

function cellsOf(line: string, separators: string): string[] {
  const cells = [''];
  let isQuoted = false;
  for (const character of line) {
    if (character === '"') isQuoted = !isQuoted;
    else if (!isQuoted && separators.includes(character)) cells.push('');
    else cells[cells.length - 1] += character;
  }
  return cells.map((cell) => cell.trim());
}

/** The actions of a CSV file, whose first line has the headers. */
export function parseAnalysisCsv(text: string): AnalysisImportRow[] {
  const lines = text
    .replace(/^\uFEFF/, '')
    .split(/\r?\n/)
    .filter((line) => line.trim());
  const separators = separatorsOf(lines[0] ?? '');
  return rowsOfTable(lines.map((line) => cellsOf(line, separators)));
}

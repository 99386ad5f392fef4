import type { AnalysisImportRow } from '../../model/aiFacts/analysisResult';
import { isHeader, rowsOfTable } from './importColumns';

const MOST_ROWS = 200;

/** "10 Red Fox Pass Complete": number, player, event, and perhaps how it ended. */
const ROW =
  /^(\d{1,2})\s+([\p{Script=Latin}\u0600-\u06FF .'-]{2,40})\s+([\p{Script=Latin}\u0600-\u06FF-]{3,30})(?:\s+(\p{Script=Latin}+))?/u;

function rowOfLine(line: string): AnalysisImportRow[] {
  const [, number, player = '', event = '', outcome] = ROW.exec(line) ?? [];
  if (!number) return [];
  const eventType = event.toLowerCase().replace(/\s+/g, '-');
  return [{ number, player: player.trim(), event: event.trim(), eventType, ...(outcome && { outcome }) }];
}

/** The actions in the text of a document: by the headers of its table, where it has some, else by their usual order. */
export function parsePdfTextRows(text: string): AnalysisImportRow[] {
  const lines = text
    .split(/\n+/)
    .map((line) => line.trim())
    .filter(Boolean);
  let header: string[] | undefined;
  const rows: AnalysisImportRow[] = [];
  for (const line of lines) {
    const cells = line.split('\t');
    if (isHeader(cells)) header = cells;
    // With a cell missing, nobody knows which.
    else if (header?.length === cells.length) rows.push(...rowsOfTable([header, cells]));
    else rows.push(...rowOfLine(line));
  }
  return rows.slice(0, MOST_ROWS);
}

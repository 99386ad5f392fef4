import type { AnalysisImportRow } from '../../model/aiFacts/analysisResult';
import { knownEventType } from '../../model/aiFacts/importedFacts';
import { isHeader, rowsOfTable } from './importColumns';

export const MOST_PDF_ROWS = 200;

const NAME = /^[\p{Script=Latin}\u0600-\u06FF .'-]{2,40}$/u;
const WORD = /^\p{L}+$/u;
const LONGEST_EVENT_WORDS = 3;

/** "10 Red Fox Pass Complete": number, player, event, and perhaps how it ended. Only a known event tells a name from it. */
function rowOfLine(line: string): AnalysisImportRow[] {
  const [, number, rest = ''] = /^(\d{1,2})\s+(.+)/.exec(line) ?? [];
  if (!number) return [];
  const words = rest.split(rest.includes('\t') ? '\t' : /\s+/);
  for (let start = 1; start < words.length; start += 1) {
    for (let end = start + LONGEST_EVENT_WORDS; end > start; end -= 1) {
      const event = words.slice(start, end).join(' ');
      const player = words.slice(0, start).join(' ');
      if (!knownEventType(event) || !NAME.test(player)) continue;
      const outcome = words[end];
      const eventType = event.toLowerCase().replace(/\s+/g, '-');
      return [{ number, player, event, eventType, ...(outcome && WORD.test(outcome) && { outcome }) }];
    }
  }
  return [];
}

/** The actions in the text of a document: by the headers of its table, where it has some, else by their usual order. */
export function parsePdfTextRows(text: string, most = MOST_PDF_ROWS): AnalysisImportRow[] {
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
  return rows.slice(0, most);
}

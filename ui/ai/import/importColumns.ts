import type { AnalysisImportRow } from '../../model/aiFacts/analysisResult';

type Field = keyof AnalysisImportRow;

/** The headers that name each field, normalised; every other column is ignored. */
export const IMPORT_COLUMN_ALIASES: Readonly<Record<Field, readonly string[]>> = {
  player: ['player', 'name', 'player name', 'اللاعب'],
  number: ['number', 'no', '#', 'رقم'],
  position: ['position', 'pos', 'المركز'],
  team: ['team', 'الفريق'],
  event: ['event', 'action', 'الحدث'],
  eventType: ['event type', 'eventtype', 'type'],
  outcome: ['outcome', 'النتيجة'],
  minute: ['minute', 'min', 'time', 'الدقيقة'],
  x: ['x'],
  y: ['y'],
  decision: ['decision', 'القرار'],
  execution: ['execution', 'التنفيذ'],
  impact: ['impact', 'التأثير'],
};

const FIELD_OF_HEADER: ReadonlyMap<string, Field> = new Map(
  Object.entries(IMPORT_COLUMN_ALIASES).flatMap(([field, headers]) =>
    headers.map((header) => [header, field as Field] as const),
  ),
);

export function normalizeImportHeader(header: string): string {
  const text = header.trim().toLowerCase();
  // "#" alone is a header itself.
  return FIELD_OF_HEADER.has(text) ? text : text.replace(/[#_]+/g, ' ').replace(/\s+/g, ' ');
}

/** A row by its headers. A later column of the same meaning wins, unless it is blank. */
export function mapImportRow(record: Readonly<Record<string, unknown>>): AnalysisImportRow {
  const row: AnalysisImportRow = {};
  for (const [header, value] of Object.entries(record)) {
    const field = FIELD_OF_HEADER.get(normalizeImportHeader(header));
    if (field && value != null && String(value).trim()) row[field] = value;
  }
  return row;
}

/** Something must have been done, or somebody must have done it. */
const isUsableRow = ({ player, event, eventType }: AnalysisImportRow) => !!(player || event || eventType);

/** The rows of a table whose first row has the headers. */
export function rowsOfTable([headers = [], ...rows]: readonly (readonly unknown[])[]): AnalysisImportRow[] {
  return rows
    .map((cells): AnalysisImportRow => {
      // Column after column: one record of them all would put a header such as "7" first.
      const columns = headers.map((header, column) =>
        mapImportRow({ [String(header ?? '')]: cells[column] }),
      );
      return Object.assign({}, ...columns);
    })
    .filter(isUsableRow);
}

const FEWEST_COUNTED = 8;

/** "#" is the number on the shirt in one table, and counts the rows in the next: then it only rises. */
export function withShirtNumbers(rows: AnalysisImportRow[]): AnalysisImportRow[] {
  const numbers = rows.map(({ number }) => Number(number));
  const isCount = rows.length >= FEWEST_COUNTED && numbers.every((one, at) => !at || one > numbers[at - 1]!);
  return rows.map((row) => {
    const { number, ...others } = row;
    return number !== undefined && (isCount || !row.player) ? others : row;
  });
}

/** Whether the cells name the columns of a table of events. */
export function isHeader(cells: readonly string[]): boolean {
  const fields = cells.map((cell) => FIELD_OF_HEADER.get(normalizeImportHeader(cell)));
  return fields.filter(Boolean).length > 1 && (fields.includes('event') || fields.includes('eventType'));
}

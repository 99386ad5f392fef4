/*
 * Turns a CSV, Excel or PDF file into rows of actions for an analysis, with warnings about what
 * was left out. importAnalysisFile checks the file and picks a reader; the reader parses it, and
 * imported wraps the rows in the common shape. CSV and Excel rows pass through actionsIn, which
 * refuses tables without events, whereas a PDF without rows hands on its text instead. Refusals
 * made here carry their message in both languages.
 */
import { decodedText } from '../../core/files/csv';
import { LARGEST_TABLE_BYTES, readTable } from '../../core/files/tableFile';
import { importWithChunkReload } from '../../core/page/chunkReload';
import type { InBothLanguages } from '../../core/texts/lang';
import type { AnalysisImportRow, AnalysisScope, ImportedAnalysis } from '../../model/aiFacts/analysisResult';
import { rowsOfTable, withShirtNumbers } from './importColumns';
import { IMPORT_WARNINGS } from './importWarnings';
import { parseAnalysisCsv } from './parseAnalysisCsv';
import { MOST_PDF_ROWS, parsePdfTextRows } from './parsePdfTextRows';

const MOST_EXCEL_ROWS = 20_000;
const DOCUMENT_CHARACTERS = 4000;

/** An error that the user can do something about. */
export type ImportFailure = Error & { texts?: InBothLanguages };

/**
 * The message of the Error is the English text; texts holds both, for whoever shows it in the
 * language of the interface.
 */
const failure = (en: string, ar: string): ImportFailure =>
  Object.assign(new Error(en), { texts: { en, ar } });

/**
 * The scope is a default that importAnalysisFile overwrites. Callers write each warning as a
 * condition && text, so the false ones are dropped here.
 */
const imported = (rows: AnalysisImportRow[], warnings: (string | false)[]): ImportedAnalysis => ({
  source: 'import',
  scope: 'team',
  rows: withShirtNumbers(rows),
  fromMatchEvents: false,
  warnings: warnings.filter((warning) => warning !== false),
});

/** The rows that name an event. A table without any has one line for each player: sums, which nobody can count again. */
function actionsIn(rows: AnalysisImportRow[]): AnalysisImportRow[] {
  // Either field is enough. An empty table passes through without an error and gets a warning from
  // the caller; only rows that all lack an event are refused.
  const actions = rows.filter(({ event, eventType }) => event || eventType);
  if (rows.length > 0 && actions.length === 0) {
    throw failure(
      'The table has no column for events. Each row must be one action, under the heads Player, Event, Outcome, Minute and Team.',
      'لا عمود للأحداث في الجدول. يجب أن يكون كل صف فعلاً واحداً، تحت العناوين: اللاعب، الحدث، النتيجة، الدقيقة، الفريق.',
    );
  }
  return actions;
}

export async function importAnalysisCsv(file: File): Promise<ImportedAnalysis> {
  const rows = parseAnalysisCsv(decodedText(new Uint8Array(await file.arrayBuffer())));
  const actions = actionsIn(rows);
  // rows is what was parsed and actions what was kept, so fewer actions than rows means that some
  // were left out: 3 rows with 1 lacking an event give 2 actions and that warning.
  return imported(actions, [
    rows.length === 0 && IMPORT_WARNINGS.noCsvRows,
    actions.some(({ player }) => !player) && IMPORT_WARNINGS.noPlayers,
    actions.length < rows.length && IMPORT_WARNINGS.noEvents,
  ]);
}

export async function importAnalysisExcel(file: File): Promise<ImportedAnalysis> {
  const rows = rowsOfTable(await readTable(file, MOST_EXCEL_ROWS));
  const actions = actionsIn(rows);
  return imported(actions, [
    rows.length === 0 && IMPORT_WARNINGS.noExcelRows,
    actions.length < rows.length && IMPORT_WARNINGS.noEvents,
  ]);
}

/** What its reader says, and what that means. */
const PDF_FAILURES: Record<string, InBothLanguages> = {
  PasswordException: { en: 'The PDF is protected by a password.', ar: 'ملف PDF محمي بكلمة مرور.' },
  RangeError: { en: 'The PDF holds more than can be read.', ar: 'محتوى ملف PDF أكبر مما يمكن قراءته.' },
};

export async function importAnalysisPdf(file: File): Promise<ImportedAnalysis> {
  // The PDF reader is loaded only when a PDF is imported.
  const { readPdfText } = await importWithChunkReload(() => import('./readPdfText'));
  // Errors are recognized by their name. Those not listed in PDF_FAILURES are thrown on unchanged.
  const text = await readPdfText(file).catch((error) => {
    const texts = PDF_FAILURES[error?.name];
    throw texts ? failure(texts.en, texts.ar) : error;
  });
  // Parsed without a limit so that rowsFound can tell the full number, even where the rows
  // themselves are cut to MOST_PDF_ROWS.
  const found = parsePdfTextRows(text, Number.POSITIVE_INFINITY);
  const document = imported(found.slice(0, MOST_PDF_ROWS), [
    IMPORT_WARNINGS.pdf,
    found.length === 0 && IMPORT_WARNINGS.noPdfTable,
  ]);
  // Without a table its words are for the model: a row made of them would be a player who never played.
  return found.length > 0
    ? { ...document, rowsFound: found.length }
    : { ...document, documentText: text.trim().slice(0, DOCUMENT_CHARACTERS) };
}

interface Reader {
  endings: readonly string[];
  mimeType: string;
  read: (file: File) => Promise<ImportedAnalysis>;
}

/**
 * The order counts: the first reader that fits by ending or by type is taken. mimeType is only a
 * part to be found within the file's type.
 */
const READERS: readonly Reader[] = [
  { endings: ['.csv'], mimeType: 'csv', read: importAnalysisCsv },
  { endings: ['.xlsx', '.xls'], mimeType: 'sheet', read: importAnalysisExcel },
  { endings: ['.pdf'], mimeType: 'pdf', read: importAnalysisPdf },
];

/** The actions of a report from elsewhere; fails for a file that can't be read. */
export async function importAnalysisFile(
  file: File,
  scope: AnalysisScope = 'team',
): Promise<ImportedAnalysis> {
  const name = file.name.toLowerCase();
  const reader = READERS.find(
    ({ endings, mimeType }) =>
      endings.some((ending) => name.endsWith(ending)) || file.type.includes(mimeType),
  );
  if (!reader) {
    throw failure(
      'Unsupported file type. Use CSV, Excel, or PDF.',
      'نوع الملف غير مدعوم. استخدم CSV أو Excel أو PDF.',
    );
  }
  // Both sizes are checked before the reader loads the content into memory. A file of exactly
  // LARGEST_TABLE_BYTES still passes, and the limit holds for PDFs too.
  if (file.size === 0) throw failure('The file is empty.', 'الملف فارغ.');
  if (file.size > LARGEST_TABLE_BYTES) {
    throw failure('The file is larger than 20 MB.', 'حجم الملف أكبر من 20 ميغابايت.');
  }
  // scope must follow the spread, or the default from imported would win.
  return { ...(await reader.read(file)), scope };
}

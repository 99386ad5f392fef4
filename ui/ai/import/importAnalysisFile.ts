import { decodedText } from '../../core/files/csv';
import { LARGEST_TABLE_BYTES, readTable } from '../../core/files/tableFile';
import { importWithChunkReload } from '../../core/page/chunkReload';
import type { InBothLanguages } from '../../core/texts/lang';
import type { AnalysisImportRow, AnalysisScope, ImportedAnalysis } from '../../model/aiFacts/analysisResult';
import { rowsOfTable } from './importColumns';
import { IMPORT_WARNINGS } from './importWarnings';
import { parseAnalysisCsv } from './parseAnalysisCsv';
import { parsePdfTextRows } from './parsePdfTextRows';

const MOST_EXCEL_ROWS = 20_000;
const DOCUMENT_CHARACTERS = 4000;

/** An error that the user can do something about. */
export type ImportFailure = Error & { texts?: InBothLanguages };

const failure = (en: string, ar: string): ImportFailure =>
  Object.assign(new Error(en), { texts: { en, ar } });

const imported = (rows: AnalysisImportRow[], warnings: (string | false)[]): ImportedAnalysis => ({
  source: 'import',
  scope: 'team',
  rows,
  fromMatchEvents: false,
  warnings: warnings.filter((warning) => warning !== false),
});

const lacksEvents = (rows: AnalysisImportRow[]) => rows.some(({ event, eventType }) => !event && !eventType);

export async function importAnalysisCsv(file: File): Promise<ImportedAnalysis> {
  const rows = parseAnalysisCsv(decodedText(new Uint8Array(await file.arrayBuffer())));
  return imported(rows, [
    rows.length === 0 && IMPORT_WARNINGS.noCsvRows,
    rows.some(({ player }) => !player) && IMPORT_WARNINGS.noPlayers,
    lacksEvents(rows) && IMPORT_WARNINGS.noEvents,
  ]);
}

export async function importAnalysisExcel(file: File): Promise<ImportedAnalysis> {
  const rows = rowsOfTable(await readTable(file, MOST_EXCEL_ROWS));
  return imported(rows, [
    rows.length === 0 && IMPORT_WARNINGS.noExcelRows,
    lacksEvents(rows) && IMPORT_WARNINGS.noEvents,
  ]);
}

export async function importAnalysisPdf(file: File): Promise<ImportedAnalysis> {
  const { readPdfText } = await importWithChunkReload(() => import('./readPdfText'));
  const text = await readPdfText(file).catch((error) => {
    if (error?.name !== 'PasswordException') throw error;
    throw failure('The PDF is protected by a password.', 'ملف PDF محمي بكلمة مرور.');
  });
  const rows = parsePdfTextRows(text);
  const document = imported(rows, [IMPORT_WARNINGS.pdf, rows.length === 0 && IMPORT_WARNINGS.noPdfTable]);
  // Without a table its words are for the model: a row made of them would be a player who never played.
  return rows.length > 0
    ? document
    : { ...document, documentText: text.trim().slice(0, DOCUMENT_CHARACTERS) };
}

interface Reader {
  endings: readonly string[];
  mimeType: string;
  read: (file: File) => Promise<ImportedAnalysis>;
}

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
  if (file.size === 0) throw failure('The file is empty.', 'الملف فارغ.');
  if (file.size > LARGEST_TABLE_BYTES) {
    throw failure('The file is larger than 20 MB.', 'حجم الملف أكبر من 20 ميغابايت.');
  }
  return { ...(await reader.read(file)), scope };
}

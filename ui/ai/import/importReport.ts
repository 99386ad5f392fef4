import type { InBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { ImportedAnalysis } from '../../model/aiFacts/analysisResult';
import { type ImportFailure, importAnalysisFile } from './importAnalysisFile';
import { importWarningIn } from './importWarnings';

/** What came of the file, "200 of 300 rows" where not all were taken, and the first thing to know about it. */
export function describeImport({ rows, rowsFound = 0, documentText, warnings }: ImportedAnalysis) {
  const [warning] = documentText ? warnings.slice(-1) : warnings;
  const isCut = rowsFound > rows.length;
  const content: InBothLanguages = documentText
    ? { en: 'the text of the file', ar: 'نص الملف' }
    : {
        en: `${rows.length}${isCut ? ` of ${rowsFound}` : ''} rows`,
        ar: `الصفوف: ${rows.length}${isCut ? ` من ${rowsFound}` : ''}`,
      };
  return {
    content,
    detail: warning ? { en: importWarningIn('en', warning), ar: importWarningIn('ar', warning) } : undefined,
  };
}

/** Reads a chosen file and says how that went; null leaves the import before it. */
export async function importReport(file: File): Promise<ImportedAnalysis | null> {
  const failed = { kind: 'error', en: 'Import failed', ar: 'فشل الاستيراد' } as const;
  try {
    const imported = await importAnalysisFile(file);
    const { content, detail } = describeImport(imported);
    if (imported.rows.length === 0 && !imported.documentText) {
      showNotice({ ...failed, detail });
      return null;
    }
    showNotice({
      kind: detail ? 'info' : 'success',
      en: `Imported ${content.en}`,
      ar: `تم الاستيراد — ${content.ar}`,
      detail,
    });
    return imported;
  } catch (error) {
    console.warn('report not imported', error);
    const { texts, message } = error as ImportFailure;
    showNotice({ ...failed, detail: texts, quote: message });
    return null;
  }
}

import type { Language } from '../../core/data/records';
import { showNotice } from '../../core/texts/notice';
import type { ImportedAnalysis } from '../../model/aiFacts/analysisResult';
import { type ImportFailure, importAnalysisFile } from './importAnalysisFile';
import { importWarningIn } from './importWarnings';

/** "200 of 300" where not all were taken. */
export function countOfRows({ rows, rowsFound = 0 }: ImportedAnalysis, lang: Language): string {
  const count = String(rows.length);
  return rowsFound > rows.length ? `${count} ${lang === 'ar' ? 'من' : 'of'} ${rowsFound}` : count;
}

/** Reads a chosen file and says how that went; null leaves the import before it. */
export async function importReport(file: File): Promise<ImportedAnalysis | null> {
  const failed = { kind: 'error', en: 'Import failed', ar: 'فشل الاستيراد' } as const;
  try {
    const imported = await importAnalysisFile(file);
    const { rows, documentText, warnings } = imported;
    const [warning] = documentText ? warnings.slice(-1) : warnings;
    const detail = warning
      ? { en: importWarningIn('en', warning), ar: importWarningIn('ar', warning) }
      : undefined;
    if (rows.length === 0 && !documentText) {
      showNotice({ ...failed, detail });
      return null;
    }
    showNotice({
      kind: warning ? 'info' : 'success',
      en: `Imported ${countOfRows(imported, 'en')} rows`,
      ar: `الصفوف المستوردة: ${countOfRows(imported, 'ar')}`,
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

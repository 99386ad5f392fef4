/*
 * Keeps the import warnings as English texts and finds their Arabic by that same text, so a
 * warning can be passed on as a plain string.
 */
import type { Language } from '../../core/data/records';

export const IMPORT_WARNINGS = {
  noCsvRows: 'No usable rows found in CSV.',
  noExcelRows: 'No usable rows found in Excel sheet.',
  noPlayers: 'Some rows are missing player names.',
  noEvents: 'Some rows name no event: they are left out.',
  pdf: 'PDF text extraction is best-effort; prefer CSV/Excel for precision.',
  noPdfTable:
    'Could not detect tabular player/event rows in PDF. Agent will use extracted text snippets only.',
};

/**
 * The keys are taken from the constants, so a reworded English text still finds its Arabic. A
 * warning without an entry is shown as it came, also to a reader of Arabic.
 */
const ARABIC: ReadonlyMap<string, string> = new Map([
  [IMPORT_WARNINGS.noCsvRows, 'لا صفوف صالحة في ملف CSV.'],
  [IMPORT_WARNINGS.noExcelRows, 'لا صفوف صالحة في ورقة Excel.'],
  [IMPORT_WARNINGS.noPlayers, 'بعض الصفوف بلا أسماء لاعبين.'],
  [IMPORT_WARNINGS.noEvents, 'بعض الصفوف لا تسمّي الحدث، فلم تُحسب.'],
  [IMPORT_WARNINGS.pdf, 'استخراج النص من PDF تقريبي؛ ملفات CSV وExcel أدق.'],
  [
    IMPORT_WARNINGS.noPdfTable,
    'لم يُعثر في ملف PDF على جدول للاعبين والأحداث. سيعتمد الوكيل على مقتطفات من النص فقط.',
  ],
]);

/** Warnings travel in English. */
export const importWarningIn = (lang: Language, warning: string): string =>
  (lang === 'ar' && ARABIC.get(warning)) || warning;

import { useState } from 'react';
import { useLang } from '../../core/texts/lang';
import { type Notice, showNotice } from '../../core/texts/notice';
import {
  type ExportResult,
  exportHandballLiveCsv,
  printHandballLiveReport,
} from '../../reports/exportReport';
import { type ReportedMatch, type ReportScope, useIsOver, useLiveReport } from '../useLiveReport';

/** A closed dialog says nothing, and a print dialog for itself. */
const tellIfSaved = (result: ExportResult, notice: Notice) => {
  if (result === 'saved' || result === 'downloaded') showNotice(notice);
};

/** The report as a document, and as a table. */
export function useLiveExports(shown: ReportedMatch, scope: ReportScope) {
  const { lang } = useLang();
  const report = useLiveReport(shown, scope);
  const isOver = useIsOver(shown.match, scope);
  const [isExporting, setExporting] = useState(false);
  const { match, events, homePlayers, awayPlayers } = shown;
  return {
    isExporting,
    exportPdf() {
      setExporting(true);
      printHandballLiveReport({ match, report, lang, scope, isOver }, (result) => {
        setExporting(false);
        tellIfSaved(result, { kind: 'success', en: 'PDF exported', ar: 'تم تصدير PDF' });
      });
    },
    async exportCsv() {
      try {
        const players = [...homePlayers, ...awayPlayers];
        const result = await exportHandballLiveCsv({ match, report, events, players, lang, scope });
        tellIfSaved(result, { kind: 'success', en: 'CSV exported', ar: 'تم تصدير ملف Excel ‏(CSV)' });
      } catch (error) {
        showNotice({
          kind: 'error',
          en: 'CSV failed',
          ar: 'تعذّر تصدير ملف CSV',
          quote: (error as Error).message,
        });
      }
    },
  };
}

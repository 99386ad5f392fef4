/*
 * Offers the live report of one match as a PDF and as a CSV, each as an action with a flag that
 * tells whether it is running. Both use the same report and scope, but each has its own saving
 * state, so one export does not mark the other as busy.
 */
import { useLang } from '../../core/texts/lang';
import { useReportSaving } from '../../figures/useReportSaving';
import { exportHandballLiveCsv, printHandballLiveReport } from '../../reports/exportReport';
import { type ReportedMatch, type ReportScope, useIsOver, useLiveReport } from '../useLiveReport';

/** The report as a document, and as a table. */
export function useLiveExports(shown: ReportedMatch, scope: ReportScope) {
  const { lang } = useLang();
  const report = useLiveReport(shown, scope);
  const isOver = useIsOver(shown, scope);
  const document = useReportSaving();
  const table = useReportSaving();
  const { match, events, homePlayers, awayPlayers } = shown;
  return {
    isSavingPdf: document.saving !== null,
    exportPdf: () =>
      document.saveReport({
        lang,
        // Printing reports its end through a callback. Wrapping it in a promise lets saveReport
        // wait for that moment.
        save: () =>
          new Promise((onEnd) => printHandballLiveReport({ match, report, lang, scope, isOver }, onEnd)),
        saved: { en: 'PDF exported', ar: 'تم تصدير PDF' },
      }),
    isSavingCsv: table.saving !== null,
    exportCsv: () =>
      table.saveReport({
        lang,
        // Unlike the document, the table also gets the events and both squads, joined into one
        // list with home first.
        save: () =>
          exportHandballLiveCsv({
            match,
            report,
            events,
            players: [...homePlayers, ...awayPlayers],
            lang,
            scope,
          }),
        saved: { en: 'CSV exported', ar: 'تم تصدير ملف Excel ‏(CSV)' },
      }),
  };
}

import { importWithChunkReload } from '../core/page/chunkReload';
import { type OnExportEnd, startExport } from './exportQueue';
import type { PanelReport } from './panelReportInput';
import { fileLabel } from './reportFileName';
import { loadReportLogos } from './reportLogos';

export type { ExportResult, OnExportEnd } from './exportQueue';
export type { PanelReport } from './panelReportInput';

/** The report on one tag board. True means that it was started; `onEnd` hears the rest. */
export function exportProPanelReportPdf(report: PanelReport, onEnd?: OnExportEnd): true {
  return startExport({
    lang: report.lang,
    fileName: `panel-report-${fileLabel(report.panelLabel)}`,
    async build() {
      const { panelReportHtml } = await importWithChunkReload(() => import('./panelReport'));
      return panelReportHtml(report, await loadReportLogos());
    },
    onEnd,
  });
}

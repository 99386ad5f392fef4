import { importWithChunkReload } from '../core/page/chunkReload';
import { type OnExportEnd, startExport } from './exportQueue';
import type { MatchReport } from './match/matchReportInput';
import type { PanelReport } from './panelReportInput';
import { fileLabel } from './reportFileName';
import { loadReportLogos } from './reportLogos';

export type { ExportResult, OnExportEnd } from './exportQueue';
export type { MatchReport } from './match/matchReportInput';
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

/** Everything about one team in a match. */
export function exportMatchReportPdf(report: MatchReport, onEnd?: OnExportEnd): true {
  return startExport({
    lang: report.lang,
    fileName: `Match-Report-${fileLabel(report.teamLabel)}`,
    async build() {
      const { matchReportHtml } = await importWithChunkReload(() => import('./match/matchReport'));
      return matchReportHtml(report, await loadReportLogos());
    },
    onEnd,
  });
}

import type { Language } from '../core/data/records';
import { importWithChunkReload } from '../core/page/chunkReload';
import { type OnExportEnd, startExport } from './exportQueue';
import type { MatchReport } from './match/matchReportInput';
import type { PanelReport } from './panelReportInput';
import type { PlayerReport } from './player/playerReport';
import { reportedPlayers } from './player/reportedPlayers';
import type { SquadReport } from './player/squadReport';
import { fileLabel } from './reportFileName';
import { loadReportLogos, type ReportLogos } from './reportLogos';
import type { ScoutingReport } from './scouting/scoutingReport';

export type { ExportResult, OnExportEnd } from './exportQueue';
export type { MatchReport } from './match/matchReportInput';
export type { PanelReport } from './panelReportInput';
export type { PlayerReport } from './player/playerReport';
export type { SquadReport } from './player/squadReport';
export type { ScoutingReport } from './scouting/scoutingReport';

/** Each report brings its pages when it is first asked for. */
const exportDocument = <Report extends { lang: Language }>(
  report: Report,
  fileName: string,
  load: () => Promise<(report: Report, logos: ReportLogos) => string | Promise<string>>,
  onEnd?: OnExportEnd,
): true =>
  startExport({
    lang: report.lang,
    fileName,
    async build() {
      const write = await importWithChunkReload(load);
      return write(report, await loadReportLogos());
    },
    onEnd,
  });

/** The report on one tag board. True means that it was started; `onEnd` hears the rest. */
export const exportProPanelReportPdf = (report: PanelReport, onEnd?: OnExportEnd): true =>
  exportDocument(
    report,
    `panel-report-${fileLabel(report.panelLabel)}`,
    async () => (await import('./panelReport')).panelReportHtml,
    onEnd,
  );

/** Everything about one team in a match. */
export const exportMatchReportPdf = (report: MatchReport, onEnd?: OnExportEnd): true =>
  exportDocument(
    report,
    `Match-Report-${fileLabel(report.teamLabel)}`,
    async () => (await import('./match/matchReport')).matchReportHtml,
    onEnd,
  );

/** Everything about one player; with `scouting` his scouting report on four pillars. */
export const exportPlayerReportPdf = (report: PlayerReport, onEnd?: OnExportEnd): true =>
  exportDocument(
    report,
    `player-report-${fileLabel(report.player.name)}`,
    async () => (await import('./player/playerReport')).playerReportHtml,
    onEnd,
  );

/** One page for each player of a team; false when none of them has an event. */
export const exportPlayersActionsReportPdf = (report: SquadReport, onEnd?: OnExportEnd): boolean =>
  reportedPlayers(report).length > 0 &&
  exportDocument(
    report,
    `players-report-${fileLabel(report.teamLabel)}`,
    async () => (await import('./player/squadReport')).squadReportHtml,
    onEnd,
  );

/** What was tagged of one player on the Scouting board. */
export const exportScoutingPlayerReportPdf = (report: ScoutingReport, onEnd?: OnExportEnd): true =>
  exportDocument(
    report,
    `scouting-player-${fileLabel(report.player.name)}`,
    async () => (await import('./scouting/scoutingReport')).scoutingReportHtml,
    onEnd,
  );

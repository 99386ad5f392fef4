import type { Language, Match } from '../core/data/records';
import { fileLabel } from '../core/files/fileLabel';
import { savePdf } from '../core/files/pdfPages';
import { type SaveResult, saveFileToDevice } from '../core/files/saveToDevice';
import { importWithChunkReload } from '../core/page/chunkReload';
import type { AnalysisResult } from '../model/aiFacts/analysisResult';
import { squadMatrixRows } from '../model/stats/individual2';
import { type OnExportEnd, startExport } from './exportQueue';
import type { HandballLiveTable } from './handball/liveCsv';
import type { HandballLiveDocument } from './handball/liveReportHtml';
import {
  boardEvents,
  eventsOfPlayer,
  type Individual2PlayerReport,
  type Individual2Report,
  individual2FileName,
} from './individual2/individual2Input';
import type { MatchReport } from './match/matchReportInput';
import type { PanelPdf } from './panelPdf/panelPdfInput';
import type { PanelReport } from './panelReportInput';
import type { PlayerReport } from './player/playerReport';
import { reportedPlayers } from './player/reportedPlayers';
import type { SquadReport } from './player/squadReport';
import { loadReportLogos, type ReportLogos } from './reportLogos';
import { withTeamNames } from './reportTexts';
import type { ScoutingReport } from './scouting/scoutingReport';

export type { ExportResult, OnExportEnd } from './exportQueue';
export type { HandballLiveTable } from './handball/liveCsv';
export type { HandballLiveDocument } from './handball/liveReportHtml';
export {
  type Individual2PlayerReport,
  type Individual2Report,
  individual2FileName,
} from './individual2/individual2Input';
export type { MatchReport } from './match/matchReportInput';
export type { PanelPdf } from './panelPdf/panelPdfInput';
export type { PanelReport } from './panelReportInput';
export type { PlayerReport } from './player/playerReport';
export type { SquadReport } from './player/squadReport';
export type { ScoutingReport } from './scouting/scoutingReport';

/** Each report brings its pages when it is first asked for. */
const exportDocument = <Report extends { lang: Language; match: Match; teamLabel?: string }>(
  report: Report,
  fileName: string,
  load: () => Promise<(report: Report, logos: ReportLogos) => string | Promise<string>>,
  onEnd?: OnExportEnd,
): true =>
  startExport({
    fileName,
    async build() {
      const write = await importWithChunkReload(load);
      return write(withTeamNames(report), await loadReportLogos());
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

/** The tables of one tag board, in either language. Fails when the file can't be written: its caller tells that. */
export async function exportScoutingPanelPdf(report: PanelPdf): Promise<SaveResult> {
  const { match, panelLabel, lang } = report;
  const { buildScoutingPanelPdf } = await importWithChunkReload(() => import('./panelPdf/panelPdf'));
  const pdf = await buildScoutingPanelPdf(withTeamNames(report));
  const board = panelLabel ? `-${fileLabel(panelLabel)}` : '';
  const teams = `${fileLabel(match.homeTeam.name)}-vs-${fileLabel(match.awayTeam.name)}`;
  return savePdf(pdf.output('blob'), `scouting-report${board}-${teams}-${lang}.pdf`);
}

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

const teamNames = ({ homeTeam, awayTeam }: Match) => [homeTeam.name, awayTeam.name];

/** What was tagged on an Individual board; false when nothing was. */
export const exportIndividual2MatchPdf = (report: Individual2Report, onEnd?: OnExportEnd): boolean =>
  boardEvents(report).length > 0 &&
  exportDocument(
    report,
    individual2FileName('Match', teamNames(report.match), report.lang),
    async () => (await import('./individual2/matchDocument')).buildIndividual2MatchHtml,
    onEnd,
  );

/** What one player did on an Individual board; false when it has no event of his. */
export const exportIndividual2PlayerPdf = (report: Individual2PlayerReport, onEnd?: OnExportEnd): boolean =>
  eventsOfPlayer(report).length > 0 &&
  exportDocument(
    report,
    individual2FileName(
      `Player-${fileLabel(String(report.player.number ?? ''))}`,
      [report.player.name],
      report.lang,
    ),
    async () => (await import('./individual2/playerDocument')).buildIndividual2PlayerHtml,
    onEnd,
  );

/** A page for each player of an Individual board; false when none has events there. */
export const exportIndividual2PlayersPdf = (report: Individual2Report, onEnd?: OnExportEnd): boolean =>
  squadMatrixRows(boardEvents(report), [...report.homePlayers, ...report.awayPlayers]).length > 0 &&
  exportDocument(
    report,
    individual2FileName('Players', teamNames(report.match), report.lang),
    async () => (await import('./individual2/playersDocument')).buildIndividual2PlayersHtml,
    onEnd,
  );

/** What rules and model say of a team or a player, in the language in which it was written. */
export function exportAiAnalysisPdf(result: AnalysisResult, onEnd?: OnExportEnd): true {
  const { lang, teamLabel, playerFocus } = result.facts;
  return startExport({
    fileName: `ai-analysis-${lang}-${fileLabel(playerFocus?.name ?? teamLabel)}`,
    landscape: false,
    async build() {
      const { buildAiAnalysisHtml } = await importWithChunkReload(() => import('./ai/aiAnalysisHtml'));
      return buildAiAnalysisHtml({ result, exportLang: lang });
    },
    onEnd,
  });
}

const handballLiveFileName = ({ match, scope }: Pick<HandballLiveDocument, 'match' | 'scope'>) =>
  `handball-live-${fileLabel(match.homeTeam.name)}-vs-${fileLabel(match.awayTeam.name)}${scope === 'h1' ? '-first-half' : ''}`;

/** A handball match that was tagged live. */
export const printHandballLiveReport = (report: HandballLiveDocument, onEnd?: OnExportEnd): true =>
  startExport({
    fileName: handballLiveFileName(report),
    landscape: false,
    async build() {
      const { handballLiveReportHtml } = await importWithChunkReload(
        () => import('./handball/liveReportHtml'),
      );
      return handballLiveReportHtml(withTeamNames(report));
    },
    onEnd,
  });

/** The same as a table. Fails when the file can't be written: its caller tells that. */
export async function exportHandballLiveCsv(table: HandballLiveTable): Promise<SaveResult> {
  const { handballLiveCsv } = await importWithChunkReload(() => import('./handball/liveCsv'));
  const file = new Blob([handballLiveCsv(withTeamNames(table))], { type: 'text/csv;charset=utf-8' });
  return saveFileToDevice(file, `${handballLiveFileName(table)}.csv`, {
    mimeType: 'text/csv',
    extensions: ['.csv'],
  });
}

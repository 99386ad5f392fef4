import { BRAND } from '../../core/controls/brand';
import type { Language, Match, MatchEvent, Player } from '../../core/data/records';
import { loadHtmlToPdfModule } from '../../core/files/loadHtmlToPdf';
import { pdfFileName, savePdf } from '../../core/files/pdfPages';
import { textFor } from '../../core/texts/lang';
import { drawAllPictures } from '../../figures/pictures/pictureQueue';
import { playerLabel } from '../../model/playerLabel';
import { withNamedTeams } from '../../model/teamNames';
import { translateLabel } from '../../model/uiLabels';
import {
  type ExportResult,
  exportIndividual2MatchPdf,
  exportIndividual2PlayerPdf,
  exportIndividual2PlayersPdf,
  individual2FileName,
  type OnExportEnd,
} from '../../reports/exportReport';
import type { PanelReportTab } from '../reportTabs';

interface ExportedView {
  view: PanelReportTab;
  lang: Language;
  match: Match;
  /** All of the match that the dashboard counts: the printed sheets take those of the board. */
  events: readonly MatchEvent[];
  panelName: string;
  panelId: string;
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
  /** Whom the player report is about. */
  player?: Player;
}

function fileNameOf({ view, lang, match, player }: ExportedView): string {
  if (view === 'player' && player) {
    return individual2FileName('Player', [`${player.number || ''}-${player.name}`], lang);
  }
  return individual2FileName(view, [match.homeTeam.name, match.awayTeam.name], lang);
}

/** What the document calls itself: its board, and whom it is about. */
function titleOf({ view, lang, match, player, panelName }: ExportedView): string {
  const { homeTeam, awayTeam } = withNamedTeams(match, lang);
  const teams = `${homeTeam.name} ${textFor(lang, 'vs', 'ضد')} ${awayTeam.name}`;
  const about = view === 'player' && player ? `${playerLabel(player)} · ${teams}` : teams;
  return `${BRAND.name} — ${translateLabel(panelName, lang)} · ${about}`;
}

/** The printed sheets about the same: true when there was something to print. */
function exportSheets({ view, player, ...report }: ExportedView, onEnd: OnExportEnd): boolean {
  if (view === 'match') return exportIndividual2MatchPdf(report, onEnd);
  if (view === 'players') return exportIndividual2PlayersPdf(report, onEnd);
  const allPlayers = [...report.homePlayers, ...report.awayPlayers];
  return player !== undefined && exportIndividual2PlayerPdf({ ...report, player, allPlayers }, onEnd);
}

/**
 * A drawing that needs no style sheet, as one image in its place: capturing thousands of elements one by one takes
 * minutes.
 */
async function showAsImage(drawing: SVGSVGElement) {
  const { width, height } = drawing.getBoundingClientRect();
  const still = drawing.cloneNode(true) as SVGSVGElement;
  still.setAttribute('width', String(2 * width));
  still.setAttribute('height', String(2 * height));
  const image = new Image(width, height);
  image.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(still))}`;
  await image.decode();
  drawing.dataset.pdfSkip = '1';
  drawing.style.display = 'none';
  drawing.after(image);
}

/** A drawn report page by page; null where that fails. */
async function captureView(
  title: string,
  root: HTMLElement | null,
  onPage: (page: number, pageCount: number) => void,
): Promise<Blob | null> {
  try {
    if (!root) throw new Error('report root missing');
    const { captureElementAsPdf, printElementAsPdf } = await loadHtmlToPdfModule();
    const drawPage = async (page: HTMLElement, index: number, pageCount: number) => {
      onPage(index + 1, pageCount);
      await drawAllPictures(page);
    };
    return (
      (await printElementAsPdf(root, { title, preparePage: drawPage })) ??
      (await captureElementAsPdf(root, {
        title,
        async preparePage(page, index, pageCount) {
          await drawPage(page, index, pageCount);
          await Promise.all([...page.querySelectorAll<SVGSVGElement>('svg[data-whole]')].map(showAsImage));
        },
      }))
    );
  } catch (error) {
    console.warn('report not captured', error);
    return null;
  }
}

/**
 * Saves a drawn report as it is on the screen. Where that fails, `onFallback` hears it, and printed sheets about the same
 * are saved.
 */
export async function exportIndividual2ViewPdf(
  exported: ExportedView,
  root: HTMLElement | null,
  onPage: (page: number, pageCount: number) => void,
  onFallback: () => void,
): Promise<ExportResult> {
  const pdf = await captureView(titleOf(exported), root, onPage);
  if (pdf) return savePdf(pdf, pdfFileName(fileNameOf(exported)));
  onFallback();
  return new Promise((onEnd, fail) => {
    if (!exportSheets(exported, onEnd)) fail(new Error('nothing to print'));
  });
}

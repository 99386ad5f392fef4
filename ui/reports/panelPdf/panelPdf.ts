import type { jsPDF } from 'jspdf';
import { BRAND } from '../../core/controls/brand';
import { finishPdf } from '../../core/files/printedPages';
import { versus } from '../pieces';
import { reportTexts } from '../reportTexts';
import { drawHalves, drawSubTags } from './countPages';
import { drawCover } from './coverPage';
import { drawEndurance } from './endurancePage';
import { drawEventLog } from './eventLogPages';
import { drawMaps } from './mapPages';
import { hasMaps, type PanelPdf } from './panelPdfInput';
import { pdfButtons } from './pdfButtons';
import { needsNoto } from './pdfFonts';
import { createPaper, GREY, type Paper } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';
import { drawPlayers } from './playersPage';

/** Baselines in points, from the top and from the bottom. */
const HEAD_Y = 28;
const FOOT = 16;

/** Each page can be handed out alone: it says what it is of, the cover in large letters. */
function finishPages(paper: Paper, { match, panelLabel }: PanelPdf) {
  const { pdf, lang, height, start } = paper;
  const { title, generatedBy } = SCOUTING_PDF_STRINGS[lang];
  const teams = `${match.homeTeam.name} ${versus(lang)} ${match.awayTeam.name}`;
  const about = `${panelLabel || title} · ${teams}`;
  const look = { size: 8, color: GREY };
  for (let page = 1; page <= pdf.getNumberOfPages(); page += 1) {
    pdf.setPage(page);
    if (page > 1) paper.text(about, start, HEAD_Y, look);
    paper.text(generatedBy, start, height - FOOT, look);
  }
  finishPdf(pdf, `${BRAND.name} — ${about}`);
}

/** The printable report on one tag board, written by coordinates: its tables run to any length. */
export async function buildScoutingPanelPdf(report: PanelPdf): Promise<jsPDF> {
  const paper = await createPaper(report.lang, { withNoto: needsNoto(JSON.stringify(report)) });
  const texts = reportTexts(report.lang);
  const buttons = pdfButtons(report, texts);
  drawCover(paper, report, buttons);
  if (/scouting|سكوتينج/i.test(report.panelLabel ?? '')) drawEndurance(paper, report);
  drawSubTags(paper, report, texts);
  drawHalves(paper, report);
  if (hasMaps(report)) await drawMaps(paper, report, buttons);
  if (report.includePlayers) drawPlayers(paper, report, buttons);
  drawEventLog(paper, report, texts);
  finishPages(paper, report);
  return paper.pdf;
}

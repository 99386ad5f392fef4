import type { jsPDF } from 'jspdf';
import { reportTexts } from '../reportTexts';
import { drawHalves, drawSubTags } from './countPages';
import { drawCover } from './coverPage';
import { drawEndurance } from './endurancePage';
import { drawEventLog } from './eventLogPages';
import { drawMaps } from './mapPages';
import { hasMaps, type PanelPdf } from './panelPdfInput';
import { pdfButtons } from './pdfButtons';
import { needsNoto } from './pdfFonts';
import { createPaper, PALE, type Paper } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';
import { drawPlayers } from './playersPage';

function drawFooters(paper: Paper) {
  const { pdf, lang, width, height, start } = paper;
  const texts = SCOUTING_PDF_STRINGS[lang];
  const look = { size: 8, color: PALE };
  const total = pdf.getNumberOfPages();
  for (let page = 1; page <= total; page += 1) {
    pdf.setPage(page);
    const count = `${texts.page} ${page} ${texts.of} ${total}`;
    paper.text(texts.generatedBy, start, height - 20, look);
    paper.text(count, width - start, height - 20, { ...look, align: paper.pick('right', 'left') as 'right' });
  }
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
  drawFooters(paper);
  return paper.pdf;
}

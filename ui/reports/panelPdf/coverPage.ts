/*
 * Draws the first page of the PDF: a dark band with title, score and match facts, below it a
 * one-line summary, and then a table that compares the two teams. Positions down the page are
 * fixed numbers, so the parts depend on each other's heights. The band is painted first because
 * its texts lie on top of it.
 */
import type { Match } from '../../core/data/records';
import { resultSides } from '../../model/matchResult';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import { percentOrNull } from '../../model/stats/outcomes';
import { countedVideoText } from '../../session/videos/videoLabels';
import { hasMaps, type PanelPdf } from './panelPdfInput';
import { ofTeam, type PdfButton } from './pdfButtons';
import { INK, MARGIN, PALE, type Paper, type PaperCell, WHITE } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';

/**
 * The texts inside the band stand at heights from 50 to 200, and the summary begins at 250. A
 * change here has to keep the light texts on the dark ground.
 */
const BAND_HEIGHT = 220;
const SCORE_Y = 160;
const SCORE_SIZE = 20;
/** Between the score and the names. */
const SCORE_GAP = 12;

/**
 * Three headings are possible: the general title without a panel label, the label as a panel under
 * a small general title when players are included, and otherwise the label as a report.
 */
function drawTitle(paper: Paper, { panelLabel, includePlayers }: PanelPdf) {
  const { pick } = paper;
  const { title } = SCOUTING_PDF_STRINGS[paper.lang];
  const centre = paper.width / 2;
  // Shrinks a long title from its largest size until it fits between the margins.
  const draw = (text: string, y: number, largest: number) =>
    paper.text(text, centre, y, {
      size: paper.fittingSize(text, largest, paper.width - 2 * MARGIN),
      bold: true,
      color: WHITE,
      align: 'center',
    });
  if (!panelLabel) {
    draw(title, 80, 28);
  } else if (includePlayers) {
    paper.text(title.toUpperCase(), centre, 50, { size: 11, color: PALE, align: 'center' });
    draw(pick(`${panelLabel} Panel`, `لوحة ${panelLabel}`), 85, 30);
  } else {
    draw(pick(`${panelLabel} Report`, `تقرير ${panelLabel}`), 85, 28);
  }
}

/** The home team stands where reading begins, and each figure beside its team whatever letters the names have. */
function drawScore(paper: Paper, match: Match) {
  const [home, sign, away] = resultSides(match);
  const sides = [
    { name: match.homeTeam.name, score: home },
    { name: match.awayTeam.name, score: away },
  ];
  // In Arabic home goes to the right. With home 3 and away 1 the figures read 1 and then 3 from
  // the left, and the names are swapped along with them. The reversed list is a copy, so sides
  // keeps its order.
  const [left, right] = paper.lang === 'ar' ? sides.toReversed() : sides;
  // Trimming removes the outer spaces that empty figures would leave, which would otherwise widen
  // the measured text.
  const score = `${left!.score} ${sign} ${right!.score}`.trim();
  const centre = paper.width / 2;
  const look = { bold: true, color: WHITE };
  paper.text(score, centre, SCORE_Y, { ...look, size: SCORE_SIZE, align: 'center' });
  // The width is measured in the font and size the document has at this moment, so this belongs
  // after the score is written and before the names, which may be smaller.
  const aside = paper.pdf.getTextWidth(score) / 2 + SCORE_GAP;
  const space = centre - MARGIN - aside;
  // Both names take the smaller of the two fitting sizes, so one long name does not leave the
  // teams in different sizes.
  const size = Math.min(...sides.map(({ name }) => paper.fittingSize(name, SCORE_SIZE, space)));
  paper.text(left!.name, centre - aside, SCORE_Y, { ...look, size, align: 'right' });
  paper.text(right!.name, centre + aside, SCORE_Y, { ...look, size, align: 'left' });
}

function drawFacts(paper: Paper, { match, videoLabel }: PanelPdf) {
  const { competition, date } = SCOUTING_PDF_STRINGS[paper.lang];
  const shown = videoLabel ? ` · ${countedVideoText(videoLabel, paper.lang)}` : '';
  const look = { size: 10, bold: true, color: PALE, align: 'center' } as const;
  paper.text(`${competition}: ${match.competition || '—'}`, paper.width / 2, 185, look);
  paper.text(`${date}: ${match.date || '—'}${shown}`, paper.width / 2, 200, look);
}

/** What the match was, and the two teams beside each other. */
export function drawCover(paper: Paper, report: PanelPdf, buttons: readonly PdfButton[]) {
  const { match, events, players } = report;
  const texts = SCOUTING_PDF_STRINGS[paper.lang];
  paper.pdf.setFillColor(...INK).rect(0, 0, paper.width, BAND_HEIGHT, 'F');
  drawTitle(paper, report);
  drawScore(paper, match);
  drawFacts(paper, report);

  const acted = eventsByPlayer(events);
  // Counts the listed players who have at least one event, not the whole squad.
  const summary = [
    texts.summaryText(events.length, players.filter(({ id }) => acted.has(id)).length),
    ...(hasMaps(report) ? [texts.summaryOfMaps] : []),
  ].join(' ');
  paper.text(texts.summary, paper.start, 250, { size: 13, bold: true, color: [30, 41, 59] });
  paper.text(summary, paper.start, 270, { size: 10, color: [71, 85, 105], width: paper.width - 2 * MARGIN });

  const [home, away] = [ofTeam(events, 'home'), ofTeam(events, 'away')];
  const both = home.length + away.length;
  // The away share is taken as 100 minus this one, so rounding cannot make the two miss 100: three
  // home events and one away give 75% and 25%. With no event of either team the cells show a dash
  // and the fallback 0 is not printed.
  const homeShare = percentOrNull(home.length, both) ?? 0;
  const rows: PaperCell[][] = [
    [
      paper.pick('Share of tagged events', 'حصة الأحداث المسجّلة'),
      both > 0 ? `${homeShare}%` : '—',
      both > 0 ? `${100 - homeShare}%` : '—',
    ],
    [texts.totalEvents, home.length, away.length],
    ...buttons.map(({ name, count }) => [name, count(home), count(away)]),
  ];
  paper.table({
    y: 320,
    head: [texts.metric, texts.home, texts.away],
    rows,
    theme: 'grid',
    headFill: [59, 130, 246],
    size: 10,
    padding: 6,
  });
}

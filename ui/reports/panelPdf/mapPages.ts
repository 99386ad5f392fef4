/*
 * Draws the map pages of the PDF: one large heat map of everything, the maps of passes and shots,
 * and then small heat maps per button in two groups. Only events with both coordinates take part,
 * and without any of them no page is added. Pages are filled one after another on the same paper,
 * so each picture is awaited before the next page or title begins.
 */
import type { MatchEvent } from '../../core/data/records';
import { EVENT_TYPES, isPassType } from '../../model/eventTypes';
import { renderHeatmap } from '../../model/images/heatmap';
import { isShot } from '../../model/stats/shots';
import type { PanelPdf } from './panelPdfInput';
import type { PdfButton } from './pdfButtons';
import { MAP_HEIGHT, MAP_WIDTH, renderScoutingPdfMap } from './pdfMap';
import { MARGIN, type Paper, TABLE_TOP } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';

/**
 * Pixels of a rendered card picture. Its size on paper is derived from this ratio, so changing one
 * side changes the card height too.
 */
const HEAT = { width: 1120, height: 720 };
const GAP = 16;
const FOOT = 50;

interface HeatItem {
  name: string;
  eventType: string;
  events: MatchEvent[];
}

/**
 * A type that is not listed gets an empty group, which matches no heading, so its button has no
 * card.
 */
const groupOf = (type: string) => EVENT_TYPES.find((entry) => entry.type === type)?.group ?? '';

/** Two cards a row, from where reading begins, on as many pages as they need. */
async function drawHeatCards(paper: Paper, title: string, items: readonly HeatItem[], sport?: string | null) {
  if (items.length === 0) return;
  const isAr = paper.lang === 'ar';
  // On paper 600 wide with margins of 40, a card is (600 - 80 - 16) / 2 = 252 wide and its picture
  // 162 high.
  const width = (paper.width - 2 * MARGIN - GAP) / 2;
  const imageHeight = (width * HEAT.height) / HEAT.width;
  const cardHeight = imageHeight + 30;
  paper.newPage(title, 15);
  let y = TABLE_TOP;
  for (const [index, { name, events }] of items.entries()) {
    const column = index % 2;
    // The height moves on only when a new row begins, so both cards of a row share it.
    if (column === 0 && index > 0) y += cardHeight + GAP;
    if (y + cardHeight > paper.height - FOOT) {
      paper.newPage(`${title} (…)`, 15);
      y = TABLE_TOP;
    }
    // Arabic fills the right column first and aligns the caption to the card's right edge. In the
    // numbers above the first caption stands at 308 + 252 = 560, and in English at 40.
    const x = MARGIN + (isAr ? 1 - column : column) * (width + GAP);
    paper.text(`${name} (${events.length})`, isAr ? x + width : x, y, { size: 10, bold: true });
    await paper.image(renderHeatmap(events, { ...HEAT, sport }), x, y + 8, width, imageHeight);
  }
}

/** Where everything happened, then passes and shots, then each button by itself. */
export async function drawMaps(paper: Paper, { match, events }: PanelPdf, buttons: readonly PdfButton[]) {
  const { pick } = paper;
  const { sport } = match;
  const texts = SCOUTING_PDF_STRINGS[paper.lang];
  const located = events.filter(({ x, y }) => x != null && y != null);
  if (located.length === 0) return;
  const width = paper.width - 2 * MARGIN;
  const height = (width * MAP_HEIGHT) / MAP_WIDTH;
  const drawMap = (mode: 'heatmap' | 'pass' | 'shot', shown: readonly MatchEvent[], y: number) =>
    paper.image(renderScoutingPdfMap(shown, { mode, sport }), MARGIN, y + 20, width, height);

  paper.newPage(texts.pitchHeatmap);
  await drawMap('heatmap', located, 50);

  const passes = located.filter(({ type }) => isPassType(type));
  // Handball has its own test for a shot; in other sports the type itself has to be "shot".
  const shots = located.filter((event) => (sport === 'handball' ? isShot(event) : event.type === 'shot'));
  if (passes.length > 0) {
    paper.newPage(texts.passMap);
    await drawMap('pass', passes, 50);
  }
  if (shots.length > 0) {
    // The pass map runs from 70 to 70 + height, so a title at 90 + height stands 20 below it on
    // the same page. Without passes the shots open their own page at the usual height.
    const y = passes.length > 0 ? 90 + height : 50;
    if (passes.length > 0) paper.title(texts.shotMap, y);
    else paper.newPage(texts.shotMap);
    await drawMap('shot', shots, y);
  }

  // Several buttons can share an event type, so the type alone does not decide. Asking count about
  // a single event tells whether that event belongs to this button. Buttons without a type or
  // without located events drop out.
  const items = buttons
    .filter(({ eventType }) => eventType)
    .map(({ name, eventType, count }) => ({
      name,
      eventType,
      events: located.filter((event) => event.type === eventType && count([event]) > 0),
    }))
    .filter((item) => item.events.length > 0);
  const ofGroups = (...groups: string[]) =>
    items.filter(({ eventType }) => groups.includes(groupOf(eventType)));
  await drawHeatCards(
    paper,
    pick('Heatmaps — Attacking Actions', 'الخرائط الحرارية — الحالات الهجومية'),
    ofGroups('attacking', 'set-piece'),
    sport,
  );
  await drawHeatCards(
    paper,
    pick('Heatmaps — Defending Actions', 'الخرائط الحرارية — الحالات الدفاعية'),
    ofGroups('defending', 'goalkeeper'),
    sport,
  );
}
